/*
 * Fills the cells for ordinary and event skills from master rows. VessamorSkills makes a new cell
 * for each known skill, while the event skill has a single cell that is hidden or refilled.
 */
#include "characters/detail/VessamorSkillCell.h"

#include "pool/characters/CharacterQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "shell/text/TextManager.h"

namespace game {

void VessamorSkillCell::UpdateContent(const data::SD_Skill& sdskill, bool isLocked,
                                      int awakeLevel) {
    mTextSkillName->setText(sdskill.name);
    mTextSkillDescription->setText(sdskill.message);
    objLock->setActive(isLocked);
    // An open skill keeps the height that its cell came with. This relies on a fresh cell, as add
    // makes; a reused one would stay at the locked height.
    if (!isLocked) return;
    mTextAwake->setText(
        TextManager::instance().getOr("AGENT_DETAIL_SKILL_AWAKE", "Locked", {awakeLevel}));
    // 270 instead of 226, which leaves 44 more for the line about the awakening.
    object().setHeight(HEIGHT_LOCKED);
}

void VessamorSkills::add(int32_t skillId, bool isLocked, int awakeLevel) {
    const data::SD_Skill* row = poolOf<PlayerQueries>().getSDSkill(skillId);
    if (!row) return;
    auto& cell = mSkillObjectTemplate->instantiate<VessamorSkillCell>(object());
    cell.UpdateContent(*row, isLocked, awakeLevel);
}

void VessamorSpecialSkillCell::UpdateContent(const data::SD_Event_skill& sdskill) {
    mTextSkillName->setText(sdskill.name);
    mTextSkillDescription->setText(sdskill.text);
}

void VessamorSpecialSkillCell::showOf(int32_t dataId) {
    const data::SD_Event_skill* row = poolOf<CharacterQueries>().getSpecialSkillSDData(dataId);
    object().setActive(row);
    if (row) UpdateContent(*row);
}

}  // namespace game
