#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/replies/QuestRecords.h"

// A battle, which the server fights and the client replays.
//
// Lists by team hold the player's side first, then the other's. A position is the team (1 or 2)
// times ten, and the place in the formation (1 to 5, 3 being the centre).

namespace game::data {

// A value for each of the three sectors.
struct result_performance_type {
    std::int32_t farming = 0;
    std::int32_t industry = 0;
    std::int32_t commerce = 0;
    FIELDS(farming, industry, commerce)
};

// A character in battle.
struct result_team_agents {
    std::int32_t position_id = 0;
    std::int32_t chara_id = 0;  // 0: nobody stands here
    std::string agent_id;
    std::string name;
    std::int32_t level = 0;
    std::int32_t awake_level = 0;
    result_performance_type attack;
    std::int32_t speed = 0;
    std::int32_t charm = 0;
    std::int32_t concentration = 0;
    std::string spine_id;
    std::string skin_id;
    FIELDS(position_id, chara_id, agent_id, name, level, awake_level, attack, speed, charm,
           concentration, spine_id, skin_id)
};

struct result_teams {
    std::vector<result_team_agents> agents;  // by place in the formation
    FIELDS(agents)
};

struct result_enemy {
    std::string name;
    std::int32_t level = 0;
    FIELDS(name, level)
};

struct result_stage {
    std::int32_t stage_id = 0;
    std::int32_t turn = 0;  // number of turns
    std::vector<std::int32_t> enemy_equip;
    std::vector<std::string> enemy_equip_icon;
    std::int32_t gra_id = 0;
    std::int32_t enemy_gra_scale = 0;
    FIELDS(stage_id, turn, enemy_equip, enemy_equip_icon, gra_id, enemy_gra_scale)
};

struct result_performance_point {
    std::int32_t farming = 0;
    std::int32_t industry = 0;
    std::int32_t commerce = 0;
    std::int32_t special = 0;
    FIELDS(farming, industry, commerce, special)
};

struct result_process_performance {
    result_performance_point point;
    std::string special_type;  // the sector that the special points go to
    std::int32_t is_debuff = 0;
    FIELDS(point, special_type, is_debuff)
};

// A state that a skill puts on a character.
struct buff_status {
    std::int32_t buff_type = 0;
    std::int32_t handle = 0;
    std::int32_t state = 0;
    std::int32_t value = 0;
    std::int32_t turn = 0;
    std::int32_t phase = 0;
    std::int32_t calc_type = 0;
    std::int32_t priority = 0;
    FIELDS(buff_type, handle, state, value, turn, phase, calc_type, priority)
};

struct result_process_skill_target {
    std::int32_t position_id = 0;
    std::int32_t is_success = 0;
    std::vector<buff_status> buffs;
    FIELDS(position_id, is_success, buffs)
};

struct result_process_skill_diff {
    result_performance_type visitor;
    std::vector<std::int32_t> hp;
    FIELDS(visitor, hp)
};

struct result_process_skill {
    std::int32_t skill_id = 0;
    std::vector<result_process_skill_target> target;
    result_process_skill_diff diff;
    std::string motion_id;
    std::string voice_id;
    std::int32_t buff_type = 0;
    std::int32_t handle = 0;
    std::int32_t state = 0;
    std::int32_t is_debuff = 0;
    std::string btl_log_text;
    FIELDS(skill_id, target, diff, motion_id, voice_id, buff_type, handle, state, is_debuff,
           btl_log_text)
};

struct result_process_agent {
    std::int32_t position_id = 0;
    FIELDS(position_id)
};

struct result_passive_skill_1 {
    std::int32_t skill_id = 0;
    std::int32_t state = 0;
    std::string btl_log_text;
    FIELDS(skill_id, state, btl_log_text)
};

// The passive skills of one character that take effect.
struct result_passive_skill {
    std::int32_t position_id = 0;
    std::vector<result_passive_skill_1> skill_1;
    FIELDS(position_id, skill_1)
};

// One step of the replay.
struct result_process {
    std::int32_t turn = 0;
    std::int32_t phase = 0;  // 1 to 9, 0 ends the replay
    std::string action;
    std::int32_t position_id = 0;
    result_performance_type display_visitor;
    std::vector<std::int32_t> visitor_capacity;
    std::optional<result_process_performance> performance;
    float pass_time = 0;  // seconds from the start
    std::vector<result_performance_type> sum_attack;
    std::vector<std::int32_t> gdp_bar;
    std::vector<result_process_skill> skill;
    std::vector<result_process_agent> agent;
    std::vector<result_passive_skill> passive_skill;
    std::vector<result_performance_type> separate_visitor;
    std::vector<result_performance_type> display_separate_visitor;
    FIELDS(turn, phase, action, position_id, display_visitor, visitor_capacity, performance,
           pass_time, sum_attack, gdp_bar, skill, agent, passive_skill, separate_visitor,
           display_separate_visitor)
};

struct end_status {
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::int32_t medal = 0;
    std::int32_t bossbattle_left_num = 0;
    std::int32_t last_bossbattle_time = 0;
    std::int32_t bullet_count = 0;
    std::int32_t last_bullet_time = 0;
    FIELDS(level, exp, medal, bossbattle_left_num, last_bossbattle_time, bullet_count,
           last_bullet_time)
};

struct end_agents {
    std::int32_t chara_id = 0;
    std::int32_t level = 0;
    std::int32_t exp = 0;
    FIELDS(chara_id, level, exp)
};

struct end_reward {
    std::int32_t exp = 0;
    std::int32_t agent_exp = 0;
    std::int32_t medal = 0;
    std::vector<info_pass_item> item;
    FIELDS(exp, agent_exp, medal, item)
};

// A battle from start to end.
struct battle_result {
    std::int32_t start_time = 0;
    std::int32_t battle_second = 0;     // length in seconds
    std::int32_t next_battle_wait = 0;  // seconds
    std::int32_t is_win = 0;            // 1: the player won
    std::vector<result_teams> teams;
    std::optional<result_enemy> enemy;
    std::optional<result_stage> stage;
    std::vector<result_process> process;
    end_estimate estimate;
    end_status status;
    std::vector<end_agents> agents;
    std::optional<end_reward> reward;
    FIELDS(start_time, battle_second, next_battle_wait, is_win, teams, enemy, stage, process,
           estimate, status, agents, reward)
};

// The battle's outcome, once it has been confirmed.
struct battle_end {
    std::int32_t is_win = 0;
    end_status status;
    std::vector<end_agents> agents;
    end_estimate estimate;
    std::optional<end_reward> reward;
    FIELDS(is_win, status, agents, estimate, reward)
};

// The battles fought while the player was away.
struct result_pass {
    std::int32_t is_passed = 0;  // number of battles
    info_pass log;
    FIELDS(is_passed, log)
};

struct responses_battle {
    std::shared_ptr<battle_result> start;
    std::shared_ptr<battle_end> end;
    std::shared_ptr<battle_stage_list> stage_list;
    std::shared_ptr<result_pass> pass;
    std::shared_ptr<result_battle_daily> daily;
    std::shared_ptr<result_estimate> estimate;
    FIELDS(start, end, stage_list, pass, daily, estimate)
};

}  // namespace game::data
