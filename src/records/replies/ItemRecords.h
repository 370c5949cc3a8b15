#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/replies/RewardRecords.h"

// What the player owns: items, and buildings (the equipment of characters).

namespace game::data {

struct itemrec {
    std::string uid;
    std::string item_id;  // master `item`
    std::int32_t num = 0;
    std::int32_t type = 0;
    const std::string& _id() const { return item_id; }
    FIELDS(uid, item_id, num, type)
};

struct responses_piece {
    std::string uid;
    std::string item_id;
    std::int32_t num = 0;
    std::int32_t type = 0;
    FIELDS(uid, item_id, num, type)
};

// A building, which a character may wear.
struct equiprec {
    std::string uid;
    std::string equip_id;
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::vector<std::string> attach_to;  // first the agent_id of who wears it
    std::int32_t data_id = 0;            // master `equip`
    std::int32_t type = 0;
    std::int32_t rvalue = 0;
    std::int32_t gettime = 0;
    const std::string& _id() const { return equip_id; }
    FIELDS(uid, equip_id, level, exp, attach_to, data_id, type, rvalue, gettime)
};

// A building as the lottery reports it.
struct equips {
    std::string uid;
    std::string equip_id;
    std::int32_t level = 0;
    std::int32_t exp = 0;
    std::string attach_to;
    std::int32_t data_id = 0;
    std::int32_t keep = 0;
    std::int32_t type = 0;
    FIELDS(uid, equip_id, level, exp, attach_to, data_id, keep, type)
};

// What the equipment lottery gave.
struct responses_molding {
    std::vector<anyreward> get_resource;
    std::int32_t get_coin = 0;
    std::int32_t revelation = 0;
    FIELDS(get_resource, get_coin, revelation)
};

}  // namespace game::data
