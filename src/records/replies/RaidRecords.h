/*
 * Describes raids from the list of open ones through joining to the final rewards, as data without
 * logic. `raidrec`, `raidassistrec`, `raidachieverec` and `raiduserprogressrec` have an `_id()`
 * function and are merged as families by `responsebody`. `info` and `marshaling` wrap a `raidrec`
 * with the player's view of it and the history of attacks. Reward tables use the master types
 * directly, while rewards already received are `anyreward` entries.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/master/MasterBattles.h"
#include "records/master/MasterShops.h"
#include "records/replies/RewardRecords.h"

// Raids: bosses that players find in battle and fight together.

namespace game::data {

struct raidrec {
    std::string raid_id;
    std::string boss_id;  // master `raid_boss`
    std::string uid;
    std::int32_t start_time = 0;
    std::int32_t end_time = 0;
    std::int32_t damage = 0;
    std::int32_t max_hp = 0;
    std::int32_t assist_time = 0;
    std::int32_t assist_type = 0;
    std::int32_t state = 0;  // 2: finished
    const std::string& _id() const { return raid_id; }
    FIELDS(raid_id, boss_id, uid, start_time, end_time, damage, max_hp, assist_time, assist_type,
           state)
};

// Here `_id` is a text member and not a function, so `rec_has_id` doesn't hold for this type and
// it can't be merged by id as `raidrec` can. It also has `world`, but no `assist_type`.
struct responses_raid {
    std::string _id;
    std::string raid_id;
    std::string boss_id;
    std::string uid;
    std::int32_t start_time = 0;
    std::int32_t end_time = 0;
    std::int32_t damage = 0;
    std::int32_t max_hp = 0;
    std::int32_t assist_time = 0;
    std::int32_t state = 0;
    std::int32_t world = 0;
    FIELDS(_id, raid_id, boss_id, uid, start_time, end_time, damage, max_hp, assist_time, state,
           world)
};

// One raid can have a row for each player, so `raid_id` alone doesn't tell rows apart; there is no
// `_id()` and the rows travel in lists.
struct raidhistoryrec {
    std::string raid_id;
    std::string uid;
    std::int32_t attack = 0;
    std::int32_t damage = 0;
    FIELDS(raid_id, uid, attack, damage)
};

// A raid in the list of raids, with what the player has to do with it.
struct info {
    raidrec raid;
    std::int32_t assist_with = 0;  // who asked for help: 0 nobody, 1 a guild member, 2 someone else
    // `FIELDS` takes the key from the member's name, so renaming this one changes what is read
    // unless `AS` keeps the key.
    std::int32_t emaining_time = 0;
    std::string owner_uid;
    std::string name;
    std::int32_t battle_count = 0;
    std::int32_t my_state = 0;    // 1: the player has joined
    std::int32_t share_with = 0;  // 1 guild, 2 everyone
    std::vector<raidhistoryrec> history;
    FIELDS(raid, assist_with, emaining_time, owner_uid, name, battle_count, my_state, share_with,
           history)
};

struct raid_info_top {
    // Shared pointers let a reader keep an entry after the list is replaced. `data::` is needed
    // because the member has the name of its type.
    std::vector<std::shared_ptr<data::info>> info;
    // `union` is a C++ keyword, so the member has an underscore and `AS` gives the key without it.
    std::string union_;
    std::int32_t event_end_time = 0;
    FIELDS(info, AS(union_, "union"), event_end_time)
};

struct ranking {
    std::string raid_id;
    std::string uid;
    std::string name;
    std::int32_t level = 0;
    std::string like_musume;
    std::int32_t attack = 0;
    std::int32_t damage = 0;
    FIELDS(raid_id, uid, name, level, like_musume, attack, damage)
};

using reward_common = SD_Raid_achieve_discover;
using reward_ranking = SD_Raid_achieve_ranking;

struct raid_reward {
    std::vector<reward_common> discovers;
    std::vector<reward_ranking> rankings;
    FIELDS(discovers, rankings)
};

struct raid_live {
    std::int32_t attack_left_num = 0;
    std::int32_t boss_level = 0;
    FIELDS(attack_left_num, boss_level)
};

// The raid that the player is about to join.
struct marshaling {
    // Absent is different from a raid filled with zeros, so test it before reading. `live` needs
    // the same test; the other members are held directly and are merely empty.
    std::optional<raidrec> raid;
    std::vector<raidhistoryrec> history;
    std::vector<data::ranking> ranking;
    data::raid_reward raid_reward;
    std::optional<raid_live> live;
    FIELDS(raid, history, ranking, raid_reward, live)
};

// What the player received for a finished raid.
struct reward_receipt {
    std::string raid_id;
    std::int32_t rank = 0;
    std::int32_t attack = 0;
    std::int32_t damage = 0;
    // Rewards are kept apart by cause, so the whole receipt is the three lists together, and each
    // of them may be empty.
    std::vector<anyreward> discover_items;
    std::vector<anyreward> felled_items;
    std::vector<anyreward> ranking_items;
    FIELDS(raid_id, rank, attack, damage, discover_items, felled_items, ranking_items)
};

struct assist_members {
    std::string uid;
    FIELDS(uid)
};

// A call for help in a raid.
struct assist {
    std::string raid_id;
    std::int32_t assist_flag = 0;
    std::vector<data::assist_members> assist_members;
    FIELDS(raid_id, assist_flag, assist_members)
};

struct raidassistrec {
    std::string uid;
    std::string raidassist_id;
    std::int32_t assist_type = 0;
    std::int32_t delete_time = 0;
    const std::string& _id() const { return raidassist_id; }
    FIELDS(uid, raidassist_id, assist_type, delete_time)
};

struct raidachieverec {
    std::string raidachieve_id;
    std::string uid;
    std::string raid_id;
    std::int32_t raidachieve_type = 0;
    const std::string& _id() const { return raidachieve_id; }
    FIELDS(raidachieve_id, uid, raid_id, raidachieve_type)
};

// The id is a number here, unlike in the other raid families, while `raiduserprogresss_deleted`
// still brings texts.
struct raiduserprogressrec {
    std::string uid;
    std::int32_t raiduserprogress_id = 0;
    std::int32_t raid_campaign_id = 0;
    std::int32_t raid_boss_master_id = 0;
    std::int32_t state = 0;
    std::int32_t timestamp = 0;
    std::int32_t awaytime = 0;
    std::int32_t _id() const { return raiduserprogress_id; }
    FIELDS(uid, raiduserprogress_id, raid_campaign_id, raid_boss_master_id, state, timestamp,
           awaytime)
};

// The raid campaign and the festival that are open now; their `ID` is 0 when none is.
struct openevents_t {
    // Both events are held by value, so their `ID` can be read without a null test once the
    // `openevents` pointer itself is known to be set.
    SD_Raid_campaign raid;
    SD_Thanksgiving thanks;
    FIELDS(raid, thanks)
};

}  // namespace game::data
