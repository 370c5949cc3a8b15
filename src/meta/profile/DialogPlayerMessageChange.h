#pragma once

#include "meta/profile/TextEntryDialog.h"

namespace game {

// The pool has the player's new message.
struct PlayerMessageChangeEvent {};

// Changes the few words with which the player introduces herself.
class DialogPlayerMessageChange : public TextEntryDialog {
public:
    DialogPlayerMessageChange() : TextEntryDialog(kLongestMessage) {}

private:
    std::string initialText() const override;
    Routine<> decide(std::string setting_input) override;
};

}  // namespace game
