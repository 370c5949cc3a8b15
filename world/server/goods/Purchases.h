#pragma once

#include "server/Methods.h"

namespace world {

class Accounts;

// Rows of data/shop_category.csv that ask for more than their goods.
struct Category {
    static constexpr int Bazaar = 1, DailyPack = 3, Monthly = 4, Jewels = 5, Plan = 7;
};

// Rows of data/errorcode.csv.
struct ShopError {
    static constexpr int Unknown = 19002, Closed = 19003, WrongCurrency = 19004, TooPoor = 19005,
                         TooMany = 19007, WrongPrice = 30010;
};

// The method that takes the store's receipts, which needs all players, and the key in that folder.
void addPurchases(Methods& methods, Accounts& accounts, const std::string& folder);

void raiseVip(Call& call, int gain);  // her experience; levels bring their gifts

// Puts the items of a master row's list into her present box, each so many times over.
void sendPresents(Player& player, const Master& master, std::int64_t now, int cause,
                  const json::value& items, int times = 1);

}  // namespace world
