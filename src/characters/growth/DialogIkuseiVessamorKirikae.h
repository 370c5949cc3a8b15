/*
 * Declares the dialog that chooses a girl for one kind of growth. The sort bar and the list supply
 * the choice and the slot cell shows it large.
 */
#pragma once

#include <functional>

#include "characters/growth/IkuseiCharaSelect.h"
#include "characters/sort/SortBar.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

struct ArgumentDialogIkuseiVessamorKirikaeParam {
    IKUSEI_TYPE ikuseiType = IKUSEI_TYPE::IKUSEI;
    std::function<void()> onCloseDialog;  // when it is hidden
};

// Chooses whom to train or to awaken, and stays below the dialog where that is done.
class DialogIkuseiVessamorKirikae : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override;

    // Serves taps and the default alike: it stores the id, relists and sets the decide button.
    void OnChangeSelectChara(const std::string& agentId);
    void SetEnabledDecideButton(bool isEnabled) { mButtonDecide->setInteractable(isEnabled); }
    void OpenIkuseiDialog();
    // The girl just treated may now be at her limit, so a default is sought afresh instead of
    // keeping her.
    void ClosedIkuseiDialog() { chooseDefault(); }

private:
    void chooseDefault();
    void UpdateList(bool isFirst);

    CustomButton *mButtonClose, *mButtonCancel, *mButtonDecide;
    SortBar* mSortBar;
    IkuseiCharaSelect* mCharaSelectScript;
    IkuseiSlotCell* mIkuseiSlotCell;
    WIDGETS(mButtonClose, mButtonCancel, mButtonDecide, mSortBar, mCharaSelectScript,
            mIkuseiSlotCell)

    std::function<void()> mOnCloseDialog;
    // The order of the last listing, compared with the saved one to notice a reversal.
    SORT_ORDER mListedOrder = SORT_ORDER_DESCENDING;
};

}  // namespace game
