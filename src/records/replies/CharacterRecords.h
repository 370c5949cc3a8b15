#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

// The characters that the player owns, and the teams made of them.

namespace game::data {

struct agentrec_rawparams {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t farming = 0;
    std::int32_t industry = 0;
    std::int32_t commerce = 0;
    std::int32_t speed = 0;
    std::int32_t charm = 0;
    std::int32_t satisfaction = 0;
    std::int32_t guts = 0;
    std::int32_t concentration = 0;
    FIELDS(ID, name, farming, industry, commerce, speed, charm, satisfaction, guts, concentration)
};

struct agentrec {
    std::int32_t _levelup = 0;
    std::string uid;
    std::string agent_id;
    std::int32_t level = 0;
    std::int32_t m_level = 0;
    std::int32_t exp = 0;
    std::int32_t data_id = 0;  // master `agent`
    std::int32_t awaken = 0;
    std::vector<std::string> equip_ids;  // by slot, "" where it is empty
    std::vector<std::string> jewel_ids;  // by slot, "" where it is empty
    std::vector<std::string> join_team_ids;
    std::int32_t type = 0;
    agentrec_rawparams rawparams;
    std::int32_t gettime = 0;
    std::int32_t epower = 0;
    std::vector<std::int32_t> storyopen;
    std::vector<std::int32_t> storyread;
    const std::string& _id() const { return agent_id; }
    FIELDS(_levelup, uid, agent_id, level, m_level, exp, data_id, awaken, equip_ids, jewel_ids,
           join_team_ids, type, rawparams, gettime, epower, storyopen, storyread)
};

struct teamrec_agent_ids {
    std::int32_t center = 0;         // a position from 1, or 0
    std::vector<std::string> from1;  // by position, "" where it is empty
    FIELDS(center, from1)
};

struct teamrec {
    std::string uid;
    std::string team_id;  // "1" endless battle, "2" raids, "3" PvP
    std::int32_t type = 0;
    teamrec_agent_ids agent_ids;
    std::int32_t epower = 0;
    const std::string& _id() const { return team_id; }
    FIELDS(uid, team_id, type, agent_ids, epower)
};

}  // namespace game::data
