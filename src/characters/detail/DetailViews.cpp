/*
 * Fills the status, skill and profile tabs of a girl's details from the record or master row that
 * the dialog hands over. Each UpdateData writes straight into the widgets and stores nothing
 * itself. The status tab sets her present values beside the totals or shows the maxima of her last
 * awakening, while the skill tab builds its cells anew from the master row.
 */
#include "characters/detail/DetailViews.h"

#include "pool/characters/CharacterQueries.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "shell/text/TextManager.h"

namespace game {

void VessamorDetailStatusViewScript::UpdateData(const data::agentrec& agent, bool isView) {
    const char* key =
        isView ? "AGENT_DETAIL_STATUS_COLUMN_CURRENT" : "AGENT_DETAIL_STATUS_COLUMN_MAXLEVEL";
    mTextStatusColumnBase->setText(TextManager::instance().getOr(key, "Current"));
    mTextStatusColumnAdd->setActive(isView);
    mTextStatusColumnTotal->setActive(isView);
    // Both branches below can return without writing when data is missing, so the cells are
    // emptied first; otherwise they would keep the previous girl's values.
    for (const StatusRows::Row& row : mVessamorStatus->rows()) row.cell[0]->SetValueEmpty();
    isView ? showPresent(agent) : showHighest(toNumber(agent.agent_id));
    gridStar->show(agent.awaken);
    mSpecialSkillCell->showOf(agent.data_id);
    mScrollRect->toTop();
}

void VessamorDetailStatusViewScript::showPresent(const data::agentrec& agent) {
    const auto& pool = poolOf<CharacterQueries>();
    auto base = pool.getVessamorStatus(agent), total = pool.getVessamorTotalStatus(agent);
    if (!base || !total) return;
    for (const StatusRows::Row& row : mVessamorStatus->rows())
        row.cell[0]->SetValueSimple(valueOf(*base, row.id), valueOf(*total, row.id));
}

void VessamorDetailStatusViewScript::showHighest(int32_t dataId) {
    const data::SD_Agent* girl = poolOf<PlayerQueries>().getSDAgentData(dataId);
    // The last step is read at index AGENT_AWAKE_MAX, so the list needs at least one entry more
    // than that number; a shorter one leaves the cells empty.
    if (!girl || std::ssize(girl->awaken) <= AGENT_AWAKE_MAX) return;
    const data::SD_Agent_awaken& last = girl->awaken[AGENT_AWAKE_MAX];
    data_VessamorStatus highest{.farm = last.pmax_farm,
                                .indu = last.pmax_indu,
                                .comm = last.pmax_comm,
                                .gdp = last.max_gdp,
                                .off = last.imax_off,
                                .def = last.imax_def,
                                .sat = last.imax_sat,
                                .men = last.imax_men};
    for (const StatusRows::Row& row : mVessamorStatus->rows())
        row.cell[0]->SetValueSimple(valueOf(highest, row.id));
}

void VessamorDetailSkillViewScript::UpdateData(const data::agentrec& agent) {
    mParentSkillObject->clear();
    const data::SD_Agent* girl = poolOf<PlayerQueries>().getSDAgentData(agent.data_id);
    for (int64_t i = 0; girl && i < std::ssize(girl->skill_lv); ++i) {
        int32_t id = valueAt(girl->skill_id, i), awakening = girl->skill_lv[i];
        // An id of 0 adds no cell. A skill with awakening 3 is locked for a girl at 2 and open
        // from 3 on, and the 3 goes along for the lock text.
        if (id != 0) mParentSkillObject->add(id, agent.awaken < awakening, awakening);
    }
    mScrollRect->toTop();
}

void VessamorDetailProfileViewScript::UpdateData(const data::SD_Agent_detail& detail) {
    const TextManager& texts = TextManager::instance();
    mTextBirthday->setText(texts.GetVessamorBirthdayText(detail.age));
    mTextHeightWeight->setText(
        texts.GetVessamorTextHeightWeightText(detail.Character_height, detail.Character_weight));
    mTextProfile->setText(detail.profile);
}

}  // namespace game
