#pragma once

#include "pool/battles/VersusResult.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// How a VS live has ended, and what it has done to the player's rank and points. Its argument is a
// VersusResult; without one it shows the pool's.
class DialogVSLiveRewardGet : public ScreenBase {
public:
    static constexpr const char* NO_MOVE_RANK = "(変動なし)";

    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    void showRank(const VersusResult& result);

    CustomButton *button_OutView, *button_Close, *button_OK;
    Object *image_Win, *image_Lose, *image_RankUpArrow, *image_RankDownArrow;
    Label *text_RankBefore, *text_RankAfter, *text_Rate;
    WIDGETS(button_OutView, button_Close, button_OK, image_Win, image_Lose, image_RankUpArrow,
            image_RankDownArrow, text_RankBefore, text_RankAfter, text_Rate)
};

}  // namespace game
