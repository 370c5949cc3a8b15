/*
 * Shows a girl's values, event skill and valid skills, all looked up from the agent id in the
 * argument; with no id or no such girl the dialog closes on the next frame.
 */
#include "characters/detail/DialogVessamorStatus.h"

#include "pool/characters/CharacterQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogVessamorStatus::OnEnabledScreen() {
    const auto& pool = poolOf<CharacterQueries>();
    const auto* agentId = argument<std::string>();
    auto girl = agentId ? pool.getRoomVessamorData(*agentId, false) : std::nullopt;
    if (!girl) return nextFrame(shown(), [this] { close(); });

    // If no total can be had, her own status stands in, so both numbers in a row are equal.
    data_VessamorStatus total = pool.getVessamorTotalStatus(*agentId).value_or(girl->status);
    for (const StatusRows::Row& row : mVessamorStatus->rows())
        row.cell[0]->SetValue(valueOf(girl->status, row.id), valueOf(total, row.id), true);
    mTextAwakeStage->setText(TextManager::instance().GetAwakeStageText(girl->awake));
    mSpecialSkillCell->showOf(girl->dataId);
    mParentSkillObject->clear();
    for (int32_t id : pool.getVessamorValidSkillIds(girl->dataId, girl->awake))
        mParentSkillObject->add(id);
    mScrollRect->toTop();
    closeWith({mButtonClose});
}

}  // namespace game
