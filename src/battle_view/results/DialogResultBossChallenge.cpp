/*
 * Shows how a boss battle ended: the items or a line of text after a win, the text alone after a
 * loss. Opening reads the result first, clears what an earlier showing left, and then fills in one
 * of the two outcomes. Closing by a button may start the story after the battle, while the back
 * key only closes.
 */
#include "battle_view/results/DialogResultBossChallenge.h"

#include "battle/loop/Adventure.h"
#include "pool/battles/StageQueries.h"
#include "shell/display/FadeManager.h"
#include "shell/display/InputLock.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// The lock of a call that has begun meanwhile stays.
void lowerMask() {
    if (!InputLock::isHeld()) FadeManager::Instance().ScreenBaseMaskEnable(false);
}

}  // namespace

void DialogResultBossChallenge::OnEnabledScreen() {
    lowerMask();
    // This must come first, as the steps below read mResult. An argument of another type throws
    // here.
    mResult = std::any_cast<BossResult>(Argument);
    RegisterButtonEvent();
    CommonSetting();
    AllDropImageReset();
    NonDropText->object().setActive(false);
    celebration->setActive(IsBattleWin());
    IsBattleWin() ? BattleWin() : BattleLose();
}

void DialogResultBossChallenge::OnDisableScreen() {
    lowerMask();
    AllDropImageReset();
}

void DialogResultBossChallenge::RegisterButtonEvent() {
    okButton->onClick(shown(), [this] { RemoveScreen(); });
    closeButton->onFirstClick(shown(), [this] { RemoveScreen(); });
    Button_OutView->onFirstClick(shown(), [this] { RemoveScreen(); });
    Button_OutView->setInteractable(false);
}

void DialogResultBossChallenge::CommonSetting() {
    const auto& pool = poolOf<StageQueries>();
    stageTitle->setText(pool.getStageName(mResult.stageId));
    stageName->setText(pool.getStageTitle(mResult.stageId));
}

void DialogResultBossChallenge::BattleWin() {
    // Without room the text says so even if there are items; with room but no items it says that
    // nothing was dropped.
    mResult.hasRoom && !mResult.items.empty() ? itemList->DataListUpdate(mResult.items)
                                              : SetNonDropText(mResult.hasRoom);
    winOrLoseImage->sprite = sprites[0]->sprite;
}

void DialogResultBossChallenge::BattleLose() {
    // A loss has nothing to do with room, so it takes the text for no drop.
    SetNonDropText(true);
    winOrLoseImage->sprite = sprites[1]->sprite;
}

void DialogResultBossChallenge::SetNonDropText(bool isReceiveItem) {
    NonDropText->object().setActive(true);
    NonDropText->setText(
        TextManager::instance().Get(isReceiveItem ? "BOSS_NON_DROPITEM" : "BOSS_NON_RECIEVE_ITEM"));
}

void DialogResultBossChallenge::RemoveScreen() {
    // The live's screen lasts as long as the scene. A second tap while this closes tells no second
    // story.
    auto* live = ScreenManager::Instance().GetScreen<ScreenBase>(ScreenName::Quest);
    // The win is read and cleared in one step. The story runs on the life of the live's screen,
    // because this dialog is removed just below and would take the routine with it.
    if (std::exchange(mResult.isWin, false) && live)
        start(live->life(), AdventurePlay(mResult.stageId));
    OnBackKey();
}

void DialogResultBossChallenge::OnBackKey() {
    lowerMask();
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

// It is static and has its own copy of the stage, so it needs nothing of the dialog while it
// waits.
Routine<> DialogResultBossChallenge::AdventurePlay(int32_t stageId) {
    co_await until([] { return ScreenManager::Instance().IsPlayableInstantAdv(); });
    AdventureBattleAfter().Play(stageId);
}

}  // namespace game
