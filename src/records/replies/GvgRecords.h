/*
 * Gathers all that one reply says about a guild battle under gvg_response_root, from the event's
 * state and the guild's entry to the spots and the battle view. The block and the spots list
 * characters by player through gvguseragents. The battle view nests from gvgbattleview to its
 * spots, and from each spot to the characters that fought there. Everything is held by value, so a
 * reply is copied or dropped as one piece.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

// Battles of guild against guild over the spots of a map.

namespace game::data {

struct gvgstate {
    std::string gvg_id;
    std::int32_t chapter_id = 0;
    std::int32_t data_id = 0;
    std::int32_t mode = 0;
    std::int32_t phase_num = 0;
    std::int32_t starttime = 0;
    std::int32_t endtime = 0;
    FIELDS(gvg_id, chapter_id, data_id, mode, phase_num, starttime, endtime)
};

struct gvgentry {
    std::int32_t world_id = 0;
    std::string union_id;
    std::int32_t league_id = 0;
    std::int32_t block_id = 0;
    std::int32_t serial = 0;
    std::int32_t active_rate = 0;
    std::int32_t eloscore = 0;
    std::int32_t _suffle = 0;
    std::int32_t alive = 0;
    std::vector<std::string> member_ids;
    std::int32_t last_league = 0;
    std::int32_t last_rank = 0;
    std::int32_t rank = 0;
    FIELDS(world_id, union_id, league_id, block_id, serial, active_rate, eloscore, _suffle, alive,
           member_ids, last_league, last_rank, rank)
};

struct gvguseragents {
    std::string uid;
    // These ids are text, while agent_id in gvgbattle_agent and gvgmvp_agent is a number, so they
    // can't be compared directly.
    std::vector<std::string> user_agents;
    FIELDS(uid, user_agents)
};

struct gvgblock {
    std::int32_t block_id = 0;
    std::int32_t league_id = 0;
    std::vector<std::int32_t> possessions;
    std::vector<std::string> vs_unions_ids;
    // A flat list that doesn't say whose each id is, while the two lists below group theirs by
    // player.
    std::vector<std::string> dead_musume_ids;
    std::vector<gvguseragents> my_dead_musume_ids;
    std::vector<gvguseragents> enemy_dead_musume_ids;
    FIELDS(block_id, league_id, possessions, vs_unions_ids, dead_musume_ids, my_dead_musume_ids,
           enemy_dead_musume_ids)
};

struct gvgspot {
    std::string chapter_idx;
    std::int32_t current_spot = 0;
    std::int32_t side = 0;
    std::vector<gvguseragents> agent_ids;
    FIELDS(chapter_idx, current_spot, side, agent_ids)
};

struct gvgtopview {
    std::int32_t entry_state = 0;
    std::int32_t gvgtop_state = 0;
    std::vector<std::string> vs_union_ids;
    // The six group_ vectors hold one column each, so a group is read by taking the same index
    // from all of them. Nothing here keeps their lengths equal: check each size first, or a
    // shorter vector is read past its end.
    std::vector<std::string> group_names;
    std::vector<std::int32_t> group_member_cnt;
    std::vector<std::int32_t> group_last_league;
    std::vector<std::int32_t> group_last_rank;
    std::vector<std::int32_t> group_now_league;
    std::vector<std::int32_t> group_now_lank;
    std::int32_t is_win = 0;
    FIELDS(entry_state, gvgtop_state, vs_union_ids, group_names, group_member_cnt,
           group_last_league, group_last_rank, group_now_league, group_now_lank, is_win)
};

struct gvgbattle_agent {
    std::int32_t agent_id = 0;
    std::string agent_name;
    std::string player_id;
    std::string player_name;
    // Both agent_num_ members are text, so convert them before comparing: as strings, "10" sorts
    // before "9".
    std::string agent_num_all;
    std::string agent_num_remain;
    std::vector<std::int32_t> buffs;
    std::int32_t gdp_max = 0;
    std::int32_t gdp_now = 0;
    std::int32_t gdp_end = 0;
    std::int32_t win_count = 0;
    FIELDS(agent_id, agent_name, player_id, player_name, agent_num_all, agent_num_remain, buffs,
           gdp_max, gdp_now, gdp_end, win_count)
};

struct gvgbattle_spot {
    std::int32_t process_num = 0;
    std::int32_t current_spot = 0;
    std::vector<gvgbattle_agent> battle_agents;
    FIELDS(process_num, current_spot, battle_agents)
};

// All five members also appear in gvgbattle_agent, but the two types are unrelated, so copying
// from one to the other goes member by member.
struct gvgmvp_agent {
    std::int32_t agent_id = 0;
    std::string agent_name;
    std::string player_id;
    std::string player_name;
    std::int32_t win_count = 0;
    FIELDS(agent_id, agent_name, player_id, player_name, win_count)
};

struct gvgbattleview {
    std::int32_t result = 0;
    std::vector<std::int32_t> before_possessions;
    std::vector<std::int32_t> result_spot;
    std::vector<gvgbattle_spot> battle_spots;
    std::vector<gvgmvp_agent> mvp_agents;
    FIELDS(result, before_possessions, result_spot, battle_spots, mvp_agents)
};

struct gvg_response_root {
    std::int32_t side = 0;
    // The parts are neither pointers nor optional, unlike those of responses_battle. One that
    // nobody fills keeps its zeros and empty lists, and looks the same as one filled with those
    // values.
    gvgstate state;
    gvgentry entry;
    gvgblock block;
    std::vector<gvgspot> spots;
    gvgtopview top;
    gvgbattleview battle;
    FIELDS(side, state, entry, block, spots, top, battle)
};

}  // namespace game::data
