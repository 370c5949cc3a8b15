#pragma once

#include <array>
#include <chrono>
#include <cstdint>

namespace game {

// A date and time as a clock on the wall here shows it. Its calendar fields come from std::chrono;
// two of them can be compared and subtracted.
using DateTime = std::chrono::local_time<std::chrono::milliseconds>;
using TimeSpan = std::chrono::milliseconds;

// Between Unix seconds, as servers count them, and the time of the device's time zone.
class UtilityTime {
public:
    static int64_t GetUnixTime(DateTime time);  // whole seconds, cut toward zero
    static DateTime GetDateTime(int64_t unixTime);

    static std::array<int, 3> GetTime(int64_t unixTime);  // hour, minute, second
    static int GetHour(int64_t unixTime) { return GetTime(unixTime)[0]; }
    static int GetMinute(int64_t unixTime) { return GetTime(unixTime)[1]; }
    static int GetSecond(int64_t unixTime) { return GetTime(unixTime)[2]; }
    static int GetDays(int64_t unixTime);  // the day of the month

    // Days from the old time to now: each begun one counts.
    static int GetDiffDataTimeFromDays(int64_t oldUnixTime, int64_t nowUnixTime);
    // Whole days, in spite of its name.
    static int GetDiffDataTimeFromMinute(int64_t oldUnixTime, int64_t nowUnixTime);

    static TimeSpan GetRemainingTime(int64_t serverTime, int64_t targetTime) {
        return std::chrono::seconds(targetTime - serverTime);
    }
};

}  // namespace game
