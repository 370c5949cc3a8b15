#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// How the player wants to begin on a device without a town.
struct DialogWayToStartChoiceEvent {
    // With a new one, or with the one that a link to this network has brought.
    enum { CHOICESNS_NONE, CHOICESNS_TWITTER, CHOICESNS_FACEBOOK, CHOICESNS_LINE };
    int choiceSNS = CHOICESNS_NONE;
};

// Asks for it. The player has to choose.
class DialogWayToStartChoice : public ScreenBase {
public:
    void OnEnabledScreen() override;

    void OnButtonStart();
    static void OnButtonTakeOver();

private:
    CustomButton *mButtonStart, *mButtonTakeOver;
    WIDGETS(mButtonStart, mButtonTakeOver)
};

}  // namespace game
