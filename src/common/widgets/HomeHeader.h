#pragma once

#include "base/Game.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// Who the mayor is and what she owns, above the main screens. Layouts place it with
// use="HomeHeader".
class HomeHeader : public Component {
public:
    // Follows the player's values for as long as the bag lasts.
    void Initialize(Bag& bag);
    void SetHidden() { showTexts(false); }
    void SetView();
    void UpdateChargeMarker();

private:
    void showTexts(bool isShown);
    static void openCharge(Ref<HomeHeader> header);

    CustomButton* btn_Charge1;
    Object* img_Marker_Charge;
    Label *text_PlayerLevel, *text_PlayerName, *text_GameMoney, *text_TotalPower,
        *text_RealMoneyCoin;
    WIDGETS(btn_Charge1, img_Marker_Charge, text_PlayerLevel, text_PlayerName, text_GameMoney,
            text_TotalPower, text_RealMoneyCoin)
};

}  // namespace game
