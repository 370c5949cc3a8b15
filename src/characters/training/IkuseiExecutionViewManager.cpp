/*
 * Shows what the chosen training items would make of a girl and, on the button, spends them. The
 * item list keeps the chosen counts; each choice changes them there and runs UpdateView again,
 * which adds up their experience, asks the pool for the result, redraws the preview and returns
 * the limit to the list. Initialized has to come first, because the handlers and the training
 * routine reach the dialog through mDialogBase.
 */
#include "characters/training/IkuseiExecutionViewManager.h"

#include "characters/camp/Camp.h"
#include "characters/celebration/Celebrations.h"
#include "characters/training/DialogVessamorIkuseiExecution.h"
#include "net/Call.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/core/Values.h"
#include "records/replies/CharacterRecords.h"
#include "shell/text/TextManager.h"

namespace game {

void IkuseiExecutionViewManager::Initialized(DialogVessamorIkuseiExecution& dialog) {
    mDialogBase = &dialog;
    mNoteIkuseiJougenObject->setActive(false);
    mNoteIkuseiJougenCapObject->setActive(false);
    mButtonExecution->setInteractable(false);
    items().OnSelectedItem = [this](const auto& item) { OnSelectedIkuseiItem(item); };
    mButtonExecution->onClick(dialog.shown(), [this] { start(mDialogBase->shown(), train()); });
    mButtonCancel->onClick(dialog.shown(), [this] {
        items().ResetConsumeItemNumber();
        UpdateView(mVessamorData);
    });
}

void IkuseiExecutionViewManager::UpdateView(const data_RoomVessamorData& girl) {
    mVessamorData = girl;
    int64_t added = items().GetConsumeItemExpAll();
    VessamorIkuseiAfterStatusData after =
        GetAfterIkuseiVessamorData(girl.dataId, girl.exp + added, girl.awake);
    if (!after.status) return;

    // The order matters: SetExpBarValue sets exp_limit and showLimit sets isLevelLimit, both of
    // which IsLimit() reads below, and showLimit overwrites texts that SetExpBarValue and
    // showLevels wrote.
    SetExpBarValue(LevelSpan(after.level), after.exp, added);
    rectTransformMaskOrange->setActive(added > 0);
    // A live may have brought her a level that the camp has yet to celebrate.
    rectTransformMaskGreen->setActive(added < 1 || girl.level >= after.level);
    showLevels(girl.level, after.level);
    showStatusChange(*mStatusRows, girl.status, *after.status, girl.level < after.level);
    showLimit();
    // exp_limit is left out here: items that fill the bar may still be given, only no more can be
    // chosen.
    mButtonExecution->setInteractable(!isLevelLimit && added > 0);
    mButtonCancel->setInteractable(added > 0);
    items().DataListSet(IsLimit());
}

VessamorIkuseiAfterStatusData IkuseiExecutionViewManager::GetAfterIkuseiVessamorData(
    int32_t dataId, int64_t exp, int32_t awake) {
    return poolOf<GrowthQueries>().getVessamorIkuseiAfterStatusData(dataId, saturated(exp), awake);
}

// Green is how far she has come by herself, orange where the items would take her.
void IkuseiExecutionViewManager::SetExpBarValue(const LevelSpan& span, int64_t current,
                                                int64_t added) {
    exp_limit = span.isEmpty() || current >= span.high;
    if (span.isEmpty()) return;
    // With a span from 1000 to 1400 and 1100 experience, the share is 0.25 and the mask 203 wide,
    // with 300 remaining. Choosing 100 more widens orange to 406, while green keeps the 203 of the
    // last call without items.
    float width = span.share(current) * EXP_BAR_WIDTH_MAX;
    rectTransformMaskOrange->setWidth(width);
    if (added < 1) rectTransformMaskGreen->setWidth(width);
    mTextNextLvupRemainExp->setText(
        exp_limit ? "-" : TextManager::longToStringComma(span.high - current));
}

void IkuseiExecutionViewManager::showLevels(int32_t before, int32_t after) {
    bool isUp = before < after;
    mTextBeforeLevelValue->setText(levelText(before));
    mTextAfterLevelValue->setText(levelText(after));
    mTextAfterLevelValue->setColor(previewColor(isUp));
    mTextLevelUpNum->setText(formatText("+{0}", {int64_t{after} - before}));
    mTextLevelUpNum->object().setActive(isUp);
    imageLevelUpIcon->setActive(isUp);
}

void IkuseiExecutionViewManager::showLimit() {
    const auto& pool = poolOf<GrowthQueries>();
    isLevelLimit = pool.isVessamorIkuseiLimit(mVessamorData.agentId);
    // She can't pass the player's level: at 30 with a player of level 30 she is at the limit, at
    // 29 not by this test.
    if (Camp* camp = findCamp(); camp && mVessamorData.level >= camp->PlayerLevel()) {
        isLevelLimit = true;
        mTextNextLvupRemainExp->setText("-");
        mTextLevelUpNum->setText("");
        rectTransformMaskGreen->setActive(true);
    }
    mNoteIkuseiJougenObject->setActive(isLevelLimit);
    // The second note is for a limit below her highest level, such as the player's level.
    mNoteIkuseiJougenCapObject->setActive(isLevelLimit &&
                                          !pool.isVessamorLevelMax(mVessamorData.agentId));
    mChangeParametersObject->setActive(!isLevelLimit);
}

void IkuseiExecutionViewManager::OnSelectedIkuseiItem(const IkuseiItemCellData& item) {
    if (item.mUseNum >= item.mHaveNum) return;
    items().AddConsumItemNumber(item.mItemID, 1);
    UpdateView(mVessamorData);
}

void IkuseiExecutionViewManager::OnDecideConsumeNumber(int32_t itemId, int32_t num) {
    items().ChangeConsumItemNumber(itemId, num);
    UpdateView(mVessamorData);
}

Routine<> IkuseiExecutionViewManager::train() {
    items().ForceHoldOff();  // another finger may still be choosing
    std::vector<int32_t> chosen;
    for (const IkuseiItemCellData& item : items().IkuseiItemCellList()) {
        // The request takes a flat list of id and count pairs: two of item 5 and one of item 9
        // become 5, 2, 9, 1.
        if (item.mUseNum >= 1) chosen.insert(chosen.end(), {item.mItemID, item.mUseNum});
    }
    // A copy, for UpdateView may replace mVessamorData during the wait, and the celebration needs
    // her level from before.
    data_RoomVessamorData before = mVessamorData;
    Reply reply =
        co_await call(NetworkManager::callExecutionVessamorIkusei, before.agentId, chosen);
    if (!reply) co_return;

    auto girl = poolOf<CharacterQueries>().getAgentrecData(before.agentId);
    if (girl && girl->_levelup == 1) co_await celebrateLevelUp(before.agentId, before.level);
    // DataListSet carries counts over by item id, so uncleared ones would show again for items
    // that the player still holds.
    items().ResetConsumeItemNumber();
    mDialogBase->UpdateViewAll();
}

}  // namespace game
