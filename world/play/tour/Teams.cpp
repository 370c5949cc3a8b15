// The three teams, and a girl's buildings and jewels.
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

// Looks at the teams and then at one girl's buildings and jewels, all from the camp screen that
// play opens by name. formTeams closes its dialog again, since dress taps buttons of the screen
// beneath it.
void formTeams(Tour& tour) {
    // With mMarkerRemove nobody is selected, and deciding on that leaves the slot empty.
    tour.visit({
        {"Button_UI_Hensei", "mListHenseiSlot0", "formation", 1},
        {"mListHenseiSlot1/mButtonToOrganize", "mCharaSelectScript", "member", 1},
        {"mMarkerRemove", "mNotSelectedText", "nobody"},
        {"mButtonDecide", "mEmptySlotDeco", "empty_slot", 1},
        {"DialogHensei/mButtonClose", "", ""},
    });
}

void dress(Tour& tour) {
    // Buildings come first, then Button_Vessamor leads back to the girl before the jewels open.
    // The filter is decided before a jewel is set, so the jewel comes from the filtered list.
    tour.visit({
        {"Button_Sisetu", "Button_AutoEquip", "", 1},
        {"mButtonEquipSlot", "mListScript", "buildings", 1},
        {"mListScript/mItemIcon", "DialogBuildingDetail", "building", 1},
        {"DialogBuildingDetail/mButtonOk", "", ""},
        {"mListScript/mButtonEquip", "", "", 1},
        {"Button_Vessamor", "", "", 1},
        {"Button_Jewel", "Button_AutoJewel", "", 1},
        {"mSlotButton", "mItemListScript", "jewels", 1},
        {"mButtonFilterSettings", "DialogJewelFilterSetting", ""},
        {"mFilterButtonList1", "", "jewel_filter"},
        {"mButtonDecide", "", "filtered_jewels", 1},
        {"mItemListScript/mButtonChange", "", "jewel_set", 1},
    });
}

void play(Tour& tour) {
    tour.enterTown("growing");
    ScreenManager::Instance().ChangeScreen(ScreenName::Jinei);
    // The change of screen takes time; without this wait the first tap could come before the camp
    // is there.
    tour.player.waitFor("Button_Ikusei");
    formTeams(tour);
    dress(tour);
}

const Tour::Entry kEntry("teams", play);

}  // namespace
}  // namespace world
