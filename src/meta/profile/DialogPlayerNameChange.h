#pragma once

#include "meta/profile/PlayerNameDialog.h"

namespace game {

// Renames the player, once the server has passed the name and she has confirmed it.
class DialogPlayerNameChange : public PlayerNameDialog {
private:
    std::string initialText() const override;
    bool accepts(const std::string& name) const override;
    Routine<> decide(std::string name) override;
    void onNameChanged() override { close(); }
};

}  // namespace game
