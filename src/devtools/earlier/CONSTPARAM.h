/*
 * Names the numbers and text codes of the earlier game as compile-time constants, one struct for
 * each subject. The structs have no state and no methods, and none refers to another, so a limit
 * that stands in two of them must be kept equal by hand. A number has its meaning only within its
 * struct: enemy is 6 in DEF_gimmick_type but 4 in DEF_object_type. As they are plain integers and
 * not enums, the compiler accepts a value of one struct where another's is meant.
 */
#pragma once

#include <cstdint>
#include <string_view>

// What the numbers and codes in the earlier game's records stand for, and its limits.
namespace game::earlier::CONSTPARAM {

// Runs from 1 to 7 without a gap. A table indexed by these values needs eight entries, the first
// of them unused.
struct DEF_attribution {
    static constexpr std::int32_t fire = 1, water = 2, earth = 3, thunder = 4, wind = 5, light = 6,
                                  dark = 7;
};

struct DEF_battle {
    static constexpr std::int32_t berserk_damage = 60, berserk_time = 120;
};

// type_max is no buff but one more than the last, silence = 7, so an array of that size can be
// indexed by each buff. refresh is negative and must be sorted out before any such indexing.
struct DEF_buff {
    static constexpr std::int32_t petrify = 1, numb = 2, curse = 3, poison = 4, confusion = 5,
                                  sleep = 6, silence = 7, type_max = 8, refresh = -1;
};

// Not listed in numeric order: stonecutter = 12 and other2 = 13 come after Armory = 17. Together
// the values still fill 1 to 21 once each, so a new type has to start at 22.
struct DEF_building_type {
    static constexpr std::int32_t dungeon = 1, inifinity = 2, arena = 3, gate = 4, warehouse = 5,
                                  herbalist = 6, barracks = 7, canteen = 8, chapel = 9,
                                  itemshop = 10, goldsmith = 11, blacksmith = 14, port = 15,
                                  alchemist = 16, Armory = 17, stonecutter = 12, other2 = 13,
                                  other3 = 18, gacha = 19, knapsack = 20, submenu = 21;
};

// The underscore is needed because mutable is a C++ keyword. Only mutable_ is zero; the other
// three tell whose character it is that can't be changed.
struct DEF_chara_immutable {
    static constexpr std::int32_t mutable_ = 0, guest_immutable = 1, friend_immutable = 2,
                                  helper_immutable = 3;
};

struct DEF_chara_type {
    static constexpr std::int32_t protector = 1, fighter = 2, guardian = 3, sorcerer = 4,
                                  resister = 5, speedster = 6, elite = 7;
};

// Not a yes or no: crystal = 2 is an end of its own, so a test for nonzero takes it together with
// success.
struct DEF_dungeon_end {
    static constexpr std::int32_t fail = 0, success = 1, crystal = 2;
};

// These two are far apart, so they can be compared but are no use as indices.
struct DEF_dungeon_type {
    static constexpr std::int32_t single_floor = 0, multi_floor = 8001;
};

// One field holds one of these, so comparing it with open alone doesn't match expup, coinup or ap.
struct DEF_eventtype {
    static constexpr std::int32_t closed = 0, open = 1, expup = 2, coinup = 3, ap = 4;
};

// Only one number for storage here, whereas DEF_item_type tells four kinds of it apart, 10 to 13.
struct DEF_extension_type {
    static constexpr std::int32_t chara = 1, weapon = 2, material = 3, storage = 4;
};

// friend_max stands in DEF_default as well, also as 30; change both together.
struct DEF_friend {
    static constexpr std::int32_t friend_request_max = 30, friend_max = 30;
};

// The two treasures that need no key are not neighbours: treasure is 4 and treasure_once is 7,
// with key_treasure and enemy between them.
struct DEF_gimmick_type {
    static constexpr std::int32_t altar = 1, spring = 2, damage_floor = 3, treasure = 4,
                                  key_treasure = 5, enemy = 6, treasure_once = 7;
};

// Has gaps: 1 to 22 are filled, then come 50, 60, 70 and 80, and then 100 to 105. A loop over the
// whole range would meet numbers that name nothing. Paid and free crystals are separate types, so
// a total of crystals has to add both. recover_hp is 101 here but 1 in DEF_object_type.
struct DEF_item_type {
    static constexpr std::int32_t crystal_paid = 1, crystal_free = 2, coin = 3, orb = 4,
                                  maseki_hp = 5, maseki_atk = 6, maseki_def = 7, maseki_spd = 8,
                                  quest_key = 9, storage_chara = 10, storage_weapon = 11,
                                  storage_material = 12, storage_knapsack = 13, friend_point = 14,
                                  recover_ap = 15, recover_bp = 16, shuffle_ticket = 17,
                                  arena_gacya = 18, item_gacya = 19, infinity_orb = 20,
                                  weapon_parts = 21, realization_item = 22, material_storage = 50,
                                  material_evolution = 60, material_weapon = 70, material_item = 80,
                                  dungeon_pick = 100, recover_hp = 101, recover_skill = 102,
                                  recover_buff = 103, shorten_skill_turn = 104, recover_boost = 105;
};

struct DEF_job {
    static constexpr std::int32_t sword = 1, spear = 2, hitting = 3, bow = 4, cane = 5;
};

struct DEF_loginbonus_type {
    static constexpr std::int32_t normal = 1, special = 2, comeback = 3, new_player = 4;
};

// Two values mean available, 1 and 2; a comparison with available alone misses available_first.
struct DEF_mission_reward {
    static constexpr std::int32_t not_available = 0, available_first = 1, available = 2;
};

struct DEF_ORDER_TYPE {
    static constexpr std::int32_t DELIVERY = 1, HUNT = 2;
};

struct DEF_present {
    static constexpr std::int32_t present_max = 99, present_log_max = 200;
};

struct DEF_skill_effect_type {
    static constexpr std::int32_t awake_wildcard = 1, money_multiply = 2, player_exp_multiply = 3,
                                  chara_exp_multiply = 4, trap_ignore = 5;
};

struct DEF_status {
    static constexpr std::int32_t ap_recovery_time = 300, bp_recovery_time = 3600;
};

// mix_shorten = 1 is the only one that isn't a limit; 2 to 10 all are.
struct DEF_upgrade_type {
    static constexpr std::int32_t mix_shorten = 1, limit_slot = 2, limit_knapsack = 3,
                                  limit_warehouse = 4, limit_barracks = 5, limit_armory = 6,
                                  limit_evolution = 7, limit_request = 8, limit_market = 9,
                                  limit_search = 10;
};

// Single limits, prices and ids, not the values of one field, so equal numbers here have nothing
// to do with each other. The marks within long numbers only help reading.
struct DEF_default {
    // All fit std::int32_t with room to spare: two amounts of coin_max add up to 199,999,998. Even
    // crystal_max at coin_per_crystal, 9999 times 1200, gives 11,998,800 and stays below coin_max.
    // Adding up many full amounts needs 64 bits, as 22 times coin_max is already too large.
    static constexpr std::int32_t material_max = 0, weapon_max = 0, card_max = 0, storage_max = 10,
                                  coin_max = 99'999'999, ap_max = 50, bp_max = 3, arena_max = 5,
                                  crystal_max = 9999, orb_max = 99'999'999, friend_max = 30,
                                  arena_point_max = 99'999, continue_crystal = 5,
                                  knapsack_stack = 1, last_normal_quest_id = 1216,
                                  arena_open_quest_id = 1024, item_id_max = 1000,
                                  instant_finish_per_crystal = 100, order_reload_price = 3,
                                  endless_clear_point = 1'000'000, endless_clear_floor = 1200,
                                  item_buy_multiply = 5, arena_open_level = 4,
                                  dungeon_escape_price = 5, endless_max_floor = 199,
                                  card_mix_base_coin = 30, order_reload_time = 10'800,
                                  arena_battle_max_turn = 30, dungeon_id_mugen_tutorial = 8000,
                                  coin_per_crystal = 1200, tutorial_dungeon_id = 1011;
};

// Fills 1 to 37 without a gap. Related types are not always together: those beginning with ETERNAL
// are 18, 19 and 29 to 34, so they can't be picked out by a single range.
struct DEF_MISSION_TYPE {
    static constexpr std::int32_t LOGIN_COUNT = 1, FRIENDGACHA_COUNT = 2, LVUP_PLAYER = 3,
                                  FLAG_END_DUNGEON = 4, DUNGEON_CLEARCOUNT = 5,
                                  TRAINING_CHARACTER = 6, EVOLUTION_CHARACTER = 7, ADD_FRIEND = 8,
                                  FLAG_GO_ORBSHOP = 9, CHARACTERZUKAN_COUNT = 10,
                                  WEAPONZUKAN_COUNT = 11, USE_SHUFFLETICKET = 12,
                                  WEAPON_EVOLUTION = 13, SEARCH_COUNT = 14, GET_CHARACTER = 15,
                                  GET_WEAPON = 16, GET_MATERIAL = 17, ETERNAL_CLEARFLOOR = 18,
                                  ETERNAL_POINT = 19, ARENAGACHA_COUNT = 20, AWAKE_CHARACTER = 21,
                                  USE_RUNE = 22, WEAPON_EQUIPMENT = 23, BUILD_BUILDING = 24,
                                  UPGRADE_BUILDING = 25, FLAG_END_STORY = 26, ARENA_WIN = 27,
                                  ARENA_STREAK = 28, ETERNAL_WALK = 29, ETERNAL_BEAT_ENEMY = 30,
                                  ETERNAL_FLOOR_ONCE = 31, ETERNAL_USE_ITEM = 32,
                                  ETERNAL_USE_SKILL = 33, ETERNAL_WEAPON = 34, WEEKDAY_DUNGEON = 35,
                                  USEITEM_DUNGEON = 36, QUEST_CLEAR = 37;
};

// Numbered in blocks: altar 1 to 9, spring 10 to 15, treasure 16 to 18 and key_treasure 19 to 24.
// The blocks touch, so a further text can't join its own without renumbering those after it; the
// next free number is 25.
struct DEF_object_text {
    static constexpr std::int32_t altar_check = 1, altar_result_hp_repair = 2,
                                  altar_result_skill_repair = 3, altar_result_item_get = 4,
                                  altar_result_battle = 5, altar_result_abnormal_state = 6,
                                  altar_result_monstar_appear = 7, altar_once_more = 8,
                                  altar_end = 9, spring_check = 10, spring_result_hp_repair = 11,
                                  spring_result_skill_repair = 12, spring_result_state_repair = 13,
                                  spring_result_abnormal_state = 14, spring_end = 15,
                                  treasure_check = 16, treasure_get_item = 17, treasure_end = 18,
                                  key_treasure_check = 19, key_treasure_result_get_item = 20,
                                  key_treasure_result_bomb = 21,
                                  key_treasure_result_abnormal_state = 22,
                                  key_treasure_result_alert = 23, key_treasure_end = 24;
};

// Shares names with DEF_buff but not numbers: curse is 7 here and 3 there, poison 8 here and 4
// there. An object's type must therefore be translated, not passed on, where a buff is expected.
struct DEF_object_type {
    static constexpr std::int32_t recover_hp = 1, recover_skill = 2, item = 3, enemy = 4, stone = 5,
                                  paralyze = 6, curse = 7, poison = 8, floor_enemy = 9,
                                  recover_state = 10, damage = 11, damage_loop = 12,
                                  treasure_locked = 13, enemy_move = 14, enemy_notmove = 15,
                                  treasure_unlocked = 16, deadly_poison = 17;
};

// Each text is its constant's name in lower case. The spelling counts, as codes are compared
// letter by letter: RC_FRIEND_SEARCH_NOT_FOUND ends in "found", while the other codes of this kind
// end in "find".
struct DEF_RESULT_CODE {
    // Views of string literals, which last as long as the program, so they can be kept without
    // copying. They compare by content with == but can't be the cases of a switch.
    static constexpr std::string_view
        RC_NORMAL = "rc_normal",
        RC_DEFAULT_NETWORK_ERROR = "rc_default_network_error",
        RC_NOT_PLAYERNAME = "rc_not_playername", RC_ITEM_MAX_AP = "rc_item_max_ap",
        RC_ITEM_NOT_CONSUME = "rc_item_not_consume",
        RC_FRIEND_REQUEST_NOT_FIND = "rc_friend_request_not_find", RC_FRIEND_MAX = "rc_friend_max",
        RC_FRIEND_NOT_ENTRY = "rc_friend_not_entry",
        RC_FRIEND_DELETE_NOT_FIND = "rc_friend_delete_not_find",
        RC_SHOP_ITEM_MAX = "rc_shop_item_max", RC_SHOP_CANCEL = "rc_shop_cancel",
        RC_SHOP_END = "rc_shop_end", RC_SHOP_NOT_OPEN = "rc_shop_not_open",
        RC_SHOP_LIMIT_COUNT = "rc_shop_limit_count",
        RC_FRIEND_SEARCH_NOT_FOUND = "rc_friend_search_not_found",
        RC_FRIEND_REQUEST_MAX = "rc_friend_request_max", RC_MAINTENANCE = "rc_maintenance",
        RC_ITEM_NOT_ENOUGH = "rc_item_not_enough", RC_APP_VER_UP = "rc_app_ver_up",
        RC_DATA_VER_UP = "rc_data_ver_up", RC_INVALID_PLAYERNAME = "rc_invalid_playername",
        RC_ARENA_CLOSED = "rc_arena_closed", RC_BP_REQUIRED = "rc_bp_required",
        RC_PRESENT_ITEM_OVER_ONE = "rc_present_item_over_one",
        RC_PRESENT_ITEM_OVER_ALL = "rc_present_item_over_all",
        RC_PRESENT_ITEM_OVER_TIME = "rc_present_item_over_time",
        RC_SHUFFLETICKET_REQUIRED = "rc_shuffleticket_required",
        RC_CRYSTAL_BUY_OVER_LIMIT = "rc_crystal_buy_over_limit",
        RC_CRYSTAL_BUY_REDUCED_FUNCTIONALITY = "rc_crystal_buy_reduced_functionality",
        RC_CRYSTAL_BUY_CANCEL = "rc_crystal_buy_cancel", RC_SUMMON_CLOSED = "rc_summon_closed",
        RC_SUMMON_CANCEL = "rc_summon_cancel",
        RC_SUMMON_SNS_OVER_LIMIT = "rc_summon_sns_over_limit",
        RC_SUMMON_CRYSTAL_UPDATE = "rc_summon_crystal_update",
        RC_SUMMON_BREAKER_OVER = "rc_summon_breaker_over",
        RC_PARTY_BREAKER_UPDATE = "rc_party_breaker_update",
        RC_ENHANCE_BREAKER_UPDATE = "rc_enhance_breaker_update",
        RC_ENHANCE_GOLD_REQUIRED = "rc_enhance_gold_required",
        RC_EVOLUTION_BREAKER_UPDATE = "rc_evolution_breaker_update",
        RC_EVOLUTION_ITEM_UPDATE = "rc_evolution_item_update",
        RC_ARMORY_WEAPONS_UPDATE = "rc_armory_weapons_update",
        RC_ARMORY_BREAKER_UPDATE = "rc_armory_breaker_update",
        RC_REMOVE_BREAKER_UPDATE = "rc_remove_breaker_update",
        RC_RUNES_BREAKER_UPDATE = "rc_runes_breaker_update",
        RC_RUNES_ITEM_UPDATE = "rc_runes_item_update",
        RC_BUILDING_BUILDINGS_UPDATE = "rc_building_buildings_update",
        RC_BUILDING_ITEM_UPDATE = "rc_building_item_update",
        RC_BUILDING_CRYSTAL_UPDATE = "rc_building_crystal_update",
        RC_BANNER_CLOSED = "rc_banner_closed", RC_BANNER_NOT_FIND = "rc_banner_not_find",
        RC_DUNGEON_SELECT_CLOSED = "rc_dungeon_select_closed",
        RC_DUNGEON_SELECT_ITEM_UPDATE = "rc_dungeon_select_item_update",
        RC_DUNGEON_SELECT_NOT_FIND = "rc_dungeon_select_not_find",
        RC_DUNGEON_CHEST_OPEN = "rc_dungeon_chest_open",
        RC_DUNGEON_CHEST_OPEN_CRYSTAL = "rc_dungeon_chest_open_crystal",
        RC_DUNGEON_BATTLE_CONTINUE = "rc_dungeon_battle_continue",
        RC_ORB_ORBS_UPDATE = "rc_orb_orbs_update", RC_ORB_LIST_UPDATE = "rc_orb_list_update",
        RC_ORB_REQUIRED = "rc_orb_required", RC_SERIAL_NOT_FIND = "rc_serial_not_find",
        RC_SERIAL_ALREADY = "rc_serial_already", RC_SERIAL_CLOSED = "rc_serial_closed",
        RC_SESSION_BROKEN = "rc_session_broken", RC_NAME_NG_CHAR = "rc_name_ng_char",
        RC_NAME_NG_WORD = "rc_name_ng_word", RC_NAME_NG_LENGTH = "rc_name_ng_length",
        RC_PRESENT_DELETED = "rc_present_deleted", RC_SHOP_UPDATED = "rc_shop_updated";
};

}  // namespace game::earlier::CONSTPARAM
