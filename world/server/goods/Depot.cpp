// The warehouse: what is in it, and selling pieces of buildings for material.
#include "server/goods/Depot.h"

#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/core/Vip.h"
#include "server/Methods.h"

namespace world {
namespace {

constexpr int kNotEnough = 15001, kNoPiece = 15004;

void sell(Call& call, int item, int number) {
    const json::object* row = call.master.row("item", item);
    // An item counts as a piece only if its row has craft_material, the yield of one. This is
    // looked at before take(), so that a refused item isn't used up.
    if (!row || !row->contains("craft_material")) throw Refusal{kNoPiece};
    if (!call.player.take(item, number)) throw Refusal{kNotEnough};
    json::value& material = call.player.editPc()["coin_m"];
    material = material.get_int64() + number * row->at("craft_material").get_int64();
}

}  // namespace

int freePlaces(const Player& player, const Master& master) {
    // Only buildings attached to nothing need room: each empty attach_to counts as 1. With
    // can_equip_has at 100, 98 loose buildings and 10 attached ones, 2 places are left.
    int room = vipRowOf(player, master).at("can_equip_has").to_number<int>();
    for (const json::value& equip : player.all("equips"))
        room -= equip.at("attach_to").at(0).as_string().empty();
    return room;
}

void addDepot(Methods& methods) {
    methods["depot/equip_list"] = [](Call& call) {
        call.result["equips"] = call.player.all("equips");
    };
    methods["depot/item_list"] = methods["depot/piece_list"] = [](Call& call) {
        call.result["items"] = call.player.all("items");
    };
    methods["depot/item_sell"] = methods["depot/items_sell"] = [](Call& call) {
        // The arguments are pairs of item and number, and each pair is sold from what the pairs
        // before it have left.
        for (size_t i = 0; i < call.arguments.size(); i += 2)
            sell(call, call.number(i), call.number(i + 1));
    };
}

}  // namespace world
