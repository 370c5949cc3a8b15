// The three teams, a girl's buildings and jewels, and the way to a raid.
#include "characters/buildings/ArgumentDialogSelectBuildingParam.h"
#include "equipment/jewels/ArgumentDialogEquipJewelSelectParam.h"
#include "net/Call.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

void open(const char* dialog, std::any argument) {
    ScreenManager::Instance().AddDialog(dialog, std::move(argument));
}

void formTeams(Tour& tour) {
    open(ScreenName::DialogHensei, TYPE_HOUCHI);
    tour.visit({
        {"", "mListHenseiSlot0", "formation", 1},
        {"mListHenseiSlot1/mButtonToOrganize", "mCharaSelectScript", "member", 1},
        {"mMarkerRemove", "mNotSelectedText", "nobody"},
        {"mButtonDecide", "mEmptySlotDeco", "empty_slot", 1},
        {"DialogHensei/mButtonClose", "", ""},
    });
}

void dress(Tour& tour) {
    open(ScreenName::DialogSelectBuilding, ArgumentDialogSelectBuildingParam{0, "a10001", {}, {}});
    tour.visit({
        {"", "mListScript", "buildings", 1},
        {"mListScript/mItemIcon", "DialogBuildingDetail", "building", 1},
        {"DialogBuildingDetail/mButtonOk", "", ""},
        {"mListScript/mButtonEquip", "", "", 1},
    });
    open(ScreenName::DialogEquipJewelSelect, ArgumentDialogEquipJewelSelectParam{0, "a10001", {}});
    tour.visit({
        {"", "mItemListScript", "jewels", 1},
        {"mButtonFilterSettings", "DialogJewelFilterSetting", ""},
        {"mFilterButtonList1", "", "jewel_filter"},
        {"mButtonDecide", "", "filtered_jewels", 1},
    });
}

void play(Tour& tour) {
    tour.enterTown("growing");
    formTeams(tour);
    dress(tour);
}

Routine<> openSortie() {
    co_await call(NetworkManager::callRaidBossInfoList);
    auto raid = DataPoolManager::GetInstance()
                    .getRaidBossInfoListWithFilter(RaidQueries::RAIDTOP_TAB_JOIN)
                    .at(0);
    co_await call(NetworkManager::callRaidMarshaling, raid.bossID);
    open(ScreenName::RaidSyutugekiReady, raid);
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
