#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// How the player wants to begin on a device without a town.
struct DialogWayToStartChoiceEvent {
    static constexpr int CHOICESNS_NONE = 0;  // with a new one
    int choiceSNS = CHOICESNS_NONE;  // else the network, a RENEKITYPE, whose link has brought one
};

// Asks for it. The player has to choose.
class DialogWayToStartChoice : public ScreenBase {
public:
    void OnEnabledScreen() override;

private:
    CustomButton *mButtonStart, *mButtonTakeOver;
    WIDGETS(mButtonStart, mButtonTakeOver)
};

}  // namespace game
