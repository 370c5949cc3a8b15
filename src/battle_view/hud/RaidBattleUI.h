#pragma once

#include "base/Game.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"

namespace game {

// Counts down the turns that a raid has left.
class RaidBattleUI : public Component {
public:
    static constexpr int DEAD_TURN = 3;  // from so few on, it warns
    static constexpr Color orenge{0.9f, 0.45f, 0.45f, 1};

    void InitializeSetTurn(int32_t turns);
    void InitText() { turnText->setText(""); }
    Routine<> StartTurnCountAnimation(int32_t turnsDone) { return ChangeTurn(turnsDone); }
    Routine<> ChangeTurn(int32_t turnsDone) { return ChangeTurnText(turnCount - turnsDone + 1); }
    Routine<> ChangeTurnText(int32_t turnsLeft);

private:
    int32_t turnCount = 0;

    Label *upCommonText, *turnText;
    WIDGETS(upCommonText, turnText)
};

}  // namespace game
