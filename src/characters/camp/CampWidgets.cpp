/*
 * Registers the widgets a camp layout can name: two scrolling lists with their cells, the building
 * slots, and three animations. The two mode animations share a template, because each also takes a
 * pair of attributes from the layout.
 */
#include "characters/camp/CampWidgets.h"

#include "characters/camp/CampAnimations.h"
#include "characters/camp/JineiCharaSelect.h"
#include "characters/camp/VessamorBaseObjectsList.h"
#include "shell/lists/ListWidgets.h"

namespace game {
namespace {

// Animation must have members called CharaBase and EquipBase, since their addresses are taken
// here; a type without them does not compile.
template <class Animation>
void registerModeAnimation(LayoutLoader& layouts, const char* name) {
    layouts.registerWidget<Animation>(name)
        .attribute("chara", &Animation::CharaBase)
        .attribute("equip", &Animation::EquipBase);
}

}  // namespace

void registerCampWidgets(LayoutLoader& layouts) {
    registerList<VessamorBaseObjectsList, VessamorBaseObjectsCell>(layouts,
                                                                   "VessamorBaseObjectsList");
    registerList<JineiCharaSelect, CharaSelectIconCell>(layouts, "JineiCharaSelect");
    layouts.registerWidget<JineiEquipManager>("JineiEquipManager");
    layouts.registerWidget<ChangeStatusAnimation>("ChangeStatusAnimation");
    registerModeAnimation<RoomCharaToEquipAnimation>(layouts, "RoomCharaToEquipAnimation");
    registerModeAnimation<RoomEquipToCharaAnimation>(layouts, "RoomEquipToCharaAnimation");
}

}  // namespace game
