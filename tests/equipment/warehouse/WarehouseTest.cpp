/*
 * Plays the warehouse screens against a server that the tests control: combining parts into
 * buildings, mixing jewels, selling parts and melting buildings in the lottery. The fixture logs
 * in, taps through the dialogs and reads their lists from the cell data, while the pool supplies
 * the client's view of gold, materials and stock. Several tests log in again at the end, which
 * loads the pool anew, so that what the client worked out for itself is compared with what the
 * server kept. Refused calls are arranged before the tap that makes them.
 */
#include <SDL_keycode.h>

#include <ranges>

#include "base/settings/SettingSaveData.h"
#include "equipment/combining/DialogEquipPartsCombineConfirm.h"
#include "equipment/molding/ScreenEquipOmikuji.h"
#include "equipment/warehouse/SoukoLists.h"
#include "pool/core/PoolEvents.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterItems.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RewardRecords.h"
#include "shell/text/TextManager.h"
#include "startup/HomeWorld.h"

using namespace game;
using namespace game::ScreenName;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

struct Warehouse : HomeWorld {
    // Without the town around it, no live brings buildings meanwhile.
    void enterAs(const char* player) {
        // The player is chosen first, since logging in loads the pool from the server's records of
        // that player.
        server->play(player);
        logIn();
        screens.ChangeScreen(Souko);
    }
    void enter(const char* tab) {
        enterAs("crafter");
        waitFor(Souko);
        pilot.tap(tab);
    }
    void open(const std::string& button, const char* screen) {
        pilot.tap(button);
        waitFor(screen);
        pilot.play(0.2);
    }
    // The second tap comes to whatever lies there by then.
    void tapTwice(const std::string& button) {
        // The place is learned from the touch itself, since the button may be gone when the second
        // tap is made. The bag is declared after this variable, so it is destroyed first, while
        // what its handler writes to still exists.
        Vec2 tapped;
        Bag watching;
        Ui::get().touches.pressed.on(watching, [&](Vec2 pixel) { tapped = pixel; });
        pilot.tap(button);
        pilot.play(0.2);
        pilot.tapAt(tapped);
    }
    void back() {
        pilot.press(SDLK_ESCAPE);
        pilot.play(0.1);
    }
    // Takes the first T under the current screen, be it a dialog or not; the reference lasts no
    // longer than that screen's object.
    template <class T>
    T& inFront() {
        return *screens.GetCurrentScreen()->screenbase->object().findAll<T>(true).at(0);
    }
    // Ids with their counts, of the list in front.
    std::vector<std::pair<int, int>> listed() {
        std::vector<std::pair<int, int>> rows;
        for (const auto& row : inFront<StockList>().cellData)
            rows.emplace_back(row.itemId, row.count);
        return rows;
    }
    // Cells share one name, so the wanted one is renamed for the tap and named back at once, or a
    // later search could find it instead. The row must have a cell at the time, which a row far
    // out of view may not.
    void tapCell(QmrListViewBase& list, int index) {
        auto cell = std::ranges::find(list.Cells(), index, &QmrListViewCellBase::DataIndex);
        (*cell)->object().name = "wanted";
        pilot.tap("wanted/itemIcon");
        (*cell)->object().name = "cell";
    }
    // Turns the item into its row number; the item must be in the list. Where a choice is to have
    // no effect, the screen given is the dialog already in front.
    void choose(int32_t item, const char* screen) {
        StockList& list = inFront<StockList>();
        auto row = std::ranges::find(list.cellData, item, &StockCellData::itemId);
        tapCell(list, static_cast<int>(row - list.cellData.begin()));
        waitFor(screen);
    }
    Label& label(const std::string& name) { return *pilot.find(name)->get<Label>(); }
    long buildings(int32_t kind) const {
        return std::ranges::count(pool.getSoukoEquipAll(), kind,
                                  [](const auto& equip) { return equip->data_id; });
    }
    // The answer set up here counts as a failure for the client, so the tap brings the error
    // dialog, and its OK button must lead to the last screen given.
    void refuse(const char* method, const char* button, const char* screenAfter) {
        server->next("ok", method);
        open(button, DialogNetworkError);
        open("DialogNetworkError/button_Type1_OK", screenAfter);
    }
    // Lets the answer through unchanged and keeps the arguments of the last call only.
    void record(const char* method) {
        server->rewrite(method, [this](const auto& arguments, std::string result) {
            sent.clear();
            for (const auto& argument : arguments) sent.push_back(*argument);
            return result;
        });
    }

