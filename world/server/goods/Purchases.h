#pragma once

#include "server/Methods.h"

namespace world {

// Rows of data/shop_category.csv that ask for more than their goods.
struct Category {
    static constexpr int DailyPack = 3, Monthly = 4, Plan = 7;
};

// Puts the items of a master row's list into her present box, each so many times over.
void sendPresents(Player& player, const Master& master, std::int64_t now, int cause,
                  const json::value& items, int times = 1);

}  // namespace world
