/*
 * Describes characters and what hangs on them as plain rows of numbers, text and lists, with no
 * behaviour of their own. Each struct ends in FIELDS, which gets the members by name in the order
 * of their declaration; the macro can't see a member that isn't passed to it, so a new column has
 * to go into both places. Larger rows hold smaller ones by value, so copying a row copies its
 * whole tree. Links to other tables, such as agent_id, are plain numbers that the types don't
 * check. Members start at zero or empty, so a row built in code has defined values.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

// Master data on characters: their growth, skills, voices and stories.

namespace game::data {

// A character's values after so many awakenings, at level 1 (min) and at level 100 (max).
struct SD_Agent_awaken {
    // The row doesn't say which awakening it is for: its place in SD_Agent::awaken tells that.
    // Reordering the list would give a character the values of another stage.
    std::int32_t min_gdp = 0;
    std::int32_t max_gdp = 0;
    std::int32_t pmin_farm = 0;
    std::int32_t pmax_farm = 0;
    std::int32_t pmin_indu = 0;
    std::int32_t pmax_indu = 0;
    std::int32_t pmin_comm = 0;
    std::int32_t pmax_comm = 0;
    // Of these four i values only sat also exists in SD_Agent, which has agi, chr, par and con
    // beside it. Code that takes values from either type can't expect the same names.
    std::int32_t imin_off = 0;
    std::int32_t imax_off = 0;
    std::int32_t imin_def = 0;
    std::int32_t imax_def = 0;
    std::int32_t imin_sat = 0;
    std::int32_t imax_sat = 0;
    std::int32_t imin_men = 0;
    std::int32_t imax_men = 0;
    FIELDS(min_gdp, max_gdp, pmin_farm, pmax_farm, pmin_indu, pmax_indu, pmin_comm, pmax_comm,
           imin_off, imax_off, imin_def, imax_def, imin_sat, imax_sat, imin_men, imax_men)
};

// Carries two sets of growth values: its own min and max members, and the rows of awaken, which
// repeat gdp, farm, indu, comm and sat under the same names. For an awakened character take the
// row of awaken, not these members.
struct SD_Agent {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t has_landmark = 0;
    std::int32_t awaken_candy = 0;
    std::int32_t awaken_piece = 0;
    // Candy, piece and gold amounts are three separate lists, and the type doesn't tie their
    // lengths together. Check an index against each list it is used on.
    std::vector<std::int32_t> awaken_candy_num;
    std::vector<std::int32_t> awaken_piece_num;
    std::vector<std::int32_t> awaken_gold_num;
    std::int32_t grow_type = 0;
    // The one fraction among the integers of this row. A product with it is a double, so storing
    // the result in an integer member cuts it off unless it is rounded first.
    double grow_factor = 0;
    // A level in skill_lv doesn't name its skill, so only the position can tie the two. Sorting or
    // filtering one list alone would break the pairs.
    std::vector<std::int32_t> skill_id;
    std::vector<std::int32_t> skill_lv;
    std::string icon_asset_id;
    std::string stand_gra_asset_id;
    std::string full_gra_asset_id;
    std::string hensei_gra_asset_id;
    std::string scenario_gra_asset_id;
    std::string scenario_bg_gra_asset_id;
    std::string spine_id;
    std::string skin_id;
    std::int32_t continent_id = 0;
    std::int32_t release_date = 0;
    std::int32_t rarity = 0;
    std::int32_t category = 0;
    std::vector<std::int32_t> maxlevel;
    std::int32_t min_gdp = 0;
    std::int32_t max_gdp = 0;
    // The minimums come as a group before the maximums here, while SD_Agent_awaken sets them side
    // by side. The fourth growth value is pmin_indu here and pmax_farm there, so match the two
    // types by name, not by position.
    std::int32_t pmin_farm = 0;
    std::int32_t pmin_indu = 0;
    std::int32_t pmin_comm = 0;
    std::int32_t pmax_farm = 0;
    std::int32_t pmax_indu = 0;
    std::int32_t pmax_comm = 0;
    std::int32_t imin_agi = 0;
    std::int32_t imin_chr = 0;
    std::int32_t imin_sat = 0;
    std::int32_t imin_par = 0;
    std::int32_t imin_con = 0;
    std::int32_t imax_agi = 0;
    std::int32_t imax_chr = 0;
    std::int32_t imax_sat = 0;
    std::int32_t imax_par = 0;
    std::int32_t imax_con = 0;
    std::vector<SD_Agent_awaken> awaken;  // by number of awakenings
    FIELDS(ID, name, has_landmark, awaken_candy, awaken_piece, awaken_candy_num, awaken_piece_num,
           awaken_gold_num, grow_type, grow_factor, skill_id, skill_lv, icon_asset_id,
           stand_gra_asset_id, full_gra_asset_id, hensei_gra_asset_id, scenario_gra_asset_id,
           scenario_bg_gra_asset_id, spine_id, skin_id, continent_id, release_date, rarity,
           category, maxlevel, min_gdp, max_gdp, pmin_farm, pmin_indu, pmin_comm, pmax_farm,
           pmax_indu, pmax_comm, imin_agi, imin_chr, imin_sat, imin_par, imin_con, imax_agi,
           imax_chr, imax_sat, imax_par, imax_con, awaken)
};

// The key is a lower-case id, while the other rows of this header that have a key call it ID.
// Generic code that reads ID won't compile for this type.
struct SD_Agent_detail_unique_voice {
    std::int32_t id = 0;
    std::string name;
    FIELDS(id, name)
};

struct SD_Agent_detail {
    std::int32_t ID = 0;
    std::int32_t loginbonus_usable_chara = 0;
    std::int32_t usable_years_old = 0;
    std::string normal_loginbonus_serif1;
    std::string normal_loginbonus_serif2;
    std::string normal_loginbonus_serif3;
    std::string comeback_loginbonus_serif1;
    std::string comeback_loginbonus_serif2;
    std::string comeback_loginbonus_serif3;
    // Birthday lines are lists, while normal and comeback lines have three fixed members each.
    // Code for birthdays has to cope with an empty list and with a voice list of another length.
    std::vector<std::string> birthday_loginbonusserif;
    std::vector<std::string> birthday_loginbonus_voice;
    std::vector<std::string> claft_serif;
    std::string profile_name;
    // Text, like age, height and weight below; birthday_value is the number to compare with. As
    // text, "10" sorts before "9".
    std::string birthday;
    std::string Illustrator;
    std::string Character_Voice;
    std::string age;
    std::string Character_height;
    std::string Character_weight;
    std::string profile;
    std::int32_t birthday_value = 0;
    std::vector<SD_Agent_detail_unique_voice> unique_voice;
    FIELDS(ID, loginbonus_usable_chara, usable_years_old, normal_loginbonus_serif1,
           normal_loginbonus_serif2, normal_loginbonus_serif3, comeback_loginbonus_serif1,
           comeback_loginbonus_serif2, comeback_loginbonus_serif3, birthday_loginbonusserif,
           birthday_loginbonus_voice, claft_serif, profile_name, birthday, Illustrator,
           Character_Voice, age, Character_height, Character_weight, profile, birthday_value,
           unique_voice)
};

// A level follows from a total by finding the highest row whose first sumexp the total reaches. If
// levels 1, 2 and 3 had 0, 100 and 300, a total of 250 would be level 2.
struct SD_Explevel {
    std::int32_t ID = 0;
    std::int32_t level = 0;
    std::vector<std::int32_t> sumexp;  // first the total that reaches the level
    FIELDS(ID, level, sumexp)
};

struct SD_Skill {
    std::int32_t ID = 0;
    std::string name;
    std::string message;
    std::int32_t start_timing = 0;
    std::int32_t restart_timing = 0;
    std::int32_t battle_type = 0;
    std::int32_t exec_ratio = 0;
    std::vector<std::int32_t> weak_skill_ratio;
    // handle, state and value return in SD_Event_skill with the same types. target doesn't: it is
    // a list here and a single number there, so shared code has to treat it apart.
    std::vector<std::int32_t> handle;
    std::vector<std::int32_t> state;
    std::vector<std::int32_t> value;
    std::vector<std::int32_t> buff_type;
    std::int32_t is_passive = 0;
    std::vector<std::int32_t> target;
    std::vector<std::int32_t> target_count;
    std::int32_t target_cause = 0;
    std::vector<std::int32_t> target_from;
    std::int32_t turn = 0;
    std::int32_t exec_phase = 0;
    std::int32_t used_phase = 0;
    std::int32_t calc_type = 0;
    std::string motion_id;
    std::string voice_id;
    std::string btl_log_text;
    std::int32_t gra_id = 0;
    std::int32_t target_gra_id = 0;
    std::int32_t target_from_gra_id = 0;
    std::int32_t sound_id = 0;
    FIELDS(ID, name, message, start_timing, restart_timing, battle_type, exec_ratio,
           weak_skill_ratio, handle, state, value, buff_type, is_passive, target, target_count,
           target_cause, target_from, turn, exec_phase, used_phase, calc_type, motion_id, voice_id,
           btl_log_text, gra_id, target_gra_id, target_from_gra_id, sound_id)
};

// A skill that a character has during an event.
struct SD_Event_skill {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t begin_time = 0;
    std::int32_t end_time = 0;
    // The link runs from the skill to the character, the reverse of SD_Agent::skill_id. A
    // character's event skills are therefore found by searching this table.
    std::int32_t agent_id = 0;
    std::int32_t target = 0;
    std::vector<std::int32_t> handle;
    std::vector<std::int32_t> state;
    std::vector<std::int32_t> value;
    std::string text;
    FIELDS(ID, name, begin_time, end_time, agent_id, target, handle, state, value, text)
};

// One test: take what value names, gather it by style, and compare it by judge with goal. The
// numbers are those of the voice_..._DEF sets: 3, 1, 2 and 50 read as AGENT_LEVEL, MAX, OVER and
// 50, so the highest level is tested as over 50.
struct SD_Voice_play_conditions {
    std::int32_t value = 0;
    std::int32_t style = 0;
    std::int32_t judge = 0;
    std::int32_t goal = 0;
    FIELDS(value, style, judge, goal)
};

using SD_Voice_release_conditions = SD_Voice_play_conditions;

struct SD_Voice {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t name_type = 0;
    std::int32_t is_home = 0;
    std::int32_t is_book = 0;
    std::int32_t is_dialog = 0;
    std::vector<SD_Voice_play_conditions> play_conditions;
    // The same type as play_conditions under another name, so an overload can't tell the two lists
    // apart and a mix-up compiles.
    std::vector<SD_Voice_release_conditions> release_conditions;
    FIELDS(ID, name, name_type, is_home, is_book, is_dialog, play_conditions, release_conditions)
};

struct SD_Continent {
    std::int32_t ID = 0;
    std::string name;
    FIELDS(ID, name)
};

struct SD_Chapter {
    std::int32_t ID = 0;
    std::string title;
    std::string bgimage;
    FIELDS(ID, title, bgimage)
};

// A story scene and what opens it.
struct SD_Scenario {
    std::int32_t ID = 0;
    // As 0 is the main story, a row that nothing has filled counts as main story too; 0 can't
    // serve as a sign that the tab is missing.
    std::int32_t tab = 0;  // 0 main story, 1 a character's
    std::int32_t chapter_id = 0;
    std::int32_t agent_id = 0;
    // Numbered by scenario_cause_DEF, not like lock_type: obtaining is 1 here and 3 there.
    std::int32_t cause = 0;
    std::string title;
    std::string adventure_id;
    std::int32_t lock_type = 0;  // 1 before a boss battle, 2 after it, 3 obtaining, 4 awakening
    // Read lock_type first: the same number under two lock types need not mean the same thing.
    std::int32_t lock_value = 0;
    std::string lock_value_text;
    FIELDS(ID, tab, chapter_id, agent_id, cause, title, adventure_id, lock_type, lock_value,
           lock_value_text)
};

}  // namespace game::data
