// Through the warehouse: its tabs, both combines, selling, and the lottery with its five results.
#include "equipment/molding/ScreenEquipOmikuji.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

// Looks the list up afresh on each call. The lottery's screen has to be open by then, since what
// find returns is dereferenced at once.
OmikujiItemList& material(Tour& tour) {
    return *tour.player.find("ScreenEquipOmikuji/listScript")->get<OmikujiItemList>();
}

// A player would need a frame for each.
void choose(Tour& tour, size_t index, bool isChosen) {
    // One event serves for choosing and for dropping, and it names the building by its equip_id,
    // not by its place in the list.
    publish(OmikujiChooseOnOffEvent{isChosen, material(tour).cellData[index].equip_id});
    // No press is played here, so the game gets its frames from this line: one at index 0, 25, 50
    // and so on.
    if (index % 25 == 0) tour.player.play(tour.player.frameTime);
}

// Where the ordinary buildings end and the better ones begin; some of each are chosen.
void showEveryMark(Tour& tour) {
    OmikujiItemList& list = material(tour);
    // Flips every fifth cell: in a list of 12 these are 0, 5 and 10. The flag is read anew for
    // each, so the same lambda both sets the marks and takes them back.
    auto turnOver = [&] {
        for (size_t i = 0; i < list.cellData.size(); i += 5) {
            choose(tour, i, !list.cellData[i].choosed);
        }
    };
    turnOver();
    list.Controller().ScrollTo(3, 0);
    tour.visit({{"", "", "lottery_marks"}});
    // Flips the same cells a second time, so that the lottery goes on with the selection it had
    // before the picture, once the flags have followed the events.
    turnOver();
}

void chooseOnly(Tour& tour, size_t count) {
    OmikujiItemList& list = material(tour);
    // The first count cells are left as they are, so they must have been chosen beforehand. With
    // count 5 and 8 cells, cells 5, 6 and 7 are dropped; a list of 5 or fewer isn't touched.
    for (size_t i = count; i < list.cellData.size(); ++i) choose(tour, i, false);
}

void play(Tour& tour) {
    tour.enterTown("crafter");
    ScreenManager::Instance().ChangeScreen(ScreenName::Souko);
    tour.visit({
        {"", "ScrollViewEquip/imagebase", "buildings"},
        {"Btn_Item", "", "items"},
        {"Btn_Jewel", "", "jewels"},
        {"Btn_JewelGousei", "DialogJewelCombineSelect/imagebase", "jewels_to_combine"},
        {"DialogJewelCombineSelect/itemIcon", "DialogJewelCombineConfirm", ""},
        {"mButtonAdd", "", "jewel_confirm"},
        {"mButtonDecide", "mImageMaskPerformance", "jewel_show", 1.7},
        {"", "DialogJewelCombineComplete", "jewel_made"},
        {"DialogJewelCombineComplete/mButtonNo", "", ""},
        {"mButtonOK", "", ""},

        {"Btn_SetParts", "", "parts"},
        {"Btn_EquipPartsGousei", "DialogEquipPartsCombineSelect/imagebase", "parts_to_combine"},
        {"DialogEquipPartsCombineSelect/itemIcon", "mTextCombineMessage", "parts_confirm"},
        {"mButtonYes", "imageDark", "parts_fly", 0.7},
        {"", "", "parts_show", 1.1},
        {"", "DialogEquipPartsCombineComplete", "building_made"},
        {"DialogEquipPartsCombineComplete/mButtonNo", "", ""},
        {"mButtonPackageCombine", "DialogEquipPartsBulkSell", ""},
        {"mButtonDecide", "objBulk", "bulk_confirm"},
        {"mButtonYes", "imageDark", "bulk_show", 1.8},
        {"", "DialogEquipPartsCombineComplete", "bulk_made"},
        {"DialogEquipPartsCombineComplete/mButtonNo", "", ""},
        {"mButtonOK", "", ""},

        {"Btn_EquipPartsSell", "DialogEquipPartsSellSelect/imagebase", ""},
        {"DialogEquipPartsSellSelect/itemIcon", "mButtonAdd", ""},
        {"mButtonAdd", "", "sell_number"},
        {"mButtonDecide", "DialogEquipPartsSellConfirm", "sell_confirm"},
        {"mButtonYes", "", ""},
        {"mButtonPackageSell", "mRarityButtons0", ""},
        {"mRarityButtons0", "", "bulk_filter"},
        {"mButtonDecide", "DialogEquipPartsBulkSellConfirm", "bulk_sale"},
        {"mButtonYes", "", ""},
        {"mButtonOK", "", ""},

        {"Btn_Equip", "", ""},
        {"Btn_EquipCraft", "ScreenEquipOmikuji/imagebase", "lottery", 1},
        {"btn_ChooseOne", "Button_Rank0", "lottery_ranks"},
        {"Button_AllSelect", "", ""},
        {"Button_Decide", "ScreenEquipOmikuji/Img_nothingBG", "lottery_empty"},
        {"btn_ChooseOne", "", ""},
        {"Button_AllSelect", "", ""},
        {"Button_Decide", "", ""},
    });
    showEveryMark(tour);
    // Rounds 1 to 4 go in with no more than the first five cells, while round 5 takes the
    // selection as it stands. The result is ordered before the button is pressed, and each order
    // replaces the one before it under the same name.
    for (int kind = 1; kind <= 5; ++kind) {
        if (kind < 5) chooseOnly(tour, 5);
        tour.game.server.order("molding", kind);
        // Has to live until visit returns, because visit is handed just a pointer to its
        // characters.
        std::string picture = "result_" + std::to_string(kind);
        tour.visit(
            {{"Button_Execute", "btn_Oncemore", picture.c_str(), 2.2}, {"btn_Oncemore", "", ""}});
    }
}

const Tour::Entry kEntry("warehouse", play);

}  // namespace
}  // namespace world
