/*
 * Runs the training screen, where one girl at a time is shown in a training view and an awakening
 * view. mVessamorId says who she is; onUpdate takes it from the pager, and turnTo clears the
 * chosen items and redraws both views. Changes in the pool redraw them as well. Closing goes
 * through leave, which informs the camp and the opener before the screen is removed.
 */
#include "characters/training/DialogVessamorIkuseiExecution.h"

#include "characters/camp/Camp.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/widgets/TabLabels.h"

namespace game {
namespace {

std::vector<VessamorIkuseiBaseCellData> everybody() {
    std::vector<VessamorIkuseiBaseCellData> pages;
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    for (const auto& girl : pool.getRoomVessamorDataList()) {
        // Girls without agent data get no page.
        if (pool.getSDAgentData(girl->data_id)) pages.push_back({girl->agent_id, girl->data_id});
    }
    return pages;
}

}  // namespace

void DialogVessamorIkuseiExecution::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogVessamorIkuseiExecutionParam>();
    // Without an argument the id is empty and the defaults apply.
    auto request = given ? *given : ArgumentDialogVessamorIkuseiExecutionParam();
    mOnClosedIkuseiDialog = request.onClosedIkuseiDialog;
    mIsOpen = true;
    mTextVessamorName->setText("");
    // Both views are set up before turnTo, which already draws into them.
    mIkuseiView->Initialized(*this);
    mKakuseiView->Initialized(*this);
    turnTo(request.vessamorId);
    // What the views depend on: stock, money, player level and her exp. When the tuple changes,
    // both views are drawn again; a girl who isn't found counts as 0 exp.
    auto means = [this] {
        const DataPoolManager& pool = DataPoolManager::GetInstance();
        const auto& girl = pool.getAgentrecData(mVessamorId);
        return std::tuple(pool.getStockFingerprint(), pool.getGameMoney(), pool.getPlayerLevel(),
                          girl ? girl->exp : 0);
    };
    follow(shown(), means, [this](const auto&) { UpdateViewAll(); });
    bindButtons();
    mToggleGroup->Initialize(static_cast<int>(request.ikuseiType));
    ChangeIkuseiView(request.ikuseiType);

    if (!DataPoolManager::GetInstance().getRoomVessamorData(mVessamorId, false)) {
        vessamorIkuseiBaseListScript->showPages({}, "");
        // Closes by the usual way, so that the opener's callback still runs.
        return nextFrame(shown(), [this] { OnClickedCloseButton(); });
    }
    auto& pages = request.ListVessamorBaseObjectsCellData;
    // Moving the pages out is fine, as request is a local copy of the argument.
    vessamorIkuseiBaseListScript->showPages(pages ? std::move(*pages) : everybody(), mVessamorId);
    nextFrame(shown(), [this] {
        arrowAnimationNext->Play(1);
        arrowAnimationPrev->Play(-1);
    });
}

void DialogVessamorIkuseiExecution::bindButtons() {
    mButtonClose->onFirstClick(shown(), [this] { OnClickedCloseButton(); });
    mButtonIkusei->onClick(shown(), [this] { OnClickTabButton(IKUSEI_TYPE::IKUSEI); });
    mButtonKakusei->onClick(shown(), [this] { OnClickTabButton(IKUSEI_TYPE::KAKUSEI); });
    buttonNext->onClick(shown(), [this] { OnClickedNextButton(); });
    buttonPrev->onClick(shown(), [this] { OnClickedPrevButton(); });
}

// Follows the pager, and keeps fingers off the views while it moves.
void DialogVessamorIkuseiExecution::onUpdate(const Tick&) {
    bool isMoving = vessamorIkuseiBaseListScript->Controller().IsMoving();
    canvasGroupExecutionMainView->blocksTouches = mIsOpen && !isMoving;
    const VessamorIkuseiBaseCellData* page = vessamorIkuseiBaseListScript->selected();
    // The comparison keeps turnTo from running at each tick, which would wipe the items being
    // chosen.
    if (!mIsOpen || !page || page->mAgentId == mVessamorId) return;
    // A page whose girl the pool lacks is passed over, and the views keep the last one.
    if (DataPoolManager::GetInstance().getAgentrecData(page->mAgentId)) turnTo(page->mAgentId);
}

void DialogVessamorIkuseiExecution::turnTo(const std::string& agentId) {
    mVessamorId = agentId;
    mIkuseiView->items().ForceHoldOff();  // another finger may still be choosing for the last one
    // Items chosen for one girl must not carry over to the next.
    mIkuseiView->items().ResetConsumeItemNumber();
    UpdateViewAll();
}

void DialogVessamorIkuseiExecution::UpdateViewAll() {
    auto girl = DataPoolManager::GetInstance().getRoomVessamorData(mVessamorId, false);
    if (!girl) return;
    mTextVessamorName->setText(girl->Name);
    mIkuseiView->UpdateView(*girl);
    mKakuseiView->UpdateView(*girl);
}

void DialogVessamorIkuseiExecution::ChangeIkuseiView(IKUSEI_TYPE type) {
    bool isAwakening = type == IKUSEI_TYPE::KAKUSEI;
    mIkuseiView->SetActive(!isAwakening);
    mKakuseiView->SetActive(isAwakening);
    colorTabLabels({mButtonIkusei, mButtonKakusei}, isAwakening);
    if (!isAwakening) return;
    // The training view is now hidden, so a press still held on its items has to end.
    mIkuseiView->items().ForceHoldOff();
    nextFrame(shown(),
              [] { DataPoolManager::GetInstance().checkAndOpenSpotTutorial_TimingAwake(); });
}

void DialogVessamorIkuseiExecution::OnClickedCloseButton() {
    // The exchange lets the first call through; a second one, say the back key after the button,
    // finds false and does nothing.
    if (std::exchange(mIsOpen, false)) start(shown(), leave());
}

// The opener draws itself anew while this still covers it.
Routine<> DialogVessamorIkuseiExecution::leave() {
    // The camp moves to the girl shown last, who may differ from the one the dialog opened with.
    if (Camp* camp = findCamp()) camp->OnChangeSelectChara(mVessamorId);
    if (auto action = mOnClosedIkuseiDialog) action();
    // Leaves the opener two frames to redraw before the cover goes.
    co_await frames(2);
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

void DialogVessamorIkuseiExecution::OnDisableScreen() {
    // Also stops onUpdate from following the pager once the screen is off.
    mIsOpen = false;
    arrowAnimationNext->Stop();
    arrowAnimationPrev->Stop();
}

}  // namespace game
