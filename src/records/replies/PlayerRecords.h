#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/master/MasterShops.h"

// The player, as every player sees them, and the game worlds to play in.

namespace game::data {

// Values kept by id, such as the progress in a festival.
struct anyikvv {
    std::int32_t k = 0;
    std::vector<std::int32_t> vv;
    FIELDS(k, vv)
};

// Until when each of the flags holds.
struct pcrec_flags_times {
    std::int32_t monthly_gift = 0;
    std::int32_t daily1 = 0;
    std::int32_t union_leave = 0;
    std::int32_t startdashpack = 0;
    std::int32_t vip = 0;
    std::int32_t pvpxchg = 0;
    FIELDS(monthly_gift, daily1, union_leave, startdashpack, vip, pvpxchg)
};

// Purchases counted up to a day.
struct pcrec_flags_chargecount {
    std::int32_t n = 0;
    std::int32_t t = 0;
    FIELDS(n, t)
};

struct pcrec_flags {
    std::vector<anyikvv> thanx;
    pcrec_flags_times _t;
    SD_Vipflag vip;
    std::int32_t auto_sale_0 = 0;
    std::int32_t auto_sale_1 = 0;
    std::int32_t auto_sale_2 = 0;
    std::int32_t auto_sale_3 = 0;
    std::int32_t push_notification_0 = 0;
    std::int32_t push_notification_1 = 0;
    std::int32_t push_notification_2 = 0;
    std::int32_t push_notification_3 = 0;
    std::vector<std::string> daily1;
    std::int32_t startdashpack = 0;
    std::int32_t union_leave = 0;
    pcrec_flags_chargecount chargenum;
    pcrec_flags_chargecount chargedays;
    FIELDS(thanx, _t, vip, auto_sale_0, auto_sale_1, auto_sale_2, auto_sale_3, push_notification_0,
           push_notification_1, push_notification_2, push_notification_3, daily1, startdashpack,
           union_leave, chargenum, chargedays)
};

struct pcrec {
    std::int32_t _was_levelup = 0;          // levels gained and not yet shown
    std::int32_t _was_viplevelup = 0;       // VIP levels gained and not yet shown
    std::vector<std::int32_t> notify_dots;  // master `markerlist`
    std::string uid;
    std::string name;
    std::int32_t ap_excess = 0;
    std::int32_t level = 0;
    std::int32_t slot = 0;
    std::int32_t m_level = 0;
    std::int32_t exp = 0;
    std::int32_t vip_level = 0;
    std::int32_t vip_exp = 0;
    pcrec_flags flags;
    std::int32_t coin_s = 0;  // game money
    std::int32_t coin_m = 0;  // material
    std::int32_t coin_l = 0;
    std::int32_t money_free = 0;
    std::int32_t money_dmm = 0;
    std::int32_t money_ios = 0;
    std::int32_t money_android = 0;
    std::int32_t ap_time = 0;
    std::int32_t ap_max_add = 0;
    std::int32_t tutorial_step = 0;
    std::int32_t depot_extension = 0;
    std::int32_t last_login_time = 0;
    std::string like_musume;  // the favourite character's agent_id
    std::string introduce;
    std::int32_t world = 0;
    std::int32_t allpower = 0;
    std::vector<std::int32_t> enum_notify_daily;
    std::vector<std::int32_t> enum_notify_persist;
    std::int32_t allpresent_id = 0;
    FIELDS(_was_levelup, _was_viplevelup, notify_dots, uid, name, ap_excess, level, slot, m_level,
           exp, vip_level, vip_exp, flags, coin_s, coin_m, coin_l, money_free, money_dmm, money_ios,
           money_android, ap_time, ap_max_add, tutorial_step, depot_extension, last_login_time,
           like_musume, introduce, world, allpower, enum_notify_daily, enum_notify_persist,
           allpresent_id)
};

// One game world, as the list before the login shows it.
struct worldspec {
    std::int32_t id = 0;
    std::int32_t logintime = -1;  // 0: never; -1: the server doesn't say
    std::string name;
    std::int32_t newer = 0;
    std::vector<std::int32_t> slots;
    std::int32_t uptime = 0;
    FIELDS(id, logintime, name, newer, slots, uptime)
};

// The social accounts linked to a game.
struct gamedata_slotspec {
    std::int32_t slot_id = 0;
    std::string uid;
    std::vector<std::string> hwsns;  // "twitter:..." or "line:..."
    FIELDS(slot_id, uid, hwsns)
};

}  // namespace game::data
