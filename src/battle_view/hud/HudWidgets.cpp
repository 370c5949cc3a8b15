/*
 * Tells the layout loader which component class stands behind each widget name of the live's
 * display. Some entries also bind attributes to members, so that a layout can supply colours,
 * templates and pictures, or ask for an Image beside the component.
 */
#include "battle_view/hud/HudWidgets.h"

#include "battle_view/hud/BattleAEPlay.h"
#include "battle_view/hud/CommonBattleUI.h"
#include "battle_view/hud/RaidBattleUI.h"
#include "battle_view/hud/ScoreUIText.h"
#include "battle_view/hud/SkillPerformanceAnimation.h"

namespace game {
namespace {

// The returned setter keeps its own copy of the element, because the loader calls it after this
// function has returned. One function thus serves all three picture attributes.
auto pictureOf(CommonEnum::UnitElementType type) {
    return [type](AttributeEffect& effect, SpritePtr sprite) {
        effect.attributeSprite[type] = std::move(sprite);
    };
}

}  // namespace

void registerHudWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<CommonBattleUI>("CommonBattleUI")
        .attribute("orange", &CommonBattleUI::orange);
    layouts.registerWidget<GdpBar>("GdpBar").with<Image>();
    layouts.registerWidget<PlayerUI>("PlayerUI");
    layouts.registerWidget<OtherUI>("OtherUI");
    layouts.registerWidget<NormalBattleScreenUI>("NormalBattleScreenUI");
    layouts.registerWidget<RaidBattleUI>("RaidBattleUI");
    layouts.registerWidget<PassiveSkillComponent>("PassiveSkillComponent").with<Image>();
    // "type" decides whether CreateObject mirrors the column, so it must be set before that
    // routine reads it.
    layouts.registerWidget<PassiveEffect>("PassiveEffect")
        .attribute("row", &PassiveEffect::baseObject)
        .choice("type", &PassiveEffect::Type,
                {{"player", BattleCommon::Type::Player}, {"enemy", BattleCommon::Type::Enemy}});
    layouts.registerWidget<AttributeEffect>("AttributeEffect")
        .attribute("farming", pictureOf(CommonEnum::Farming))
        .attribute("industry", pictureOf(CommonEnum::Industry))
        .attribute("commerce", pictureOf(CommonEnum::Commercial));
    layouts.registerWidget<SkillPerformanceAnimation>("SkillPerformanceAnimation");
    layouts.registerWidget<ScoreUIText>("ScoreUIText");
    layouts.registerWidget<BattleAEPlay>("BattleAEPlay");
}

}  // namespace game