    std::vector<std::string> sent;
};

TEST_F(Warehouse, CombinesOneBuildingAndThenAllThatCanBeBuilt) {
    enter("Btn_SetParts");
    // Yellow already warns at 80 of 100; a full warehouse is red, and one with more room is white.
    EXPECT_EQ(label("Text_Equip_Kakutyou").text(), "80/100");
    EXPECT_EQ(label("Text_Equip_Kakutyou").style().color, (Color{1, 1, 0}));
    open("Btn_EquipPartsGousei", DialogEquipPartsCombineSelect);
    // Kinds with the 8 parts that these buildings take come first, the ones that fall short after
    // them, each group by id.
    EXPECT_THAT(listed(),
                ElementsAre(Pair(30304, 16), Pair(30706, 8), Pair(31307, 25), Pair(31505, 12),
                            Pair(30101, 3), Pair(30108, 2), Pair(30208, 1), Pair(30905, 7)));
    choose(30905, DialogEquipPartsCombineSelect);  // one short
    for (int parts : {8, 7}) {                     // a live brings it
        PoolFixture::reply(
            pool, text(R"({"items_modified": [{"item_id": "30905", "num": )", parts, "}]}"));
        pilot.play(0.1);
        // With 8 parts it moves up among those that can be built, so it is last only while it has
        // 7.
        EXPECT_EQ(listed().back() == std::pair(30905, 7), parts == 7);
    }

    int64_t gold = pool.getGameMoney();
    long before = buildings(21505);
    choose(31505, ScreenName::DialogEquipPartsCombineConfirm);
    EXPECT_EQ(label("mTextConsumeGoldValue").text(), "520");
    pilot.tap("mButtonYes");
    waitFor("the show", [&] { return shows("imageDark"); });
    // Going back during the show must lead on to the result, not out of the dialog.
    back();
    EXPECT_TRUE(shows("Layer_15"));
    waitFor(DialogEquipPartsCombineComplete);
    EXPECT_EQ(label("DialogEquipPartsCombineComplete/mTextEquipPartsCount").text(), "12/8");
    back();
    waitFor(DialogEquipPartsCombineSelect);
    EXPECT_EQ(buildings(21505), before + 1);
    EXPECT_EQ(pool.getGameMoney(), gold - 520);

    // Two of the three kinds are used up entirely.
    open("mButtonPackageCombine", DialogEquipPartsBulkSell);
    open("mButtonDecide", ScreenName::DialogEquipPartsCombineConfirm);
    // 16 parts make 2, 8 make 1 and 25 make 3 with one left over. The 4 left of 31505 are too few,
    // so it is missing.
    auto built = ElementsAre(Pair(20304, 2), Pair(20706, 1), Pair(21307, 3));
    EXPECT_THAT(listed(), built);
    EXPECT_EQ(label("mTextConsumeGoldValue").text(), "4,780");
    open("mButtonYes", DialogEquipPartsCombineComplete);
    EXPECT_THAT(listed(), built);
    open("DialogEquipPartsCombineComplete/mButtonNo", DialogEquipPartsCombineSelect);
    open("mButtonOK", Souko);
    // The 80 from the start, the one built singly and the six built together.
    EXPECT_EQ(label("Text_Equip_Kakutyou").text(), "87/100");
    EXPECT_FALSE(shows("img_SetParts_TabMarker"));

    logIn();
    EXPECT_EQ(pool.getGameMoney(), gold - 520 - 4780);
    EXPECT_EQ(pool.getItemHaveNum(31307), 1);
    EXPECT_EQ(buildings(21307), 3);
}

