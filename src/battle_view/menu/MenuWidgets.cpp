/*
 * Makes the widgets of the battle menu known to the layout loader by name, and gives the menu an
 * attribute for each picture of its boss states and win rates.
 */
#include "battle_view/menu/MenuWidgets.h"

#include "battle_view/menu/BattleEquipeView.h"
#include "battle_view/menu/BattleMenu.h"

namespace game {

void registerMenuWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<BattleFeature>("BattleFeature");
    layouts.registerWidget<BattleEquipeView>("BattleEquipeView");

    // The menu's pictures: stillBar, possibleArrow, reservedButton, sureRate and so on.
    auto menu = layouts.registerWidget<BattleMenu>("BattleMenu");
    using Data = BossProgressArrowData;
    // The place in the list is the index in the array: "possible" with "Arrow" fills
    // bossProgressArrowData[1].bossProgressArrow. A new order here would swap the pictures.
    for (size_t i = 0; std::string state : {"still", "possible", "reserved"}) {
        for (auto [name, part] : {std::pair("Bar", &Data::bossProgressArrowBG),
                                  {"Arrow", &Data::bossProgressArrow},
                                  {"Button", &Data::bossButton}}) {
            menu.attribute(state + name, [i, part](BattleMenu& widget, SpritePtr sprite) {
                widget.bossProgressArrowData[i].*part = std::move(sprite);
            });
        }
        ++i;
    }
    for (size_t i = 0; const char* name : {"sureRate", "likelyRate", "doubtfulRate"}) {
        // Each setter keeps its own band, from 0 for sureRate to 2 for doubtfulRate.
        menu.attribute(name, [band = i++](BattleMenu& widget, SpritePtr sprite) {
            widget.winrateBgSprite[band] = std::move(sprite);
        });
    }
}

}  // namespace game
