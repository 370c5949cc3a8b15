#pragma once

#include <array>
#include <cstdint>

namespace game {

// The teams. The server's number of each is one higher.
enum HENSEI_TYPE : std::int32_t {
    TYPE_HOUCHI,  // the endless battle
    TYPE_RAID,
    TYPE_PVP,
};

// Players see the five places of a team as slots 1 to 5, the centre first. The server counts
// positions 1 to 5 from left to right.
struct HenseiSlotIdData {
    int posId, slotId;
};
inline constexpr std::array<HenseiSlotIdData, 5> HENSEI_SLOT_ID_DATA{
    {{3, 1}, {2, 2}, {4, 3}, {1, 4}, {5, 5}}};
inline constexpr int CENTER_SLOT_ID = 1;
inline constexpr int NOT_SET_SLOT_ID = 6;  // of a character outside the team

// 0 for a number that there isn't.
constexpr int GetPosIdBySlotId(int slotId) {
    for (auto [position, slot] : HENSEI_SLOT_ID_DATA) {
        if (slot == slotId) return position;
    }
    return 0;
}
constexpr int GetSlotIdByPosId(int posId) {
    for (auto [position, slot] : HENSEI_SLOT_ID_DATA) {
        if (position == posId) return slot;
    }
    return 0;
}

}  // namespace game
