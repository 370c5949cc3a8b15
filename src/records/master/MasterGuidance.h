/*
 * Keeps what the player is shown, asked to do and given as plain rows, while the code that reads
 * them judges and pays out. Rows with rewards hold them as lists inside themselves, so the owner
 * of a reward is known by where it stands. Kinds and conditions are numbers whose meaning is set
 * by the DEF structs of MasterConstants.h. Links to characters, items and tutorial steps are bare
 * numbers too, so a reader has to handle one that finds no row.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/replies/ItemCounts.h"

// Master data on what leads the player on: missions, bonuses, notices and the tutorial.

namespace game::data {

// Missions use this type too, through the alias below, so a member added here appears in both
// kinds of reward.
struct SD_Levelpresent_reward {
    std::int32_t item_id = 0;
    std::int32_t num = 0;
    FIELDS(item_id, num)
};

using SD_Mission_reward = SD_Levelpresent_reward;

// accumulate says what is counted, style how, and judge how the result is compared with goal. With
// accumulate 4, style 1, judge 1 and goal 10 the row reads BOSS_WIN, COUNT, OVER and 10: boss wins
// are counted and tested as over 10.
struct SD_Mission {
    std::int32_t ID = 0;
    std::int32_t tab = 0;
    std::int32_t init = 0;
    std::int32_t active_pt = 0;
    std::string name;
    std::string achievementconditiontext;
    std::int32_t accumulate = 0;
    std::int32_t style = 0;
    std::int32_t before = 0;
    std::int32_t judge = 0;
    std::int32_t goal = 0;
    // A choice from mission_getnow_DEF, not a yes or no. Tested as a truth value, MANUAL, 1, would
    // look the same as PRESENT, 2.
    std::int32_t getnow = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::int32_t transition_page = 0;
    std::vector<SD_Mission_reward> reward;
    FIELDS(ID, tab, init, active_pt, name, achievementconditiontext, accumulate, style, before,
           judge, goal, getnow, begin, end, transition_page, reward)
};

// A reward of the investment plan, at a player level.
struct SD_Levelpresent {
    std::int32_t ID = 0;
    std::string name;
    std::string message;
    // Stands alone, without the style and judge that go with a mission's goal.
    std::int32_t goal = 0;
    std::vector<SD_Levelpresent_reward> reward;
    FIELDS(ID, name, message, goal, reward)
};

using SD_Dailyreward_days = ItemCount;

// A week's daily rewards, and the character who hands them out.
struct SD_Dailyreward {
    std::int32_t ID = 0;
    std::int32_t region = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::int32_t agent_id = 0;
    std::string serif;
    std::string date_explain;
    std::string agent_explain;
    // The type doesn't fix the length at seven, so check a day against the size. If days are
    // counted from 1, day 3 is days[2].
    std::vector<SD_Dailyreward_days> days;
    FIELDS(ID, region, begin, end, agent_id, serif, date_explain, agent_explain, days)
};

using SD_Loginbonus_days = ItemCount;

struct SD_Loginbonus {
    std::int32_t ID = 0;
    std::string title;
    // Read before trigger_from, as the five trigger types leave that number without one fixed
    // meaning.
    std::int32_t trigger_type = 0;
    std::int32_t trigger_from = 0;
    std::int32_t style = 0;
    std::int32_t agent_id = 0;
    std::string bg_asset_id;
    std::vector<SD_Loginbonus_days> days;
    FIELDS(ID, title, trigger_type, trigger_from, style, agent_id, bg_asset_id, days)
};

struct SD_Googleplay_achivement {
    std::int32_t ID = 0;
    std::string achivement_id;
    std::int32_t check_id = 0;
    std::int32_t check_value = 0;
    // Has a set of its own: BOSS_WIN is 1 here but 4 for missions, where 1 is FREELIVE_TRY.
    std::int32_t googleplay_accumulate = 0;
    FIELDS(ID, achivement_id, check_id, check_value, googleplay_accumulate)
};

struct SD_Permission_rule {
    std::int32_t pclvl = 0;
    std::vector<std::string> flag;
    FIELDS(pclvl, flag)
};

// The player level from which a feature is open.
struct SD_Permission {
    // Text, while the other tables of this header have a number as ID, so code that looks rows up
    // by number doesn't fit this one.
    std::string ID;
    std::string name;
    std::vector<SD_Permission_rule> rule;
    FIELDS(ID, name, rule)
};

// A banner on the home screen.
struct SD_CampaignData {
    std::int32_t ID = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::int32_t viplv_min = 0;
    std::int32_t viplv_max = 0;
    std::int32_t hurry_flag = 0;
    std::string banner_file;
    std::int32_t banner_action = 0;
    // One number serves the four banner actions, so read banner_action first: the same value under
    // GACHA, 2, and SHOP, 3, need not point to the same thing.
    std::int32_t banner_param = 0;
    std::int32_t priority = 0;
    FIELDS(ID, begin, end, viplv_min, viplv_max, hurry_flag, banner_file, banner_action,
           banner_param, priority)
};

// A badge, and the message that scrolls by while it is on.
struct SD_Markerlist {
    // Fixed by markerlist_id_DEF. Renumbering a row would make it another badge.
    std::int32_t ID = 0;
    std::int32_t type = 0;
    std::string message_jp;
    std::int32_t attach_marqueid = 0;
    FIELDS(ID, type, message_jp, attach_marqueid)
};

// A message that scrolls over the home screen.
struct SD_Marqueelist {
    std::int32_t ID = 0;
    // The number the code knows a message by, from marqueelist_id_name_DEF; ID is only the row's
    // key.
    std::int32_t id_name = 0;
    std::int32_t priority = 0;
    std::int32_t enable = 0;
    std::string message_jp;
    FIELDS(ID, id_name, priority, enable, message_jp)
};

// How an error is shown.
struct SD_Errorcode_opt {
    std::string dialog_name;
    std::int32_t dialog_type = 0;
    FIELDS(dialog_name, dialog_type)
};

// An error of the server.
struct SD_Errorcode {
    std::int32_t ID = 0;
    std::string def_name;
    std::string message_jp;
    // Held by value, so it is there for every error. One without settings can't be told from one
    // with an empty dialog_name and dialog_type 0.
    SD_Errorcode_opt opt;
    FIELDS(ID, def_name, message_jp, opt)
};

// A step of the tutorial.
struct SD_Tutorial_sequence {
    std::int32_t ID = 0;
    std::int32_t label = 0;
    // Steps and serves refer to each other, by serve_id here and seq_id in SD_Tutorial_serve.
    // Change both sides together, as the types don't check that they agree.
    std::int32_t serve_id = 0;
    std::string adventure_id;
    std::vector<std::string> message;
    // A list apart from message, so only the position can pair the two; check its size as well
    // before using a message's index on it.
    std::vector<std::int32_t> message_vessamor_id;
    std::int32_t focus_id = 0;
    std::int32_t is_forefinger = 0;
    FIELDS(ID, label, serve_id, adventure_id, message, message_vessamor_id, focus_id, is_forefinger)
};

struct SD_Tutorial_sequence_battle {
    std::int32_t ID = 0;
    std::int32_t sequence = 0;
    std::int32_t battle_id = 0;
    std::int32_t phase_id = 0;
    // Uses the short numbering of tutorial_sequence_battle_label_DEF: 1 is BATTLE1_1 here but
    // START in SD_Tutorial_sequence.
    std::int32_t label = 0;
    FIELDS(ID, sequence, battle_id, phase_id, label)
};

struct SD_Tutorial_serve_opts {
    // Starts at 0, so a serve whose opts were left out looks the same as one with gacha_id 0.
    std::int32_t gacha_id = 0;
    FIELDS(gacha_id)
};

struct SD_Tutorial_serve_gets_opt {
    std::vector<std::int32_t> newteams;
    FIELDS(newteams)
};

struct SD_Tutorial_serve_gets {
    std::int32_t item_id = 0;
    std::int32_t item_num = 0;
    SD_Tutorial_serve_gets_opt opt;
    FIELDS(item_id, item_num, opt)
};

// opts applies once to the whole serve, while each entry of gets has an item, an amount and its
// own opt. The arguments in argv are text, so a number among them has to be parsed before use.
struct SD_Tutorial_serve {
    std::int32_t ID = 0;
    std::int32_t seq_id = 0;
    std::string prot;
    std::vector<std::string> argv;
    std::int32_t trigger = 0;
    SD_Tutorial_serve_opts opts;
    std::vector<SD_Tutorial_serve_gets> gets;
    FIELDS(ID, seq_id, prot, argv, trigger, opts, gets)
};

// A page shown when the player first comes to a place.
struct SD_Tutorial_spot {
    std::int32_t ID = 0;
    std::int32_t label = 0;
    std::int32_t check_param = 0;
    // A list, so a spot can have several pages or none; handle the empty list before showing the
    // first.
    std::vector<std::string> page_gra_id;
    FIELDS(ID, label, check_param, page_gra_id)
};

}  // namespace game::data