TEST_F(Warehouse, TheFilterButtonLeavesNoDialogWaiting) {
    enter("Btn_SetParts");
    open("Btn_EquipPartsGousei", DialogEquipPartsCombineSelect);
    choose(30304, ScreenName::DialogEquipPartsCombineConfirm);
    // The rank chosen in the first round is still chosen in the second, where the same tap takes
    // it back and makes the button usable again.
    for (int i = 0; i < 2; ++i) {
        open("mButtonFilter", DialogEquipPartsBulkSell);
        pilot.tap("mRankButtons5");  // of rank 100 she holds too few
        open("mButtonDecide", ScreenName::DialogEquipPartsCombineConfirm);
        EXPECT_EQ(canTap("mButtonYes"), i == 1);
    }
    // Two rounds of filtering must not lengthen the way back: three steps still lead out.
    for (int i = 0; i < 3; ++i) back();
    pilot.play(1);
    EXPECT_TRUE(screens.isLevelUpOpen());
}

TEST_F(Warehouse, WhatCannotBePaidOrBuiltIsNotOffered) {
    enterAs("no_gold");
    waitFor(Souko);
    EXPECT_TRUE(shows("Btn_EquipCharge"));
    pool.getPoolResult().pc->vip_level = pool.getMaxVipLevel();
    // The level was written straight into the pool, so the screen has to be told to look again.
    publish(SoukoChangeEvent());
    EXPECT_FALSE(shows("Btn_EquipCharge"));
    pilot.tap("Btn_SetParts");
    open("Btn_EquipPartsGousei", DialogEquipPartsCombineSelect);
    choose(30304, ScreenName::DialogEquipPartsCombineConfirm);
    EXPECT_FALSE(canTap("mButtonYes"));
    EXPECT_EQ(label("mTextHaveGoldValue").style().color, (Color{1, 0, 0}));
    back();

    // A kind that takes 0 parts gives no number to divide the stock by; the batch must come up
    // empty and not be offered.
    const_cast<data::SD_Item*>(pool.getSDItemData(30304))->piece_num = 0;
    open("mButtonPackageCombine", DialogEquipPartsBulkSell);
    open("mButtonDecide", ScreenName::DialogEquipPartsCombineConfirm);
    EXPECT_THAT(listed(), IsEmpty());
    EXPECT_FALSE(canTap("mButtonYes"));
}

TEST_F(Warehouse, SellsSomeOfOneKindAndThenAllOfARarity) {
    enter("Btn_SetParts");
    int64_t before = pool.getMaterial();
    open("Btn_EquipPartsSell", DialogEquipPartsSellSelect);
    choose(31505, DialogEquipPartsChangeSellNumber);
    EXPECT_FALSE(canTap("mButtonDecide"));
    // The number starts at 0 and stops at the 12 in stock: 10, 12, then 2. Two at 13 materials
    // each make the 26 below.
    for (const char* step : {"mButtonAdd10", "mButtonAdd10", "mButtonSub10"}) pilot.tap(step);
    tapTwice("mButtonDecide");
    waitFor(DialogEquipPartsSellConfirm);
    EXPECT_EQ(label("mTextMaterialNum").text(), "26");
    // The refusal must leave the dialog ready for a second try and the materials as they were, or
    // the sum after it would be wrong.
    refuse("depot/item_sell", "mButtonYes", DialogEquipPartsSellConfirm);
    open("mButtonYes", DialogEquipPartsSellSelect);
    EXPECT_EQ(pool.getMaterial(), before + 26);

    open("mButtonPackageSell", DialogEquipPartsBulkSell);
    pilot.tap("mRarityButtons0");
    open("mButtonDecide", DialogEquipPartsBulkSellConfirm);
    EXPECT_THAT(listed(), ElementsAre(Pair(30905, 7), Pair(31505, 10)));
    // 7 and 10 parts at 13 each: 91 + 130 = 221.
    EXPECT_EQ(label("mTextGetMaterialsNum").text(), "221");
    open("mButtonYes", DialogEquipPartsSellSelect);
    EXPECT_EQ(pool.getMaterial(), before + 26 + 221);

    // No filter means all, after which there is nothing to choose from.
    open("mButtonPackageSell", DialogEquipPartsBulkSell);
    open("mButtonDecide", DialogEquipPartsBulkSellConfirm);
    open("mButtonYes", Souko);
    EXPECT_TRUE(shows("ScrollViewSetParts/Img_nothingBG"));
    EXPECT_FALSE(canTap("Btn_EquipPartsSell"));

    int64_t material = pool.getMaterial();
    logIn();
    EXPECT_EQ(pool.getMaterial(), material);
    EXPECT_THAT(pool.getSoukoSetPartsAll(), IsEmpty());
}

