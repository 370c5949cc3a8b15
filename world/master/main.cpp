// Makes the master data from the tables in world/data: `make_master DATA master.json`.
#include <boost/json/serialize.hpp>
#include <cstdio>
#include <fstream>
#include <set>

#include "master/Skills.h"
#include "master/Tables.h"

namespace world {
namespace {

// Rows inside of rows stand in a table of their own as well: those of "mission" in
// "mission_reward".
void spread(Tables& tables, const std::string& table, const json::object& row) {
    // Goes down through objects, and through the objects in lists, with the name growing by a
    // column at each step. Rows are appended, so a table that already has such a name keeps its
    // own.
    for (const auto& [column, value] : row) {
        std::string name = table + "_" + std::string(column);
        auto add = [&](const json::object& inner) {
            tables.add(name, inner);
            spread(tables, name, inner);
        };
        if (value.is_object()) add(value.get_object());
        if (!value.is_array()) continue;
        for (const json::value& element : value.get_array()) {
            if (element.is_object()) add(element.get_object());
        }
    }
}

// The game can't do without any row of these.
constexpr const char* kNeverEmpty[] = {
    "bossbattle",    "bulletlive",    "flagitem",          "moldinglot",
    "pvpbattle",     "shop_category", "presentspec",       "skill",
    "stages",        "vipflag",       "tutorial_sequence", "tutorial_sequence_battle",
    "tutorial_serve"};
// Nor can its server do without these cells, in whatever rows there are.
const std::map<std::string, std::vector<const char*>> kNeverBlank = {
    {"area", {"ID", "name", "countly_name", "city_name", "pos_x", "pos_y"}},
    {"bonus_chargedays", {"days"}},
    {"bonus_daychargenums", {"prznum"}},
    {"dailyreward", {"ID", "begin", "end", "days"}},
    {"errorcode", {"ID", "message_jp", "opt"}},
    {"event_skill", {"begin_time", "end_time"}},
    {"firstitems", {"item_id", "num"}},
    {"flagitem", {"ID", "key", "days", "opt"}},
    {"levelpresent", {"goal"}},
    {"loginbonus", {"ID", "trigger_type", "trigger_from", "style", "days"}},
    {"material_exchange", {"ID", "begin", "end"}},
    {"mission", {"ID", "tab", "init", "accumulate", "goal", "begin", "end"}},
    {"permission", {"ID", "rule"}},
    {"presentspec", {"ID", "message", "expire"}},
    {"pvp_exchange", {"ID", "begin", "end"}},
    {"raid_achieve_discover", {"raid_boss_id", "item_id", "item_count"}},
    {"raid_achieve_ranking", {"item_id", "item_count", "rank_range_max"}},
    {"raid_boss", {"ID", "level", "enemy_gra_scale"}},
    {"shop_category", {"ID", "chg_crystal"}},
    {"shop_product", {"ID", "category_id", "begin", "end"}},
    {"tutorial_sequence", {"ID", "label"}},
    {"tutorial_serve", {"ID", "seq_id"}},
    {"vipflag", {"viplevel", "vipexp", "can_equip_has"}},
};

// Must run before anything is made: "skill" and "stages" are still here as they were read, and
// every row still knows its place.
void checkNeeds(const Tables& tables, const std::string& folder) {
    for (const char* name : kNeverEmpty) {
        auto table = tables.find(name);
        if (table == tables.end() || table->second.empty())
            throw std::runtime_error(folder + "/" + name + ".csv: it must have a row");
    }
    for (const auto& [name, rows] : tables) {
        auto needs = kNeverBlank.find(name);
        if (needs == kNeverBlank.end()) continue;
        for (const json::value& row : rows) {
            for (const char* column : needs->second) {
                // A blank cell has no member, so cell() throws for it. A blank list is there but
                // empty, which is why it is tested on its own.
                const json::value& value = cell(row, column);
                if (value.is_array() && value.get_array().empty())
                    throw std::runtime_error(placeOf(row) + ": " + column + " is empty");
            }
        }
    }
}

// Whatever is given, sold or asked for must be there.
struct Checker {
    // Collects the IDs of all three tables before looking at any row, since a row may name goods
    // from a table that comes later. The three share one range of numbers, so an item and a girl
    // can't have the same ID.
    explicit Checker(const Tables& tables) {
        for (const char* table : {"item", "agent", "equip"}) {
            for (const json::value& row : tables.at(table)) {
                if (!ids.insert(number(row, "ID")).second)
                    fail(table, row, std::to_string(number(row, "ID")) + " is there already");
            }
        }
        for (const auto& [name, rows] : tables) {
            for (const json::value& row : rows) check(name, row, row);
        }
    }
    // The name goes down with the value: elements of a list keep the list's name, and members of
    // an object bring their own. So the numbers in "drop_item_id" and the "item_id" in a list of
    // rewards are both found. The row is passed along for the message only. A 0 is let through.
    void check(const std::string& table, const json::value& row, const json::value& value,
               std::string_view column = "") {
        if (value.is_object()) {
            for (const auto& [key, member] : value.get_object()) check(table, row, member, key);
        } else if (value.is_array()) {
            for (const json::value& element : value.get_array()) check(table, row, element, column);
        } else if (isGoods(column) && value.is_int64() && value != 0) {
            int id = value.to_number<int>();
            // insert() tells whether the ID was missing and files it at once, so the next row that
            // names it stays silent. That is harmless to the check, as all real IDs are in by
            // then.
            if (ids.insert(id).second)  // told once
                fail(table, row, std::string(column) + " " + std::to_string(id) + " isn't there");
        }
    }
    static bool isGoods(std::string_view column) {
        // This finds longer names as well, such as "boss_first_drop_item_id" and
        // "boss_enemy_equip".
        return column.find("item_id") != column.npos || column.ends_with("enemy_equip");
    }
    // Prints and goes on instead of throwing, so one run tells of everything that isn't there. A
    // row that was made has no place in a file and is named by its table and ID.
    void fail(const std::string& table, const json::value& row, const std::string& what) {
        std::string place = row.as_object().contains(kPlace)
                                ? placeOf(row)
                                : table + " " + json::serialize(cell(row, "ID"));
        std::fprintf(stderr, "make_master: %s: %s\n", place.c_str(), what.c_str());
        hasFailed = true;
    }
    std::set<int> ids;
    bool hasFailed = false;
};

// Another number whenever something in the tables is another.
int versionOf(const std::string& text) {
    // This is 32-bit FNV-1a, whose product is meant to wrap around. Bytes are taken unsigned, so
    // Japanese text counts the same wherever char is signed, and the last shift keeps the result
    // from being negative as an int.
    std::uint32_t hash = 2166136261;
    for (unsigned char c : text) hash = (hash ^ c) * 16777619;
    return static_cast<int>(hash >> 1);
}

}  // namespace
}  // namespace world

