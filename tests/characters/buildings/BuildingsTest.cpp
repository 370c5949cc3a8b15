// Choosing a building for a slot, and looking at one.
#include "characters/buildings/DialogSelectBuilding.h"
#include "characters/TeamsWorld.h"
#include "characters/widgets/BeforeStatus.h"

using namespace game;
using testing::ElementsAre;

namespace {

constexpr const char* kSelect = ScreenName::DialogSelectBuilding;
constexpr const char* kDetail = ScreenName::DialogBuildingDetail;
const std::string kGirl = "a10001";

struct Buildings : TeamsWorld {
    Buildings() { become("growing"); }
    std::string worn(int slot, const std::string& girl = kGirl) const {
        return pool.getAgentEquipedIds(girl).at(static_cast<size_t>(slot));
    }
    // Opens the selector for one of kGirl's slots, with report as the callback. The returned list
    // belongs to the dialog, so don't use it once that has closed.
    EquipSelectBuildingList& choose(int slot) {
        open(kSelect, ArgumentDialogSelectBuildingParam{slot, kGirl, report, {}});
        return widget<EquipSelectBuildingList>("mListScript");
    }
};

// Goes through a failed change, a successful one and a removal on the same slot, each starting
// from what the last one left.
TEST_F(Buildings, AreChangedAndTakenOff) {
    auto before = captureBeforeStatus(kGirl);
    std::string old = worn(0);
    int stored = pool.getSoukoEquipCount();
    const auto& rows = choose(0).cellData;
    EXPECT_EQ(std::ssize(rows), stored);
    EXPECT_TRUE(std::ranges::is_sorted(rows, std::greater(),
                                       [](auto& row) { return row.mBuildingData.totalPower; }));
    // Copied out of the row, because the list has closed by the time the girl's slot is compared
    // with it.
    std::string best = rows.at(0).mBuildingData.buildingId;

    // Prepares the answer to the next attach so that it ends in the error dialog. Accepting the
    // error closes the selector, and the old building must still be worn.
    server->next("ok", "agent/attach");
    pilot.tap("mListScript/mButtonEquip");
    acceptError();
    waitUntilClosed(kSelect);
    EXPECT_EQ(worn(0), old);

    choose(0);
    // An offset from the centre (960, 540), which comes to (1587, 625). It has to hit the button
    // of the first row, as the check for best shows.
    pilot.tapAt({960 + 627, 540 + 85});  // where the tutorial points
    waitUntilClosed(kSelect);
    EXPECT_EQ(worn(0), best);
    // The count stays the same, since one building leaves the store and the old one returns to it.
    // The removal further down has nothing to take out, so it adds one.
    EXPECT_EQ(pool.getSoukoEquipCount(), stored);
    // Exactly one report, with the values from before the change: the failed attempt must not have
    // reported anything.
    EXPECT_THAT(reports, ElementsAre(before));
    expectSamePower();

    choose(0);
    pilot.tap("mButtonRemove");
    waitUntilClosed(kSelect);
    EXPECT_EQ(pool.getSoukoEquipCount(), stored + 1);
    choose(0);
    EXPECT_TRUE(shows("textCurrentEquipNone"));
    EXPECT_FALSE(widget<Button>("mButtonRemove").isInteractable());
}

TEST_F(Buildings, TheServerKeepsLandmarksAndWhatOthersWear) {
    std::string spare = pool.getSoukoEquipAll().at(0)->equip_id;
    using Wrong = std::pair<int, std::string>;
    // The spare building is refused for slots 4 and 9. Slot 0 in turn refuses the buildings worn
    // in slots 4 and 1, one worn by another girl, and the id "0".
    for (const auto& [slot, id] : {Wrong(4, spare), Wrong(9, spare), Wrong(0, worn(4)),
                                   Wrong(0, worn(1)), Wrong(0, worn(0, "a10002")), Wrong(0, "0")})
        EXPECT_FALSE(isDone(NetworkManager::callSetEquipBuilding, kGirl, slot, id)) << slot << id;
    // Taking off is refused for the building in slot 4, for one that she doesn't wear and for an
    // empty id.
    for (const std::string& id : {worn(4), spare, std::string()})
        EXPECT_FALSE(isDone(NetworkManager::callUnsetEquipBuilding, kGirl, id)) << id;
}

TEST_F(Buildings, OneAboveTheMayorsRankIsNeitherOfferedNorTaken) {
    become("crafter");
    // Combining part 30706 makes the building with data id 20706, which is then looked up among
    // the spare ones.
    ASSERT_TRUE(isDone(NetworkManager::callCombineParts, 30706));
    auto spare = pool.getSoukoEquipAll();
    auto made = std::ranges::find(spare, 20706, [](const auto& one) { return one->data_id; });
    ASSERT_NE(made, spare.end());
    EXPECT_FALSE(isDone(NetworkManager::callSetEquipBuilding, kGirl, 0, (*made)->equip_id));
    // The selector leaves out just the building that was made, hence one row fewer than there are
    // spare ones.
    EXPECT_EQ(choose(0).cellData.size(), spare.size() - 1);
}

TEST_F(Buildings, ARowShowsTheTwoLargestBonusesAndEveryLoss) {
    choose(0);
    EquipStatusCells cells;
    Binder(*pilot.find("equipSelectBuildCell_Current")).bind("mEquipStatusList", cells);
    using Values = std::array<int64_t, 8>;
    // Values that aren't given are zero, and a zero is never shown. In the third case the loss of
    // 3 at index 0 is shown besides the two largest gains, the 2s at indexes 2 and 7, while the 1
    // at index 1 is dropped: "10100001".
    for (auto [values, shown] : {std::pair(Values{5, 10, 7, 6}, "01100000"),
                                 {{0, 8}, "01000000"},
                                 {{-3, 1, 2, 0, 0, 0, 0, 2}, "10100001"}}) {
        StatusBonuses bonuses;
        for (size_t i = 0; i < values.size(); ++i) bonuses[i].upValue = values[i];
        UpdateStatusList(bonuses, cells);
        std::string actives;
        for (auto* cell : cells) actives += cell->object().isActiveSelf() ? '1' : '0';
        EXPECT_EQ(actives, shown);
    }
}

TEST_F(Buildings, TheDetailsOfferChangesOnlyForAWornOne) {
    // An unknown id makes the dialog close by itself. It is added directly because open() would
    // wait for it to appear, which it might never do.
    screens.AddDialog(kDetail, ArgumentDialogBuildingDetailParam{.buildingId = "nothing"});
    pilot.play(1);
    waitUntilClosed(kDetail);

    open(kDetail, ArgumentDialogBuildingDetailParam{.isNoHaveDetail = true, .noHaveItemId = 20304});
    EXPECT_EQ(textOf("mTextName"), pool.getEquipBuildingDataByItemID(20304)->buildingName);
    EXPECT_FALSE(shows("mButtonChangeBuilding") || shows("mButtonRemoveBuilding"));
    pilot.tap("mButtonOk");
    waitUntilClosed(kDetail);

    // The same argument serves twice, because the visit to the selector in between ends with OK
    // and changes nothing.
    ArgumentDialogBuildingDetailParam owned{worn(1), kGirl, 1, report};
    open(kDetail, owned);
    picture("owned_building");
    std::string name = textOf("mTextName");
    pilot.tap("mButtonChangeBuilding");
    waitFor(kSelect);
    EXPECT_EQ(textOf("equipSelectBuildCell_Current/mTextName"), name);
    pilot.tap("mButtonOK");
    waitUntilClosed(kSelect);

    open(kDetail, owned);
    pilot.tap("mButtonRemoveBuilding");
    waitUntilClosed(kDetail);
    EXPECT_EQ(worn(1), "");
    // The single report is the removal's; looking into the selector and leaving it with OK must
    // not report.
    EXPECT_EQ(reports.size(), 1);
}

}  // namespace
