/*
 * Runs the dialog in which a girl is chosen for training or awakening, and opens the dialog that
 * carries it out. The list holds the choice in SelectedCharacterId; each change of it relists the
 * girls, refreshes the large view and sets the decide button. When the second dialog closes, the
 * choice starts over with a new default.
 */
#include "characters/growth/DialogIkuseiVessamorKirikae.h"

#include "pool/story/TutorialQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogIkuseiVessamorKirikae::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogIkuseiVessamorKirikaeParam>();
    // Without an argument the dialog serves training and has no callback for closing.
    auto request = given ? *given : ArgumentDialogIkuseiVessamorKirikaeParam();
    mOnCloseDialog = request.onCloseDialog;
    // The kind has to be set before chooseDefault, because the limits in the entries are worked
    // out from it.
    mCharaSelectScript->IkuseiType = request.ikuseiType;
    mCharaSelectScript->ChangeSelectChara = [this](const auto& id) { OnChangeSelectChara(id); };
    // Turning the order round mixes those who can be awakened among the others.
    mSortBar->Initialize(shown(),
                         [this] { UpdateList(TemporarilySaved::SortOrder == mListedOrder); });
    chooseDefault();

    closeWith({mButtonClose, mButtonCancel});
    mButtonDecide->onClick(shown(), [this] { OpenIkuseiDialog(); });
    if (request.ikuseiType != IKUSEI_TYPE::KAKUSEI) return;
    nextFrame(shown(), [] { poolOf<TutorialQueries>().checkAndOpenSpotTutorial_TimingAwake(); });
}

void DialogIkuseiVessamorKirikae::chooseDefault() {
    mCharaSelectScript->Initialize();
    // The default is looked up among the listed entries, so they must be there first.
    // OnChangeSelectChara then lists them again with the mark on her.
    UpdateList(true);
    OnChangeSelectChara(mCharaSelectScript->GetDefaultSelectingCharacterId());
}

void DialogIkuseiVessamorKirikae::OnChangeSelectChara(const std::string& agentId) {
    mCharaSelectScript->SelectedCharacterId = agentId;
    UpdateList(true);
    // If every girl is at her limit, the default is "0" for nobody and the button stays off.
    SetEnabledDecideButton(agentId != IkuseiCharaSelect::DEFAULT_CHARACTER_ID);
}

void DialogIkuseiVessamorKirikae::UpdateList(bool isFirst) {
    IkuseiCharaSelect& list = *mCharaSelectScript;
    // Lets the sort bar's callback tell a new sort type, with the order unchanged, from a reversed
    // order. Only the first keeps those who can be awakened in front.
    mListedOrder = TemporarilySaved::SortOrder;
    list.DataListSet(TemporarilySaved::VessamorSortType, mListedOrder, isFirst);
    // Looked up after DataListSet, which replaces the entries that the pointer leads into.
    mIkuseiSlotCell->SetSelectedVessamorData(list.GetIkuseiVessamorData(list.SelectedCharacterId));
}

void DialogIkuseiVessamorKirikae::OpenIkuseiDialog() {
    auto onClosed = whileThere(this, [this] { ClosedIkuseiDialog(); });
    ScreenManager::Instance().AddDialog(ScreenName::DialogVessamorIkuseiExecution,
                                        ArgumentDialogVessamorIkuseiExecutionParam{
                                            mCharaSelectScript->SelectedCharacterId, std::nullopt,
                                            mCharaSelectScript->IkuseiType, onClosed});
}

void DialogIkuseiVessamorKirikae::OnDisableScreen() {
    // Calls a copy, so the function stays whole even if the call leads to mOnCloseDialog being
    // replaced.
    if (auto action = mOnCloseDialog) action();
}

}  // namespace game
