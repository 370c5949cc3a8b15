/*
 * Calls the server's shop methods directly, with no client and no network, to check prices, limits
 * and the hours at which they are renewed. The fixture keeps one player in a temporary folder and
 * a clock that the tests move by hand. ask() passes its values as text, runs the method inside
 * player.change and turns a refusal into its code, while the answer stays in reply for the caller
 * to read.
 */
#include <boost/json/serialize.hpp>

#include "server/accounts/Beginning.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/GameServer.h"
#include "server/goods/Bazaar.h"
#include "server/Methods.h"
#include "shell/ShellFixture.h"

using namespace world;

namespace {

// The shops' methods, without a client.
struct Prices : testing::Test {
    static constexpr int kTicket = 40501, kHour = 60 * 60;

    Prices() {
        addShops(methods);
        // Stocks her with a little of each currency, so that a refusal below comes from the one
        // thing that is wrong with the order.
        player.change([&] {
            begin(player, master, 1, now);
            player.give(kTicket, 10, now);
            player.give(Player::kGold, 1000000, now);
            player.editPc()["coin_m"] = 5000;
            player.edit("pvps", "1")["pvp_point"] = 1000;
        });
    }
    // The refusal's code; 0 for none.
    template <class... Values>
    int ask(const char* method, const Values&... values) {
        reply.clear();
        Call call{master, player, now, random, reply, {engine::text(values)...}};
        try {
            // A refusal leaves change by way of the exception and is caught outside it; the first
            // test compares the saved file to see that nothing was kept.
            player.change([&] { methods.at(method)(call); });
        } catch (const Refusal& refusal) {
            return refusal.code;
        }
        return 0;
    }
    json::array bazaar() {
        ask("shop/get_all_list");
        return reply.at("shop").at("bazaar_ids").as_array();
    }
    // One that is sold once, for gold.
    const json::object& forGold() {
        // Moves the clock on by whole days and leaves it there, so the hour stays noon, which the
        // tests reckon with. It would not end if the master had no such row.
        for (;; now += 24 * kHour) {
            for (const json::value& id : bazaar()) {
                const json::object& row = *master.row("shop_product", id.to_number<int>());
                if (row.at("cost_type") == 1 && row.at("buy_limit") == 1) return row;
            }
        }
    }
    int buy(const json::object& row) {
        return ask("shop/buy_item", serialize(row.at("ID")), 1, serialize(row.at("price")), 1);
    }

    // Has to be declared before the player, whose file lies in it.
    TemporaryFolder folder;
    Master master{GameServer::dataFolder() + "/master.json"};
    Player player{folder / "player.json", "u1"};
    Methods methods;
    std::int64_t now = 1746846000;  // Saturday, 2025-05-10 12:00 in Japan
    std::mt19937 random;
    json::object reply;
};

}  // namespace

TEST_F(Prices, WhatIsWrongIsRefusedAndChangesNothing) {
    // Lists the goods before the file is read, so that whatever the listing stores is already part
    // of the comparison.
    bazaar();
    auto saved = engine::files::read(folder / "player.json");
    const char *item = "shop/buy_item", *material = "shop/buy_for_material",
               *prize = "pvp/pvp_point_exchange", *refresh = "shop/bzr_refresh";
    EXPECT_EQ(ask(item, 18, 4, 0, 1), 19002);
    EXPECT_EQ(ask(item, 101, 10, 120, 1), 19004) << "for money";
    EXPECT_EQ(ask(item, 22, 4, 20, 1), 19004) << "in no shop";
    EXPECT_EQ(ask(item, 55, 1, 5, 1), 19004);
    // One costs five tickets. Two for 5 is a wrong price, minus one for -5 is a wrong number
    // though the price agrees, and three for 15 are more than her ten tickets pay.
    EXPECT_EQ(ask(item, 55, kTicket, 5, 2), 30010);
    EXPECT_EQ(ask(item, 55, kTicket, -5, -1), 19007);
    EXPECT_EQ(ask(item, 55, kTicket, 15, 3), 19005);
    EXPECT_EQ(ask(material, 14, 50, 1), 19003);
    EXPECT_EQ(ask(material, 13, 1200, 4), 19007) << "across a step";
    EXPECT_EQ(ask(material, 13, 600, 1), 30010);
    EXPECT_EQ(ask(material, 4, 300, 1), 19002) << "she isn't in town";
    EXPECT_EQ(ask(prize, "u2", 1, 1), 18001);
    EXPECT_EQ(ask(prize, "u1", 2, 3), 18006);
    EXPECT_EQ(ask(prize, "u1", 1, -1), 19007);
    // Prisms at a price of nothing: the free refresh has its own id, -2, and can't be had under
    // this one.
    EXPECT_EQ(ask(refresh, -1, 0), 30010);
    EXPECT_EQ(engine::files::read(folder / "player.json"), saved);
}

TEST_F(Prices, TheBazaarLastsUntilFourInTheMorning) {
    const json::object& row = forGold();
    json::array goods = bazaar();
    // From noon this leads to 03:59:59, the last second of the same bazaar.
    now += 16 * kHour - 1;
    EXPECT_EQ(bazaar(), goods);
    EXPECT_EQ(buy(row), 0);
    EXPECT_EQ(buy(row), 19007);
    ++now;
    // At 04:00:00 the row is no longer on offer, even before the new goods have been listed.
    EXPECT_EQ(buy(row), 19003);
    EXPECT_NE(bazaar(), goods);
    while (std::ranges::count(bazaar(), row.at("ID")) == 0) now += 24 * kHour;
    // When the row returns on a later day, its limit of one counts from zero again.
    EXPECT_EQ(buy(row), 0);
}

TEST_F(Prices, FreeRefreshesAreCountedAndThePackAddsOne) {
    player.change([&] { player.take(Player::kPrism, int(player.count(Player::kPrism))); });
    EXPECT_EQ(ask("shop/bzr_refresh", -2, 0), 0);
    EXPECT_EQ(reply.at("shop").at("bazaar_reload").at(1).at("can"), 1) << "without a prism";
    EXPECT_EQ(ask("shop/bzr_refresh", -2, 0), 30010);
    EXPECT_EQ(ask("shop/bzr_refresh", -1, 20), 19005);
    EXPECT_TRUE(Bazaar::hasFreeRefresh(player, master, now + 16 * kHour));
    // The pack runs for one second more, which is enough for a second free refresh on the same
    // day.
    player.editPc().at("flags").at("_t").at("monthly_gift") = now + 1;
    EXPECT_EQ(ask("shop/bzr_refresh", -2, 0), 0);
    EXPECT_FALSE(Bazaar::hasFreeRefresh(player, master, now));
}

TEST_F(Prices, PrizesCanBeHadAgainOnMonday) {
    player.edit("pvps", "1")["pvp_point"] = 2000;
    EXPECT_EQ(ask("pvp/pvp_point_exchange", "u1", 5, 3), 0);
    // Saturday noon and 36 hours make Monday 00:00, so this is the last second of the week. The
    // stored time is that of the reset itself.
    now += 36 * kHour - 1;
    EXPECT_EQ(player.pc().at("flags").at("_t").at("pvpxchg"), now + 1);
    EXPECT_EQ(ask("pvp/pvp_point_exchange", "u1", 5, 1), 19007);
    ++now;
    EXPECT_EQ(ask("pvp/pvp_point_exchange", "u1", 5, 1), 0);
}
