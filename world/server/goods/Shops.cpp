// What the shops sell today.
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {

void addShops(Methods& methods) {
    methods["shop/get_all_list"] = [](Call& call) {
        constexpr int kDaily = 1, kFree = -2, kForPrisms = -1;
        json::array products;
        for (const json::value& row : call.master.rows("shop_product")) {
            if (row.at("category_id") == kDaily && Master::holds(row.as_object(), call.now))
                products.push_back(row.at("ID"));
        }
        const json::object& shop = *call.master.row("shop_category", kDaily);
        const json::value& price = shop.at("chg_crystal");
        int canPay = call.player.count(Player::kPrism) >= price.to_number<int>();
        json::array reload{
            json::object{{"item_id", kFree}, {"num", 0}, {"can", shop.at("free_chg_num")}},
            json::object{{"item_id", kForPrisms}, {"num", price}, {"can", canPay}}};
        call.result["shop"] = {{"roulette_get", 0},
                               {"bazaar_ids", std::move(products)},
                               {"bazaar_reload", std::move(reload)}};
    };
}

}  // namespace world
