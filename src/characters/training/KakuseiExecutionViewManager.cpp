/*
 * Previews the next awakening of one girl, with its pieces, gold, skill and status, and carries it
 * out. UpdateView fills the widgets, and the cells keep their records, which showHint and the
 * click read later to see whether universal pieces are needed. If not, the request is sent at
 * once; otherwise a confirmation dialog gets this manager and the completion action. After a
 * successful reply the celebration plays, and then the training dialog is refreshed.
 */
#include "characters/training/KakuseiExecutionViewManager.h"

#include "characters/celebration/Celebrations.h"
#include "characters/training/DialogVessamorAwakeExecutionConfirm.h"
#include "characters/training/DialogVessamorIkuseiExecution.h"
#include "net/Call.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/characters/GrowthQueries.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// Red needs a light edge on the dark plate.
void colorAmount(Label& label, bool isEnough, Color color) {
    label.setColor(isEnough ? color : Color{1, 0, 0});
    label.setOutlineColor({1, 1, 1, isEnough ? 0.f : 1.f});
}

}  // namespace

void KakuseiItemCell::UpdateContent(const KakuseiItemCellData& item) {
    mItemData = item;
    // Nothing counts as used while the pieces fall short, so the amount is then red, otherwise
    // orange if some are taken and white if none.
    bool isUsed = item.mIsAwakeAvailable && item.mConsumeNum >= 1;
    mIsSelectedObject->setActive(isUsed);
    mTextConsumeNum->setText(std::to_string(item.mConsumeNum));
    colorAmount(*mTextConsumeNum, item.mIsAwakeAvailable,
                isUsed ? TextManager::OrangeTextColor : Color{1, 1, 1});
    mItemIcon->UpdateContent(std::to_string(item.mItemId), item.mHaveNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
}

void KakuseiExecutionViewManager::Initialized(DialogVessamorIkuseiExecution& dialog) {
    mDialogBase = &dialog;
    mNoteKakuseiJougenObject->setActive(false);
    mButtonAwake->onClick(dialog.shown(), [this] { OnClickedAwakeButton(); });
}

void KakuseiExecutionViewManager::UpdateView(const data_RoomVessamorData& girl) {
    const auto& growth = poolOf<GrowthQueries>();
    mVessamorId = girl.agentId;
    bool isAtLimit = growth.isVessamorAwakeLimit(mVessamorId);
    mNoteKakuseiJougenObject->setActive(isAtLimit);
    for (Object* part : {mItemSelectObject, mChangeParametersObject, mReleaseSkillObject})
        part->setActive(!isAtLimit);
    mButtonAwake->setInteractable(growth.isAvailableAwake(mVessamorId));
    mTextMessage->setText("");
    // At the limit there is no next step to look up; the parts hidden above keep their old
    // contents.
    if (isAtLimit) return;

    int32_t next = girl.awake + 1;
    // Asked for at her present level; if there is no status for the step, her present one fills
    // both columns.
    auto after = poolOf<CharacterQueries>().getVessamorStatus(girl.dataId, girl.level, next);
    showStatusChange(*mStatusRows, girl.status, after.value_or(girl.status), true);
    gridStarBefore->show(girl.awake);
    gridStarAfter->show(next);
    showPieces(girl.dataId, next);
    showSkill(girl.dataId, next);
    showGold(girl.dataId, next);
    showHint();
}

void KakuseiExecutionViewManager::showPieces(int32_t dataId, int32_t next) {
    const auto& pool = poolOf<GrowthQueries>();
    data_VessamorKakuseiItem own = pool.getKakuseiPieceData(dataId, next);
    data_VessamorKakuseiItem universal = pool.getKakuseiItemData(dataId, next);
    int32_t need = pool.GetAgentNextPieceNum(dataId);
    // With 50 needed and 30 of her own, 20 are lacking: 25 universal pieces are enough and 20 are
    // taken, 10 are not and all 10 show in red. With 60 of her own, min caps them at 50, so
    // nothing is lacking.
    int32_t lacking = saturated(int64_t{need} - std::min(own.haveNum, need));
    bool isEnough = universal.haveNum >= lacking;
    mKakuseiPieceCell->UpdateContent({own.itemId, own.haveNum, own.haveNum, isEnough});
    mKakuseiItemCell->UpdateContent(
        {universal.itemId, std::min(universal.haveNum, lacking), universal.haveNum, isEnough});
    mTextNeedPieceNum->setText(std::to_string(need));
}

void KakuseiExecutionViewManager::showSkill(int32_t dataId, int32_t next) {
    // -1 means that this step brings no skill, and the whole part is hidden.
    int32_t id = poolOf<GrowthQueries>().getSkillIdByAwakeCount(dataId, next);
    mReleaseSkillObject->setActive(id != -1);
    const data::SD_Skill* skill = poolOf<PlayerQueries>().getSDSkill(id);
    mTextSkillName->setText(skill ? skill->name : "");
    mTextSkillDescription->setText(skill ? skill->message : "");
}

void KakuseiExecutionViewManager::showGold(int32_t dataId, int32_t next) {
    int64_t need = poolOf<GrowthQueries>().getNeedGoldForAwake(dataId, next);
    int64_t money = poolOf<PlayerQueries>().getGameMoney();
    mTextNeedGoldNum->setText(TextManager::longToStringComma(need));
    mTextHaveGoldNum->setText(TextManager::longToStringComma(money));
    colorAmount(*mTextHaveGoldNum, money >= need, TextManager::OrangeTextColor);
}

void KakuseiExecutionViewManager::showHint() {
    const TextManager& texts = TextManager::instance();
    // This has to come after the button and the pieces are set, for it reads both. UpdateView has
    // already emptied the message, so it stays blank when her own pieces are enough or the text is
    // missing.
    bool isPossible = mButtonAwake->isInteractable();
    if (isPossible && mKakuseiItemCell->ItemData().mConsumeNum < 1) return;
    const char* key = isPossible ? "AWAKE_ENABLE_BY_UNIVERSAL_PEACE_CONVERT" : "AWAKE_DISABLE";
    if (texts.isGet(key)) mTextMessage->setText(texts.Get(key));
}

void KakuseiExecutionViewManager::OnClickedAwakeButton() {
    // This runs long after the click, past the request and the celebration, so whileThere covers
    // the case that the manager is gone by then.
    auto onCompleted = whileThere(this, [this] { OnCompletedVessamorAwake(); });
    const KakuseiItemCellData& universal = mKakuseiItemCell->ItemData();
    if (universal.mConsumeNum < 1) return SendExecutionKakusei(mVessamorId, onCompleted);
    // Universal pieces turn into her own one for one, so the same count stands on both sides.
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogVessamorAwakeExecutionConfirm,
        ArgumentDialogVessamorAwakeExecutionConfirmParam{
            .agentId = mVessamorId,
            .onCompletedVessamorAwake = onCompleted,
            .ItemConsume = {universal.mItemId, universal.mConsumeNum},
            .ItemConverted = {mKakuseiPieceCell->ItemData().mItemId, universal.mConsumeNum},
            .Manager = this});
}

