#pragma once

#include <array>
#include <cstdint>

namespace game {

// A character's eight values, as buildings and jewels number them.
enum STATUS_ID : std::int32_t { AGR = 1, IND, COM, GDP, SAT, MEN, OFF, DEF };
using EQUIP_STATUS_ID = STATUS_ID;
using JEWEL_STATUS_ID = STATUS_ID;

// By how much something raises each of them.
struct data_UpStatus {
    STATUS_ID statusId = AGR;
    std::int64_t upValue = 0;
    bool operator==(const data_UpStatus&) const = default;
};
using data_EquipBuildingUpStatus = data_UpStatus;
using data_JewelUpStatus = data_UpStatus;

// All eight, in the order of their numbers.
class StatusBonuses : public std::array<data_UpStatus, 8> {
public:
    constexpr StatusBonuses() : array{{{AGR}, {IND}, {COM}, {GDP}, {SAT}, {MEN}, {OFF}, {DEF}}} {}
    std::int64_t& of(STATUS_ID id) { return (*this)[id - 1].upValue; }
    std::int64_t of(STATUS_ID id) const { return (*this)[id - 1].upValue; }

    StatusBonuses& operator+=(const StatusBonuses& other) {
        for (const data_UpStatus& status : other) of(status.statusId) += status.upValue;
        return *this;
    }
    std::int64_t sum() const {
        std::int64_t total = 0;
        for (const data_UpStatus& status : *this) total += status.upValue;
        return total;
    }
};

}  // namespace game
