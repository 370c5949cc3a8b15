#pragma once

#include <array>
#include <cstdint>

namespace game {

enum class BattleStackData { None, Normal, Raid, PvP, Boss, Tutorial };

// For the log.
inline const char* nameOf(BattleStackData type) {
    constexpr const char* kNames[] = {"None", "Normal", "Raid", "PvP", "Boss", "Tutorial"};
    return kNames[static_cast<int>(type)];
}

// Of the present stage's boss.
enum class BossChallenge { Still, Possible, Reserved };

// What a normal or a boss battle is asked for with. Is_Boss is 1, or 2 when an item pays.
enum BattleRequest { Stage_Id, Is_Boss, Is_ShortCut };
using RequestArray = std::array<int32_t, 3>;

// The request for the next battle has changed.
struct RequestedStageIdChangeEvent {};

}  // namespace game
