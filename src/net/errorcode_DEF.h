#pragma once

#include <cstdint>

namespace game {

// What went wrong on the server, as it numbers it. The text for the player comes with the reply.
struct errorcode_DEF {
    // Account and social link
    static constexpr std::int32_t GAMEDATA_NOTFOUND = 101, UNKNOWN_SMARTPHONE = 102,
                                  UNKNOWN_SNS = 103, SNS_LINKED_OTHER = 104;
    // Guilds
    static constexpr std::int32_t UNION_NOT_FOUND = 1000, KICK_NOT_SELF = 1001,
                                  KICK_NOT_LEADER = 1002, PROMOTO_NOT_SELF = 1003,
                                  UNION_IS_NOT_ASSIGNED = 1004, YOUR_ALREADY_JOIN = 1005,
                                  UNION_MEMBER_LIMITED = 1006;
    // Expiry and session
    static constexpr std::int32_t EXPIRED = 2001, SESSION_EXPIRED = 2002, CANNOT_GET_EXPIRED = 2003;
    // Missions
    static constexpr std::int32_t MISSION_NOT_FOUND = 10000, CANNOT_GET_MANUALLY = 10001;
    // Characters and teams
    static constexpr std::int32_t AGENT_INVALID_POS = 11000, AGENT_CHANGES_CENTER = 11001,
                                  TEAM_NOT_EMPTY_CENTER = 11002, AGENT_NOT_FOUND = 11003,
                                  AGENT_LEVEL_LIMITED = 11004, AGENT_NOT_EXP_ITEM = 11005;
    // The warehouse
    static constexpr std::int32_t OUT_OF_DEPOT = 12000;
    // Equipment
    static constexpr std::int32_t EQUIP_NO_EXIST = 13001, EQUIP_ATTACHED = 13002,
                                  EQUIP_LOCKED = 13003, EQUIP_NO_BAY = 13004,
                                  EQUIP_IS_LANDMARK = 13005;
    // Jewels
    static constexpr std::int32_t JEWEL_IS_NOT_FOUND = 14001, JEWEL_IS_CANNOT_CREATE = 14002,
                                  JEWEL_IS_LEVEL_LIMITED = 14003, JEWEL_POS_INVALID = 14004;
    // Items
    static constexpr std::int32_t ITEM_NO_EXIST = 15000, ITEM_IS_NOT_ENOUGH = 15001,
                                  ITEM_IS_NOT_BAY = 15002, ITEM_NOT_FOUND = 15003,
                                  ITEM_IS_NOT_PARTS = 15004, ITEM_IS_NOT_JEWEL = 15005;
    // Missing master rows
    static constexpr std::int32_t MASTER_MOLDING_LOT_NO_EXIST = 16001,
                                  MASTER_EQUIP_NO_EXIST = 16002,
                                  MASTER_EQUIP_PARTS_NO_EXIST = 16003, MASTER_ITEM_NO_EXIST = 16004;
    // Raids
    static constexpr std::int32_t RAID_IS_CLOSED = 17001, RAID_IS_NO_EXIST = 17002,
                                  RAID_STATE_IS_NOT = 17003, MASTER_RAID_BOSS_DATA_NO_EXIST = 17004,
                                  MASTER_RAID_ACHIEVE_DISCOVER_DATA_NO_EXIST = 17005,
                                  MASTER_RAID_ACHIEVE_RANKING_DATA_NO_EXIST = 17006,
                                  RAID_BEING_SENT = 17007;
    // PvP
    static constexpr std::int32_t PVP_USERS_DATA_ON_EXIST = 18001,
                                  PVP_OPPONENT_USER_NO_EXIST = 18002,
                                  PVP_ATTACK_USER_DATA_NO_EXIST = 18003,
                                  PVP_DEFENCE_USER_DATA_NO_EXIST = 18004,
                                  MASTER_PVP_EXCHANGE_DATA_NO_EXIST = 18005,
                                  PVP_POINT_ENOUGH = 18006;
    // Shops and purchases
    static constexpr std::int32_t INVALID_PURCHASE = 19001, SHOP_UNKNOWN_ITEM = 19002,
                                  SHOP_TIME_UP_ITEM = 19003, UNMATCHED_PURCHASE_TYPES = 19004,
                                  SHOP_ITEM_COIN_SHORTAGE = 19005, NEED_VIP_LEVEL = 19006,
                                  SHOP_ITEM_TOO_MUCH_PURCHASE = 19007, RETRY_TRANSACTION = 19008;
    // Input
    static constexpr std::int32_t INPUT_PHRASE_IS_NG_WORDS = 20001;
    // Battles, and leaving a guild
    static constexpr std::int32_t UNION_LEAVE_COOLTIME = 30000, BATTLE_ERROR_NOT_OPEN_STAGE = 30001,
                                  WITHOUT_BOSSBATTLE_RESERVATION_TIME = 30002,
                                  BOSSBATTLE_EXCEEDED = 30003,
                                  BOSSBATTLE_CANNOT_SHORTCUT_AT_NO_CLEAR_STAGE = 30004,
                                  BATTLE_ESTIMATE_NODATA = 30005, BEFORE_BATTLE_START = 30006,
                                  DO_NOT_SKIP_BATTLE = 30007, DO_NOT_HAVE_BULLET_TICKET = 30008,
                                  BOSSBATTLE_BUY_TIMES_IS_OVER = 30009,
                                  BOSSBATTLE_COST_IS_FAILED = 30010,
                                  THIS_ITEM_ID_IS_NOT_BOSSBATTLE_TICKET = 30011,
                                  PVP_ENEMY_ID_IS_EMPTY = 30012, BEFORE_PVP_BATTLE_START = 30013,
                                  BEFORE_RAID_BATTLE_START = 30014, RAID_STATE_IS_END = 30015,
                                  BATTLE_TYPE_IS_NOT_RAID = 30016, DO_NOT_SKIP_PVP_BATTLE = 30017,
                                  DO_NOT_SKIP_RAID_BATTLE = 30018, TRYPVP_EXCEED = 30019,
                                  RAID_PLAYER_IS_OVER = 30020;
    // Others
    static constexpr std::int32_t OBS_LEVELCAPPED = 70001, AT_MAINTENANCE = 80000,
                                  APPLICATION_NEW_VERSION = 99999;
};

}  // namespace game
