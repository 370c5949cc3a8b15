#pragma once

namespace game {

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