TEST_F(Warehouse, ALiveThatBringsNothingLeavesItsListsWhereTheyAre) {
    enter("Btn_Equip");
    auto& scroll = pilot.find("ScrollViewEquip")->get<SoukoEquipListScript>()->Controller();
    scroll.ScrollBy(3, 0.1f);
    pilot.play(0.5);
    // An empty list of changes must not move the rows, while the new building made below sends the
    // list back to its start.
    PoolFixture::reply(pool, R"({"equips_modified": []})");
    EXPECT_EQ(scroll.currentScrollPosition(), 3);
    ASSERT_TRUE(result(call(NetworkManager::callCombineParts, "30304")));
    EXPECT_EQ(scroll.currentScrollPosition(), 0);
}

TEST_F(Warehouse, OpenedAnewItAsksAgainForAPictureThatCouldNotBeHad) {
    server->play("crafter");
    logIn();
    enterTown();
    screens.ChangeScreen(Souko);
    waitFor(Souko);
    pilot.play(1);
    Image& icon = *pilot.find("ScrollViewEquip/imageicon")->get<Image>();
    ASSERT_TRUE(icon.sprite);
    screens.ChangeScreen(Quest);  // it leaves the warehouse loaded
    pilot.play(1);
    // Puts the icon in the state of a failed loading, with a name noted and no sprite, so that
    // only a new request can fill it.
    icon.failedPicture = "lost";
    icon.sprite = nullptr;
    screens.ChangeScreen(Souko);
    waitFor(Souko);
    pilot.play(1);
    EXPECT_TRUE(icon.sprite);
}

TEST_F(Warehouse, JewelsCanBeCombinedFromTheirRankOn) {
    enter("Btn_Jewel");
    for (int rank : {6, 7}) {
        // The button opens at rank 7 and follows the level as soon as a reply changes it.
        PoolFixture::reply(pool, text(R"({"pc": {"level": )", rank, "}}"));
        pilot.play(0.1);
        EXPECT_EQ(canTap("Btn_JewelGousei"), rank == 7);
    }
}

TEST_F(Warehouse, MakesTwoJewelsOfFive) {
    enter("Btn_Jewel");
    open("Btn_JewelGousei", DialogJewelCombineSelect);
    EXPECT_THAT(listed(),
                ElementsAre(Pair(70101, 2), Pair(70201, 5), Pair(70310, 2), Pair(70401, 1)));
    choose(70310, DialogJewelCombineSelect);  // of the highest level
    choose(70201, DialogJewelCombineConfirm);
    pilot.tap("mButtonAdd");
    refuse("jewel/mix", "mButtonDecide", DialogJewelCombineConfirm);
    // After a refused mix the dialog stays but no longer lets a number be confirmed, so the jewel
    // has to be chosen again.
    pilot.tap("mButtonAdd");
    EXPECT_FALSE(canTap("mButtonDecide"));
    back();
    choose(70201, DialogJewelCombineConfirm);
    // Two jewels go into each new one, so 5 allow 2 and use 4; the third tap changes nothing.
    for (int i = 0; i < 3; ++i) pilot.tap("mButtonAdd");
    EXPECT_EQ(label("mTextConsumeNum").text(), "4");
    pilot.tap("mButtonDecide");
    waitFor("the show", [&] { return shows("mImageMaskPerformance"); });
    back();
    waitFor(DialogJewelCombineComplete);
    open("DialogJewelCombineComplete/mButtonClose", DialogJewelCombineSelect);
    EXPECT_THAT(listed(), ElementsAre(Pair(70101, 2), Pair(70202, 2), Pair(70201, 1),
                                      Pair(70310, 2), Pair(70401, 1)));

    logIn();
    EXPECT_EQ(pool.getItemHaveNum(70201), 1);
    EXPECT_EQ(pool.getItemHaveNum(70202), 2);
}

