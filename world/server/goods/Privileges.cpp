/*
 * Finds out what a player is owed by comparing today, or her level, with marks kept in her own
 * record, and sends the difference as presents. Each mark is moved on as it is read, so a second
 * run on the same day finds nothing due. Buying the monthly pack only shifts its end and its mark;
 * the gifts themselves come from the next keep().
 */
#include "server/goods/Privileges.h"

#include <algorithm>

#include "server/core/Calendar.h"
#include "server/core/Vip.h"
#include "server/goods/BuyCounts.h"
#include "server/goods/Purchases.h"
#include "server/town/Presents.h"

namespace world {
namespace {

// Rows of data/presentspec.csv.
constexpr int kForVips = 2, kOfThePlan = 8, kOfTheMonthlyPack = 9;
// Up to which day, or level, a thing has been done.
constexpr const char *kPacksDay = "packs_day", *kVipDay = "vip_day", *kMonthlyDay = "monthly_day",
                     *kPlanLevel = "plan_level";

// Moves such a mark on, and gives where it stood.
std::int64_t advance(Player& player, const char* mark, std::int64_t to) {
    // A missing mark counts as 0, and a mark doesn't go back: at 10, a call with 12 stores 12 and
    // returns 10, while one with 9 changes nothing.
    const json::value* kept = player.own().if_contains(mark);
    std::int64_t from = kept ? kept->to_number<std::int64_t>() : 0;
    if (to > from) player.own()[mark] = to;
    return from;
}

std::int64_t endOfMonthlyPack(const Player& player) {
    return player.pc().at("flags").at("_t").at("monthly_gift").to_number<std::int64_t>();
}

const json::value& monthlyPack(const Master& master) {
    const json::array& rows = master.rows("flagitem");
    auto pack = std::ranges::find_if(
        rows, [](const json::value& row) { return row.at("key") == "monthly_gift"; });
    if (pack == rows.end()) throw std::runtime_error("flagitem has no row for monthly_gift");
    return *pack;
}

// The level up to which the plan owes her its rewards.
int planLevel(const Player& player, const Master& master) {
    // The first product of the plan's category decides. Without a purchase the level is 0, so no
    // goal is reached and the mark stays where it is.
    for (const json::value& row : master.rows("shop_product")) {
        if (row.at("category_id") != Category::Plan) continue;
        bool isBought = buyCount(player, Shop::Items, row.at("ID").to_number<int>()) > 0;
        return isBought ? player.pc().at("level").to_number<int>() : 0;
    }
    return 0;
}

}  // namespace

void Privileges::keep() {
    std::int64_t today = Calendar::dayOf(now);
    if (advance(player, kPacksDay, today) < today) {
        endBuyCounts(player, Shop::Items, [&](int product) {
            const json::object* row = master.row("shop_product", product);
            return row && row->at("category_id") == Category::DailyPack;
        });
    }

    // The level is tested first, so that the mark stays behind while she has none, and a level won
    // later today still brings today's gift.
    if (player.pc().at("vip_level") != 0 && advance(player, kVipDay, today) < today)
        sendPresents(player, master, now, kForVips, vipRowOf(player, master).at("dailyget"));

    // These days are paid for: those on which she stayed away come with the next.
    if (std::int64_t end = endOfMonthlyPack(player); end > 0) {
        // The end is exclusive, hence end - 1. With the mark at day 100, the last paid day 103 and
        // today 105, three gifts are sent and the mark stops at 103.
        std::int64_t last = std::min(today, Calendar::dayOf(end - 1));
        std::int64_t days = last - advance(player, kMonthlyDay, last);
        if (days > 0) {
            sendPresents(player, master, now, kOfTheMonthlyPack,
                         monthlyPack(master).at("opt").at("dailyget"), static_cast<int>(days));
        }
    }

    int level = planLevel(player, master);
    // Goals above the old mark and up to her level are due: from 10 to 20, those of 15 and 20 but
    // not 10. A plan bought late pays all the earlier goals at once.
    std::int64_t paid = advance(player, kPlanLevel, level);
    for (const json::value& row : master.rows("levelpresent")) {
        int goal = row.at("goal").to_number<int>();
        if (paid < goal && goal <= level)
            sendPresents(player, master, now, kOfThePlan, row.at("reward"));
    }
}

void Privileges::extendMonthlyPack() {
    std::int64_t today = Calendar::dayOf(now);
    std::int64_t first = std::max(today, Calendar::dayOf(endOfMonthlyPack(player) - 1) + 1);
    // Days between an ended pack and this one aren't owed, but today is, unless its gift has been
    // sent. Days still owed from a running pack would be skipped too, so keep() has to come first.
    advance(player, kMonthlyDay, today - 1);
    std::int64_t end = first + monthlyPack(master).at("days").to_number<int>();
    player.editPc().at("flags").at("_t").at("monthly_gift") =
        end * Calendar::kDay - Calendar::kZone;
}

// Uses the same conditions as keep() but sends nothing, so that keep() later starts from here.
void Privileges::markAsKept() {
    std::int64_t today = Calendar::dayOf(now);
    advance(player, kPacksDay, today);
    if (player.pc().at("vip_level") != 0) advance(player, kVipDay, today);
    if (endOfMonthlyPack(player) > 0) advance(player, kMonthlyDay, today);
    advance(player, kPlanLevel, planLevel(player, master));
}

}  // namespace world
