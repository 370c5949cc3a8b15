// Putting on and taking off a building, and jewels.
#include <algorithm>

#include "server/battles/Rows.h"
#include "server/core/Vip.h"
#include "server/girls/Girl.h"

namespace world {
namespace {

constexpr int kNoSuchBuilding = 13001, kNoSuchSlot = 13004, kNoSuchJewel = 14001,
              kJewelSlotLocked = 14004, kNoJewel = 15005;
constexpr int kJewelUsage = 11, kFirstJewelSlots = 3;

void attachBuilding(Call& call) {
    Buildings buildings = buildingsOf(girlOf(call, call.text(0)));
    // A negative number becomes a huge one in this cast, so the one comparison below refuses both
    // ends.
    auto slot = static_cast<size_t>(call.number(1));
    if (slot >= buildings.size()) throw Refusal{kNoSuchSlot};
    // An empty id would mean an empty slot to wearBuildings(), and so take a building off.
    if (call.text(2).empty()) throw Refusal{kNoSuchBuilding};
    buildings[slot] = call.text(2);
    wearBuildings(call, call.text(0), buildings);
}

void detachBuilding(Call& call) {
    Buildings buildings = buildingsOf(girlOf(call, call.text(0)));
    auto worn = std::ranges::find(buildings, call.text(1));
    // An empty id in the call would match the first empty slot; testing what was found rules that
    // out.
    if (worn == buildings.end() || worn->empty()) throw Refusal{kNoSuchBuilding};
    worn->clear();
    wearBuildings(call, call.text(0), buildings);
}

// Item ids by slot; 0 is an empty one.
using Jewels = std::array<int, 8>;

// Of the girl whom a call's first argument names.
Jewels jewelsOf(const Call& call) {
    const json::array& ids = listAt(girlOf(call, call.text(0)), "jewel_ids");
    // Here rather than in each method, because all of them pass through this one, directly or by
    // way of wearJewels().
    needPermission(call, "jewel", kJewelSlotLocked);
    Jewels jewels{};
    // An empty text reads as 0, the mark of an empty slot.
    for (size_t slot = 0; slot < ids.size(); ++slot)
        jewels.at(slot) = std::atoi(ids[slot].as_string().c_str());
    return jewels;
}

int& openSlot(const Call& call, Jewels& jewels, int slot) {
    // The VIP level adds to the first three slots: with a jewel_ext of 2, slots 0 to 4 are open.
    // The result is a reference into the caller's array, so that it can be assigned to.
    int open = kFirstJewelSlots + numberAt(vipRowOf(call.player, call.master), "jewel_ext");
    if (slot < 0 || slot >= open) throw Refusal{kJewelSlotLocked};
    return jewels.at(static_cast<size_t>(slot));
}

int jewelAt(const Call& call, size_t argument) {
    const json::object* row = call.master.row("item", call.number(argument));
    if (!row || numberAt(*row, "usage") != kJewelUsage) throw Refusal{kNoJewel};
    return call.number(argument);
}

// All that she wore goes back into the stock, and all that she is to wear comes out of it.
void wearJewels(Call& call, const Jewels& jewels) {
    // Read again from her record, because the caller's array already holds the wanted state.
    const Jewels before = jewelsOf(call);
    // Giving back comes first, so that a jewel she keeps on can be taken again even if the stock
    // had none: it goes from 0 to 1 and back to 0. The same jewel in two slots needs two of them.
    for (int jewel : before) {
        if (jewel) call.player.give(jewel, 1, call.now);
    }
    json::array ids;
    for (int jewel : jewels) {
        if (jewel && !call.player.take(jewel, 1)) throw Refusal{kNoSuchJewel};
        ids.emplace_back(jewel ? std::to_string(jewel) : "");
    }
    call.player.edit("agents", call.text(0))["jewel_ids"] = std::move(ids);
    reckonAnew(call);
}

void attachJewel(Call& call) {
    Jewels jewels = jewelsOf(call);
    // The right side is evaluated first, so an item that is no jewel is refused before the slot is
    // looked at.
    openSlot(call, jewels, call.number(1)) = jewelAt(call, 2);
    wearJewels(call, jewels);
}

void detachJewel(Call& call) {
    Jewels jewels = jewelsOf(call);
    // The exchange empties the slot and tells what was in it. If that was nothing, her record
    // stays as it is and nothing is reckoned.
    if (std::exchange(openSlot(call, jewels, call.number(1)), 0)) wearJewels(call, jewels);
}

void attachAllJewels(Call& call) {
    // Starts from empty slots, not from what she wears: those that the call doesn't mention are
    // cleared. Argument 1 goes to slot 0.
    Jewels jewels{};
    for (size_t i = 1; i < call.arguments.size(); ++i)
        openSlot(call, jewels, static_cast<int>(i) - 1) = jewelAt(call, i);
    wearJewels(call, jewels);
}

}  // namespace

void addWearing(Methods& methods) {
    methods["agent/attach"] = attachBuilding;
    methods["agent/detach"] = detachBuilding;
    methods["jewel/attach"] = attachJewel;
    methods["jewel/detach"] = detachJewel;
    methods["jewel/attachbulk"] = attachAllJewels;
}

}  // namespace world
