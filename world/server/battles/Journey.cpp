/*
 * Keeps a player's way through the stages of "map", whose row order is the order of the quest.
 * Wins and boss wins are counted per stage in the player's own data, and whether a stage is open
 * or its boss reached is worked out from these counts whenever asked. Beating a boss for the first
 * time opens the next stage and moves the player there. Stages are told apart by address in
 * places, so callers must pass the table's own rows and not copies.
 */
#include "server/battles/Journey.h"

#include <algorithm>
#include <set>

#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {
namespace {

// Both count by stage, in what only the server knows.
constexpr const char *kWins = "stage_wins", *kBossWins = "boss_wins";

std::string keyOf(const json::object& stage) {
    return std::to_string(numberAt(stage, "ID"));
}

}  // namespace

const json::object& Journey::here() const {
    // A stored stage that is not in the table falls back to the first row, so there is somewhere
    // to go on.
    const json::object* stage = mMaster.row("map", numberAt(mPlayer.own(), "stage"));
    return stage ? *stage : mMaster.rows("map").front().as_object();
}

void Journey::moveTo(const json::object& stage) {
    mPlayer.own()["stage"] = stage.at("ID");
}

int Journey::count(const json::object& stage, const char* what) const {
    // The object of counts comes into being with the first add, so until then every stage has 0.
    const json::value* counts = mPlayer.own().if_contains(what);
    return counts ? numberAt(counts->as_object(), keyOf(stage)) : 0;
}

void Journey::add(const json::object& stage, const char* what, int number) {
    int all = count(stage, what) + number;
    // emplace leaves an object that is already there alone, so the counts of other stages survive.
    mPlayer.own().emplace(what, json::object()).first->value().as_object()[keyOf(stage)] = all;
}

// Stages follow each other as their rows do.
const json::object* Journey::neighbour(const json::object& stage, int step) const {
    const json::array& stages = mMaster.rows("map");
    // Compares addresses, not ids. A copy would not be found, and a step of -1 from the end would
    // then give the last stage as its neighbour.
    auto found = std::ranges::find(stages, &stage, [](auto& row) { return row.if_object(); });
    std::ptrdiff_t index = found - stages.begin() + step;
    // Null before the first stage and after the last.
    return index >= 0 && index < std::ssize(stages) ? stages[index].if_object() : nullptr;
}

bool Journey::isOpen(const json::object& stage) const {
    // The first stage has none before it and is open from the start.
    const json::object* before = neighbour(stage, -1);
    return !before || isBossBeaten(*before);
}

bool Journey::isBossReached(const json::object& stage) const {
    return count(stage, kWins) >= numberAt(stage, "boss_needs");
}

bool Journey::isBossBeaten(const json::object& stage) const {
    return count(stage, kBossWins) > 0;
}

void Journey::addWins(const json::object& stage, int wins) {
    add(stage, kWins, wins);
}

void Journey::addBossWin(const json::object& stage) {
    // Has to be looked up before the win is added, for afterwards every win would look like a
    // repeated one. Repeated wins, and a win at the last stage, move nobody.
    const json::object* next = isBossBeaten(stage) ? nullptr : neighbour(stage, 1);
    add(stage, kBossWins, 1);
    if (next) moveTo(*next);
}

void Journey::skipTo(const json::object& stage) {
    for (const json::value& row : mMaster.rows("map")) {
        const json::object& before = row.as_object();
        // Rows before the goal count as won, the goal itself doesn't. A copy of the row would
        // never match, and the whole map would be marked as beaten.
        if (&before == &stage) break;
        // Gives just as many wins as the boss asks for, on top of those she has.
        add(before, kWins, numberAt(before, "boss_needs"));
        add(before, kBossWins, 1);
    }
    moveTo(stage);
    // list takes the current stage from this record while here reads the player's own data, so
    // both must change together.
    mPlayer.edit("battles", "1")["stage_id"] = stage.at("ID");
}

json::object Journey::describe(const json::object& stage, int current) const {
    json::object entry{
        {"id", stage.at("ID")},
        {"reward_items", stage.at("drop_item_id")},
        {"is_now", numberAt(stage, "ID") == current ? 1 : 0},
        {"is_boss", isBossReached(stage) ? 1 : 0},
        {"normal_cleared", count(stage, kWins)},
        {"boss_cleared", count(stage, kBossWins)},
        {"boss_name", mMaster.need("battle_enemy", numberAt(stage, "boss_id")).at("name")}};
    for (const char* column :
         {"name", "title", "area_id", "stage_id", "pos_x", "pos_y", "boss_needs"})
        entry[column] = stage.at(column);
    return entry;
}

json::object Journey::list() const {
    int current = numberAt(*mPlayer.find("battles", "1"), "stage_id"), currentArea = 0;
    int bossWins = 0;
    std::set<int> openAreas;
    json::array stages, areas;
    // Carries over whether the boss of the row before was beaten. This gives the same answer as
    // the method isOpen without searching the table for each row.
    bool isOpen = true;
    for (const json::value& row : mMaster.rows("map")) {
        const json::object& stage = row.as_object();
        stages.emplace_back(describe(stage, current)).get_object()["is_open"] = isOpen ? 1 : 0;
        // One open stage is enough to open its area. The areas are written after the stages
        // because they need this set and currentArea.
        if (isOpen) openAreas.insert(numberAt(stage, "area_id"));
        if (numberAt(stage, "ID") == current) currentArea = numberAt(stage, "area_id");
        bossWins += count(stage, kBossWins);
        isOpen = isBossBeaten(stage);
    }
    for (const json::value& area : mMaster.rows("area")) {
        int id = area.at("ID").to_number<int>();
        areas.push_back(json::object{{"id", id},
                                     {"name", area.at("name")},
                                     {"countly", area.at("countly_name")},
                                     {"city", area.at("city_name")},
                                     {"pos_x", area.at("pos_x")},
                                     {"pos_y", area.at("pos_y")},
                                     {"is_open", openAreas.contains(id) ? 1 : 0},
                                     {"is_now", id == currentArea ? 1 : 0}});
    }
    return {
        {"area", std::move(areas)}, {"stage", std::move(stages)}, {"bossbattle_count", bossWins}};
}

}  // namespace world
