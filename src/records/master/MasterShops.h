/*
 * Describes offers and rewards as rows: what is sold, at what price and within which limits, and
 * what a VIP level or a purchase bonus brings. Goods and rewards sit in vectors inside the row, so
 * one purchase or bonus can give several things. The only logic is in SD_Material_exchange, which
 * takes its price and limit from the first step of a list. SD_Vipflag is also part of the player's
 * record, through pcrec_flags, so a change to it reaches beyond the master data.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/replies/ItemCounts.h"

// Master data on what money buys: the shops, the festival and the VIP levels.

namespace game::data {

struct SD_Shop_category {
    std::int32_t ID = 0;
    std::int32_t new_marker = 0;
    std::string categoryname;
    std::int32_t sort_id = 0;
    std::int32_t free_chg_num = 0;
    std::int32_t chg_crystal = 0;
    // Both ends of the period default to 0, and nothing in the struct makes end come after begin,
    // so code that uses them can't rely on that order.
    std::int32_t begin = 0;
    std::int32_t end = 0;
    FIELDS(ID, new_marker, categoryname, sort_id, free_chg_num, chg_crystal, begin, end)
};

using SD_Shop_coin_product = ItemCount;

// A product for game money.
struct SD_Shop_coin {
    std::int32_t ID = 0;
    std::int32_t category_id = 0;
    std::int32_t price = 0;
    std::int32_t cost_type = 0;
    std::int32_t buy_limit = 0;
    std::int32_t allow_vip_level = 0;
    std::int32_t sort_id = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    // Entries carry no item_type, unlike those of SD_Shop_product, so code that handles both shops
    // has to get the type elsewhere for these.
    std::vector<SD_Shop_coin_product> product;
    FIELDS(ID, category_id, price, cost_type, buy_limit, allow_vip_level, sort_id, begin, end,
           product)
};

struct SD_Shop_product_rules {
    std::int32_t pclvl = 0;
    // A value of its own beside pclvl, not derived from it. C++ allows the leading underscore
    // inside a struct because a small letter follows it.
    std::int32_t _pclvl = 0;
    FIELDS(pclvl, _pclvl)
};

using SD_Shop_product_product = TypedItemCount;

// A product for premium currency or real money.
struct SD_Shop_product {
    std::int32_t ID = 0;
    std::int32_t category_id = 0;
    std::string item_name;
    std::int32_t vip_gain_exp = 0;
    std::int32_t price = 0;
    std::int32_t cost_type = 0;
    std::int32_t buy_limit = 0;
    std::string shop_google_id;
    std::string shop_apple_id;
    std::int32_t sort_id = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::string icon_asset_id;
    std::vector<SD_Shop_product_rules> rules;
    std::vector<SD_Shop_product_product> product;
    FIELDS(ID, category_id, item_name, vip_gain_exp, price, cost_type, buy_limit, shop_google_id,
           shop_apple_id, sort_id, begin, end, icon_asset_id, rules, product)
};

// The price of the next `nums` exchanges.
struct SD_Material_exchange_xrate {
    std::int32_t price = 0;
    std::int32_t nums = 0;
    FIELDS(price, nums)
};

using SD_Material_exchange_product = TypedItemCount;

// What the player can have for materials.
struct SD_Material_exchange {
    std::int32_t ID = 0;
    std::int32_t tab = 0;
    std::string name;
    std::string explain;
    std::int32_t sort_id = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    // The steps count in order: with price 10, nums 5 and then price 20, nums 3, the first five
    // exchanges fall under 10 and the next three under 20. Sorting the list would change both the
    // steps and what price() and buy_limit() return.
    std::vector<SD_Material_exchange_xrate> xrate;
    std::vector<SD_Material_exchange_product> product;
    // The price and number of the first exchanges.
    std::int32_t price() const { return xrate.empty() ? 0 : xrate.front().price; }
    // Covers the first step, not the sum: with nums of 5 and 3 it gives 5, not 8. The check for an
    // empty list is needed because front() on an empty vector is undefined behaviour. A result of
    // 0 can mean no steps or a first step with nums 0, so test xrate itself to tell them apart.
    std::int32_t buy_limit() const { return xrate.empty() ? 0 : xrate.front().nums; }
    FIELDS(ID, tab, name, explain, sort_id, begin, end, xrate, product)
};

using SD_Pvp_exchange_product = TypedItemCount;

// Here price and buy_limit are stored members, not methods as in SD_Material_exchange, and the row
// has no steps of price.
struct SD_Pvp_exchange {
    std::int32_t ID = 0;
    std::string item_name;
    std::string explain;
    std::int32_t refresh = 0;
    std::int32_t price = 0;
    std::int32_t buy_limit = 0;
    std::int32_t sort_id = 0;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::vector<SD_Pvp_exchange_product> product;
    FIELDS(ID, item_name, explain, refresh, price, buy_limit, sort_id, begin, end, product)
};

struct SD_Roulette_root {
    std::int32_t ID = 0;
    std::int32_t throw_id = 0;
    std::int32_t price = 0;
    std::int32_t cost_type = 0;
    std::string catalog;
    FIELDS(ID, throw_id, price, cost_type, catalog)
};

struct SD_Roulette_catalog_1 {
    std::int32_t ID = 0;
    std::int32_t ratio = 0;
    std::int32_t weight = 0;
    FIELDS(ID, ratio, weight)
};

struct SD_Thanksgiving_gra {
    // The need_prism and lot_num members share the suffixes 1 to 6 but are twelve separate
    // numbers. With no array to loop over, code has to name the member it wants.
    std::int32_t need_prism1 = 0;
    std::int32_t need_prism2 = 0;
    std::int32_t need_prism3 = 0;
    std::int32_t need_prism4 = 0;
    std::int32_t need_prism5 = 0;
    std::int32_t need_prism6 = 0;
    std::int32_t lot_num1 = 0;
    std::int32_t lot_num2 = 0;
    std::int32_t lot_num3 = 0;
    std::int32_t lot_num4 = 0;
    std::int32_t lot_num5 = 0;
    std::int32_t lot_num6 = 0;
    std::string info0;
    std::string info1;
    FIELDS(need_prism1, need_prism2, need_prism3, need_prism4, need_prism5, need_prism6, lot_num1,
           lot_num2, lot_num3, lot_num4, lot_num5, lot_num6, info0, info1)
};

// The festival.
struct SD_Thanksgiving {
    std::int32_t ID = 0;
    std::string name;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::string stepup_sub;
    std::int32_t sp_count = 0;
    std::int32_t bulkdraw = 0;
    SD_Thanksgiving_gra gra;
    FIELDS(ID, name, begin, end, stepup_sub, sp_count, bulkdraw, gra)
};

// Has the parts of TypedItemCount and a message for each entry. SD_Vipflag_onlevelup is the same
// type, so a member added here appears in both lists of SD_Vipflag.
struct SD_Vipflag_dailyget {
    std::int32_t item_type = 0;
    std::int32_t item_id = 0;
    std::int32_t item_num = 0;
    std::string message;
    FIELDS(item_type, item_id, item_num, message)
};

using SD_Vipflag_onlevelup = SD_Vipflag_dailyget;

// What a VIP level allows.
struct SD_Vipflag {
    std::int32_t ID = 0;
    std::int32_t viplevel = 0;
    std::int32_t vipexp = 0;
    std::int32_t boss_shortcut = 0;
    std::int32_t buy_fast_tm = 0;
    std::int32_t buy_boss_tm = 0;
    std::int32_t shop_plusitem = 0;
    std::int32_t buy_coin_tm = 0;
    std::int32_t raid_attack_countup = 0;
    std::int32_t auto_equip_sell = 0;
    std::int32_t can_equip_has = 0;
    std::int32_t jewel_ext = 0;
    std::int32_t buy_pvp_tm = 0;
    // These lists travel with the player: pcrec_flags holds a whole SD_Vipflag by value, so
    // copying a pcrec copies the entries and their messages too.
    std::vector<SD_Vipflag_dailyget> dailyget;
    std::vector<SD_Vipflag_onlevelup> onlevelup;
    FIELDS(ID, viplevel, vipexp, boss_shortcut, buy_fast_tm, buy_boss_tm, shop_plusitem,
           buy_coin_tm, raid_attack_countup, auto_equip_sell, can_equip_has, jewel_ext, buy_pvp_tm,
           dailyget, onlevelup)
};

struct SD_Viptext {
    std::int32_t ID = 0;
    std::string privilege_explain;
    std::string feature_massage;
    std::int32_t viplevel = 0;
    FIELDS(ID, privilege_explain, feature_massage, viplevel)
};

using SD_Bonus_chargedays_reward = ItemCount;

// A bonus for buying on so many days in a row.
struct SD_Bonus_chargedays {
    std::int32_t ID = 0;
    std::int32_t days = 0;
    std::string name;
    std::string message;
    std::vector<SD_Bonus_chargedays_reward> reward;
    FIELDS(ID, days, name, message, reward)
};

using SD_Bonus_daychargenums_reward = ItemCount;

// A bonus for buying so much in a day.
struct SD_Bonus_daychargenums {
    std::int32_t ID = 0;
    std::int32_t prznum = 0;
    std::string name;
    std::string message;
    // Both bonus structs use ItemCount under different names, so one function can handle the
    // rewards of either.
    std::vector<SD_Bonus_daychargenums_reward> reward;
    FIELDS(ID, prznum, name, message, reward)
};

}  // namespace game::data
