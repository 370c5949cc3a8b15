#pragma once

#include <chrono>
#include <cstdint>
#include <functional>

#include "base/formats/UtilityTime.h"

namespace game {

constexpr int64_t kTicksOfASecond = 10'000'000, kSecondsOfADay = 24 * 60 * 60;

// The time by which every rule of the game goes: this device's clock, put right by the server's
// latest reply.
class ServerClock {
public:
    // Tests set another one.
    std::function<std::chrono::system_clock::time_point()> deviceClock =
        std::chrono::system_clock::now;

    void SetDiffTime(int64_t serverTime);  // what the server's clock shows now, in Unix seconds
    double DiffSecondTime() const {        // by how much this device is ahead
        return std::chrono::duration<double>(mDiff).count();
    }

    DateTime getNowTime() const;  // as her own clock shows it
    int64_t getNowUnixTime() const;
    int64_t getNowTimeTick() const { return getTicks(getNowTime()); }
    // 100 nanoseconds each, since the year 1.
    static int64_t getTicks(DateTime time);
    // As many since 1970: what is counted down by them survives a change of the device's zone.
    int64_t getNowUnixTick() const;

    // Sales, campaigns and events, in Unix seconds; both ends belong to them.
    bool isNowBetween(int64_t begin, int64_t end) const;
    // How long it is until a Unix time; negative once that has passed.
    TimeSpan getTimeUntil(int64_t unixTime) const;

    // The game's days are Japan's, as the server's, wherever she is.
    static DateTime getTimeInJapan(int64_t unixTime) {
        return DateTime(std::chrono::seconds(unixTime) + kJapan);
    }
    DateTime getNowTimeInJapan() const;
    // They begin at some hour there: 0, in the shop 4. When the present one began, in Unix seconds.
    int64_t getDayStart(int hour = 0) const;
    int64_t getNextDayStart(int hour = 0) const { return getDayStart(hour) + kSecondsOfADay; }
    // A Unix time of the present day. It may lie ahead, for a slow answer sets the clock back.
    bool wasToday(int64_t time, int hour = 0) const;

private:
    static constexpr std::chrono::hours kJapan{9};  // it has no summer time

    // Milliseconds hold any year that a server may name; the device clock's own unit doesn't.
    std::chrono::sys_time<TimeSpan> deviceTime() const;

    TimeSpan mDiff{};
};

}  // namespace game
