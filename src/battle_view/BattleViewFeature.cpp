#include "battle_view/BattleViewFeature.h"

#include "battle/crowd/TraficPersonManager.h"
#include "battle/crowd/TraficUnitAfterEffect.h"
#include "battle_view/field/BattleBG.h"
#include "battle_view/field/EffectManager.h"
#include "battle_view/hud/HudWidgets.h"
#include "battle_view/Screens.h"
#include "shell/Feature.h"

namespace game {

void installBattleView(const Feature& feature) {
    registerHudWidgets(feature.layouts);
    feature.layouts.registerWidget<BattleBG>("BattleBG");
    feature.layouts.registerWidget<EffectManager>("EffectManager");
    feature.layouts.registerWidget<TraficPersonManager>("TraficPersonManager");
    feature.layouts.registerWidget<TraficUnitAfterEffect>("TraficUnitAfterEffect");
}

}  // namespace game
