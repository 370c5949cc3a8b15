// The camp in its three modes, with the list of girls and its order.
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

void play(Tour& tour) {
    tour.enterTown("growing");
    // Goes to the camp directly instead of tapping through the footer, so this tour doesn't depend
    // on the way there.
    ScreenManager::Instance().ChangeScreen(ScreenName::Jinei);
    // Button_Vessamor is tapped twice, after the town and after the jewels, because each leaves
    // the girls' mode and the steps that follow need it. The sort dialog is still open at the end.
    tour.visit({
        {"", "Button_Ikusei", "girl", 1},
        {"Button_Sisetu", "Button_AutoEquip", "town"},
        {"Button_AutoEquip", "", ""},
        {"button_Type4_Yes", "mListChangeVessamorStatusAnim0", "town_built"},
        {"Button_Vessamor", "", ""},
        {"Button_Jewel", "Button_AutoJewel", "jewels", 2},
        {"Button_Vessamor", "", ""},
        {"mButtonChangeNext", "", "next_girl", 1},
        {"Button_UI_Kirikae", "DialogVessamorKirikae", "switch"},
        {"mButtonSortCategory", "DialogHenseiSortSetting", "sort"},
    });
}

const Tour::Entry kEntry("camp", play);

}  // namespace
}  // namespace world
