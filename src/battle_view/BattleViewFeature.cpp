/*
 * Registers the widgets and screens of the battle view, so that layouts can name them.
 * installBattleView does it in one pass over the feature's loader: log and slides, HUD and menus,
 * results, then the field, and last the maps. The strings are the names under which the loader
 * knows each class, so changing one also means changing the layouts that use it.
 */
#include "battle_view/BattleViewFeature.h"

#include "battle/crowd/TraficPersonManager.h"
#include "battle/crowd/TraficUnitAfterEffect.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/actors/Formation.h"
#include "battle_view/field/BattleBG.h"
#include "battle_view/field/BattleCreateObject.h"
#include "battle_view/field/EffectManager.h"
#include "battle_view/field/Spotlight.h"
#include "battle_view/hud/HudWidgets.h"
#include "battle_view/log/ScrollBattleView.h"
#include "battle_view/maps/Maps.h"
#include "battle_view/menu/MenuWidgets.h"
#include "battle_view/Screens.h"
#include "shell/Feature.h"
#include "shell/lists/ListWidgets.h"

namespace game {

namespace {

// Serves both the opening and the closing slide, which need the same three attributes. moveRect
// goes through a function because the layout gives a single object, which is then assigned as a
// braced list of one; the positions are bound directly.
template <class Slide>
void registerSlide(LayoutLoader& layouts, const char* name) {
    layouts.registerWidget<Slide>(name)
        .attribute("moveRect", [](Slide& slide, Ref<Object> rect) { slide.moveRect = {rect}; })
        .attribute("fromPosition", &Slide::fromPosition)
        .attribute("toPosition", &Slide::toPosition);
}

}  // namespace

void installBattleView(const Feature& feature) {
    SCREEN(ScreenBattleMessage);

    LayoutLoader& layouts = feature.layouts;
    layouts.registerWidget<AutoLog>("AutoLog");
    layouts.registerWidget<ScrollBattleView>("ScrollBattleView")
        .attribute("cellParent", &ScrollBattleView::cellParent)
        .attribute("baseObj", &ScrollBattleView::baseObj);
    registerSlide<BattleUIOpenAnimation>(layouts, "BattleUIOpenAnimation");
    registerSlide<BattleUICloseAnimation>(layouts, "BattleUICloseAnimation");
    // The HUD and the menus register their own widgets and need just the loader for it.
    registerHudWidgets(layouts);
    registerMenuWidgets(layouts);
    SCREEN(DialogSelectCostResource);

    SCREEN(DialogResultBossChallenge);
    SCREEN(ScreenBattleResult);
    SCREEN(ScreenLevelUp);
    // A list is registered together with the type of its cells.
    registerList<BossResultGetItemList, BossResultGetItemCell>(layouts, "BossResultGetItemList");

    // The parts of the field. BattleSkillTool reaches EffectManager, Spotlight and
    // TraficPersonManager from this group through field<T>().
    layouts.registerWidget<BattleCreateObject>("BattleCreateObject");
    layouts.registerWidget<CharacterManager>("CharacterManager");
    layouts.registerWidget<CharacterUnit>("CharacterUnit");
    layouts.registerWidget<Formation>("Formation");
    layouts.registerWidget<BattleBG>("BattleBG");
    layouts.registerWidget<EffectManager>("EffectManager");
    layouts.registerWidget<Spotlight>("Spotlight");
    layouts.registerWidget<TraficPersonManager>("TraficPersonManager");
    layouts.registerWidget<TraficUnitAfterEffect>("TraficUnitAfterEffect");

    installMaps(feature);
}

}  // namespace game
