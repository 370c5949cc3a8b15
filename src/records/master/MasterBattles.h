/*
 * Holds plain records for the master data on battles, with no logic of their own. Larger rows such
 * as SD_Map, SD_Battle_enemy and SD_Gvg_reward contain lists of small structs, which are declared
 * above them. Each struct names its members a second time in FIELDS, in the order of declaration,
 * so a new member belongs in both places. Numbers start at 0 and strings and lists start empty, so
 * a value that was not filled in can't be told from a real 0 or an empty one.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

// Master data on battles: the quest map, raids, PvP and battles of guilds.

namespace game::data {

struct SD_Area {
    std::int32_t ID = 0;
    std::string name;
    std::string countly_name;
    std::string city_name;
    std::int32_t pos_x = 0;
    std::int32_t pos_y = 0;
    std::string map_asset_id;
    FIELDS(ID, name, countly_name, city_name, pos_x, pos_y, map_asset_id)
};

// SD_Map keeps these in a list, so a stage may have none, one or several.
struct SD_Map_open {
    std::int32_t bso = 0;
    std::int32_t wn = 0;
    std::int32_t flg = 0;
    FIELDS(bso, wn, flg)
};

// The three values farming, industry and commerce each have a partner ending in _add. Keep the two
// sets apart: all are plain int32_t, and the compiler won't notice a mix-up.
struct SD_Map_boss {
    std::int32_t turn = 0;
    std::int32_t gdp_capacity = 0;
    std::int32_t farming = 0;
    std::int32_t industry = 0;
    std::int32_t commerce = 0;
    std::int32_t farming_add = 0;
    std::int32_t industry_add = 0;
    std::int32_t commerce_add = 0;
    std::int32_t gra_id = 0;
    FIELDS(turn, gdp_capacity, farming, industry, commerce, farming_add, industry_add, commerce_add,
           gra_id)
};

// Shared through aliases by the enemies of a stage, of its boss and of a raid boss. A member added
// here appears in all three, and an overload for one alias would clash with that for another,
// since they are the same type.
struct SD_Map_enemy {
    std::int32_t id = 0;
    FIELDS(id)
};

using SD_Map_boss_enemy = SD_Map_enemy;

// A stage of the quest map.
struct SD_Map {
    // ID, map_id and stage_id are three separate numbers of the same type, so passing one for
    // another still compiles.
    std::int32_t ID = 0;
    std::string name;
    std::int32_t map_id = 0;
    // A number rather than a bool, and 0 when it was not filled in, so such a stage reads as not
    // enabled.
    std::int32_t is_enabled = 0;
    std::string title;
    std::int32_t area_id = 0;
    std::int32_t stage_id = 0;
    std::int32_t pos_x = 0;
    std::int32_t pos_y = 0;
    std::int32_t boss_needs = 0;
    std::int32_t boss_id = 0;
    // Nothing here makes sure that the minimum is at most the maximum; code that draws a number
    // between them has to rely on the data or check it.
    std::int32_t enemy_num_min = 0;
    std::int32_t enemy_num_max = 0;
    std::int32_t drop_item_percent_min = 0;
    // Ids and ratios are separate lists, and nothing ties their lengths together. Code that pairs
    // them by index must check both: with 3 ids and 2 ratios, index 2 is valid in the first list
    // alone. The same goes for the boss lists below.
    std::vector<std::int32_t> drop_item_id;
    std::vector<std::int32_t> drop_item_ratio;
    std::vector<std::int32_t> enemy_equip;
    std::vector<std::int32_t> boss_enemy_equip;
    std::string stage_icon_asset_id;
    std::vector<std::int32_t> boss_first_drop_item_id;
    std::vector<std::int32_t> boss_first_drop_item_num;
    std::vector<std::int32_t> boss_drop_ratio;
    std::vector<std::int32_t> boss_drop_item_id;
    std::vector<std::int32_t> boss_drop_item_ratio;
    // Four lists of structs on top of nine lists of numbers make a row costly to copy, so pass it
    // by reference.
    std::vector<SD_Map_open> open;
    std::vector<SD_Map_boss> boss;
    std::vector<SD_Map_enemy> enemy;
    std::vector<SD_Map_boss_enemy> boss_enemy;
    FIELDS(ID, name, map_id, is_enabled, title, area_id, stage_id, pos_x, pos_y, boss_needs,
           boss_id, enemy_num_min, enemy_num_max, drop_item_percent_min, drop_item_id,
           drop_item_ratio, enemy_equip, boss_enemy_equip, stage_icon_asset_id,
           boss_first_drop_item_id, boss_first_drop_item_num, boss_drop_ratio, boss_drop_item_id,
           boss_drop_item_ratio, open, boss, enemy, boss_enemy)
};

// Keeps a skill and its turn in one element, so the two can't get out of step as they could in
// separate lists.
struct SD_Battle_enemy_skill {
    std::int32_t id = 0;
    std::int32_t turn = 0;
    FIELDS(id, turn)
};

struct SD_Battle_enemy {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::int32_t medal = 0;
    std::int32_t agent_exp = 0;
    std::int32_t chara_id = 0;
    std::int32_t farming = 0;
    std::int32_t industry = 0;
    std::int32_t commerce = 0;
    std::int32_t gdp = 0;
    std::int32_t offence = 0;
    std::int32_t defence = 0;
    std::int32_t satisfaction = 0;
    std::int32_t mental = 0;
    std::int32_t gra_id = 0;
    std::int32_t awake_level = 0;
    // Only farming, industry and commerce have a minimum, and there is no matching maximum in this
    // row.
    std::int32_t farming_min = 0;
    std::int32_t industry_min = 0;
    std::int32_t commerce_min = 0;
    std::int32_t speed = 0;
    std::int32_t charm = 0;
    std::int32_t guts = 0;
    std::int32_t concentration = 0;
    std::int32_t group_power = 0;
    std::vector<SD_Battle_enemy_skill> skill;
    FIELDS(ID, name, level, exp, medal, agent_exp, chara_id, farming, industry, commerce, gdp,
           offence, defence, satisfaction, mental, gra_id, awake_level, farming_min, industry_min,
           commerce_min, speed, charm, guts, concentration, group_power, skill)
};

// The price of one more battle, by how many were bought today.
struct SD_Bossbattle {
    // ID and count are separate members: a price has to be looked up by count, not by ID, if it is
    // to follow the number of battles bought.
    std::int32_t ID = 0;
    std::int32_t count = 0;
    std::int32_t money = 0;
    FIELDS(ID, count, money)
};

// The price of a fast quest, and the time it skips.
struct SD_Bulletlive {
    std::int32_t ID = 0;
    std::int32_t money = 0;
    std::int32_t bullet_second = 0;
    FIELDS(ID, money, bullet_second)
};

using SD_Raid_boss_enemy = SD_Map_enemy;

// A single row carries three sets of farming, industry and commerce: visitor_, visitor_add_ and
// the plain ones. The names differ by a prefix alone, so take care which set a formula reads.
struct SD_Raid_boss {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t type = 0;
    std::int32_t chara_id = 0;
    std::int32_t level = 0;
    std::int32_t next_id = 0;
    std::int32_t battle_time = 0;
    std::int32_t turn_num = 0;
    std::int32_t gdp_max = 0;
    std::int32_t visitor_farming = 0;
    std::int32_t visitor_industry = 0;
    std::int32_t visitor_commerce = 0;
    std::int32_t visitor_add_farming = 0;
    std::int32_t visitor_add_industry = 0;
    std::int32_t visitor_add_commerce = 0;
    std::int32_t farming = 0;
    std::int32_t industry = 0;
    std::int32_t commerce = 0;
    std::int32_t charm = 0;
    std::int32_t offence = 0;
    std::int32_t defence = 0;
    std::int32_t satisfaction = 0;
    std::int32_t mental = 0;
    std::int32_t guts = 0;
    std::int32_t concentration = 0;
    // Skills are spread over three lists here, unlike in SD_Battle_enemy, where each is one
    // element. An index must lie within all three before its id, turn and ratio are read together.
    std::vector<std::int32_t> skill_id;
    std::vector<std::int32_t> skill_turn;
    std::vector<std::int32_t> skill_ratio;
    // The rewards for attacking and for killing are three lists each, again without a common
    // length. An entry added to one list needs its counterpart in the other two.
    std::vector<std::int32_t> attack_reward_itemid;
    std::vector<std::int32_t> attack_reward_itemtype;
    std::vector<std::int32_t> attack_reward_num;
    std::vector<std::int32_t> kill_reward_itemid;
    std::vector<std::int32_t> kill_reward_itemtype;
    std::vector<std::int32_t> kill_reward_num;
    std::int32_t enemy_gra_scale = 0;
    std::vector<SD_Raid_boss_enemy> enemy;
    FIELDS(ID, name, type, chara_id, level, next_id, battle_time, turn_num, gdp_max,
           visitor_farming, visitor_industry, visitor_commerce, visitor_add_farming,
           visitor_add_industry, visitor_add_commerce, farming, industry, commerce, charm, offence,
           defence, satisfaction, mental, guts, concentration, skill_id, skill_turn, skill_ratio,
           attack_reward_itemid, attack_reward_itemtype, attack_reward_num, kill_reward_itemid,
           kill_reward_itemtype, kill_reward_num, enemy_gra_scale, enemy)
};

struct SD_Raid_campaign {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t begin_time = 0;
    std::int32_t end_time = 0;
    std::int32_t type = 0;
    std::int32_t discovery_ratio = 0;
    // Two more lists whose lengths are independent; an index that fits appear_boss need not fit
    // boss_type.
    std::vector<std::int32_t> appear_boss;
    std::vector<std::int32_t> boss_type;
    FIELDS(ID, name, begin_time, end_time, type, discovery_ratio, appear_boss, boss_type)
};

// Has room for one item per row, so several items for the same boss take several rows with the
// same raid_boss_id.
struct SD_Raid_achieve_discover {
    std::int32_t ID = 0;
    std::int32_t raid_boss_id = 0;
    std::int32_t item_type = 0;
    std::int32_t item_id = 0;
    std::int32_t item_count = 0;
    FIELDS(ID, raid_boss_id, item_type, item_id, item_count)
};

struct SD_Raid_achieve_ranking {
    std::int32_t ID = 0;
    // Two ranges stand side by side, one of boss ids and one of ranks. A row fits when both do:
    // with bosses 1 to 10 and ranks 1 to 3, boss 5 at rank 2 fits, but boss 5 at rank 8 doesn't.
    std::int32_t raid_boss_id_min = 0;
    std::int32_t raid_boss_id_max = 0;
    std::int32_t rank_range_min = 0;
    std::int32_t rank_range_max = 0;
    std::int32_t item_type = 0;
    std::int32_t item_id = 0;
    std::int32_t item_count = 0;
    FIELDS(ID, raid_boss_id_min, raid_boss_id_max, rank_range_min, rank_range_max, item_type,
           item_id, item_count)
};

struct SD_Pvp_point {
    std::int32_t ID = 0;
    // The range of players and the range of ranks are separate conditions, and the points for
    // winning and losing belong to the two together.
    std::int32_t player_range_min = 0;
    std::int32_t player_range_max = 0;
    std::int32_t rank_range_min = 0;
    std::int32_t rank_range_max = 0;
    std::int32_t win_point = 0;
    std::int32_t lose_point = 0;
    FIELDS(ID, player_range_min, player_range_max, rank_range_min, rank_range_max, win_point,
           lose_point)
};

using SD_Pvpbattle = SD_Bossbattle;

struct SD_Gvg {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::vector<std::int32_t> side;
    FIELDS(ID, name, begin, end, side)
};

struct SD_Gvg_reward_reward {
    // The id comes before the type here, while SD_Raid_achieve_discover has the type first. Both
    // are int32_t, so values given by position in the wrong order would compile without complaint.
    std::int32_t item_id = 0;
    std::int32_t item_type = 0;
    std::int32_t num = 0;
    FIELDS(item_id, item_type, num)
};

struct SD_Gvg_reward {
    std::int32_t ID = 0;
    std::int32_t league = 0;
    std::int32_t tab = 0;
    std::int32_t init = 0;
    std::string name;
    std::int32_t accumulate = 0;
    std::int32_t style = 0;
    std::int32_t judge = 0;
    std::int32_t goal = 0;
    // A list, so one goal can bring several items without repeating the row, unlike the raid
    // rewards above.
    std::vector<SD_Gvg_reward_reward> reward;
    FIELDS(ID, league, tab, init, name, accumulate, style, judge, goal, reward)
};

}  // namespace game::data
