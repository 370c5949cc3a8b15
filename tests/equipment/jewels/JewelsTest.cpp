// A girl's jewel slots, and choosing what goes into them.
#include "characters/TeamsWorld.h"
#include "equipment/jewels/DialogEquipJewelSelect.h"
#include "equipment/jewels/JewelSlots.h"
#include "pool/PoolFixture.h"

using namespace game;
using testing::ElementsAre;

namespace {

constexpr const char* kSelect = ScreenName::DialogEquipJewelSelect;
const std::string kGirl = "a10001";  // she wears 70102 and 70701

struct Jewels : TeamsWorld {
    Jewels() { become("growing"); }
    // Puts the slot layout alone on a bare screen and wires by hand what it needs: a change is
    // reported and then redrawn, and follow() reloads the slots when the number of opened ones
    // changes, as it does when the VIP level rises.
    void showSlots() {
        addScreen<ScreenBase>("Case",
                              "<Screen><Box use='layouts/JewelSlots.xml' id='s'/></Screen>");
        open("Case", {});
        auto& slots = widget<JewelSlotManager>("s");
        slots.onChanged = [this, &slots](const auto& before) {
            report(before);
            slots.Reload();
        };
        slots.SetAgentId(kGirl);
        slots.Reload();
        ScreenBase& page = *screens.GetScreenBase("Case");
        page.follow(
            page.shown(), [this] { return pool.getOpenedJewelSlotNum(); },
            [&slots](int) { slots.Reload(); });
        pilot.play(0.5);
    }
    // The slots share one button name, so the button is bound from the child at that position;
    // tapping "mSlotButton" by name reaches the first slot.
    void tapSlot(size_t slot) {
        Button* button;
        Binder(pilot.find("mJewelSlotsView")->child(slot)).bind("mSlotButton", button);
        button->click();
        pilot.play(0.5);
    }
    std::vector<int> rows() const {
        std::vector<int> ids;
        for (const auto& row : widget<EquipJewelListScript>("mItemListScript").cellData)
            ids.push_back(row.mItemId);
        return ids;
    }
    // The taps must end with a button that closes the settings, such as mButtonDecide or
    // mButtonCancel, or the wait for the jewel list fails.
    void filter(std::initializer_list<const char*> taps) {
        pilot.tap("mButtonFilterSettings");
        waitFor(ScreenName::DialogJewelFilterSetting);
        for (const char* tap : taps) pilot.tap(tap);
        waitFor(kSelect);
    }
    const std::vector<std::string>& worn() const { return pool.getAgentEquipedJewelIds(kGirl); }
};

TEST_F(Jewels, GoFromTheStockIntoASlotAndBack) {
    showSlots();
    picture("jewel_slots");
    // Two slots are filled and three are open; the two numbers are read as one string.
    EXPECT_EQ(textOf("mTextOccupiedSlotNum") + textOf("mTextAvailableSlotNum"), "23");
    EXPECT_TRUE(shows("mMarkerObject"));
    pilot.tap("mSlotButton");
    waitFor(kSelect);
    pilot.tap("mItemListScript/mButtonChange");
    waitUntilClosed(kSelect);
    EXPECT_EQ(worn()[0], "70103");
    EXPECT_EQ(pool.getItemHaveNum(70103), 0);
    EXPECT_EQ(pool.getItemHaveNum(70102), 1);
    EXPECT_FALSE(shows("mMarkerObject"));
    expectSamePower();

    for (size_t slot : {1, 2}) {  // the second is empty
        tapSlot(slot);
        pilot.tap("mButtonDetach");
        waitUntilClosed(kSelect);
    }
    // One report for the attached jewel and one for each tap on detach, though the second found
    // nothing to remove: 1 + 2 = 3.
    EXPECT_EQ(reports.size(), 3);
    EXPECT_EQ(textOf("mTextOccupiedSlotNum"), "1");
    EXPECT_EQ(pool.getItemHaveNum(70701), 1);

    // Slot 3 is locked, so a tap asks first: No returns to the slots, Yes leads to the charge
    // screen. The reply then raises the VIP level, which opens a fourth slot without a reload
    // called here.
    tapSlot(3);
    pilot.tap("button_Type4_No");
    waitFor("Case");
    tapSlot(3);
    pilot.tap("button_Type4_Yes");
    waitFor(ScreenName::Charge);
    PoolFixture::reply(pool, R"({"pc": {"vip_level": 2}})");
    screens.RemoveScreen(ScreenName::Charge);
    pilot.play(0.5);
    EXPECT_EQ(textOf("mTextAvailableSlotNum"), "4");
    tapSlot(3);
    waitFor(kSelect);
}

TEST_F(Jewels, AreListedBySeriesAndNarrowedByWhatTheyRaise) {
    open(kSelect, ArgumentDialogEquipJewelSelectParam{0, "a10003", report});  // she wears 70302
    // The series worn in the slot comes first, here 703 because of her 70302. The others follow by
    // series, with the higher level ahead, as 70103 before 70101.
    EXPECT_THAT(rows(), ElementsAre(70301, 70103, 70101, 70201, 71201));
    EXPECT_EQ(textOf("mEquipJewelCellCurrent/mTextName"), "シトリン Lv.2");
    filter({"mFilterButtonList3", "mFilterButtonList0", "mButtonDecide"});
    EXPECT_THAT(rows(), ElementsAre(70103, 70101, 71201));
    filter({"mButtonAllReset", "mButtonCancel"});
    EXPECT_THAT(rows(), ElementsAre(70103, 70101, 71201));
    filter({"mFilterButtonList0", "mButtonDecide"});
    EXPECT_TRUE(shows("nNothingItemObject"));
    pilot.tap("mButtonOK");
    waitUntilClosed(kSelect);

    open(kSelect, ArgumentDialogEquipJewelSelectParam{2, kGirl, report});
    // Slot 2 is empty, so no series is moved ahead and 703 keeps its own place; the filter ended
    // with the previous dialog.
    EXPECT_THAT(rows(), ElementsAre(70103, 70101, 70201, 70301, 71201));
    EXPECT_TRUE(shows("mTextCurrentEquipNone"));
}

TEST_F(Jewels, AFailedCallClosesTheDialogAndChangesNothing) {
    for (std::string method : {"depot/item_list", "jewel/attach"}) {
        // Makes the next answer to that method one that the client takes for a failure: first
        // while the dialog loads its stock, then when a jewel is chosen.
        server->next("ok", method);
        screens.AddDialog(kSelect, ArgumentDialogEquipJewelSelectParam{0, kGirl, report});
        if (method == "jewel/attach") pilot.tap("mItemListScript/mButtonChange");
        acceptError();
        waitUntilClosed(kSelect);
    }
    EXPECT_TRUE(reports.empty());
    EXPECT_EQ(worn()[0], "70102");
}

TEST_F(Jewels, UnknownOnesLeaveTheirPlacesEmpty) {
    pool.getAgentrecData(kGirl)->jewel_ids = {"79999", "what"};
    showSlots();
    EXPECT_TRUE(shows("mFreeSlotObject"));
    tapSlot(0);
    waitFor("the stock", [&] { return shows("mItemListScript"); });
    EXPECT_FALSE(shows("mEquipJewelCellCurrent"));
}

TEST_F(Jewels, TheServerTakesAllOrNothing) {
    auto wearAll = [&](const auto&... jewels) {
        return isDone(NetworkManager::callAutoJewel, kGirl, jewels...);
    };
    EXPECT_FALSE(wearAll("70103", "70103"));                    // there is only one
    EXPECT_FALSE(wearAll("70201", "70201", "70201", "70201"));  // the fourth slot is locked
    EXPECT_FALSE(isDone(NetworkManager::callJewelAttach, kGirl, 3, "70201"));
    EXPECT_FALSE(isDone(NetworkManager::callJewelAttach, kGirl, 2, "40102"));
    EXPECT_TRUE(wearAll("70701", "70103", "70201"));
    EXPECT_THAT(worn(), ElementsAre("70701", "70103", "70201", "", "", "", "", ""));
    // 70701 was worn before and still is, 70201 goes from 5 to 4, and 70102 returns to the stock.
    // The refused calls above must have taken nothing for these to add up.
    for (auto [jewel, left] : {std::pair(70701, 0), {70103, 0}, {70201, 4}, {70102, 1}})
        EXPECT_EQ(pool.getItemHaveNum(jewel), left) << jewel;
}

TEST_F(Jewels, TheOnlyOneOfItsKindMayMoveToAnotherSlot) {
    PoolEdits edits = pool.autoEquipJewel(kGirl);
    // The pool fills the slots before the server is asked here, and her only 70102 moves from slot
    // 0 to slot 2.
    EXPECT_THAT(std::vector(worn().begin(), worn().begin() + 3),
                ElementsAre("70103", "70701", "70102"));
    ASSERT_TRUE(isDone(NetworkManager::callJewelAttach, kGirl, 0, "70103"));
    // Item 0 empties the slot; the single 70103 must come back once, not once for the pool's own
    // edit and again for the server's answer.
    pool.setEquipJewel(kGirl, 0, 0, edits);
    EXPECT_EQ(pool.getItemHaveNum(70103), 1);
}

struct NewMayor : TeamsWorld {};

TEST_F(NewMayor, HasNoJewelSlotsYet) {
    std::string girl = pool.GetVessamorAgentId(TYPE_HOUCHI);
    EXPECT_FALSE(isDone(NetworkManager::callJewelDetach, girl, 0));
    EXPECT_FALSE(isDone(NetworkManager::callAutoJewel, girl));
}

}  // namespace
