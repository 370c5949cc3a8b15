/*
 * Describes the quest map, the state of the endless battle and the sums of battles fought while
 * away, as plain data without logic. `maprec`, `battlerec` and `estimaterec` each have an `_id()`
 * and are families that `responsebody` merges record by record. The other types have none.
 * `battle_stage_list` gathers areas, stages and one estimate by value, and `info_pass` gathers the
 * items won, so the inner types stand first.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

// The stages of the quest map, and how the endless battle goes there.

namespace game::data {

// The id is a number, but `maps_deleted` in `responsebody` brings ids as texts, so 12 and "12"
// have to be brought to one type before they are compared.
struct maprec {
    std::string uid;
    std::int32_t map_id = 0;
    std::int32_t _id() const { return map_id; }
    FIELDS(uid, map_id)
};

// Where the endless battle stands.
struct battlerec {
    // Six of the boss battle and bullet members come again under the same names in
    // `result_battle_daily`, which adds what is left and the next prices. Keep the names alike
    // when one of them changes.
    std::string uid;
    std::string battle_id;
    std::int32_t type = 0;
    std::int32_t stage_id = 0;
    std::int32_t is_boss = 0;
    std::int32_t is_shortcut = 0;
    std::int32_t is_win = 0;
    std::int32_t pass_time = 0;
    std::int32_t reward_exp = 0;
    std::int32_t reward_agent_exp = 0;
    std::int32_t reward_medal = 0;
    std::int32_t last_bossbattle_time = 0;
    std::int32_t bossbattle_left_num = 0;
    std::int32_t bossbattle_exec_count_for_free = 0;
    std::int32_t bossbattle_exec_count_for_money = 0;
    std::int32_t last_bullet_time = 0;
    std::int32_t bullet_exec_count_for_money = 0;
    std::int32_t next_battle_time = 0;
    const std::string& _id() const { return battle_id; }
    FIELDS(uid, battle_id, type, stage_id, is_boss, is_shortcut, is_win, pass_time, reward_exp,
           reward_agent_exp, reward_medal, last_bossbattle_time, bossbattle_left_num,
           bossbattle_exec_count_for_free, bossbattle_exec_count_for_money, last_bullet_time,
           bullet_exec_count_for_money, next_battle_time)
};

// Carries the same nine values as `end_estimate`, plus `uid` and the id to merge by. Three of the
// names differ: the rates end in `_100` here and have no such ending there, so the two types can't
// stand in for each other by field name.
struct estimaterec {
    std::string uid;
    std::string estimate_id;
    std::int32_t stage_id = 0;
    std::int32_t win_rate_100 = 0;
    std::int32_t exp_bonus_rate_100 = 0;
    std::int32_t levelup_second = 0;
    std::int32_t item_get_rate_100 = 0;
    std::int32_t exp_get_average = 0;
    std::int32_t medal_get_average = 0;
    std::int32_t battle_count_min = 0;
    std::int32_t battle_second_average = 0;
    const std::string& _id() const { return estimate_id; }
    FIELDS(uid, estimate_id, stage_id, win_rate_100, exp_bonus_rate_100, levelup_second,
           item_get_rate_100, exp_get_average, medal_get_average, battle_count_min,
           battle_second_average)
};

struct info_area_list {
    std::int32_t id = 0;  // master `area`
    std::string name;
    std::string countly;
    std::string city;
    std::int32_t pos_x = 0;
    std::int32_t pos_y = 0;
    // Flags in these records are whole numbers that start at 0, so an entry that was never filled
    // reads as not open and not current.
    std::int32_t is_open = 0;
    std::int32_t is_now = 0;
    FIELDS(id, name, countly, city, pos_x, pos_y, is_open, is_now)
};

struct info_stage_list {
    std::int32_t id = 0;  // master `map`
    std::string name;
    std::string title;
    std::int32_t area_id = 0;
    // A number of its own beside `id`, which is the key in master `map`; don't look up the master
    // row with this one.
    std::int32_t stage_id = 0;
    std::int32_t pos_x = 0;
    std::int32_t pos_y = 0;
    std::vector<std::int32_t> reward_items;
    std::int32_t is_open = 0;
    std::int32_t is_now = 0;
    std::int32_t is_boss = 0;
    std::int32_t normal_cleared = 0;
    std::int32_t boss_needs = 0;
    std::int32_t boss_cleared = 0;
    std::string boss_name;
    FIELDS(id, name, title, area_id, stage_id, pos_x, pos_y, reward_items, is_open, is_now, is_boss,
           normal_cleared, boss_needs, boss_cleared, boss_name)
};

// How battles at a stage are expected to go.
struct end_estimate {
    std::int32_t stage_id = 0;
    // Already a percentage, so 85 means 85 percent; divide by 100 before using it as a factor.
    std::int32_t win_rate = 0;  // percent
    std::int32_t exp_bonus_rate = 0;
    std::int32_t levelup_second = 0;  // seconds to the next player level
    std::int32_t item_get_rate = 0;
    std::int32_t exp_get_average = 0;
    std::int32_t medal_get_average = 0;
    std::int32_t battle_count_min = 0;
    std::int32_t battle_second_average = 0;
    FIELDS(stage_id, win_rate, exp_bonus_rate, levelup_second, item_get_rate, exp_get_average,
           medal_get_average, battle_count_min, battle_second_average)
};

struct battle_stage_list {
    std::vector<info_area_list> area;
    std::vector<info_stage_list> stage;
    // Held by value, so it is there even when nothing filled it, and then reads as stage 0 with
    // all numbers 0.
    end_estimate estimate;
    std::int32_t bossbattle_count = 0;
    FIELDS(area, stage, estimate, bossbattle_count)
};

using result_estimate = end_estimate;

// Today's boss battles and fast quests.
struct result_battle_daily {
    // Boss battles have both a free and a paid count of runs, while for bullets only the paid
    // count is listed, next to what is left of each kind.
    std::int32_t last_bossbattle_time = 0;
    std::int32_t bossbattle_left_num = 0;
    std::int32_t bossbattle_left_num_for_free = 0;
    std::int32_t bossbattle_left_num_for_money = 0;
    std::int32_t bossbattle_exec_count_for_free = 0;
    std::int32_t bossbattle_exec_count_for_money = 0;
    std::int32_t next_bossbattle_money = 0;
    std::int32_t last_bullet_time = 0;
    std::int32_t bullet_exec_count_for_money = 0;
    std::int32_t next_bullet_money = 0;
    std::int32_t bullet_left_num_for_free = 0;
    std::int32_t bullet_left_num_for_money = 0;
    FIELDS(last_bossbattle_time, bossbattle_left_num, bossbattle_left_num_for_free,
           bossbattle_left_num_for_money, bossbattle_exec_count_for_free,
           bossbattle_exec_count_for_money, next_bossbattle_money, last_bullet_time,
           bullet_exec_count_for_money, next_bullet_money, bullet_left_num_for_free,
           bullet_left_num_for_money)
};

// An item won in battle.
struct info_pass_item {
    std::string item_id;
    // Read `is_change_coin` before adding these up: with 0, a 3 means three pieces, but with 1, a
    // 300 is a price and not a number of items.
    std::int32_t num = 0;             // or the price, when sold
    std::int32_t is_change_coin = 0;  // 0 kept, 1 sold for money, 2 for material
    std::int32_t gold = 0;
    std::int32_t material = 0;
    FIELDS(item_id, num, is_change_coin, gold, material)
};

// What the battles fought while the player was away came to.
struct info_pass {
    std::int32_t pass_time = 0;  // seconds
    std::int32_t win_count = 0;
    std::int32_t lose_count = 0;
    std::int32_t battle_second_average = 0;
    std::int32_t all_exp = 0;
    std::int32_t all_gold = 0;
    // A list of the items won and not a number, despite the name; it is empty when there were
    // none.
    std::vector<info_pass_item> item_count;
    FIELDS(pass_time, win_count, lose_count, battle_second_average, all_exp, all_gold, item_count)
};

}  // namespace game::data