int main(int argc, char** argv) try {
    using namespace world;
    if (argc != 3) {
        std::fprintf(stderr, "usage: make_master DATA master.json\n");
        return 2;
    }
    Tables tables(argv[1]);
    checkNeeds(tables, argv[1]);
    // Has to come before makeJewels(), which adds items whose levels share one picture; afterwards
    // this loop would give each level a picture of its own.
    for (json::value& item : tables["item"])
        item.as_object()["icon_asset_id"] = iconOf(number(item, "ID"));
    makeLevels(tables);
    // Takes "effects" and "skill" out of the tables, and must be there before the makers that are
    // handed it.
    const Skills skills(tables);
    makeGirls(tables, skills);
    makeEquipment(tables);
    makeJewels(tables);
    makeStages(tables, skills);
    makeEvents(tables);

    // Looks at the tables once all makers are done, but while rows still have their places. It
    // returns before the output is opened, so a master.json from an earlier run stays as it was.
    if (Checker(tables).hasFailed) return 1;
    for (auto& [name, rows] : tables) {
        // stable_erase keeps the other members in order, where a plain erase would move the last
        // one into the gap.
        for (json::value& row : rows) row.as_object().stable_erase(kPlace);
    }

    // spread() adds to the tables, which can move the rows of one and bring in new names during
    // the loop. Going over a copy avoids that, and no table that was just spread is spread again.
    const Tables whole = tables;
    for (const auto& [name, rows] : whole) {
        for (const json::value& row : rows) spread(tables, name, row.as_object());
    }
    json::object document(tables.begin(), tables.end());
    // The right side is worked out before the member is made, so the number comes from the tables
    // alone and not from itself. Tables stand in the order of their names, so the same data gives
    // the same number.
    document["dataversion"] = json::array{versionOf(json::serialize(document))};
    std::ofstream file(argv[2]);
    file << json::serialize(document);
    return file.good() ? 0 : 1;
} catch (const std::exception& error) {
    // Whatever throws ends the run here at its first fault, unlike what Checker finds, which is
    // printed in full.
    std::fprintf(stderr, "make_master: %s\n", error.what());
    return 1;
}
