#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/replies/PlayerRecords.h"

// Guilds, chat, and what players know of each other.

namespace game::data {

struct union_member_perm_t {
    std::string uid;
    std::int32_t perm = 0;  // 0 member, 1 sub-leader, 2 leader
    FIELDS(uid, perm)
};

struct orgrec_members {
    std::vector<union_member_perm_t> _;
    FIELDS(_)
};

struct orgrec_rule {
    std::int32_t level = 0;
    std::int32_t mode = 0;  // 1: joining needs no consent
    FIELDS(level, mode)
};

// A guild.
struct orgrec {
    std::string org_id;
    std::string name;
    std::int32_t level = 0;
    std::string leader;
    std::int32_t league_id = 0;
    orgrec_members members;
    std::int32_t member_num = 0;
    orgrec_rule rule;
    std::string introduction;
    std::string announce;
    std::int32_t act = 0;
    std::int32_t world = 0;
    std::int32_t exp = 0;
    std::int32_t acttime = 0;
    const std::string& _id() const { return org_id; }
    FIELDS(org_id, name, level, leader, league_id, members, member_num, rule, introduction,
           announce, act, world, exp, acttime)
};

// A player's request to join a guild.
struct orgjoinrec {
    std::string _id;
    std::string uid;
    std::string org_id;
    std::int32_t state = 0;
    std::int32_t rate = 0;
    FIELDS(_id, uid, org_id, state, rate)
};

struct responses_union {
    orgrec adm;
    std::vector<std::shared_ptr<orgrec>> suggest;
    std::optional<orgjoinrec> approaching;
    std::vector<orgjoinrec> requests;
    std::vector<std::shared_ptr<orgrec>> found;               // by a search
    std::optional<std::vector<std::shared_ptr<orgrec>>> our;  // empty without a guild
    std::vector<std::shared_ptr<pcrec>> members;
    pcrec leader;
    std::string approaching_id;
    FIELDS(adm, suggest, approaching, requests, found, our, members, leader, approaching_id)
};

// The player's own request to join, or membership.
struct unionentryrec {
    std::string uid;
    std::string union_id;
    std::int32_t entrystate = 0;
    std::int32_t unionentry_id = 0;
    std::int32_t last_login_time = 0;
    std::int32_t _id() const { return unionentry_id; }
    FIELDS(uid, union_id, entrystate, unionentry_id, last_login_time)
};

struct friendrec {
    std::string uid;
    std::string friend_id;
    std::int32_t state = 0;
    std::int32_t timestamp = 0;
    const std::string& _id() const { return friend_id; }
    FIELDS(uid, friend_id, state, timestamp)
};

// Another player and their guild.
struct friendship_info_t {
    pcrec pc;
    orgrec union_;
    FIELDS(pc, AS(union_, "union"))
};

// The player's chat rooms and block list.
struct chatentryrec {
    std::string uid;
    std::int32_t chatentry_id = 0;
    std::vector<std::string> atrooms;
    std::vector<std::string> blackuids;  // blocked players
    std::vector<std::string> req_private;
    std::int32_t _id() const { return chatentry_id; }
    FIELDS(uid, chatentry_id, atrooms, blackuids, req_private)
};

}  // namespace game::data
