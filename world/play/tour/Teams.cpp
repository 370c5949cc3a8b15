// The three teams, a girl's buildings and jewels, and the way to a raid.
#include "net/Call.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

void formTeams(Tour& tour) {
    tour.visit({
        {"Button_UI_Hensei", "mListHenseiSlot0", "formation", 1},
        {"mListHenseiSlot1/mButtonToOrganize", "mCharaSelectScript", "member", 1},
        {"mMarkerRemove", "mNotSelectedText", "nobody"},
        {"mButtonDecide", "mEmptySlotDeco", "empty_slot", 1},
        {"DialogHensei/mButtonClose", "", ""},
    });
}

void dress(Tour& tour) {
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
    tour.player.waitFor("Button_Ikusei");
    formTeams(tour);
    dress(tour);
}

Routine<> openSortie() {
    co_await call(NetworkManager::callRaidBossInfoList);
    auto raid = DataPoolManager::GetInstance()
                    .getRaidBossInfoListWithFilter(RaidQueries::RAIDTOP_TAB_JOIN)
                    .at(0);
    co_await call(NetworkManager::callRaidMarshaling, raid.bossID);
    ScreenManager::Instance().AddDialog(ScreenName::RaidSyutugekiReady, raid);
}

void playSortie(Tour& tour) {
    tour.enterTown("raids");
    Bag bag;
    start(bag, openSortie());
    tour.visit({{"", "image_BossFace", "sortie", 1}});
}

const Tour::Entry kEntry("teams", play), kSortie("sortie", playSortie);

}  // namespace
}  // namespace world
