// The stages of the quest map, their dancers and bosses; and the main story, which is tied to them.
#include <algorithm>
#include <boost/json/serialize.hpp>

#include "master/Skills.h"
#include "master/Tables.h"

namespace world {
namespace {

constexpr int kFirstCrowdFigure = 1014, kCrowdFigures = 9, kPillar = 15107;
constexpr const char* kElements[] = {"farming", "industry", "commerce"};

// A stage, and how hard it is.
struct Stage {
    int area = 0, place = 0;  // both from 1
    int level = 0;            // of its crowd, and about that of the girls who can win here

    int id() const { return 60000 + area * 100 + place; }
    int dancer(int number) const { return 50000 + area * 100 + place * 10 + number; }
    int boss() const { return dancer(3); }
    int trend() const { return (place - 1) % 3; }      // what most of its guests like
    int scenery() const { return place > 3 ? 2 : 1; }  // the last ones have another hour of the day
    // The other side grows as the player's team does.
    int fewest() const { return area == 1 ? 2 : 3; }
    int most() const { return std::min(area + 2, 5); }
    int building(int number) const {
        return 20000 + ((place * 4 + number * 5 + area) % 18 + 1) * 100 + area;
    }
};

int gdpAt(int level) {
    return 1500 + level * 100 + level * level / 2;
}

// A dancer of the other side, with so many percent of what is usual at her level.
json::object enemy(int id, const std::string& name, int level, int element, int percent = 100) {
    int points = (2200 + level * 150 + level * level) * percent / 100;
    int skilled = (100 + level * 20) * percent / 100;
    json::object row{{"ID", id},
                     {"name", name},
                     {"level", level},
                     {"exp", 4 + level},
                     {"medal", 10 + level * 3},
                     {"agent_exp", 2 + level / 2},  // half the mayor's, so that training pays
                     {"gdp", gdpAt(level) * percent / 100},
                     {"offence", skilled},
                     {"defence", skilled},
                     {"satisfaction", skilled},
                     {"mental", skilled}};
    for (int i = 0; i < 3; ++i) row[kElements[i]] = points / (i == element ? 2 : 4);
    return row;
}

json::object usedFrom(int turn, const json::value& skill) {
    return {{"id", skill}, {"turn", turn}};
}

json::array idsOf(const std::vector<int>& dancers) {
    json::array list;
    for (int id : dancers) list.push_back(json::object{{"id", id}});
    return list;
}

std::vector<int> addCrowd(Tables& tables, const Skills& skills, const Stage& stage,
                          const std::string& name) {
    std::vector<int> crowd;
    for (int number : {1, 2, 4, 5, 6}) {
        int index = static_cast<int>(crowd.size()), serial = stage.level / 2 * 5 + index;
        int figure = kFirstCrowdFigure + serial % kCrowdFigures;
        json::object row = enemy(stage.dancer(number), name + static_cast<char>('A' + index),
                                 stage.level, (stage.trend() + index) % 3);
        row["chara_id"] = 10000 + figure;
        row["gra_id"] = figure;
        row["skill"] = json::array{usedFrom(2, skills.active(serial))};
        tables.add("battle_enemy", std::move(row));
        crowd.push_back(stage.dancer(number));
    }
    return crowd;
}

// She has no figure of the crowd's: she comes herself.
void addBoss(Tables& tables, const Stage& stage, const json::value& girl) {
    constexpr int kPaysTimes = 6;
    int percent = std::min(86 + stage.level * 2, 110);  // the first ones go easy on a new team
    json::object row = enemy(stage.boss(), text(girl, "name"), stage.level + 1,
                             number(girl, "category") - 1, percent);
    for (const char* pay : {"exp", "medal", "agent_exp"}) row[pay] = number(row, pay) * kPaysTimes;
    row["chara_id"] = girl.at("ID");
    const json::array& own = girl.at("skill_id").as_array();
    json::array skills{usedFrom(1, own[0]), usedFrom(1, kPillar)};
    if (stage.area >= 3) skills.push_back(usedFrom(2, own[1]));
    if (stage.area >= 6) skills.push_back(usedFrom(3, own[3]));
    row["skill"] = std::move(skills);
    tables.add("battle_enemy", std::move(row));
}

// The guests of the first turn, how many more each further one brings, and what they are worth.
json::object guestsOf(const Stage& stage) {
    int usualGdp = gdpAt(stage.level) * (stage.fewest() + stage.most()) / 2;
    json::object row{
        {"turn", 4}, {"gdp_capacity", usualGdp * 45 / 100}, {"gra_id", stage.scenery()}};
    for (int i = 0; i < 3; ++i) {
        int guests = (18 + stage.level) * (i == stage.trend() ? 2 : 1);
        row[kElements[i]] = guests;
        row[std::string(kElements[i]) + "_add"] = guests / 8;
    }
    return row;
}

// What the other side's panel shows: one in the landmark's place, then four buildings.
json::array equipmentOf(const Stage& stage, const json::value& first) {
    json::array list{first};
    for (int i = 0; i < 4; ++i) list.push_back(stage.building(i));
    return list;
}

json::object mapOf(const Stage& stage, const json::value& row, const json::value& host,
                   const std::vector<int>& crowd) {
    // The buildings of the area's grade, and their pieces from the third area on.
    json::array drops;
    for (int i = 0; i < 4; ++i)
        drops.push_back(stage.building(i) + (i % 2 && stage.area >= 3 ? 10000 : 0));
    // Clients take the third for the boss.
    std::vector<int> withBoss(crowd.begin(), crowd.begin() + stage.most() - 1);
    withBoss.insert(withBoss.begin() + 2, stage.boss());
    const json::value& heart = host.at("awaken_piece");
    return {{"ID", stage.id()},
            {"name", cell(row, "name")},
            {"map_id", stage.id()},
            {"is_enabled", 1},
            {"title", cell(row, "title")},
            {"area_id", stage.area},
            {"stage_id", stage.place},
            {"pos_x", 180 + stage.place * 260},
            {"pos_y", stage.place % 2 ? 640 : 380},
            {"boss_needs", std::min(3 + stage.level / 8, 10)},
            {"boss_id", stage.boss()},
            {"enemy_num_min", stage.fewest()},
            {"enemy_num_max", stage.most()},
            {"drop_item_percent_min", 20},
            {"drop_item_id", drops},
            {"drop_item_ratio", {40, 30, 20, 10}},
            {"enemy_equip", equipmentOf(stage, stage.building(4))},
            {"boss_enemy_equip", equipmentOf(stage, host.at("has_landmark"))},
            {"stage_icon_asset_id", iconOf(60000 + stage.area * 100)},
            {"boss_first_drop_item_id", json::array{99999, heart}},
            {"boss_first_drop_item_num", {30, 10}},
            {"boss_drop_ratio", json::array{100}},
            {"boss_drop_item_id", json::array{heart, stage.building(4)}},
            {"boss_drop_item_ratio", {30, 70}},
            {"open", json::array{json::object{{"bso", 0}, {"wn", 0}, {"flg", 0}}}},
            {"boss", json::array{guestsOf(stage)}},
            {"enemy", idsOf(crowd)},
            {"boss_enemy", idsOf(withBoss)}};
}

}  // namespace

void makeStages(Tables& tables, const Skills& skills) {
    const json::array girls = tables["agent"];
    Stage stage;
    for (const json::value& row : tables.take("stages")) {
        int area = number(row, "area");
        stage = {area, area == stage.area ? stage.place + 1 : 1, stage.level + 2};
        auto host = std::ranges::find_if(
            girls, [&](const json::value& girl) { return girl.at("ID") == cell(row, "host"); });
        if (host == girls.end())
            throw std::runtime_error(placeOf(row) + ": there is no girl " +
                                     json::serialize(cell(row, "host")));
        std::vector<int> crowd = addCrowd(tables, skills, stage, text(row, "crowd"));
        addBoss(tables, stage, *host);
        tables.add("map", mapOf(stage, row, *host, crowd));
    }
    for (json::value& one : tables["area"]) {
        one.as_object()["map_asset_id"] = "21_000" + std::to_string(number(one, "ID")) + "_0001";
    }

    std::map<int, std::string> names;
    for (const json::value& map : tables["map"]) names[number(map, "ID")] = text(map, "name");
    int number_ = 0;
    for (const json::value& story : tables.take("stories")) {
        tables.add("scenario", {{"ID", ++number_},
                                {"tab", 0},
                                {"chapter_id", cell(story, "chapter")},
                                {"agent_id", 0},
                                {"cause", 0},
                                {"title", cell(story, "title")},
                                {"adventure_id", "main_" + std::to_string(number_)},
                                {"lock_type", cell(story, "when")},
                                {"lock_value", cell(story, "stage")},
                                {"lock_value_text", names[number(story, "stage")]}});
    }
}

}  // namespace world
