#pragma once

#include <cstdint>

namespace game {

struct shop_cost_type_DEF {  // the cost_type of whatever has a price
    static constexpr std::int32_t GOLD = 1, SILVER = 2, MATERIAL = 3, MONEYANY = 4, PRISM = 4,
                                  PRISMANY = 4, MONEYFREE = 5, PRISMFREE = 5, MONEYGOLD = 6,
                                  MONEYPAY = 6, PRISMPAY = 6, MONEY = 10, JEWELTICKET = 40501;
};

namespace CommonEnum {

// The three sectors of a city, and of its people.
enum UnitElementType { Farming, Industry, Commercial };

}  // namespace CommonEnum

// As players know them; empty for any other value.
inline const char* GetEnumToString(CommonEnum::UnitElementType type) {
    switch (type) {
        case CommonEnum::Farming:
            return "農業";
        case CommonEnum::Industry:
            return "工業";
        case CommonEnum::Commercial:
            return "商業";
    }
    return "";
}

}  // namespace game
