// What is sold for gold, material, prisms, tickets and VS points. Every price is worked out here.
#include "server/goods/Shops.h"

#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "server/core/Json.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/goods/Bazaar.h"
#include "server/goods/BuyCounts.h"
#include "server/goods/Purchases.h"

namespace world {
namespace {

constexpr int kGold = 1, kMaterial = 2, kPrisms = 4, kJewelTickets = 40501;  // cost types
constexpr int kNotHerOwnId = 18001, kUnknownPrize = 18005, kTooFewPoints = 18006;
// Caps a single purchase, and also stands for the stock of an offer without a limit.
constexpr int kMostAtOnce = 9999;

// Tells an id that the table lacks, refused with the caller's own code, from an offer that doesn't
// hold at the moment.
const json::object& openOffer(const Call& call, const char* table, int id, int unknown) {
    const json::object* row = call.master.row(table, id);
    if (!row) throw Refusal{unknown};
    if (!Master::holds(*row, call.now)) throw Refusal{ShopError::Closed};
    return *row;
}

// A count below 1 would turn payment and goods round. What is left may be 0 or negative, and then
// no count passes.
void checkCount(int count, int left) {
    if (count < 1 || count > std::min(left, kMostAtOnce)) throw Refusal{ShopError::TooMany};
}

// Of a row with a "buy_limit", which is 0 for none.
int leftOf(const json::object& row, int bought) {
    int limit = numberAt(row, "buy_limit");
    return limit > 0 ? limit - bought : kMostAtOnce;
}

// The client's total has to match the price reckoned here; after that it can be paid as it is. The
// product is 64 bits wide, since 300000 * 9999 is beyond an int and would wrap.
void checkTotal(int total, int price, int count) {
    if (total != std::int64_t{price} * count) throw Refusal{ShopError::WrongPrice};
}

// Lowers a number of a record, if it is high enough.
bool takeFrom(json::object& record, const char* key, std::int64_t amount) {
    auto owned = numberAt<std::int64_t>(record, key);
    if (owned >= amount) record[key] = owned - amount;
    return owned >= amount;
}

// Material is a plain number in her "pc" record, while gold, prisms and tickets are taken like
// items. False means that she has too little; a cost type not listed here is refused outright.
bool pay(Player& player, int costType, int amount) {
    switch (costType) {
        case kGold:
            return player.take(Player::kGold, amount);
        case kMaterial:
            return takeFrom(player.editPc(), "coin_m", amount);
        case kPrisms:
            return player.take(Player::kPrism, amount);
        case kJewelTickets:
            return player.take(kJewelTickets, amount);
        default:
            throw Refusal{ShopError::WrongCurrency};
    }
}

void handOver(Call& call, const json::object& offer, int count) {
    for (const json::value& content : listAt(offer, "product")) {
        call.player.give(numberAt(content.as_object(), "item_id"),
                         numberAt(content.as_object(), "item_num") * count, call.now);
    }
}

// All checks come before pay(), and the goods after it, so that a refused purchase costs nothing
// and nothing is handed over unpaid.
void buyItem(Call& call) {
    int id = call.number(0), costType = call.number(1), total = call.number(2),
        count = call.number(3);
    const json::object& offer = openOffer(call, "shop_product", id, ShopError::Unknown);
    int category = numberAt(offer, "category_id");
    // The cost type must be the offer's own, as it decides what pay() takes. Other categories,
    // such as the plan or the daily packs, can't be bought here even if the cost type fits.
    if (costType != numberAt(offer, "cost_type") ||
        (category != Category::Bazaar && category != Category::Jewels)) {
        throw Refusal{ShopError::WrongCurrency};
    }
    // For the bazaar a valid row isn't enough: the product must also be among those it offers her
    // now.
    if (category == Category::Bazaar && !Bazaar(call).offers(id)) throw Refusal{ShopError::Closed};
    checkCount(count, leftOf(offer, buyCount(call.player, Shop::Items, id)));
    checkTotal(total, numberAt(offer, "price"), count);
    if (!pay(call.player, costType, total)) throw Refusal{ShopError::TooPoor};
    handOver(call, offer, count);
    addBuyCount(call.player, Shop::Items, id, count);
}

// The present price, and how many can still be had at it. Both are 0 once all steps are used up,
// and checkCount() then refuses any count.
struct Step {
    int price = 0, left = 0;
};

// Passes over the steps that earlier purchases have used up. With 5 at 100, then 10 at 200, and 7
// bought, left goes from -7 to -2 to 8: the price is 200 for 8 more.
Step stepAfter(const json::object& offer, int bought) {
    int left = -bought;
    for (const json::value& step : listAt(offer, "xrate")) {
        left += numberAt(step.as_object(), "nums");
        if (left > 0) return {numberAt(step.as_object(), "price"), left};
    }
    return {};
}

// Hearts are sold only for girls who are in town.
bool isForHer(const Call& call, const json::object& offer) {
    constexpr int kHeartsTab = 1;
    if (numberAt(offer, "tab") != kHeartsTab) return true;
    // The offer's first item leads to the girl: its master row names her in "agent_for", from
    // which the id of her record is made.
    int hearts = numberAt(listAt(offer, "product").at(0).as_object(), "item_id");
    int girl = numberAt(call.master.need("item", hearts), "agent_for");
    return call.player.find("agents", Player::agentId(girl));
}

void buyForMaterial(Call& call) {
    int id = call.number(0), total = call.number(1), count = call.number(2);
    const json::object& offer = openOffer(call, "material_exchange", id, ShopError::Unknown);
    if (!isForHer(call, offer)) throw Refusal{ShopError::Unknown};
    Step step = stepAfter(offer, buyCount(call.player, Shop::Material, id));
    // One purchase stays within one step, so a single price holds for all of it. Whoever wants
    // more has to buy again at the next price.
    checkCount(count, step.left);
    checkTotal(total, step.price, count);
    if (!pay(call.player, kMaterial, total)) throw Refusal{ShopError::TooPoor};
    handOver(call, offer, count);
    addBuyCount(call.player, Shop::Material, id, count);
}

// How often she has taken each prize for VS points.
json::object& prizeCounts(Call& call) {
    // Renewal comes first, so that counts of a week that is over aren't read.
    renewPrizes(call);
    return objectIn(call.player.own()["prizes"]);
}

void listPrizes(Call& call) {
    const json::object& counts = prizeCounts(call);
    json::array prizes;
    // Each row is a copy, because her own count is added to it; the master's table must stay the
    // same for everybody.
    for (json::value row : call.master.rows("pvp_exchange")) {
        json::object& prize = row.as_object();
        if (!Master::holds(prize, call.now)) continue;
        prize["exchange_cnt"] = numberAt(counts, std::to_string(numberAt(prize, "ID")));
        prizes.push_back(std::move(row));
    }
    call.result["pvp_exchange_shop_item"] = std::move(prizes);
}

void takePrize(Call& call) {
    if (call.text(0) != call.player.uid()) throw Refusal{kNotHerOwnId};
    int id = call.number(1), count = call.number(2);
    const json::object& prize = openOffer(call, "pvp_exchange", id, kUnknownPrize);
    // The count is copied as a number before anything is paid, and written back, raised, after the
    // goods are handed over.
    int taken = numberAt(prizeCounts(call), std::to_string(id));
    checkCount(count, leftOf(prize, taken));
    // The price is widened before it is multiplied, so the product can't overflow an int. If her
    // points don't suffice, they stay untouched.
    if (!takeFrom(call.player.edit("pvps", "1"), "pvp_point",
                  numberAt<std::int64_t>(prize, "price") * count)) {
        throw Refusal{kTooFewPoints};
    }
    handOver(call, prize, count);
    // Asking again doesn't empty the counts: the first call has already moved the renewal on to
    // the next Monday.
    prizeCounts(call)[std::to_string(id)] = taken + count;
    listPrizes(call);
}

}  // namespace

void renewPrizes(Call& call) {
    const json::object& times = call.player.pc().at("flags").at("_t").as_object();
    // The next date is reckoned from now, not from the old one, so several weeks away bring one
    // renewal. The counts are emptied in the same step, which also creates them the first time.
    if (call.now >= numberAt<std::int64_t>(times, "pvpxchg")) {
        call.player.editPc().at("flags").at("_t").at("pvpxchg") = Calendar::nextMonday(call.now);
        call.player.own()["prizes"].emplace_object();
    }
}

void addShops(Methods& methods) {
    methods["shop/get_all_list"] = [](Call& call) {
        Bazaar bazaar(call);
        bazaar.open();
        call.result["shop"] = bazaar.write();
        // A reply that told of new counts may have been lost.
        call.result["shopstates"] = call.player.all("shopstates");
    };
    methods["shop/bzr_refresh"] = [](Call& call) {
        Bazaar bazaar(call);
        bazaar.refresh(call.number(0), call.number(1));
        call.result["shop"] = bazaar.write();
    };
    methods["shop/buy_item"] = buyItem;
    methods["shop/buy_for_material"] = buyForMaterial;
    methods["pvp/get_pvp_point_exchange_items"] = listPrizes;
    methods["pvp/pvp_point_exchange"] = takePrize;
}

}  // namespace world
