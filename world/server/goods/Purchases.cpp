// Purchases for money. The store has taken it by the time a receipt comes, so that one which it has
// signed is never refused for a limit, a date or a level.
#include "server/goods/Purchases.h"

#include <algorithm>

#include "server/accounts/Accounts.h"
#include "server/core/Calendar.h"
#include "server/core/Json.h"
#include "server/core/Master.h"
#include "server/girls/Girl.h"
#include "server/goods/BuyCounts.h"
#include "server/goods/Privileges.h"
#include "server/hosts/StoreKey.h"
#include "server/town/Presents.h"

namespace world {
namespace {

constexpr int kInvalidPurchase = 19001;
constexpr int kForPrismsOfADay = 6, kForDaysInARow = 7;  // rows of data/presentspec.csv
constexpr int kBundle = 12, kPaidPrism = 31;

int number(const json::value& row, const char* column) {
    return row.at(column).to_number<int>();
}

// Columns that a table leaves blank aren't in its rows.
bool says(const json::object& row, const char* column, const json::value& value) {
    return row.contains(column) && row.at(column) == value;
}

const json::value& productOf(const Master& master, const json::value& storeId) {
    for (const json::value& row : master.rows("shop_product")) {
        if (says(row.as_object(), "shop_google_id", storeId)) return row;
    }
    throw Refusal{ShopError::Unknown};
}

// Gives a product's items, with its bundles opened. Returns how many prisms were among them.
int giveContents(Call& call, const json::value& product) {
    std::int64_t before = call.player.count(Player::kPrism);
    for (const json::value& content : product.at("product").as_array()) {
        int item = number(content, "item_id"), count = number(content, "item_num");
        const json::object* row = call.master.row("item", item);
        if (!row || !says(*row, "usage", kBundle)) {
            call.player.give(item, count, call.now);
            continue;
        }
        for (const json::value& inner : row->at("nested").as_array()) {
            int total = number(inner, "num") * count;
            if (inner.at("item_type") == kPaidPrism) {
                call.player.givePaidPrisms(total);
            } else {
                call.player.give(number(inner, "item_id"), total, call.now);
            }
        }
    }
    return static_cast<int>(call.player.count(Player::kPrism) - before);
}

// One of her flags "chargenum" and "chargedays", with the table of its rewards.
struct Tally {
    const char *flag, *table, *goal;
    int cause;
    int daysKept;  // without a purchase

    void add(Call& call, int amount) const {
        json::value& kept = call.player.editPc().at("flags").at(flag);
        int before = daysSinceLast(call) <= daysKept ? number(kept, "n") : 0;
        kept = {{"n", before + amount}, {"t", call.now}};
        for (const json::value& row : call.master.rows(table)) {
            if (before < number(row, goal) && number(row, goal) <= before + amount)
                sendPresents(call.player, call.master, call.now, cause, row.at("reward"));
        }
    }
    std::int64_t daysSinceLast(const Call& call) const {
        auto last = call.player.pc().at("flags").at(flag).at("t").to_number<std::int64_t>();
        return Calendar::dayOf(call.now) - Calendar::dayOf(last);
    }
};
constexpr Tally kPrismsOfTheDay{"chargenum", "bonus_daychargenums", "prznum", kForPrismsOfADay, 0};
constexpr Tally kDaysInARow{"chargedays", "bonus_chargedays", "days", kForDaysInARow, 1};

void grant(Call& call, const json::value& product) {
    int prisms = giveContents(call, product);
    addBuyCount(call.player, Shop::Items, number(product, "ID"));
    raiseVip(call, number(product, "vip_gain_exp"));
    kPrismsOfTheDay.add(call, prisms);
    if (kDaysInARow.daysSinceLast(call) > 0) kDaysInARow.add(call, 1);
    if (product.at("category_id") == Category::Monthly)
        Privileges{call.player, call.master, call.now}.extendMonthlyPack();
}

// The reply that told her of the goods may have been lost.
void writeGoods(Call& call) {
    call.result["pc"] = call.player.pc();
    for (const char* family : {"payservices", "items", "agents", "equips", "shopstates"})
        call.result[family] = call.player.all(family);
}

bool hasRedeemed(Player& player, const std::string& purchaseId) {
    const json::value* ids = player.isNew() ? nullptr : player.own().if_contains("purchases");
    return ids && ids->as_object().contains(purchaseId);
}

}  // namespace

void raiseVip(Call& call, int gain) {
    int before = number(call.player.pc(), "vip_level"), level = before;
    std::int64_t experience = call.player.pc().at("vip_exp").to_number<std::int64_t>() + gain;
    for (const json::value& row : call.master.rows("vipflag")) {
        if (number(row, "viplevel") <= before || number(row, "vipexp") > experience) continue;
        level = std::max(level, number(row, "viplevel"));
        for (const json::value& gift : row.at("onlevelup").as_array())
            call.player.give(number(gift, "item_id"), number(gift, "item_num"), call.now);
    }
    call.player.editPc().at("vip_exp") = experience;
    call.player.editPc().at("vip_level") = level;
    call.player.noteVipLevelUps(level - before);
    if (level > before) reckonAnew(call);  // a girl may have joined
}

void sendPresents(Player& player, const Master& master, std::int64_t now, int cause,
                  const json::value& items, int times) {
    for (const json::value& item : items.as_array()) {
        int count = number(item, item.as_object().contains("num") ? "num" : "item_num");
        addPresent(player, master, {cause, number(item, "item_id"), count * times, now});
    }
}

void addPurchases(Methods& methods, Accounts& accounts, const std::string& folder) {
    methods["shop/in_app_purchase"] = [&accounts, key = StoreKey(folder)](Call& call) {
        auto purchase = key.read(call.text(0));
        if (!purchase) throw Refusal{kInvalidPurchase};
        // A success all the same, or the client could never finish it.
        if (accounts.anybody([&](Player& one) { return hasRedeemed(one, purchase->id); }))
            return writeGoods(call);
        grant(call, productOf(call.master, json::value(purchase->productId)));
        // In the player's own file: id and goods are written together, or neither is.
        objectIn(call.player.own()["purchases"])[purchase->id] = call.now;
    };
}

}  // namespace world
