#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

// Rewards of every kind: login bonuses, missions and the present box.

namespace game::data {

// Something received.
struct anyreward {
    std::int32_t item_type = 0;
    std::int32_t item_id = 0;
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::int32_t num = 0;
    FIELDS(item_type, item_id, level, exp, num)
};

// A day of a login bonus that has just been reached.
struct loginbonus_items {
    std::int32_t cause = 0;  // master `loginbonus`
    anyreward gets;
    std::int32_t pos = 0;  // the day, from 0
    FIELDS(cause, gets, pos)
};

struct mission_progress {
    std::int32_t cur = 0;
    std::int32_t data_id = 0;  // master `mission`
    std::int32_t goal = 0;
    std::int32_t progress = 0;
    std::int32_t state = 0;
    FIELDS(cur, data_id, goal, progress, state)
};

struct daily_reward_progress {
    std::int32_t dr_id = 0;  // master `dailyreward`
    std::int32_t day = 0;
    FIELDS(dr_id, day)
};

struct missionrec {
    std::string uid;
    std::string mission_id;
    std::int32_t updatetm = 0;
    std::int32_t active_pt = 0;
    const std::string& _id() const { return mission_id; }
    FIELDS(uid, mission_id, updatetm, active_pt)
};

// A present that has just arrived.
struct presentrec {
    std::string uid;
    std::string present_id;
    std::int32_t timestamp = 0;
    std::int32_t limit_recieve_timestamp = 0;
    std::string message;
    std::int32_t char_message_agent_id = 0;
    std::string char_message;
    std::int32_t recieve_timestamp = 0;
    const std::string& _id() const { return present_id; }
    FIELDS(uid, present_id, timestamp, limit_recieve_timestamp, message, char_message_agent_id,
           char_message, recieve_timestamp)
};

// A present in the box.
struct present {
    std::string uid;
    std::string present_id;
    std::int32_t timestamp = 0;
    std::int32_t limit_recieve_timestamp = 0;
    std::string message;
    std::int32_t char_message_agent_id = 0;
    std::string char_message;
    anyreward itemrec;
    std::int32_t recieve_timestamp = 0;
    FIELDS(uid, present_id, timestamp, limit_recieve_timestamp, message, char_message_agent_id,
           char_message, itemrec, recieve_timestamp)
};

// An item that could not be received.
struct failed_id {
    std::int32_t item_id = 0;
    FIELDS(item_id)
};

struct presentbox {
    std::vector<std::shared_ptr<present>> present_items;
    std::vector<std::shared_ptr<present>> present_lists;
    std::vector<std::shared_ptr<present>> present_char_messages;
    std::vector<std::shared_ptr<present>> present_histories;
    std::vector<failed_id> failed_receipt_present_items;
    FIELDS(present_items, present_lists, present_char_messages, present_histories,
           failed_receipt_present_items)
};

}  // namespace game::data
