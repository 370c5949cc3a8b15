#pragma once

#include <string>

#include "shell/dialogs/ClosableDialog.h"
#include "startup/account/SocialAccount.h"

namespace game {

// Links the player's town to an account of a social network, or takes such a link back. With it,
// the town can be taken over on another device.
class DialogSNSRenkei : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override { mWork.clear(); }

    void UpdateView();
    // They link, or take the link back.
    void OnTwitterRendou() { begin(RENEKITYPE_TWITTER); }
    void OnLineRendou() { begin(RENEKITYPE_LINE); }

private:
    void begin(RENEKITYPE network);
    Routine<> rendou(RENEKITYPE network);
    Routine<> sendJoin(RENEKITYPE network);
    Routine<> disjoin(RENEKITYPE network);

    CustomButton *button_Twitter, *button_Line;
    Object *image_NoJoin_Twitter, *image_NoJoin_Line, *image_Joined_Twitter, *image_Joined_Line;
    WIDGETS(button_Twitter, button_Line, image_NoJoin_Twitter, image_NoJoin_Line,
            image_Joined_Twitter, image_Joined_Line)

    Bag mWork;  // a new tap ends what the one before had begun
};

}  // namespace game
