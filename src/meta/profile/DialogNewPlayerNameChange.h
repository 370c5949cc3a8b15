#pragma once

#include "meta/profile/PlayerNameDialog.h"

namespace game {

// Takes a new player's first name, and hands her back to the tutorial.
class DialogNewPlayerNameChange : public PlayerNameDialog {
private:
    Routine<> decide(std::string name) override;
    void onNameChanged() override;
};

}  // namespace game
