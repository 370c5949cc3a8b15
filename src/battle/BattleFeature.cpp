/*
 * Adds the battle manager to the feature's managers and sets up the quest screen.
 */
#include "battle/BattleFeature.h"

#include "battle/BattleManager.h"
#include "battle/Screens.h"
#include "shell/Feature.h"

namespace game {

void installBattle(const Feature& feature) {
    feature.managers.add<BattleManager>();
    SCREEN(ScreenQuest);
}

}  // namespace game
