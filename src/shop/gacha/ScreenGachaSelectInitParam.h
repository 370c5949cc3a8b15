#pragma once

#include <cstdint>

namespace game {

// Which gacha "ScreenGacha" shows first.
struct ScreenGachaSelectInitParam {
    int32_t initGachaID = 0;
};

}  // namespace game
