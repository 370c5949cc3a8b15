/*
 * Answers from the device's clock less mDiff, the milliseconds by which it was ahead at the last
 * SetDiffTime. Before the first such call mDiff is zero and the device's own time counts.
 */
#include "pool/core/ServerClock.h"

#include <cmath>

namespace game {

using namespace std::chrono;
using Tick = duration<int64_t, std::ratio<1, kTicksOfASecond>>;

sys_time<TimeSpan> ServerClock::deviceTime() const {
    return round<milliseconds>(deviceClock());
}

void ServerClock::SetDiffTime(int64_t serverTime) {
    // With the device at 1005.250 s and the server at 1000, this is 5250 ms.
    mDiff = deviceTime().time_since_epoch() - std::chrono::seconds(serverTime);
}

DateTime ServerClock::getNowTime() const {
    auto now = deviceTime() - mDiff;
    auto second = floor<std::chrono::seconds>(now);
    // GetDateTime takes whole seconds, so the milliseconds are added back afterwards.
    return UtilityTime::GetDateTime(second.time_since_epoch().count()) + (now - second);
}

int64_t ServerClock::getNowUnixTime() const {
    return floor<std::chrono::seconds>(deviceTime() - mDiff).time_since_epoch().count();
}

int64_t ServerClock::getTicks(DateTime time) {
    return duration_cast<Tick>(time - local_days(January / 1 / year(1))).count();
}

int64_t ServerClock::getNowUnixTick() const {
    return duration_cast<Tick>(deviceTime().time_since_epoch() - mDiff).count();
}

bool ServerClock::isNowBetween(int64_t begin, int64_t end) const {
    int64_t now = getNowUnixTime();
    return begin <= now && now <= end;
}

TimeSpan ServerClock::getTimeUntil(int64_t unixTime) const {
    return std::chrono::seconds(unixTime) - (deviceTime().time_since_epoch() - mDiff);
}

DateTime ServerClock::getNowTimeInJapan() const {
    return DateTime(deviceTime().time_since_epoch() - mDiff + kJapan);
}

int64_t ServerClock::getDayStart(int hour) const {
    // For hour 4 at 03:00 on the 10th, going back 4 hours gives 23:00 on the 9th, so the day began
    // at 04:00 on the 9th, which is 19:00 UTC on the 8th.
    auto begin = floor<days>(getNowTimeInJapan() - hours(hour)) + hours(hour) - kJapan;
    return duration_cast<std::chrono::seconds>(begin.time_since_epoch()).count();
}

bool ServerClock::wasToday(int64_t time, int hour) const {
    return getDayStart(hour) <= time && time < getNextDayStart(hour);
}

}  // namespace game
