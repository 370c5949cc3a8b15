/*
 * Makes the character widgets known to the layout loader: each gets a tag name, and some get
 * attributes that fill their fields. The status rows and star rows, which arrange their children
 * in a group, are built through addInGroup. The style sheet is loaded last, when the names are
 * registered.
 */
#include "characters/widgets/CharacterWidgets.h"

#include "characters/sort/SortBar.h"
#include "characters/widgets/LivingVessamor.h"
#include "characters/widgets/StarRow.h"
#include "characters/widgets/StatusWidgets.h"
#include "characters/widgets/TapVoiceSoundPlayObject.h"
#include "characters/widgets/VessamorFullBodyImageController.h"
#include "engine/ui/Groups.h"

namespace game {
namespace {

// The widget and the kind are template arguments, so each use is a plain function that
// registerWidget can take as a factory.
template <class Widget, Group::Kind kind>
Widget& addInGroup(Object& object) {
    object.get<Group>()->kind = kind;
    return object.add<Widget>();
}

void registerStatusRows(LayoutLoader& layouts) {
    auto rows = layouts.registerWidget("StatusRows", addInGroup<StatusRows, Group::Kind::Grid>);
    rows.with<Group>()
        .attribute("row", &StatusRows::row)
        .choice("first", &StatusRows::order, {{"gdp", kGdpFirst}, {"farm", kFarmFirst}});
    for (size_t i = 0; auto name : {"farm", "indu", "comm", "gdp", "sat", "men", "off", "def"}) {
        // Each setter captures its place in the list, farm 0, gdp 3, def 7, so the names must stay
        // in the order of the signs array.
        rows.attribute(name, [at = i++](StatusRows& all, SpritePtr sign) { all.signs[at] = sign; });
    }
}

}  // namespace

void registerCharacterWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<VessamorFullBodyImageController>("VessamorFullBodyImageController");
    layouts.registerWidget<TapVoiceSoundPlayObject>("TapVoiceSoundPlayObject");
    layouts.registerWidget<LivingVessamor>("LivingVessamor")
        .attribute("picture", &LivingVessamor::picture)
        .attribute("blinking", &LivingVessamor::blinking)
        .attribute("pleased", &LivingVessamor::pleased)
        .attribute("touch", &LivingVessamor::touch);
    layouts.registerWidget<VessamorStatusPiece>("VessamorStatusPiece");
    layouts.registerWidget<VessamorStatusCell>("VessamorStatusCell");
    registerStatusRows(layouts);
    layouts.registerWidget("StarRow", addInGroup<StarRow, Group::Kind::Row>)
        .with<Group>()
        .attribute("lit", &StarRow::mImageStarEnable)
        .attribute("unlit", &StarRow::mImageStarDisable)
        .attribute("litColor", &StarRow::litColor)
        .attribute("unlitColor", &StarRow::unlitColor)
        .attribute("starSize", &StarRow::starSize);
    layouts.registerWidget<SortBar>("SortBar");
    layouts.loadStyle("layouts/CharacterWidgets.xml");
}

}  // namespace game