TEST_F(Warehouse, MeltsWhatIsChosenAndWarnsOfWhatIsBetter) {
    enter("Btn_Equip");
    open("Btn_EquipCraft", EquipOmikuji);
    pilot.tap("btn_ChooseOne");
    for (const char* button : {"Button_AllSelect", "Button_Rank4", "Button_Decide"})
        pilot.tap(button);
    waitFor(EquipOmikuji);
    auto& list = inFront<OmikujiItemList>();
    ASSERT_GE(list.cellData.size(), 2u);
    EXPECT_FALSE(canTap("Button_Execute"));  // all of that rarity are better

    // What comes with a live is seen at once.
    int count = pool.getSoukoEquipCount(), rank = pool.getPlayerLevel();
    ASSERT_TRUE(result(call(NetworkManager::callCombineParts, "30304")));
    pilot.play(0.1);
    EXPECT_EQ(label("textSelectCount").text(), text(count + 1, "/100"));
    // Whether imageUpper shows depends on the player's rank, so a change of level must redraw the
    // cells without the list being opened anew.
    for (int reached : {1, rank}) {
        PoolFixture::reply(pool, text(R"({"pc": {"level": )", reached, "}}"));
        pilot.play(0.1);
        EXPECT_EQ(shows("imageUpper"), reached == rank);
    }

    record("molding/molding");
    // Copies, since the list is filled anew after the melting.
    std::string first = list.cellData[0].equip_id, second = list.cellData[1].equip_id;
    // Each tap turns a choice on or off. Rows 0, 1, 0, 0 leave both chosen, with row 0 added last,
    // hence the order second, first.
    for (int index : {0, 1, 0, 0}) tapCell(list, index);
    open("Button_Execute", DialogMultipurpose);
    back();
    waitFor(EquipOmikuji);
    EXPECT_EQ(timesAsked("molding/molding"), 0);
    int64_t gold = pool.getGameMoney();
    open("Button_Execute", DialogMultipurpose);
    open("button_Type5_Yes", EquipOmikujiResult);
    EXPECT_THAT(sent, ElementsAre(second, first));
    EXPECT_EQ(label("textGetCoin").text(), "5,200");
    EXPECT_EQ(pool.getGameMoney(), gold + 5200);
    EXPECT_TRUE(shows("aePlayerResult4"));  // too few for a draw

    // With all that is ordinary chosen again, a second tap on the same place melts nothing.
    SettingSaveData::SaveCraftFilter(0xFF);
    tapTwice("btn_Oncemore");
    pilot.play(0.5);
    EXPECT_EQ(timesAsked("molding/molding"), 1);
    EXPECT_EQ(std::ranges::count(list.cellData, first, &OmikujiItemCellData::equip_id), 0);

    refuse("molding/molding", "Button_Execute", EquipOmikuji);
    server->rewrite("molding/molding", [](const auto&, std::string result) {
        // The key with its quotes and colon is 13 characters long, so this changes the digit right
        // after it. 6 lies beyond the kinds 1 to 5 that the lottery test goes through, and the
        // result must still show its list.
        return result.replace(result.find("\"revelation\":") + 13, 1, "6");
    });
    open("Button_Execute", EquipOmikujiResult);
    EXPECT_FALSE(listed().empty());
    EXPECT_FALSE(shows("kiln"));
    back();
    waitFor(Souko);

    int left = pool.getSoukoEquipCount();
    logIn();
    EXPECT_EQ(pool.getSoukoEquipCount(), left);
}

