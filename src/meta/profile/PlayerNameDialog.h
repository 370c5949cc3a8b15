#pragma once

#include "meta/profile/TextEntryDialog.h"

namespace game {

// Has the server take the name on which the player has decided.
class PlayerNameDialog : public TextEntryDialog {
public:
    PlayerNameDialog() : TextEntryDialog(kLongestName) {}

    void DialogEventReceive(int select);  // her answer to whether she is sure; 0 is no

protected:
    Routine<> change();
    virtual void onNameChanged() = 0;

    std::string setting_name;
};

}  // namespace game
