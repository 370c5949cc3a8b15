/*
 * Writes the raid's caption and the turns left, in a warning colour from DEAD_TURN down;
 * InitializeSetTurn must come before ChangeTurn.
 */
#include "battle_view/hud/RaidBattleUI.h"

namespace game {

void RaidBattleUI::InitializeSetTurn(int32_t turns) {
    upCommonText->setText("ゲリラライブ");
    turnCount = turns;
}

Routine<> RaidBattleUI::ChangeTurnText(int32_t turnsLeft) {
    turnText->setText(std::to_string(turnsLeft) + "<size=34>ターン</size>");
    turnText->setColor(turnsLeft <= DEAD_TURN ? orenge : Color{1, 1, 1, 1});
    co_await frames(1);
}

}  // namespace game
