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

// Whatever is given, sold or asked for must be there.
struct Checker {
    explicit Checker(const Tables& tables) {
        for (const char* table : {"item", "agent", "equip"}) {
            for (const json::value& row : tables.at(table)) {
                if (!ids.insert(number(row, "ID")).second)
                    fail("has a second row", number(row, "ID"));
            }
        }
    }
    void check(const json::value& value, std::string_view column = "") {
        if (value.is_object()) {
            for (const auto& [key, member] : value.get_object()) check(member, key);
        } else if (value.is_array()) {
            for (const json::value& element : value.get_array()) check(element, column);
        } else if (isGoods(column) && value.is_int64() && value != 0) {
            int id = value.to_number<int>();
            if (!ids.contains(id)) fail("is used and isn't there", id);
        }
    }
    static bool isGoods(std::string_view column) {
        return column.find("item_id") != column.npos || column.ends_with("enemy_equip");
    }
    void fail(const char* what, int id) {
        std::fprintf(stderr, "make_master: %d %s\n", id, what);
        hasFailed = true;
    }
    std::set<int> ids;
    bool hasFailed = false;
};

// Another number whenever something in the tables is another.
int versionOf(const std::string& text) {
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
    for (json::value& item : tables["item"])
        item.as_object()["icon_asset_id"] = iconOf(number(item, "ID"));
    makeLevels(tables);
    const Skills skills(tables);
    makeGirls(tables, skills);
    makeEquipment(tables);
    makeJewels(tables);
    makeStages(tables, skills);
    makeEvents(tables);

    Checker checker(tables);
    for (const auto& [name, rows] : tables) checker.check(rows);
    if (checker.hasFailed) return 1;

    const Tables whole = tables;
    for (const auto& [name, rows] : whole) {
        for (const json::value& row : rows) spread(tables, name, row.as_object());
    }
    json::object document(tables.begin(), tables.end());
    document["dataversion"] = json::array{versionOf(json::serialize(document))};
    std::ofstream file(argv[2]);
    file << json::serialize(document);
    return file.good() ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "make_master: %s\n", error.what());
    return 1;
}
