// The three teams, and who is put into them.
#include "characters/formation/DialogHensei.h"
#include "characters/formation/DialogHenseiVessamorKirikae.h"
#include "characters/formation/HenseiDialogCloseEvent.h"
#include "characters/TeamsWorld.h"
#include "pool/PoolFixture.h"
#include "shell/text/TextManager.h"

using namespace game;
using testing::ElementsAre;

namespace {

constexpr const char* kDialog = ScreenName::DialogHensei;
constexpr const char* kPicker = ScreenName::DialogHenseiVessamorKirikae;

struct Formation : TeamsWorld {
    Formation() {
        // Counts the close events, so a test can check that closing the dialog also announced it,
        // and exactly once.
        receive<HenseiDialogCloseEvent>(bag, [this](const auto&) { ++closings; });
    }
    std::vector<std::string> team(HENSEI_TYPE type) const {  // by slots
        std::vector<std::string> ids;
        // Slots count from 1 and the result from 0, so team(type)[0] is the centre. An empty slot
        // gives an empty string, which keeps the length at five.
        for (int slot = 1; slot <= 5; ++slot)
            ids.push_back(pool.getAgentIdByHenseiSlotId(type, slot));
        return ids;
    }
    int64_t power(const std::string& id) const {
        // An empty slot has no status to read and adds nothing to the sum.
        return id.empty() ? 0 : pool.getVessamorTotalStatus(id)->totalPower;
    }
    void expectPage(const char* title, HENSEI_TYPE type) {
        // Lets the turning of the page come to rest before anything is read.
        pilot.play(0.8);
        int64_t sum = 0;
        for (const std::string& id : team(type)) sum += power(id);
        EXPECT_EQ(textOf("mTextTantoTitle"), TextManager::instance().Get(title));
        EXPECT_EQ(textOf("mTextTotalUnitPowerValue"), withCommas(sum));
        auto& pager = widget<HenseiUnitViewList>("mHenseiUnitViewList");
        // The position of a cell in the list need not be its page, so the cell is found by the
        // data index that the pager has selected.
        Object& page = (*std::ranges::find(pager.Cells(), pager.Controller().getSelectindex(0),
                                           &QmrListViewCellBase::DataIndex))
                           ->object();
        // The widget's slot 0 is the pool's slot 1. The name is looked up by its id, so the centre
        // must be filled when this is called.
        EXPECT_EQ(page.findByName("mListHenseiSlot0")
                      ->find<MarqueeTextCell>()
                      ->object()
                      .get<Label>()
                      ->text(),
                  pool.getRoomVessamorData(team(type)[0], true)->Name);
    }
    HenseiCharaSelect& pickFor(int slot) {
        // Callers count slots from 1 and the widgets from 0: pickFor(4) taps mListHenseiSlot3.
        pilot.tap(text("mListHenseiSlot", slot - 1, "/mButtonToOrganize"));
        waitFor(kPicker);
        return widget<HenseiCharaSelect>("mCharaSelectScript");
    }
    // Fits only a decision that goes through, since it waits for the team dialog to come back. A
    // refused one leaves the picker open and is tapped by hand.
    void decide() {
        pilot.tap("mButtonDecide");
        waitFor(kDialog);
    }

