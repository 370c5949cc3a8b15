#pragma once

#include <functional>

namespace world {

class Player;

// How often a player has bought each product: her "shopstates".
enum class Shop { Items = 1, Material = 2 };  // all of "shop_product", and "material_exchange"

int buyCount(const Player& player, Shop shop, int product);
void addBuyCount(Player& player, Shop shop, int product, int number = 1);
// Sets the counts of those products to 0.
void endBuyCounts(Player& player, Shop shop, const std::function<bool(int product)>& ends);

}  // namespace world
