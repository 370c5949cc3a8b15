/*
 * Draws a player's goods for the day, and lets her exchange them for others, free or for prisms.
 * The goods, the day they belong to and the free refreshes used are kept together in her own data,
 * and a record from another day counts as none. open() makes the record that draw() and write()
 * take for granted, so it has to run before write(); refresh() calls it itself. Each draw also
 * ends the buy counts of these products.
 */
#include "server/goods/Bazaar.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "server/core/Vip.h"
#include "server/goods/BuyCounts.h"
#include "server/goods/Purchases.h"

namespace world {
namespace {

constexpr int kGoods = 6;  // and those that her VIP level adds
constexpr int kFree = -2, kForPrisms = -1;
constexpr int kMonthlyPack = 1;  // its row of data/flagitem.csv

// Null until she has come today.
json::object* todays(Player& player, std::int64_t now) {
    json::value* kept = player.own().if_contains("bazaar");
    // The stored day is the only sign of age: an old record is never deleted, just overlooked
    // until open() replaces it. The pointer leads into the player's data, so callers can change it
    // in place.
    return kept && kept->at("day") == Calendar::shopDayOf(now) ? &kept->as_object() : nullptr;
}

const json::object& rulesOf(const Master& master) {
    return master.need("shop_category", Category::Bazaar);
}

}  // namespace

bool Bazaar::hasFreeRefresh(Player& player, const Master& master, std::int64_t now) {
    int free = numberAt(rulesOf(master), "free_chg_num");
    // The monthly pack adds its own free refreshes for as long as its end is still ahead.
    if (now < numberAt<std::int64_t>(player.pc().at("flags").at("_t").as_object(), "monthly_gift"))
        free +=
            numberAt(master.need("flagitem", kMonthlyPack).at("opt").as_object(), "free_bzr_num");
    const json::object* today = todays(player, now);
    // With no record for today none can have been used. If the rules give 1 and the pack adds 2,
    // she has refreshes left until the count reaches 3.
    return free > (today ? numberAt(*today, "free_refreshes") : 0);
}

bool Bazaar::offers(int product) const {
    const json::object* today = todays(mCall.player, mCall.now);
    return today && std::ranges::count(listAt(*today, "goods"), json::value(product)) > 0;
}

void Bazaar::open() {
    if (todays(mCall.player, mCall.now)) return;
    // The record has to be in place before draw(), which looks it up again to put the goods in.
    mCall.player.own()["bazaar"] = {
        {"day", Calendar::shopDayOf(mCall.now)}, {"free_refreshes", 0}, {"goods", json::array()}};
    draw();
}

void Bazaar::draw() {
    std::vector<int> all;
    for (const json::value& row : mCall.master.rows("shop_product")) {
        if (row.at("category_id") == Category::Bazaar && Master::holds(row.as_object(), mCall.now))
            all.push_back(numberAt(row.as_object(), "ID"));
    }
    json::array goods;
    int count = kGoods + numberAt(vipRowOf(mCall.player, mCall.master), "shop_plusitem");
    // Picks without repeating a product, and gives fewer if fewer are on sale. The goods stay in
    // the order of the table.
    std::sample(all.begin(), all.end(), std::back_inserter(goods), count, mCall.random);
    todays(mCall.player, mCall.now)->at("goods") = std::move(goods);
    // A product that comes up again can be bought afresh, so its old count mustn't carry over.
    // Counts of other products in the same shop are left alone.
    endBuyCounts(mCall.player, Shop::Items, [&](int product) {
        const json::object* row = mCall.master.row("shop_product", product);
        return row && row->at("category_id") == Category::Bazaar;
    });
}

void Bazaar::refresh(int item, int price) {
    open();
    // Free ones must be used up first: as long as one is left, an offer of prisms is refused as a
    // wrong price.
    if (hasFreeRefresh(mCall.player, mCall.master, mCall.now)) {
        if (item != kFree || price != 0) throw Refusal{ShopError::WrongPrice};
        json::value& used = todays(mCall.player, mCall.now)->at("free_refreshes");
        used = used.to_number<int>() + 1;
    } else {
        // The call names the price that the player was shown; it has to agree with the rules
        // before anything is taken.
        if (item != kForPrisms || price != numberAt(rulesOf(mCall.master), "chg_crystal"))
            throw Refusal{ShopError::WrongPrice};
        if (!mCall.player.take(Player::kPrism, price)) throw Refusal{ShopError::TooPoor};
    }
    draw();
}

json::object Bazaar::write() const {
    // An int, as it is written out as 0 or 1. Exactly one of the two ways to pay is marked as
    // possible, the same one that refresh() will accept.
    int isFree = hasFreeRefresh(mCall.player, mCall.master, mCall.now);
    json::array reload{json::object{{"item_id", kFree}, {"num", 0}, {"can", isFree}},
                       json::object{{"item_id", kForPrisms},
                                    {"num", rulesOf(mCall.master).at("chg_crystal")},
                                    {"can", 1 - isFree}}};
    return {{"roulette_get", 0},
            {"bazaar_ids", todays(mCall.player, mCall.now)->at("goods")},
            {"bazaar_reload", std::move(reload)}};
}

}  // namespace world
