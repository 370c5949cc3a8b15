#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "records/replies/RewardRecords.h"

// The gacha, the shops, and what was bought there.

namespace game::data {

// One way to pay a draw.
struct gacha_consume_t {
    std::int32_t item_id = 0;  // -2 free, -1 premium currency
    std::int32_t num = 0;
    std::int32_t can = 0;  // above 0: possible now
    FIELDS(item_id, num, can)
};

struct SD_Gacha_root_gra {
    std::int32_t order = 0;
    std::int32_t type = 0;
    std::int32_t image_title = 0;
    std::string url;
    std::int32_t image_summary = 0;
    std::int32_t main_drop_id = 0;
    std::string sp_comment_key;
    std::int32_t stepup_max = 0;
    std::int32_t cost_money1 = 0;
    std::int32_t cost_money10 = 0;
    FIELDS(order, type, image_title, url, image_summary, main_drop_id, sp_comment_key, stepup_max,
           cost_money1, cost_money10)
};

// An extra that comes with each draw.
struct SD_Gacha_root_omk {
    std::int32_t item_id = 0;
    std::int32_t for1_num = 0;
    std::int32_t for10_num = 0;
    std::int32_t trynum = 0;
    FIELDS(item_id, for1_num, for10_num, trynum)
};

// A gacha that is open.
struct response_gacha_title {
    std::int32_t id = 0;
    std::string name;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::vector<gacha_consume_t> consume1;
    std::vector<gacha_consume_t> consume10;
    SD_Gacha_root_gra gra;
    std::int32_t sp_count = 0;
    std::vector<SD_Gacha_root_omk> omk;
    FIELDS(id, name, begin, end, consume1, consume10, gra, sp_count, omk)
};

struct response_gacha {
    std::vector<std::shared_ptr<response_gacha_title>> titles;
    std::optional<std::vector<anyreward>> gets;  // absent until drawn
    std::vector<anyreward> omk_gets;             // extras
    FIELDS(titles, gets, omk_gets)
};

// The player's draws of one gacha.
struct gacharec {
    std::int32_t gacha_id = 0;
    std::string uid;
    std::int32_t num = 0;
    std::int32_t try_num = 0;
    std::int32_t try10num = 0;
    std::int32_t try1num = 0;
    std::int32_t _id() const { return gacha_id; }
    FIELDS(gacha_id, uid, num, try_num, try10num, try1num)
};

struct responses_shop {
    std::int32_t roulette_get = 0;
    std::vector<std::int32_t> bazaar_ids;  // master `shop_product`
    std::vector<gacha_consume_t> bazaar_reload;
    FIELDS(roulette_get, bazaar_ids, bazaar_reload)
};

struct shop_buy_counts {
    std::int32_t id = 0;  // the product
    std::int32_t n = 0;
    FIELDS(id, n)
};

struct shopstaterec_anydata {
    std::vector<shop_buy_counts> counts;
    FIELDS(counts)
};

// How often the player bought each product of one shop.
struct shopstaterec {
    std::string uid;
    std::int32_t shopstate_id = 0;  // 1 items, 2 materials, 3 charge
    shopstaterec_anydata anydata;
    std::int32_t _id() const { return shopstate_id; }
    FIELDS(uid, shopstate_id, anydata)
};

// The premium currency.
struct payservicerec {
    std::string uid;
    std::string payservice_id;
    std::int32_t paycurrent = 0;
    std::int32_t paytotal = 0;
    std::int32_t moneyfree = 0;  // given
    std::int32_t moneypay = 0;   // bought
    const std::string& _id() const { return payservice_id; }
    FIELDS(uid, payservice_id, paycurrent, paytotal, moneyfree, moneypay)
};

struct payshoplogrec {
    std::string uid;
    std::string payshoplog_id;
    std::string rawjson;
    std::int32_t timestamp = 0;
    const std::string& _id() const { return payshoplog_id; }
    FIELDS(uid, payshoplog_id, rawjson, timestamp)
};

}  // namespace game::data
