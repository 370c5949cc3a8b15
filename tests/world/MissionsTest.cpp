/*
 * Plays the mission methods of the server against a player of the sample world and compares her
 * gold, prisms and counts before and after. Each request goes through `ask`, which throws a
 * Refusal when the server declines and otherwise leaves its answer in `result`. The time is `now`,
 * which a test moves on by days to see counts begin again.
 */
#include "server/town/Missions.h"

#include "battles/Mayor.h"
#include "server/core/Calendar.h"

namespace {

using namespace world;

struct MissionServer : testing::Test, Mayor {
    // Asks the server anew, so `result` is replaced. A mission that isn't listed gives -1, which
    // can't be taken for a count of 0.
    std::int64_t countOf(int mission) {
        ask("mission/enumerate");
        for (const json::value& one : result.at("mission_progress").as_array()) {
            if (one.at("data_id") == mission) return one.at("cur").as_int64();
        }
        return -1;
    }
};

TEST_F(MissionServer, PaysOnlyWhatIsAchievedAndAllOrNothing) {
    std::int64_t gold = player.count(Player::kGold);
    // 1001 alone is paid below, so the lists with it are refused for what stands beside it.
    for (const Arguments& ids : {Arguments{}, {"1001", "1002"}, {"1001", "1001"}, {"7"}}) {
        EXPECT_THROW(ask("mission/get", ids), Refusal);
    }
    EXPECT_THROW(ask("mission/get_dailyreward"), Refusal);
    ask("mission/get", {"1001"});
    EXPECT_THROW(ask("mission/get", {"1001"}), Refusal);
    EXPECT_EQ(player.count(Player::kGold), gold + 500);
}

TEST_F(MissionServer, AFullCardBeginsAgainOnceADay) {
    become("rewards");
    player.change([&] { player.own()["reward_day"] = 7; });
    std::int64_t gold = player.count(Player::kGold), prisms = player.count(Player::kPrism);
    ask("mission/get_dailyreward");
    EXPECT_EQ(result.at("daily_reward_progress").at("day"), 1);
    EXPECT_EQ(player.count(Player::kGold), gold + 1000);
    EXPECT_EQ(player.count(Player::kPrism), prisms);
    EXPECT_THROW(ask("mission/get_dailyreward"), Refusal);
}

TEST_F(MissionServer, CountsDeedsAndForgetsTheDailyOnes) {
    become("no_rights");
    ask("misc/introduce_change", {"よろしく"});
    EXPECT_EQ(countOf(2031), 1);
    bool isWon = call("battle/start", {-1, 2, 0}).start->is_win;
    call("battle/start", {-1, 2, 0});  // the same live again
    call("battle/end", {-1});
    call("battle/end", {-1});
    EXPECT_EQ(countOf(1003), 1);
    // A bool compares as 0 or 1, so this holds whether the live is won or lost.
    EXPECT_EQ(countOf(2012), isWon);

    now += Calendar::kDay;
    EXPECT_EQ(countOf(1003), 0);
    EXPECT_EQ(countOf(2031), 1);
}

TEST_F(MissionServer, MarksNoRaidMissionDuringTheFestival) {
    become("rewards");
    ask("mission/get", {"2001", "2002", "2003", "2021", "2041"});
    EXPECT_TRUE(missionRewards(player, master(), now).others);
    EXPECT_FALSE(missionRewards(player, master(), now + 12 * Calendar::kDay).others);
}

}  // namespace
