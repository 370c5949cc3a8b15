/*
 * Holds the rows that describe items, equipment, the equipment lottery and starting or daily
 * gifts, as plain structs without logic of their own. Rows own their strings, lists and
 * sub-records by value, so a copy shares nothing with its source. Sub-records are defined before
 * the rows that hold them, because a member held by value needs a complete type. Each struct ends
 * in a FIELDS list that repeats its members and must change with them.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/replies/ItemCounts.h"

// Master data on items and equipment.

namespace game::data {

// SD_Equip has three members of the same names directly in its row, while an item keeps them one
// level down. Code that compares the two reads find.category on the item and category on the
// equipment.
struct SD_Item_find {
    std::int32_t category = 0;
    std::int32_t compare_category = 0;
    std::int32_t compare_sp_category = 0;
    FIELDS(category, compare_category, compare_sp_category)
};

struct SD_Item_nested {
    std::int32_t item_type = 0;
    // Wider than the 32-bit item_id in TypedItemCount, which otherwise has the same three parts.
    // An id above 2,147,483,647 fits here but would change its value in a copy to that type.
    std::int64_t item_id = 0;
    std::int32_t num = 0;
    FIELDS(item_type, item_id, num)
};

struct SD_Item {
    std::int32_t ID = 0;
    std::string name;
    std::string explain;
    std::int32_t usage = 0;
    std::int32_t rarity = 0;
    std::int32_t exp_equip = 0;
    std::int32_t exp_agent = 0;
    std::int32_t bullet_second = 0;
    std::string icon_asset_id;
    std::int32_t disp_pri = 0;
    std::int32_t agent_for = 0;
    std::int32_t each_limit = 0;
    std::int32_t piece_of = 0;
    std::int32_t equip_rank = 0;
    std::int32_t craft_material = 0;
    std::int32_t piece_num = 0;
    std::int32_t alchemy_gold = 0;
    std::int32_t priority = 0;
    std::int32_t series = 0;
    std::int32_t lvl = 0;
    // Separate from find.category: setting one leaves the other as it was.
    std::int32_t category = 0;
    std::int32_t power = 0;
    SD_Item_find find;
    std::vector<SD_Item_nested> nested;
    FIELDS(ID, name, explain, usage, rarity, exp_equip, exp_agent, bullet_second, icon_asset_id,
           disp_pri, agent_for, each_limit, piece_of, equip_rank, craft_material, piece_num,
           alchemy_gold, priority, series, lvl, category, power, find, nested)
};

struct SD_Equip {
    std::int32_t ID = 0;
    std::string name;
    std::string explain;
    std::int32_t rarity = 0;
    std::int32_t category = 0;
    std::int32_t compare_category = 0;
    std::int32_t compare_sp_category = 0;
    std::int32_t landmark_for = 0;
    std::string icon_asset_id;
    std::string icon128_asset_id;
    std::int32_t equip_rank = 0;
    // The pmin_ and pup_ members share four suffixes but not their order: gdp comes last here and
    // first among the pup_ members. Pair them by name, since the second pmin_ is indu and the
    // second pup_ is farm.
    std::int32_t pmin_farm = 0;
    std::int32_t pmin_indu = 0;
    std::int32_t pmin_comm = 0;
    std::int32_t pmin_gdp = 0;
    std::int32_t imin_off = 0;
    std::int32_t imin_def = 0;
    std::int32_t imin_sat = 0;
    std::int32_t imin_men = 0;
    std::int32_t sale_gold = 0;
    std::int32_t sale_material = 0;
    std::int32_t crack_num = 0;
    std::int32_t crack_equip_parts_id = 0;
    std::int32_t total_power = 0;
    std::int32_t compare_value = 0;
    std::int32_t pup_gdp = 0;
    std::int32_t pup_farm = 0;
    std::int32_t pup_indu = 0;
    std::int32_t pup_comm = 0;
    std::int32_t iup_off = 0;
    std::int32_t iup_def = 0;
    std::int32_t iup_sat = 0;
    std::int32_t iup_men = 0;
    std::int32_t imin_agi = 0;
    std::int32_t iup_agi = 0;
    std::int32_t imin_chr = 0;
    std::int32_t iup_chr = 0;
    std::int32_t imin_par = 0;
    std::int32_t iup_par = 0;
    std::int32_t imin_con = 0;
    std::int32_t iup_con = 0;
    std::int32_t critical_up = 0;
    FIELDS(ID, name, explain, rarity, category, compare_category, compare_sp_category, landmark_for,
           icon_asset_id, icon128_asset_id, equip_rank, pmin_farm, pmin_indu, pmin_comm, pmin_gdp,
           imin_off, imin_def, imin_sat, imin_men, sale_gold, sale_material, crack_num,
           crack_equip_parts_id, total_power, compare_value, pup_gdp, pup_farm, pup_indu, pup_comm,
           iup_off, iup_def, iup_sat, iup_men, imin_agi, iup_agi, imin_chr, iup_chr, imin_par,
           iup_par, imin_con, iup_con, critical_up)
};

// The equipment lottery.
struct SD_Moldinglot {
    std::int32_t ID = 0;
    std::int32_t rarity_up = 0;
    // Four separate members, not an array, so a grade number can't index them. Code has to choose
    // the member by name, and a further grade needs a new member here and in FIELDS.
    std::int32_t grade_1 = 0;
    std::int32_t grade_2 = 0;
    std::int32_t grade_3 = 0;
    std::int32_t grade_4 = 0;
    FIELDS(ID, rarity_up, grade_1, grade_2, grade_3, grade_4)
};

struct SD_Moldinglotequips {
    std::int32_t ID = 0;
    std::int32_t rarity = 0;
    std::int32_t grade = 0;
    std::int32_t equip_id = 0;
    FIELDS(ID, rarity, grade, equip_id)
};

struct SD_Firstitems_opt {
    std::vector<std::int32_t> newteams;
    FIELDS(newteams)
};

// What a new player starts with.
struct SD_Firstitems {
    std::int32_t ID = 0;
    std::int32_t item_id = 0;
    std::int32_t num = 0;
    SD_Firstitems_opt opt;
    FIELDS(ID, item_id, num, opt)
};

using SD_Flagitem_opt_dailyget = ItemCount;

struct SD_Flagitem_opt {
    std::int32_t free_bzr_num = 0;
    std::string message;
    // The entry type is just another name for ItemCount, so entries carry no item_type, and no
    // overload can tell the two names apart.
    std::vector<SD_Flagitem_opt_dailyget> dailyget;
    FIELDS(free_bzr_num, message, dailyget)
};

// A pass that gives something every day.
struct SD_Flagitem {
    std::int32_t ID = 0;
    std::string name_jp;
    std::string key;
    std::int32_t days = 0;
    SD_Flagitem_opt opt;
    FIELDS(ID, name_jp, key, days, opt)
};

// How long a kind of present can be received.
struct SD_Presentspec {
    std::int32_t ID = 0;
    std::string message;
    std::int32_t expire = 0;
    FIELDS(ID, message, expire)
};

}  // namespace game::data
