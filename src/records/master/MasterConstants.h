/*
 * Names whole numbers, so that a test on a record's member says what it means. Each set is a
 * struct of static constants that is used without an object, and its name keeps equal words such
 * as DAILY apart. The constants have the records' own type, std::int32_t, so they compare without
 * a cast, but the compiler accepts one from the wrong set just as readily. The same word can have
 * another number in another set, so take it from the set of the column at hand. Renumbering a
 * constant changes how existing rows are read.
 */
#pragma once

#include <cstdint>

#include "base/helpers/CommonEnum.h"

// What the numbers in the columns of the master data and of server replies mean. A set is named
// after its table and column: mission_tab_DEF says what mission.tab may hold.
namespace game {

struct campaigndata_banner_action_DEF {
    static constexpr std::int32_t NOTICE = 1, GACHA = 2, SHOP = 3, EVENT = 4;
};

struct capacity_jewelslot_DEF {
    static constexpr std::int32_t free = 3;
};

struct googleplay_achivement_googleplay_accumulate_DEF {
    static constexpr std::int32_t BOSS_WIN = 1;
};

// The order is not one of merit: DECISION, 2, stands between WIN and LOSE. Test for equality, not
// with less-than.
struct gvg_reward_accumulate_DEF {
    static constexpr std::int32_t GVG_WIN = 1, GVG_DECISION = 2, GVG_LOSE = 3, GVG_RANK = 4;
};

struct gvg_reward_init_DEF {
    static constexpr std::int32_t DAILY = 1, WEEKLY = 2;
};

// 2 is SAME here, UNDER in mission_judge_DEF and OVER in voice_judge_DEF. A comparison shared by
// these tables has to know which of them the number came from.
struct gvg_reward_judge_DEF {
    static constexpr std::int32_t OVER = 1, SAME = 2;
};

struct gvg_reward_league_DEF {
    static constexpr std::int32_t STAR = 1, CHALLENGE = 2;
};

// MIN is 2 here but 7 in mission_style_DEF, where 2 is NONE; only COUNT, 1, is the same in both.
struct gvg_reward_style_DEF {
    static constexpr std::int32_t COUNT = 1, MIN = 2;
};

struct gvg_reward_tab_DEF {
    static constexpr std::int32_t DAILY = 1, RANKING = 2;
};

struct item_type_DEF {  // the item_type of rewards and products
    // The numbers have gaps and begin below zero, so they can't index an array, and an unsigned
    // 32-bit copy would turn -1 into 4294967295. PRISMFREE and PRISMPAY are values of their own: a
    // test for PRISM, 10, misses both 30 and 31.
    static constexpr std::int32_t VALUESELECT = -1, AGENT = 4, EQUIP = 5, ITEMS = 6, FEATURE = 7,
                                  PRISM = 10, GOLD = 20, PRISMFREE = 30, PRISMPAY = 31;
};

// A different question from item_type_DEF, with numbers that overlap: EQUIP is 16 here and 5
// there, while 5 here is PIECE.
struct item_usage_DEF {
    static constexpr std::int32_t MUSUMEEXP = 1, MUSUMERAISE = 2, FASTER = 3, GACHA = 4, PIECE = 5,
                                  HEART = 6, PARTS = 7, BOSSTICKET = 8, JEWELTICKET = 9,
                                  EVENTITEM = 10, JEWEL = 11, NESTED = 12, PVPTICKET = 13,
                                  EQUIPGACHA = 14, EGACHA = 15, EQUIP = 16;
};

struct loginbonus_style_DEF {
    static constexpr std::int32_t ENDLESS = 1, ONCE = 2;
};

struct loginbonus_trigger_type_DEF {
    static constexpr std::int32_t NORMAL = 1, COMEBACK = 2, DAILYACTIVE100 = 3, MONTHLY = 4,
                                  MMDD = 5;
};

// These are the IDs of the table's rows themselves. They don't match the scrolling messages of the
// same name: MISSION is 1 here and 9 in marqueelist_id_name_DEF, MAIL is 11 and 10. Go from badge
// to message through attach_marqueid, not by reusing the number.
struct markerlist_id_DEF {
    static constexpr std::int32_t MISSION = 1, DAILYMISSION = 2, DAILYREWARD = 3, FREEGACHA = 4,
                                  PACK30 = 5, SHOPREFRESH = 6, CANBUYPACK30 = 7, CANSHOPREFRESH = 8,
                                  ORGNEWCOMMER = 9, MUSUMESTORY = 10, MAIL = 11, PVPOPEN = 12;
};

struct markerlist_type_DEF {
    static constexpr std::int32_t DAILY = 1, EVERY = 2;
};

// Values of the id_name column, which SD_Marqueelist keeps beside its ID. Looking one up as an ID
// may find another message.
struct marqueelist_id_name_DEF {
    static constexpr std::int32_t GVG_OPEN = 1, FREEGACHA = 2, BETTER_EQUIP = 3, EQUIP_FULL = 4,
                                  CANBUYPACK30 = 5, CANSHOPREFRESH = 6, CHARGE_DAILY = 7,
                                  ORGNEWCOMMER = 8, MISSION = 9, MAIL = 10, RAID_OPEN = 11,
                                  PVP_OPEN = 12, CHAT_NEW = 13, NOTICE_NEW = 14;
};

struct material_exchange_tab_DEF {
    static constexpr std::int32_t HEART = 1, ITEM = 2;
};

struct mission_accumulate_DEF {  // what a mission counts
    // Don't compute these from a count. DO_RAISE0 to DO_RAISE3 are 17 plus the count, and
    // DO_THANX1 to DO_THANX5 are 36 plus it, but DO_THANX6 is 44: 36 + 6 gives 42, which is
    // DO_SHOP_MATERIAL. A new kind needs an unused number, since missions already refer to the old
    // ones.
    static constexpr std::int32_t FREELIVE_TRY = 1, BOSS_TRY = 2, FREELIVE_WIN = 3, BOSS_WIN = 4,
                                  FASTLIVE = 5, EXPUSE_MUSUME = 6, DO_CRAFT = 7,
                                  DONE_DAILYMISSION = 8, PVP_TRY = 9, GVG_TRY = 10, RAID_TRY = 11,
                                  PVP_WIN = 12, GVG_WIN = 13, RAID_WIN = 14, SAY_CHAT = 15,
                                  PROF_CHANGE = 16, DO_RAISE0 = 17, DO_RAISE1 = 18, DO_RAISE2 = 19,
                                  DO_RAISE3 = 20, BUY_ITEM = 21, PIECE_MIX = 22, JEWEL_MIX = 23,
                                  JEWEL_LVL = 24, PC_LEVEL = 25, MUSUMELVL = 26, DO_STORY = 27,
                                  TEAM_SUM = 28, PVP_RANK = 29, GVG_RANK = 30, RAIDRANK_COUNT = 31,
                                  CHARGE = 32, LOGIN = 33, MUSUME_GET = 34, UNION_IN = 35,
                                  RAID_RANK = 36, DO_THANX1 = 37, DO_THANX2 = 38, DO_THANX3 = 39,
                                  DO_THANX4 = 40, DO_THANX5 = 41, DO_SHOP_MATERIAL = 42,
                                  HAS_MATERIAL = 43, DO_THANX6 = 44;
};

struct mission_getnow_DEF {
    static constexpr std::int32_t MANUAL = 1, PRESENT = 2, OTHER = 3;
};

// Agrees with mission_tab_DEF only in DAILY and EVERY. From 3 on the two part: 5 is DEVELOP here
// and DEBUG there.
struct mission_init_DEF {
    static constexpr std::int32_t DAILY = 1, EVERY = 2, CREATE = 3, TEST = 4, DEVELOP = 5,
                                  THANXNOW = 6, RAIDNOW = 7;
};

struct mission_judge_DEF {
    static constexpr std::int32_t OVER = 1, UNDER = 2;
};

// LARGEST, 3, and MAX, 6, are separate values, so a branch for one doesn't cover the other.
struct mission_style_DEF {
    static constexpr std::int32_t COUNT = 1, NONE = 2, LARGEST = 3, TOTAL = 4, EVERYDAY = 5,
                                  MAX = 6, MIN = 7;
};

struct mission_tab_DEF {
    static constexpr std::int32_t DAILY = 1, EVERY = 2, EVENT = 3, INVESTIGATE = 4, DEBUG = 5,
                                  TEST = 6, DEVELOP = 7;
};

// Numbered from 1 without gaps, so 0, with which SD_Mission::transition_page starts, names no
// page.
struct mission_transition_page_DEF {
    static constexpr std::int32_t QUEST = 1, BATTLE = 2, TRAINING = 3, CRAFT = 4, DAILYREWARD = 5,
                                  PVP = 6, GVG = 7, RAID = 8, CHAT = 9, PROFILE = 10, SHOP = 11,
                                  HOME = 12, PVPRANKING = 13, GVGRANKING = 14, RAIDRANKING = 15,
                                  CHARGE = 16, UNION = 17;
};

// The app and the web form of one platform are two values, so a test meant for both has to name 3
// and 4.
struct platform_os_DEF {  // of a purchase or a device
    static constexpr std::int32_t ANDROID = 1, IOS = 2, DMMAPP = 3, DMMWEB = 4;
};

struct presentspec_id_DEF {  // where a present comes from
    static constexpr std::int32_t DAILY = 1, VIP = 2, THANXGIVE = 3, GACHA = 4, MISSION = 5,
                                  CHARGETOTAL = 6, CHARGEEVERY = 7, LEVELUP = 8, BETTER30 = 9,
                                  SHOPBUY = 10, RAIDHOME = 11, RAIDDEFEAET = 12, RAIDRANK = 13;
};

struct pvp_exchange_refresh_DEF {
    static constexpr std::int32_t MONTH = 1;
};

// 1 is taken by GET, so a raise is its count plus one: RAISE3 is 4.
struct scenario_cause_DEF {
    static constexpr std::int32_t GET = 1, RAISE1 = 2, RAISE2 = 3, RAISE3 = 4, RAISE4 = 5;
};

// The ONCE kinds are categories, not flags on others: a test for LIMITED, 3, misses ONCELIMITED,
// 11.
struct shop_category_DEF {
    static constexpr std::int32_t BAZAAR = 1, COINS = 2, LIMITED = 3, MONTHLY = 4, JEWEL = 5,
                                  ROULETTE = 6, EXPANSION = 7, NOLINEUP = 8, CHARGE = 9,
                                  ONCECHARGE = 10, ONCELIMITED = 11;
};

// Shares names with tutorial_sequence_label_DEF but has its own numbers: GACHAEND is 3 here and 9
// there. Going from a step to its items needs a translation by name.
struct tutorial_items_label_DEF {  // when the tutorial gives items
    static constexpr std::int32_t START = 1, BATTLE2END = 2, GACHAEND = 3, FORMATION = 4,
                                  FORMATIONEND = 5, CLAFT = 6, CLAFTEND = 7, EQUIP = 8;
};

// BATTLE1_1 to BATTLE1_8 lie 17 below their namesakes in tutorial_sequence_label_DEF, as BATTLE1_3
// is 3 here and 20 there. BATTLE2 breaks the pattern: 9 here and 6 there, while 9 + 17 = 26 names
// no step.
struct tutorial_sequence_battle_label_DEF {
    static constexpr std::int32_t BATTLE1_1 = 1, BATTLE1_2 = 2, BATTLE1_3 = 3, BATTLE1_4 = 4,
                                  BATTLE1_5 = 5, BATTLE1_6 = 6, BATTLE1_7 = 7, BATTLE1_8 = 8,
                                  BATTLE2 = 9;
};

// The numbers don't give the order of the steps. The parts of the first battle, 18 to 25, lie past
// END, 17, so a test such as "at least END" would take BATTLE1_1 for a finished tutorial.
struct tutorial_sequence_label_DEF {
    static constexpr std::int32_t START = 1, NAMEINPUT = 2, HOME1 = 3, BATTLE1 = 4, BATTLE1END = 5,
                                  BATTLE2 = 6, BATTLE2END = 7, GACHA = 8, GACHAEND = 9,
                                  FORMATION = 10, FORMATIONEND = 11, CLAFT = 12, CLAFTEND = 13,
                                  EQUIP = 14, EQUIPEND = 15, MISSION = 16, END = 17, BATTLE1_1 = 18,
                                  BATTLE1_2 = 19, BATTLE1_3 = 20, BATTLE1_4 = 21, BATTLE1_5 = 22,
                                  BATTLE1_6 = 23, BATTLE1_7 = 24, BATTLE1_8 = 25;
};

struct tutorial_sequence_serve_DEF {
    static constexpr std::int32_t GACHA = 1;
};

struct tutorial_serve_trigger_DEF {
    static constexpr std::int32_t PROT = 1, AUTO = 2, PURGE = 3, CALL = 4, INIT = 5;
};

struct tutorial_spot_label_DEF {
    static constexpr std::int32_t VIP = 1, MISSION01 = 2, MISSION02 = 3, STATUS = 4,
                                  SHOP_MONTHLY = 5, SHOP_EXPANSION = 6, FASTER_LIVE = 7, VSLIVE = 8,
                                  MATERIAL_EXCHANGE = 9, SKILL = 10, PASSIVESKILL = 11,
                                  BATTLE_STATUS = 12, FORMATION4 = 13, AWAKE = 14, JUWELEQUIP = 15,
                                  AREABOSS_DEFEAT = 16, GROUP_RELEASE = 17, WORLDLIVE = 18,
                                  RAID = 19, FESTIVAL = 20, MATERIAL_SHOP_RELEASE = 21,
                                  MONTHLY_NEXT = 22, HENSEI = 23, VESSAMOR_EQUIP = 24,
                                  FIRST_PURCHASE = 25, ABOUT_THIS_GAME = 26;
};

struct voice_judge_DEF {  // how a condition of a voice is judged
    static constexpr std::int32_t EQUAL = 1, OVER = 2, UNDER = 3;
};

struct voice_name_type_DEF {
    static constexpr std::int32_t COMMON = 1, UNIQUE = 2;
};

// The numbering differs from mission_style_DEF, where 1 is COUNT and MAX is 6. Read with that set,
// a voice that looks at the highest value would count instead.
struct voice_style_DEF {  // how it counts
    static constexpr std::int32_t MAX = 1, COUNT = 2;
};

// Levels, a birthday and ownership share one column, so the goal of a condition has no fixed unit.
// Read value before goal.
struct voice_value_DEF {  // what it looks at
    static constexpr std::int32_t PC_RANK = 1, AGENT_LEVEL_UP = 2, AGENT_LEVEL = 3,
                                  AGENT_AWAKEN = 4, MONTHLY = 5, BIRTHDAY = 6, OWN_OTHER_AGENT = 7;
};

}  // namespace game
