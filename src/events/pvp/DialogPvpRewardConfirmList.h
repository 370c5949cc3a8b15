#pragma once

#include "events/pvp/PvpLists.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Tells how many points a VS live brings at each rank.
class DialogPvpRewardConfirmList : public ClosableDialog {
public:
    void OnEnabledScreen() override {
        closeWith({mButtonClose, mButtonOK});
        mListView->UpdateList();
    }

private:
    CustomButton *mButtonClose, *mButtonOK;
    PvpRewardContentListScript* mListView;
    WIDGETS(mButtonClose, mButtonOK, mListView)
};

}  // namespace game