TEST_F(Warehouse, AFullOneLeadsToTheLotteryAndThenCombines) {
    enterAs("full");
    waitFor(DialogMultipurpose);
    open("button_Type4_No", Souko);
    EXPECT_EQ(label("Text_Equip_Kakutyou").style().color, (Color{1, 0, 0}));
    pilot.tap("Btn_SetParts");
    open("Btn_EquipPartsGousei", DialogEquipPartsCombineSelect);
    choose(30303, ScreenName::DialogEquipPartsCombineConfirm);
    // With no room left the combining is put off: the way leads through the lottery and, on
    // closing its result, back to this confirmation, whose gold and the list behind it must be up
    // to date.
    open("mButtonYes", DialogMultipurpose);
    open("button_Type4_Yes", EquipOmikuji);
    EXPECT_EQ(timesAsked("equip/combine_parts"), 0);
    open("Button_Execute", EquipOmikujiResult);
    open("ScreenEquipOmikujiResult/btn_Close", ScreenName::DialogEquipPartsCombineConfirm);
    EXPECT_EQ(label("mTextHaveGoldValue").text(),
              TextManager::longToStringComma(pool.getGameMoney()));
    EXPECT_EQ(pilot.find("DialogEquipPartsCombineSelect/mItemListScript")
                  ->get<StockList>()
                  ->cellData.size(),
              pool.getSoukoSetPartsAll().size());
    int count = pool.getSoukoEquipCount();
    open("mButtonYes", DialogEquipPartsCombineComplete);
    EXPECT_EQ(label("Text_Equip_Kakutyou").text(), text(count + 1, "/100"));
    EXPECT_EQ(label("Text_Equip_Kakutyou").style().color, (Color{1, 1, 1}));
}

TEST_F(Warehouse, AFailedListOrCombineClosesWhatAskedForIt) {
    enter("Btn_SetParts");
    refuse("depot/piece_list", "Btn_EquipPartsGousei", Souko);
    open("Btn_EquipPartsGousei", DialogEquipPartsCombineSelect);
    choose(30304, ScreenName::DialogEquipPartsCombineConfirm);
    refuse("equip/combine_parts", "mButtonYes", DialogEquipPartsCombineSelect);
    back();
    pilot.tap("Btn_Equip");
    // Here the screen stays open with an empty list; the two failures above closed the dialog that
    // had asked.
    refuse("molding/molding_equips", "Btn_EquipCraft", EquipOmikuji);
    EXPECT_TRUE(shows("ScreenEquipOmikuji/Img_nothingBG"));
    EXPECT_FALSE(canTap("Button_Execute"));
}

TEST_F(Warehouse, WhatHasBeenMadeLeadsToTheCamp) {
    // Starts each round from the Lesson screen, which leads straight into the dialogs without
    // passing through the warehouse.
    auto fromTheHub = [&](const std::string& way, const char* dialog) {
        screens.ChangeScreen(Lesson);
        open(way + "/mButtonBase", dialog);
    };
    server->play("crafter");
    logIn();
    fromTheHub("mButtonGousei", DialogEquipPartsCombineSelect);
    choose(31505, ScreenName::DialogEquipPartsCombineConfirm);
    open("mButtonYes", DialogEquipPartsCombineComplete);
    open("DialogEquipPartsCombineComplete/mButtonYes", Jinei);
    pilot.tap("mEquipButtonList2");
    open("DialogSelectBuilding/mListScript/mButtonEquip", Jinei);
    EXPECT_EQ(timesAsked("agent/attach"), 1);

    fromTheHub("mButtonKyouka", DialogJewelCombineSelect);
    choose(70201, DialogJewelCombineConfirm);
    pilot.tap("mButtonAdd");
    open("mButtonDecide", DialogJewelCombineComplete);
    open("DialogJewelCombineComplete/mButtonYes", Jinei);
    waitFor("her jewels", [&] { return shows("JewelScript"); });

    fromTheHub("mButtonCraft", EquipOmikuji);
    open("btn_ToEquip", Jinei);
    waitFor("her buildings", [&] { return shows("mEquipButtonList2"); });
    EXPECT_TRUE(screens.isLevelUpOpen());
}

