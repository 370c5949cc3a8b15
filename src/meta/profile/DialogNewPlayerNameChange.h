#pragma once

#include "meta/profile/TextEntryDialog.h"

namespace game {

// Takes a new player's first name, and hands her back to the tutorial.
class DialogNewPlayerNameChange : public TextEntryDialog {
public:
    DialogNewPlayerNameChange() : TextEntryDialog(kLongestName) {}

private:
    Routine<> decide(std::string setting_name) override;
};

}  // namespace game
