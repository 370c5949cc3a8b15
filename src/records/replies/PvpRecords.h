/*
 * Holds the plain records of player battles and of the point shop, which are filled from a reply
 * and then read; the only functions written out return an id. `pvprec` and `pvplogrec` are
 * families that `responsebody` merges by `_id()`. The other types have no `_id()` and mostly nest
 * by value: `pvp_top`, `pvp_result` and `responses_point_exchange` each carry a `pvp_data`, so
 * that type has to be declared before them.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/master/MasterBattles.h"

// Battles against other players, and the shop that takes the points won there.

namespace game::data {

// `pvp_data` repeats these values except `last_live_type`, so a change to a shared member has to
// be made in both types.
struct pvprec {
    std::string uid;
    std::string pvp_id;
    std::int32_t live_count = 0;
    std::int32_t last_live_time = 0;
    std::int32_t last_live_type = 0;
    std::int32_t win_count = 0;
    std::int32_t lose_count = 0;
    std::int32_t pvp_point = 0;
    std::vector<std::string> pvp_log_id_list;
    // The reference points into the record, so copy the text if it has to outlive it.
    const std::string& _id() const { return pvp_id; }
    FIELDS(uid, pvp_id, live_count, last_live_time, last_live_type, win_count, lose_count,
           pvp_point, pvp_log_id_list)
};

struct pvp_data {
    std::string uid;
    std::string pvp_id;
    std::int32_t live_count = 0;
    std::int32_t last_live_time = 0;
    std::int32_t win_count = 0;
    std::int32_t lose_count = 0;
    std::int32_t pvp_point = 0;
    std::vector<std::string> pvp_log_id_list;
    std::int32_t live_left_num_for_free = 0;
    std::int32_t live_left_num_for_money = 0;
    std::int32_t next_live_money = 0;
    FIELDS(uid, pvp_id, live_count, last_live_time, win_count, lose_count, pvp_point,
           pvp_log_id_list, live_left_num_for_free, live_left_num_for_money, next_live_money)
};

// `pvp_log_data` is an alias of this type, so a change here also changes the logs in `pvp_top` and
// `pvp_result`.
struct pvplogrec {
    std::string uid;
    std::string pvplog_id;
    std::string opponent;
    std::int32_t is_win = 0;
    std::int32_t take_pvp_point = 0;
    std::int32_t timestamp = 0;
    const std::string& _id() const { return pvplog_id; }
    FIELDS(uid, pvplog_id, opponent, is_win, take_pvp_point, timestamp)
};

using pvp_log_data = pvplogrec;

// A player's place in the ranking.
struct periodic_rank {
    std::string uid;
    std::int32_t rank = 0;
    std::int32_t elovalue = 0;
    std::string name;
    std::int32_t level = 0;
    std::int32_t icon = 0;
    std::int32_t total = 0;
    FIELDS(uid, rank, elovalue, name, level, icon, total)
};

using point_list = SD_Pvp_point;

struct pvp_top {
    pvp_data pvp_datas;
    std::vector<pvp_log_data> pvp_logs;
    std::int32_t ranks = 0;
    std::int32_t elovalue = 0;
    std::int32_t total = 0;
    std::int32_t icon = 0;
    std::vector<periodic_rank> superiors_user;
    std::vector<periodic_rank> anteroposterior_user;
    // The rows have the type of the master data, `SD_Pvp_point`, and change with it.
    std::vector<point_list> pvp_point_list;
    FIELDS(pvp_datas, pvp_logs, ranks, elovalue, total, icon, superiors_user, anteroposterior_user,
           pvp_point_list)
};

// What a battle changed for both sides.
struct pvp_result {
    // `responsebody` has this record under `pvp_logs`, while `pvplogs`, without the underscore, is
    // the family of `pvplogrec`.
    std::int32_t is_win = 0;
    pvp_data atk_pvps;
    std::vector<pvp_log_data> atk_pvp_logs;
    std::int32_t before_atk_pvp_rank = 0;
    std::int32_t before_atk_pvp_elo = 0;
    std::int32_t new_atk_pvp_rank = 0;
    std::int32_t new_atk_pvp_elo = 0;
    pvp_data def_pvps;
    std::vector<pvp_log_data> def_pvp_logs;
    // The defender has a new rank but no earlier one, so only the attacker's change can be worked
    // out from this record.
    std::int32_t new_def_pvp_rank = 0;
    FIELDS(is_win, atk_pvps, atk_pvp_logs, before_atk_pvp_rank, before_atk_pvp_elo,
           new_atk_pvp_rank, new_atk_pvp_elo, def_pvps, def_pvp_logs, new_def_pvp_rank)
};

struct product {
    std::int32_t item_id = 0;
    std::int32_t item_type = 0;
    std::int32_t item_num = 0;
    FIELDS(item_id, item_type, item_num)
};

// What the player can have for PvP points.
struct responses_exchange_shop_item {
    std::int32_t ID = 0;
    std::string item_name;
    std::string explain;
    std::int32_t price = 0;
    std::int32_t buy_limit = 0;
    std::int32_t refresh = 0;
    // The type needs `data::` because the member has the same name and would otherwise hide it
    // inside the struct.
    std::vector<data::product> product;
    std::int32_t sort_id = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::int32_t exchange_cnt = 0;
    FIELDS(ID, item_name, explain, price, buy_limit, refresh, product, sort_id, begin, end,
           exchange_cnt)
};

// There is no `_id()` here, so these entries can't be merged as a family.
struct exchange_log {
    std::string uid;
    std::string pvpexchangelog_id;
    std::int32_t pvp_exchange_item = 0;
    std::int32_t count = 0;
    std::int32_t consumption_pvp_point = 0;
    std::int32_t timestamp = 0;
    FIELDS(uid, pvpexchangelog_id, pvp_exchange_item, count, consumption_pvp_point, timestamp)
};

struct responses_point_exchange {
    pvp_data pvp_datas;
    std::vector<exchange_log> pvp_exchange_logs;
    FIELDS(pvp_datas, pvp_exchange_logs)
};

}  // namespace game::data
