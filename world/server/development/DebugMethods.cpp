/*
 * Adds a method to the table of those that can be called, wraps another, and builds a sample reply
 * with a stored player's uid. addDebugMethods() needs a table that has "shop/buy_item" already,
 * for at() throws otherwise. What can't be done is answered by throwing.
 */
#include "server/development/DebugMethods.h"

#include "server/accounts/Accounts.h"
#include "server/battles/Raids.h"
#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/goods/Purchases.h"

namespace world {
namespace {

constexpr int kVipTrial = 19;  // of "shop_product"
constexpr int kNoPlayer = 101;

void insertRaid(Call& call) {
    findRaid(call, call.number(0));
    call.result.erase("marshaling");  // that is the raid which she has chosen
}

void buyVipTrial(Call& call) {
    const json::object& offer = call.master.need("shop_product", kVipTrial);
    int price = numberAt(offer, "price");
    // The currency and price that the caller names are only compared with the offer. take() comes
    // after both, so a refusal costs nothing.
    if (call.number(1) != numberAt(offer, "cost_type")) throw Refusal{ShopError::WrongCurrency};
    if (call.number(2) != price) throw Refusal{ShopError::WrongPrice};
    if (!call.player.take(Player::kPrism, price)) throw Refusal{ShopError::TooPoor};
    raiseVip(call, numberAt(offer, "vip_gain_exp"));
}

}  // namespace

void addDebugMethods(Methods& methods) {
    methods["__raid/insert"] = insertRaid;
    // The lambda keeps a copy of the method that it replaces, and hands it every purchase but the
    // trial with its three arguments.
    methods["shop/buy_item"] = [buyItem = methods.at("shop/buy_item")](Call& call) {
        bool isTrial = call.arguments.size() == 3 && call.number(0) == kVipTrial;
        isTrial ? buyVipTrial(call) : buyItem(call);
    };
}

json::object samplePlayer(const Accounts& accounts,
                          const std::vector<std::optional<std::string>>& arguments) {
    if (arguments.empty() || !arguments[0]) throw BadRequest("it names no device");
    const json::object& players = accounts.playersOf(*arguments[0]);
    if (players.empty()) throw Refusal{kNoPlayer, "その端末には、街がありません。"};
    // Of several players on a device, the first is named.
    return {{"pc", json::object{{"uid", players.begin()->value()}}}};
}

}  // namespace world
