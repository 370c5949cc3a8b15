#pragma once

#include "server/Methods.h"

namespace world {

class Accounts;

// Rows of data/shop_category.csv that ask for more than their goods.
struct Category {
    static constexpr int DailyPack = 3, Monthly = 4, Plan = 7;
};

// The method that takes the store's receipts, which needs all players, and the key in that folder.
void addPurchases(Methods& methods, Accounts& accounts, const std::string& folder);

// Puts the items of a master row's list into her present box, each so many times over.
void sendPresents(Player& player, const Master& master, std::int64_t now, int cause,
                  const json::value& items, int times = 1);

}  // namespace world
