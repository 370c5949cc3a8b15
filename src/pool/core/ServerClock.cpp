#include "pool/core/ServerClock.h"

#include <cmath>

namespace game {

using namespace std::chrono;

void ServerClock::SetDiffTime(DateTime serverTime) {
    mDiff = deviceClock() - system_clock::from_time_t(UtilityTime::GetUnixTime(serverTime));
}

DateTime ServerClock::getNowTime() const {
    auto now = round<milliseconds>(deviceClock() - mDiff);
    auto second = floor<std::chrono::seconds>(now);
    return UtilityTime::GetDateTime(second.time_since_epoch().count()) + (now - second);
}

int64_t ServerClock::getNowUnixTime() const {
    return floor<std::chrono::seconds>(round<milliseconds>(deviceClock() - mDiff))
        .time_since_epoch()
        .count();
}

int64_t ServerClock::getTicks(DateTime time) {
    using Tick = duration<int64_t, std::ratio<1, 10'000'000>>;
    return duration_cast<Tick>(time - local_days(January / 1 / year(1))).count();
}

bool ServerClock::isNowBetween(int64_t begin, int64_t end) const {
    int64_t now = getNowUnixTime();
    return begin <= now && now <= end;
}

DateTime ServerClock::getDayStart(int hour) const {
    DateTime shifted = getNowTime() - hours(hour);
    return floor<days>(shifted) + hours(hour);
}

}  // namespace game
