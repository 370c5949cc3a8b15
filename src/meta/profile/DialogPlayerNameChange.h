#pragma once

#include "meta/profile/TextEntryDialog.h"

namespace game {

// Renames the player, once the server has passed the name and she has confirmed it.
class DialogPlayerNameChange : public TextEntryDialog {
public:
    DialogPlayerNameChange() : TextEntryDialog(kLongestName) {}

private:
    std::string initialText() const override;
    bool accepts(const std::string& name) const override;
    Routine<> decide(std::string setting_name) override;
};

}  // namespace game
