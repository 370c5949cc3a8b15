// The last look at a raid.
#include "characters/sortie/DialogSyutugekiReady.h"
#include "characters/TeamsWorld.h"
#include "records/replies/RaidRecords.h"

using namespace game;
using testing::HasSubstr;

namespace {

constexpr const char* kDialog = ScreenName::RaidSyutugekiReady;

struct Sortie : TeamsWorld {
    Sortie() {
        become("raids");
        // Fills the pool's list of raids, in which look searches.
        isDone(NetworkManager::callRaidBossInfoList);
    }
    // Closes an earlier dialog, marshals the raid and only then opens the dialog, which closes
    // itself when nothing has been marshalled. The boss is found by its data id, but the server is
    // asked with bossID. The boss must be in the list, as the result of the search is dereferenced
    // unchecked.
    RaidQueries::RaidBossInfoParam look(const std::string& boss) {
        screens.RemoveScreen(kDialog);
        auto raids = pool.getRaidBossInfoListWithFilter(RaidQueries::RAIDTOP_TAB_INIT);
        auto raid = *std::ranges::find(raids, boss, &RaidQueries::RaidBossInfoParam::bossDataID);
        EXPECT_TRUE(isDone(NetworkManager::callRaidMarshaling, raid.bossID));
        open(kDialog, raid);
        return raid;
    }
    bool canStart() const { return widget<Button>("button_Syutugeki").isInteractable(); }
};

TEST_F(Sortie, ShowsEachRaidAsItStands) {
    screens.AddDialog(kDialog, RaidQueries::RaidBossInfoParam{});  // none has been marshalled
    pilot.play(1);
    waitUntilClosed(kDialog);

    // Each entry gives the boss, the ranking rows and whether the sortie may start. Rows and start
    // are independent: 202 has three rows but cannot start, 203 has none and can. The first entry
    // names the tuple type, from which the braces after it take theirs.
    for (auto [boss, rows, isOn] :
         {std::tuple("202", 3, false), {"201", 2, true}, {"211", 2, false}, {"203", 0, true}}) {
        SCOPED_TRACE(boss);
        look(boss);
        for (int i = 0; i < 3; ++i) EXPECT_EQ(shows(text("row_Ranking", i)), i < rows);
        EXPECT_EQ(shows("text_NothingAttack"), rows == 0);
        EXPECT_EQ(widget<Button>("button_RankingMore").isInteractable(), rows > 0);
        EXPECT_EQ(canStart(), isOn);
    }
    picture("sortie_of_the_first");
    EXPECT_THAT(pool.GetListRewardInMarshaling(),
                testing::Contains(testing::Field(&RaidQueries::RaidReward::RankMax, 50)));

    auto& panel = widget<RaidBossInfoPartsForSyutugekiReady>("bossInfo");
    panel.IsDiscovery = true;
    // 5400 seconds are 1 hour 30 minutes, and the text must still say so after 1.5 seconds of
    // play.
    panel.UpdateContent({.TimeEnd = 5400});
    pilot.play(1.5);
    EXPECT_EQ(textOf("text_RemainTime"), "01時間30分00秒");
    EXPECT_FALSE(shows("image_Boss"));
}

TEST_F(Sortie, BeginsOnlyWhileTheRaidLasts) {
    look("201");
    pilot.tap("button_Syutugeki");
    waitFor(ScreenName::DialogMultipurpose);
    // The raid ends while the question is already open, so the Yes below must lead to a notice and
    // back to the dialog, with the time stopped at zero.
    server->shiftClock(std::chrono::hours(3));
    isDone(NetworkManager::callRaidBossInfoList);
    pilot.tap("button_Type4_Yes");
    pilot.tap("button_Type1_OK");
    waitFor(kDialog);
    pilot.play(1);
    EXPECT_FALSE(canStart());
    EXPECT_EQ(textOf("text_RemainTime"), "00時間00分00秒");
}

TEST_F(Sortie, LeadsToTheLiveAndAsksForHelp) {
    enterTown();
    look("201");
    std::string kind;
    server->suspend("raid/assist");  // which would refuse a request that names no raid
    // Passes the reply on unchanged and only notes the first argument of the request.
    server->rewrite("raid/assist", [&](const auto& arguments, std::string result) {
        kind = arguments.at(0).value();
        return result;
    });
    start(bag, screens.GetScreen<DialogSyutugekiReady>(kDialog)->requestSupport(
                   DialogSyutugekiReady::REQUESTSUPPORT_TYPE_ALL));
    pilot.tap("button_Type4_Yes");
    pilot.play(0.5);
    waitFor(kDialog);
    EXPECT_EQ(kind, "2");

    pilot.tap("button_Syutugeki");
    pilot.tap("button_Type4_Yes");
    waitUntilClosed(kDialog);
    waitFor("the live", [&] { return screens.GetCurrentScreenId() == ScreenName::Quest; });
    // Only the asking is checked, and it may come as late as the end of the longest live.
    server->next("never", "battle/raid_start");
    waitFor("the raid", [&] { return timesAsked("battle/raid_start") > 0; }, kLongestLive);
}

// The list of raids is asked for until the sortie begins, but not after that.
TEST_F(Sortie, CountsOneThatIsBookedOrRunningAsUsed) {
    enterTown();
    look("203");
    // Checks the number in the dialog and in the question, and leaves the question open for the
    // caller to answer.
    auto expectLeft = [&](int left) {
        EXPECT_EQ(textOf("text_RemainSyutugeki"), text(left));
        pilot.tap("button_Syutugeki");
        waitFor(ScreenName::DialogMultipurpose);
        EXPECT_THAT(textOf("text_MainMassage"), HasSubstr(text("残りは", left, "回")));
    };
    expectLeft(3);
    pilot.tap("button_Type4_Yes");
    waitUntilClosed(kDialog);
    // A booked raid does not count as joined yet, but it already takes one of the three sorties.
    EXPECT_FALSE(look("203").isJoin);
    expectLeft(2);
    pilot.tap("button_Type4_No");
    waitFor(kDialog);
    std::shared_ptr<Running<Reply>> list;
    auto hasBegun = [&] {
        if (battle.GetCurrentType() == BattleStackData::Raid) return battle.IsBattleStart();
        // Keeps at most one request for the list under way: a new one starts only when there is
        // none or the last has finished.
        if (!list || list->isDone()) list = start(bag, NetworkManager::callRaidBossInfoList());
        return false;
    };
    waitFor("the raid", hasBegun, kLongestLive);
    // The booked sortie is now the running one and must not be counted twice, so 2 remain. The
    // next Yes books another and leaves 1.
    expectLeft(2);
    pilot.tap("button_Type4_Yes");
    waitUntilClosed(kDialog);
    EXPECT_TRUE(look("203").isJoin);
    expectLeft(1);
}

}  // namespace