TEST_F(Warehouse, TheServerRefusesWrongCallsAndTakesNothing) {
    server->play("crafter");
    logIn();
    using N = NetworkManager;
    std::string spare = pool.getSoukoEquipAll().front()->equip_id;
    const auto& worn = pool.getAgentEquipedIds("a10001");
    // Among the rules broken here: 30706 twice needs 16 parts where there are 8, a jewel is no
    // building part, a building may not be given twice, and one that is worn may not be melted.
    const std::pair<const RpcMethod*, std::vector<std::string>> calls[] = {
        {&N::callCombineParts, {"30706", "30706"}},
        {&N::callCombineParts, {"30304", "70201"}},
        {&N::callJewelCombine, {"70201", "2", "3"}},
        {&N::callJewelCombine, {"70201", "2", "0"}},
        {&N::callJewelCombine, {"70201", "2", "6"}},
        {&N::callJewelCombine, {"70201", "3", "2"}},
        {&N::callJewelCombine, {"70310", "11", "2"}},
        {&N::callEquipOmikujiExcute, {}},
        {&N::callEquipOmikujiExcute, {spare, spare}},
        {&N::callEquipOmikujiExcute, {spare, worn[0]}},
        {&N::callEquipOmikujiExcute, {spare, worn[4]}},
    };
    auto belongings = [&] {
        // The tuple holds copies, so the values from before can be compared after the pool has
        // been loaded again.
        return std::tuple(pool.getGameMoney(), pool.getSoukoEquipCount(),
                          pool.getItemHaveNum(30706), pool.getItemHaveNum(30304),
                          pool.getItemHaveNum(70201));
    };
    auto before = belongings();
    for (const auto& [method, arguments] : calls) {
        SCOPED_TRACE(testing::PrintToString(arguments));
        // The call runs alongside the test, because it ends only after its error dialog has been
        // confirmed.
        auto run = start(bag, call(*method, arguments));
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitFor("its end", [&] { return run->isDone(); });
    }
    logIn();
    EXPECT_EQ(belongings(), before);
}

TEST_F(Warehouse, TheLotteryDrawsOneForFiveAndTheFirstCanBeWorn) {
    server->play("crafter");
    logIn();
    for (int kind = 1; kind <= 5; ++kind) {
        std::vector<std::string> ids;
        // Takes nine from the back, so the first of the list are kept for the last draw.
        for (const auto& equip : pool.getSoukoEquipAll() | std::views::reverse) {
            if (ids.size() < 9) ids.push_back(equip->equip_id);
        }
        int count = pool.getSoukoEquipCount();
        // Settles the outcome of the next draw, so it has to come before the call.
        server->order("molding", kind);
        ASSERT_TRUE(result(call(NetworkManager::callEquipOmikujiExcute, ids)));
        EXPECT_EQ(pool.getEquipOmikujiResultType(), kind);
        // Nine go and one comes, so five rounds bring 80 down to 40.
        EXPECT_EQ(pool.getSoukoEquipCount(), count - 9 + 1);
    }
    // Two rarities above her best would ask for a higher rank than hers.
    std::vector<std::string> best;
    for (const auto& equip : pool.getSoukoEquipAll()) {
        if (best.size() < 5) best.push_back(equip->equip_id);
    }
    server->order("molding", 5);
    ASSERT_TRUE(result(call(NetworkManager::callEquipOmikujiExcute, best)));
    EXPECT_EQ(pool.getSDEquipData(pool.getEquipOmikujiGetEquipList().at(0).item_id)->equip_rank,
              pool.getPlayerLevel());
}

}  // namespace