void KakuseiExecutionViewManager::SendExecutionKakusei(
    std::string agentId, std::function<void()> onCompletedAgentAwake) {
    start(mDialogBase->shown(),
          sendExecutionKakuseiAsync(std::move(agentId), std::move(onCompletedAgentAwake)));
}

// The id and the action are taken by value, because they have to outlive the caller while the
// routine waits.
Routine<> KakuseiExecutionViewManager::sendExecutionKakuseiAsync(
    std::string id, std::function<void()> onCompletedAgentAwake) {
    // While input is locked nothing is sent and the action doesn't run.
    if (InputLock::isHeld()) co_return;
    Reply reply = co_await call(NetworkManager::callExecutionVessamorKakusei, id);
    if (!reply) co_return;
    co_await playShow(ScreenName::DialogVessamorAwakeComplete, [&](const ShowEnds& ends) {
        const auto& girl = poolOf<CharacterQueries>().getAgentrecData(id);
        return ArgumentDialogVessamorAwakeCompleteParam{id, girl ? girl->awaken : 0,
                                                        ends.succeeded};
    });
    onCompletedAgentAwake();
}

void KakuseiExecutionViewManager::OnCompletedVessamorAwake() {
    // The dialog is refreshed before the celebration goes, so that it doesn't come back into view
    // with the old values.
    mDialogBase->UpdateViewAll();
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogVessamorAwakeComplete);
}

}  // namespace game
