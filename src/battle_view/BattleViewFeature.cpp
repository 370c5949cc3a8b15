#include "battle_view/BattleViewFeature.h"

#include "battle_view/field/EffectManager.h"
#include "battle_view/Screens.h"
#include "shell/Feature.h"

namespace game {

void installBattleView(const Feature& feature) {
    feature.layouts.registerWidget<EffectManager>("EffectManager");
}

}  // namespace game
