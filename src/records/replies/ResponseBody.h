#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

// The families of records that the player has, each record known by its _id(). A reply brings a
// family whole (`agents`), or the records to add or replace (`agents_modified`) and the ids of
// those to remove (`agents_deleted`).
#define RECORD_FAMILIES(FAMILY)                    \
    FAMILY(orgs, orgrec)                           \
    FAMILY(raids, raidrec)                         \
    FAMILY(agents, agentrec)                       \
    FAMILY(items, itemrec)                         \
    FAMILY(equips, equiprec)                       \
    FAMILY(teams, teamrec)                         \
    FAMILY(maps, maprec)                           \
    FAMILY(gachas, gacharec)                       \
    FAMILY(friends, friendrec)                     \
    FAMILY(presents, presentrec)                   \
    FAMILY(payservices, payservicerec)             \
    FAMILY(missions, missionrec)                   \
    FAMILY(unionentrys, unionentryrec)             \
    FAMILY(battles, battlerec)                     \
    FAMILY(estimates, estimaterec)                 \
    FAMILY(shopstates, shopstaterec)               \
    FAMILY(payshoplogs, payshoplogrec)             \
    FAMILY(pvps, pvprec)                           \
    FAMILY(pvplogs, pvplogrec)                     \
    FAMILY(raidassists, raidassistrec)             \
    FAMILY(raidachieves, raidachieverec)           \
    FAMILY(raiduserprogresss, raiduserprogressrec) \
    FAMILY(chatentrys, chatentryrec)

namespace game::data {

#define DECLARE_RECORD(name, record) struct record;
RECORD_FAMILIES(DECLARE_RECORD)
#undef DECLARE_RECORD
struct anyreward;
struct assist;
struct daily_reward_progress;
struct equips;
struct friendship_info_t;
struct gamedata_slotspec;
struct gvg_response_root;
struct info;
struct loginbonus_items;
struct marshaling;
struct mission_progress;
struct openevents_t;
struct pcrec;
struct presentbox;
struct pvp_result;
struct pvp_top;
struct raid_info_top;
struct response_gacha;
struct responses_battle;
struct responses_exchange_shop_item;
struct responses_molding;
struct responses_piece;
struct responses_point_exchange;
struct responses_raid;
struct responses_shop;
struct responses_union;
struct reward_receipt;
struct worldspec;

// What can be merged by id: a text for most records, a number for some.
template <class T>
concept rec_has_id = requires(const T& record) { record._id(); };

// Records that readers may keep when a later reply brings others. Absent and empty are two things.
template <class T>
using Records = std::optional<std::vector<std::shared_ptr<T>>>;

// What a reply of the game server brings, and equally all that the client holds of the player's
// state. Every member may be absent; each type stands in the header of its topic. Times are Unix
// seconds. Keys that the client never reads aren't listed anywhere.
struct responsebody {
    std::shared_ptr<pcrec> pc;
    std::string ssid;
    Records<loginbonus_items> loginbonus_get;
    Records<anyreward> anyreward_gets;
    std::shared_ptr<responses_battle> battle;
    std::shared_ptr<responses_raid> raidboss;
    Records<friendship_info_t> friendship_info;
    Records<equiprec> active_equips;
    Records<responses_piece> pieces;
    std::shared_ptr<response_gacha> gacha_lot;
    std::shared_ptr<gvg_response_root> gvg;
    std::int32_t last_info_time = 0;
    std::shared_ptr<openevents_t> openevents;
    Records<data::mission_progress> mission_progress;
    std::shared_ptr<data::daily_reward_progress> daily_reward_progress;
    std::shared_ptr<data::equips> molding_equips;
    std::shared_ptr<responses_molding> moldings;
    std::shared_ptr<presentbox> presentboxs;
    std::shared_ptr<pvp_top> pvp_tops;
    std::string opponent_user;
    std::shared_ptr<pvp_result> pvp_logs;
    Records<responses_exchange_shop_item> pvp_exchange_shop_item;
    std::shared_ptr<responses_point_exchange> pvp_point_exchange;
    std::shared_ptr<raid_info_top> info_all;
    Records<data::info> info;
    std::shared_ptr<data::marshaling> marshaling;
    std::shared_ptr<data::assist> assist;
    std::shared_ptr<data::reward_receipt> reward_receipt;
    std::shared_ptr<responses_shop> shop;
    std::shared_ptr<responses_union> union_;
    Records<worldspec> worlds;
    Records<gamedata_slotspec> gamedata;

#define FAMILY_MEMBERS(name, record)                        \
    Records<record> name##_modified;                        \
    std::optional<std::vector<std::string>> name##_deleted; \
    Records<record> name;
    RECORD_FAMILIES(FAMILY_MEMBERS)
#undef FAMILY_MEMBERS

#define FAMILY_FIELDS(name, record) , name##_modified, name##_deleted, name
    FIELDS(pc, ssid, loginbonus_get, anyreward_gets, battle, raidboss, friendship_info,
           active_equips, pieces, gacha_lot, gvg, last_info_time, openevents, mission_progress,
           daily_reward_progress, molding_equips, moldings, presentboxs, pvp_tops, opponent_user,
           pvp_logs, pvp_exchange_shop_item, pvp_point_exchange, info_all, info, marshaling, assist,
           reward_receipt, shop, AS(union_, "union"), worlds,
           gamedata RECORD_FAMILIES(FAMILY_FIELDS))
#undef FAMILY_FIELDS

    // Calls merge(family, modified, deleted) for each family, in order.
    template <class Merge>
    void eachFamily(Merge&& merge) {
#define MERGE_FAMILY(name, record) merge(name, name##_modified, name##_deleted);
        RECORD_FAMILIES(MERGE_FAMILY)
#undef MERGE_FAMILY
    }
};

}  // namespace game::data

// ResponseBody.cpp has it, so that no other file needs every type above.
extern template const engine::records::RecordType&
engine::records::recordType<game::data::responsebody>();
