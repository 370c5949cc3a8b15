#pragma once

#include <cstdint>
#include <ctime>

// Days and dates where the players are, in Japan.
namespace world::Calendar {

constexpr std::int64_t kDay = 24 * 60 * 60, kZone = 9 * 60 * 60;

inline std::int64_t dayOf(std::int64_t time) {
    return (time + kZone) / kDay;
}

// The bazaar's days begin at 04:00.
inline std::int64_t shopDayOf(std::int64_t time) {
    return dayOf(time - 4 * 60 * 60);
}

// Its first second.
inline std::int64_t nextMonday(std::int64_t time) {
    std::int64_t today = dayOf(time);
    return (today + 7 - (today + 3) % 7) * kDay - kZone;  // day 0 was a Thursday
}

// 1224 for Christmas Eve.
inline int monthAndDay(std::int64_t time) {
    std::time_t here = time + kZone;
    std::tm date{};
    gmtime_r(&here, &date);
    return (date.tm_mon + 1) * 100 + date.tm_mday;
}

}  // namespace world::Calendar