    int closings = 0;
};

TEST_F(Formation, TurnsThroughTheTeamsAndRecommendsForTheShownOne) {
    become("growing");
    open(kDialog, TYPE_RAID);
    expectPage("RAID_TANTO", TYPE_RAID);
    pilot.tap("mButtonNext");
    expectPage("HOUCHI_TANTO", TYPE_HOUCHI);
    // A drag to the left must turn to the next team just as the button does.
    pilot.drag("mHenseiUnitViewList", {-500, 0});
    expectPage("PVP_TANTO", TYPE_PVP);

    auto everyday = team(TYPE_HOUCHI);
    // The count is checked at the start of each round, so the second round proves that answering
    // No sent nothing.
    for (const char* answer : {"button_Type4_No", "button_Type4_Yes"}) {
        EXPECT_EQ(timesAsked("agent/suggest"), 0);
        pilot.tap("mButtonOsusume");
        pilot.tap(answer);
        pilot.play(0.5);
        waitFor(kDialog);
    }
    std::vector<std::string> strongest;
    for (const auto& girl : pool.getRoomVessamorDataList()) strongest.push_back(girl->agent_id);
    // The sort is stable, so girls of equal power keep their order in the room list, and the
    // recommendation is expected to break ties the same way.
    std::ranges::stable_sort(strongest, std::greater(), [&](auto& id) { return power(id); });
    strongest.resize(5);
    EXPECT_EQ(team(TYPE_PVP), strongest);
    // Only the shown team may change, so the everyday team is compared with the copy taken before.
    EXPECT_EQ(team(TYPE_HOUCHI), everyday);
    expectPage("PVP_TANTO", TYPE_PVP);

    pilot.tap("mButtonClose");
    waitUntilClosed(kDialog);
    EXPECT_EQ(closings, 1);

    // With the teams refused, the dialog cannot open properly, yet it must still send its close
    // event, which makes two.
    server->next("ok", "agent/teams");
    screens.AddDialog(kDialog, TYPE_HOUCHI);
    acceptError();
    waitUntilClosed(kDialog);
    EXPECT_EQ(closings, 2);
}

TEST_F(Formation, PlacesSwapsAndRemovesMembers) {
    become("growing");
    open(kDialog, TYPE_HOUCHI);
    HenseiCharaSelect& grid = pickFor(1);
    EXPECT_EQ(grid.cellData.size(), pool.getRoomVessamorDataList().size());  // nothing to remove
    EXPECT_EQ(grid.getSelectCharaMemberStatus(), HENSEI_CHARA_MEMBER_STATUS::CENTER);
    // Deciding without a new choice must not trouble the server.
    decide();
    EXPECT_EQ(timesAsked("agent/setteam"), 0);

    pickFor(1).ChangeSelectChara("a10003");
    server->next("ok", "agent/setteam");
    // The refusal must leave the picker open with the choice kept, so that the next decision can
    // send it again.
    pilot.tap("mButtonDecide");
    acceptError();
    waitFor(kPicker);
    EXPECT_EQ(grid.SelectedCharacterId, "a10003");
    decide();
    expectPage("HOUCHI_TANTO", TYPE_HOUCHI);

    // After a refusal the server works on records that it has read anew.
    EXPECT_FALSE(isDone(NetworkManager::callSetHenseiMember, 1, 0, "a10003"));
    pickFor(4);
    pilot.tap("mMarkerRemove");
    EXPECT_TRUE(shows("mNotSelectedText"));
    EXPECT_FALSE(shows("mImageMarkerSelect"));
    decide();
    expectPage("HOUCHI_TANTO", TYPE_HOUCHI);
    EXPECT_TRUE(shows("mListHenseiSlot3/mEmptySlotDeco"));
    // Logging in again reads the teams from the server, which shows that they were stored. The
    // former centre a10001 now stands in slot 3: placing a10003 swapped the two, and slot 4 stays
    // empty.
    logIn();
    EXPECT_THAT(team(TYPE_HOUCHI), ElementsAre("a10003", "a10002", "a10001", "", "a10005"));

    pickFor(4).ChangeSelectChara("a10009");
    decide();
    waitFor("her picture",
            [&] { return widget<Image>("mListHenseiSlot3/mVessamorImage").sprite != nullptr; });
}

TEST_F(Formation, ANewMayorsOuterSlotsAreLockedAndTheCentreStaysTaken) {
    open(kDialog, TYPE_HOUCHI);
    EXPECT_THAT(textOf("mListHenseiSlot4/mTextNoteLevelRelease"), testing::HasSubstr("20"));
    // The same button is kept across the reply, since it has to unlock while the dialog stays
    // open. Level 10 is enough for the fourth slot, while the fifth names level 20.
    auto& fourth = widget<Button>("mListHenseiSlot3/mButtonToOrganize");
    EXPECT_FALSE(fourth.isInteractable());
    PoolFixture::reply(pool, R"({"pc": {"level": 10}})");  // with a live
    pilot.play(0.1);
    EXPECT_TRUE(fourth.isInteractable());
    std::string centre = team(TYPE_HOUCHI)[0];
    // Positions 0 and 6 lie outside the slots 1 to 5, 1 is already hers, and 5 is an outer slot
    // that a new player has not unlocked.
    for (int position : {0, 1, 5, 6})
        EXPECT_FALSE(isDone(NetworkManager::callSetHenseiMember, 1, position, centre)) << position;
    EXPECT_FALSE(isDone(NetworkManager::callUnsetHenseiMember, 1, centre));
    EXPECT_FALSE(isDone(NetworkManager::callSetHenseiMember, 1, 2, "a19999"));

    become("growing");
    EXPECT_TRUE(isDone(NetworkManager::callUnsetHenseiMember, 1, "a10002"));
    // The call is left running, because its message has to be read before the error is accepted.
    start(bag, call(NetworkManager::callSetHenseiMember, 1, 2, "a10001"));
    waitFor("the refusal", [&] { return shows("text_MainMassage"); });
    EXPECT_THAT(textOf("text_MainMassage"), testing::HasSubstr("センターのゆらべには外せません"));
    acceptError();
}

struct FormationInAWideWindow : TeamsWorld {
    FormationInAWideWindow() : TeamsWorld(2400, 1080) {}
};

TEST_F(FormationInAWideWindow, ItsButtonsLieWhereTheTutorialPoints) {
    open(kDialog, TYPE_HOUCHI);
    auto nameAt = [](Vec2 place) {
        // Offsets count from the middle of the 2400 by 1080 window: {-773, -466} becomes {427,
        // 74}. Asking the touch system finds what a finger would hit, so a widget lying over the
        // button would fail the test.
        return Ui::get().touches.targetAt(Vec2{1200, 540} + place)->object().name;
    };
    EXPECT_EQ(nameAt({-773, -466}), "mButtonOsusume");
    EXPECT_EQ(nameAt({-1130, 475}), "mButtonClose");  // at the edge, where the cut-out follows it
}

}  // namespace
