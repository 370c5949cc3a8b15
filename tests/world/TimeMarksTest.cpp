/*
 * Turns the clock back after the day's free things have been had, and checks that marks then lying
 * ahead are brought back to the present. The fixture does the server's upkeep before it sends a
 * request, so that the test sees the state after that care. The test goes forward, uses things up,
 * returns, and then lets the days pass again to see the free things and the presents come back.
 */
#include "server/accounts/TimeMarks.h"

#include "server/core/Calendar.h"
#include "server/gacha/Draws.h"
#include "server/goods/Bazaar.h"
#include "server/goods/Privileges.h"
#include "world/battles/Quester.h"

namespace {

using namespace world;

struct TimeMarks : Quester {
    // What the server does around each call.
    void lookAfter() {
        player.change([&] {
            takeBackMarksAhead(player, now);
            Privileges{player, master(), now}.keep();
        });
    }
    void ask(const std::string& method, Arguments arguments = {}) {
        lookAfter();
        Mayor::ask(method, std::move(arguments));
    }
    size_t presents() {
        ask("presentbox/list");
        return result.at("presentboxs").at("present_lists").as_array().size();
    }
    // What is free once a day, and hasn't been had: a draw, a refresh, a bullet live, a mission.
    std::string freeThings() {
        std::string free;
        lookAfter();
        if (hasFreeDraw(player, now)) free += "draw ";
        if (Bazaar::hasFreeRefresh(player, master(), now)) free += "refresh ";
        ask("battle/stage_list", {"0"});
        const json::value& daily = result.at("battle").at("daily");
        if (daily.at("bullet_left_num_for_free") != 0) free += "bullet ";
        ask("mission/enumerate");
        for (const json::value& one : result.at("mission_progress").as_array()) {
            if (one.at("data_id") == 1001 && one.at("state") == 1) free += "mission";
        }
        return free;
    }
    void haveAllOfTheDay() {
        for (const char* title : {"1", "3"}) ask("gacha/lot_gacha", {title, "1", "-2", "0"});
        for (int refresh = 0; refresh < 2; ++refresh) ask("shop/bzr_refresh", {"-2", "0"});
        ask("battle/pass", {"2", "0"});
        ask("mission/get", {"1001"});
    }
};

TEST_F(TimeMarks, ThatLieAheadStopNothingAndPayNothing) {
    constexpr int kFirst = 60101;
    for (int days : {1, 4}) {
        SCOPED_TRACE(days);
        become("customer");
        now += days * Calendar::kDay;
        haveAllOfTheDay();
        ask("pvp/get_pvp_point_exchange_items");
        start(kFirst);
        // Set by hand, so that it too lies ahead once the clock goes back.
        player.change([&] { player.editPc()["last_login_time"] = now; });
        const size_t before = presents();
        EXPECT_EQ(freeThings(), "");

        // The marks made above now lie one or four days ahead; freeThings() calls lookAfter()
        // before it asks, which is what moves them.
        now -= days * Calendar::kDay;
        EXPECT_EQ(freeThings(), "");
        EXPECT_EQ(presents(), before);
        // The battle begun ahead no longer holds the player: its end is now, and the next start
        // gives a new one.
        EXPECT_EQ(record().next_battle_time, now);
        EXPECT_EQ(player.pc().at("last_login_time"), now);
        EXPECT_EQ(player.pc().at("flags").at("_t").at("pvpxchg"), Calendar::nextMonday(now));
        const game::data::battle_result next = start(kFirst);
        EXPECT_EQ(next.start_time, now);
        now += 10;
        // The end of a running live lies ahead by right and must be left alone: begun ten seconds
        // ago, it is still due at its start plus battle_second.
        lookAfter();  // while it runs
        EXPECT_EQ(record().next_battle_time, now - 10 + next.battle_second);

        now += Calendar::kDay;
        EXPECT_EQ(freeThings(), "draw refresh bullet mission");
        EXPECT_EQ(presents(), before + 1) << "of the VIP; the pack's days have been paid";
        now += days * Calendar::kDay;
        EXPECT_GE(presents(), before + 3);
    }
}

}  // namespace
