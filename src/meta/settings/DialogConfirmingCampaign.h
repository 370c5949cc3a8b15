#pragma once

#include <string>
#include <vector>

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Lists the campaigns that are running. No server tells of them, so it knows two by heart.
class DialogConfirmingCampaign : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> showCampaigns();

    CustomButton *mButtonClose, *mButtonOk;
    std::vector<Object*> campaignList;  // each holds a label
    WIDGETS(mButtonClose, mButtonOk, campaignList)

    std::vector<std::string> campaignText;
};

}  // namespace game
