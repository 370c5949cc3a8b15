#include "pool/core/ServerClock.h"

#include <cmath>

namespace game {

using namespace std::chrono;
using Tick = duration<int64_t, std::ratio<1, kTicksOfASecond>>;

sys_time<TimeSpan> ServerClock::deviceTime() const {
    return round<milliseconds>(deviceClock());
}

void ServerClock::SetDiffTime(int64_t serverTime) {
    mDiff = deviceTime().time_since_epoch() - std::chrono::seconds(serverTime);
}

DateTime ServerClock::getNowTime() const {
    auto now = deviceTime() - mDiff;
    auto second = floor<std::chrono::seconds>(now);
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

DateTime ServerClock::getDayStart(int hour) const {
    DateTime shifted = getNowTime() - hours(hour);
    return floor<days>(shifted) + hours(hour);
}

bool ServerClock::wasToday(int64_t time, int hour) const {
    return UtilityTime::GetUnixTime(getDayStart(hour)) <= time && time <= getNowUnixTime();
}

}  // namespace game
