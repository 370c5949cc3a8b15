// The stages of the quest map, their dancers and bosses; and the main story, which is tied to them.
#include <algorithm>

#include "master/Tables.h"

namespace world {
namespace {

// Dancers of the other side: the further the stage, the stronger.
json::object enemy(int id, const std::string& name, int level, int face) {
    int power = 30 + level * 12;
    return {{"ID", id},
            {"name", name},
            {"level", level},
            {"exp", 10 + level * 4},
            {"medal", 20 + level * 6},
            {"agent_exp", 5 + level * 2},
            {"chara_id", face},
            {"farming", power},
            {"industry", power},
            {"commerce", power},
            {"gdp", power * 4},
            {"offence", power / 2},
            {"defence", power / 2},
            {"satisfaction", power / 3},
            {"mental", power / 3},
            {"gra_id", 1014 + id % 9}};
}

}  // namespace

void makeStages(Tables& tables) {
    constexpr int kDrops = 4;
    int area = 0, stage = 0, level = 0;
    const json::array girls = tables["agent"];
    for (const json::value& row : tables.take("stages")) {
        stage = number(row, "area") == area ? stage + 1 : 1;
        area = number(row, "area");
        level += 2;
        int id = 60000 + area * 100 + stage, crowd = 50000 + area * 100 + stage * 10;
        int host = number(row, "host");
        auto who = std::ranges::find_if(
            girls, [&](const json::value& girl) { return number(girl, "ID") == host; });
        if (who == girls.end()) throw std::runtime_error("a stage has a host that there isn't");

        std::string name = text(row, "crowd");
        tables.add("battle_enemy", enemy(crowd + 1, name + "A", level, 0));
        tables.add("battle_enemy", enemy(crowd + 2, name + "B", level, 0));
        json::object& boss =
            tables.add("battle_enemy", enemy(crowd + 3, text(*who, "name"), level + 3, host));
        boss["skill"] =
            json::array{json::object{{"id", who->at("skill_id").as_array()[0]}, {"turn", 3}}};

        // The buildings of the area's grade, and their pieces from the second area on.
        json::array drops, ratios;
        int grade = std::min(area, 8);
        for (int i = 0; i < kDrops; ++i) {
            int kind = (stage * 4 + i * 5 + area) % 18 + 1;
            drops.push_back((i % 2 && grade >= 3 ? 30000 : 20000) + kind * 100 + grade);
            ratios.push_back(40 - i * 10);
        }
        auto ids = [&](int count) {
            json::array list;
            for (int i = 1; i <= count; ++i) list.push_back(json::object{{"id", crowd + i}});
            return list;
        };
        int guests = 100 + level * 20;
        tables.add("map",
                   {{"ID", id},
                    {"name", row.at("name")},
                    {"map_id", id},
                    {"is_enabled", 1},
                    {"title", row.at("title")},
                    {"area_id", area},
                    {"stage_id", stage},
                    {"pos_x", 180 + stage * 260},
                    {"pos_y", stage % 2 ? 640 : 380},
                    {"boss_needs", std::min(3 + level / 8, 10)},
                    {"boss_id", crowd + 3},
                    {"enemy_num_min", 2},
                    {"enemy_num_max", 5},
                    {"drop_item_percent_min", 20},
                    {"drop_item_id", drops},
                    {"drop_item_ratio", ratios},
                    {"stage_icon_asset_id", iconOf(60000 + area * 100)},
                    {"boss_first_drop_item_id", {99999, 11000 + host % 1000}},
                    {"boss_first_drop_item_num", {10, 5}},
                    {"boss_drop_ratio", {100}},
                    {"boss_drop_item_id", {11000 + host % 1000}},
                    {"boss_drop_item_ratio", {30}},
                    {"open", json::array{json::object{{"bso", 0}, {"wn", 0}, {"flg", 0}}}},
                    {"boss", json::array{json::object{{"turn", 1},
                                                      {"gdp_capacity", guests * 10},
                                                      {"farming", guests * (1 + (stage % 3 == 1))},
                                                      {"industry", guests * (1 + (stage % 3 == 2))},
                                                      {"commerce", guests * (1 + (stage % 3 == 0))},
                                                      {"gra_id", 1}}}},
                    {"enemy", ids(2)},
                    {"boss_enemy", ids(3)}});
    }
    for (json::value& one : tables["area"]) {
        one.as_object()["map_asset_id"] = "21_000" + std::to_string(number(one, "ID")) + "_0001";
    }

    int number_ = 0;
    for (const json::value& story : tables.take("stories")) {
        tables.add("scenario", {{"ID", ++number_},
                                {"tab", 0},
                                {"chapter_id", story.at("chapter")},
                                {"agent_id", 0},
                                {"cause", 0},
                                {"title", story.at("title")},
                                {"adventure_id", "main_" + std::to_string(number_)},
                                {"lock_type", story.at("when")},
                                {"lock_value", story.at("stage")},
                                {"lock_value_text", ""}});
    }
}

}  // namespace world
