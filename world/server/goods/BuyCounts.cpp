/*
 * Keeps how many of each product a player has bought, as one list for each shop in her
 * "shopstates". Reading works on a copy of the list; changes build a new list and pass it to
 * keep(), the only place that writes.
 */
#include "server/goods/BuyCounts.h"

#include "server/core/Player.h"

namespace world {
namespace {

std::string idOf(Shop shop) {
    return std::to_string(static_cast<int>(shop));
}

json::array countsOf(const Player& player, Shop shop) {
    const json::object* state = player.find("shopstates", idOf(shop));
    // A shop without a record yet has an empty list, so a first purchase needs no preparation.
    return state ? state->at("anydata").at("counts").as_array() : json::array();
}

void keep(Player& player, Shop shop, json::array counts) {
    // Leaves the record alone if nothing has changed, and creates none for an empty list.
    if (counts == countsOf(player, shop)) return;
    player.edit("shopstates", idOf(shop))["anydata"] = json::object{{"counts", std::move(counts)}};
}

}  // namespace

int buyCount(const Player& player, Shop shop, int product) {
    for (const json::value& count : countsOf(player, shop)) {
        if (count.at("id") == product) return count.at("n").to_number<int>();
    }
    return 0;
}

void addBuyCount(Player& player, Shop shop, int product, int number) {
    json::array counts;
    for (const json::value& count : countsOf(player, shop)) {
        if (count.at("id") != product) counts.push_back(count);
    }
    // The old entry is left out of the new list, but buyCount() still finds it in the stored one:
    // 2 bought before and 3 now give a single entry of 5.
    counts.push_back(
        json::object{{"id", product}, {"n", buyCount(player, shop, product) + number}});
    keep(player, shop, std::move(counts));
}

void endBuyCounts(Player& player, Shop shop, const std::function<bool(int product)>& ends) {
    json::array counts = countsOf(player, shop);
    for (json::value& count : counts) {
        // Set to 0 rather than removed, so the entry stays in its place.
        if (ends(count.at("id").to_number<int>())) count.at("n") = 0;
    }
    keep(player, shop, std::move(counts));
}

}  // namespace world
