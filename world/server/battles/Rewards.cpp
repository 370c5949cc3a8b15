/*
 * Turns what a live has earned into changes of the player's file, and into the record that tells
 * the client of them. A payment goes through gold, the mayor, her girls and then the items. The
 * mayor must come before the girls, as her new level is the limit for theirs. Both climb the same
 * table of experience. Buildings may end as gold instead, so what is paid can differ from what was
 * earned.
 */
#include "server/battles/Rewards.h"

#include <algorithm>
#include <limits>

#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/goods/Depot.h"
#include "server/Methods.h"

namespace world {
namespace {

// --- experience ---

int experienceOf(const json::object& level) {
    // The sum from level 1 on, not the step from the level before, so it can be compared with
    // "exp" directly.
    return listAt(level, "sumexp").at(0).to_number<int>();
}

// Gives all that she has then, which must still fit a client's number.
int gain(json::object& record, int experience) {
    // Added in 64 bits, as two large ints could overflow before the cut. At the limit "exp" stays
    // at 2147483647.
    std::int64_t all = numberAt<std::int64_t>(record, "exp") + experience;
    record["exp"] = std::min<std::int64_t>(all, std::numeric_limits<int>::max());
    return numberAt(record, "exp");
}

void raiseMayor(Call& call, int experience) {
    json::object& pc = call.player.editPc();
    int before = numberAt(pc, "level");
    // `gain` has stored the new experience by the time the level is looked up; `before` had to be
    // read earlier, for the difference below.
    int level = levelReached(call.master, before, gain(pc, experience));
    pc["level"] = pc["m_level"] = level;
    call.player.noteLevelUps(level - before);
}

// --- items ---

json::object kept(int item, int number) {
    return {{"item_id", std::to_string(item)},
            {"num", number},
            {"is_change_coin", 0},
            {"gold", 0},
            {"material", 0}};
}

json::object sold(int item, int price) {
    json::object record = kept(item, price);
    record["is_change_coin"] = 1;
    record["gold"] = price;
    return record;
}

// The flags count from 0 and rarities from 1: rarity 3 looks at "auto_sale_2". A missing flag
// reads as 0, so the building is kept.
bool isSoldAtOnce(const Player& player, const json::object& building) {
    return numberAt(player.pc().at("flags").as_object(),
                    "auto_sale_" + std::to_string(numberAt(building, "rarity") - 1)) == 1;
}

// Buildings that she doesn't want, or has no room for, are sold.
json::array store(Call& call, const std::map<int, int>& items) {
    json::array records;
    if (items.empty()) return records;
    // Without the clamp, a depot that is over its limit would give a negative number to keep.
    int room = std::max(freePlaces(call.player, call.master), 0);
    for (auto [item, number] : items) {
        const json::object* building = call.master.row("equip", item);
        int keeps = number;
        if (building) {
            // With room for 3, 5 of one building become 3 kept and 2 sold, which makes two
            // records. The map goes by item id, so lower ids take the room first.
            keeps = isSoldAtOnce(call.player, *building) ? 0 : std::min(number, room);
            room -= keeps;
        }
        if (keeps > 0) {
            call.player.give(item, keeps, call.now);
            records.push_back(kept(item, keeps));
        }
        // Only a building can keep less than its number, so `building` isn't null below.
        if (keeps == number) continue;
        int price = (number - keeps) * numberAt(*building, "sale_gold");
        call.player.give(Player::kGold, price, call.now);
        records.push_back(sold(item, price));
    }
    return records;
}

}  // namespace

// Reaching a sum exactly is enough. If level 2 takes 100 and level 3 takes 250, then 250 leads
// from 1 to 3. It ends at the last row of the table, and never goes below the level given.
int levelReached(const Master& master, int level, int experience) {
    for (const json::object* next; (next = master.row("explevel", level + 1)); ++level) {
        if (experienceOf(*next) > experience) break;
    }
    return level;
}

void raiseGirl(Call& call, std::string_view id, int experience) {
    if (!call.player.find("agents", id)) return;
    json::object& girl = call.player.edit("agents", id);
    int before = numberAt(girl, "m_level"), limit = numberAt(call.player.pc(), "level");
    int reached = levelReached(call.master, before, gain(girl, experience));
    // Experience beyond the mayor's level isn't lost, as "exp" has it all, and counts at a later
    // gain. If 34 is reached under a mayor of 32, she gets 32. The outer max keeps a girl who
    // already stands higher from falling.
    girl["m_level"] = std::max(before, std::min(reached, limit));
}

// Rows that name the same item are added together. An "item_id" that is missing or no number makes
// `stoi` throw.
Rewards Rewards::read(const json::object& record) {
    Rewards rewards{numberAt(record, "exp"), numberAt(record, "agent_exp"),
                    numberAt(record, "medal")};
    for (const json::value& item : listAt(record, "item")) {
        rewards.items[std::stoi(textAt(item.as_object(), "item_id"))] +=
            numberAt(item.as_object(), "num");
    }
    return rewards;
}

json::object Rewards::write() const {
    json::array list;
    for (auto [item, number] : items) list.push_back(kept(item, number));
    return {{"exp", experience},
            {"agent_exp", girlsExperience},
            {"medal", gold},
            {"item", std::move(list)},
            {"draw_lot", json::array()}};
}

json::object Rewards::pay(Call& call, const json::array& agents) const {
    call.player.give(Player::kGold, gold, call.now);
    raiseMayor(call, experience);
    for (const json::value& id : agents) raiseGirl(call, id.as_string(), girlsExperience);
    json::object record = write();
    // `write` lists every item as kept, so its list gives way to what `store` really did.
    record["item"] = store(call, items);
    return record;
}

int experienceToNextRank(const json::object& pc, const Master& master) {
    const json::object* next = master.row("explevel", numberAt(pc, "level") + 1);
    return next ? std::max(experienceOf(*next) - numberAt(pc, "exp"), 0) : 0;
}

}  // namespace world
