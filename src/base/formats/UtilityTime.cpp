/*
 * Converts between Unix seconds and local wall time by way of the C library's time zone rules. The
 * other functions go through GetDateTime, so their hours, days and differences are those of the
 * local clock.
 */
#include "base/formats/UtilityTime.h"

#include <cmath>
#include <ctime>

namespace game {

using namespace std::chrono;

DateTime UtilityTime::GetDateTime(int64_t unixTime) {
    std::time_t time = unixTime;
    std::tm here{};
    localtime_r(&time, &here);
    // The offset is the one in force at that moment, daylight saving included: second 0 at nine
    // hours east of UTC reads 09:00.
    return DateTime(seconds(unixTime + here.tm_gmtoff));
}

int64_t UtilityTime::GetUnixTime(DateTime time) {
    // Rounds down, where a cast would round a time before 1970 up to the next day and make the
    // clock negative.
    auto day = floor<days>(time);
    year_month_day date(day);
    hh_mm_ss clock(time - day);
    std::tm here{};
    here.tm_year = static_cast<int>(date.year()) - 1900;
    here.tm_mon = static_cast<int>(static_cast<unsigned>(date.month())) - 1;
    here.tm_mday = static_cast<int>(static_cast<unsigned>(date.day()));
    here.tm_hour = static_cast<int>(clock.hours().count());
    here.tm_min = static_cast<int>(clock.minutes().count());
    here.tm_sec = static_cast<int>(clock.seconds().count());
    // Lets mktime find out whether daylight saving applies.
    here.tm_isdst = -1;
    return duration_cast<seconds>(seconds(std::mktime(&here)) + clock.subseconds()).count();
}

std::array<int, 3> UtilityTime::GetTime(int64_t unixTime) {
    DateTime time = GetDateTime(unixTime);
    hh_mm_ss clock(time - floor<days>(time));
    return {static_cast<int>(clock.hours().count()), static_cast<int>(clock.minutes().count()),
            static_cast<int>(clock.seconds().count())};
}

int UtilityTime::GetDays(int64_t unixTime) {
    year_month_day date(floor<days>(GetDateTime(unixTime)));
    return static_cast<int>(static_cast<unsigned>(date.day()));
}

int UtilityTime::GetDiffDataTimeFromDays(int64_t oldUnixTime, int64_t nowUnixTime) {
    // Fractions of a day must survive until the rounding up: 25 hours are about 1.04 days and
    // count as 2.
    duration<float, days::period> passed = GetDateTime(nowUnixTime) - GetDateTime(oldUnixTime);
    return static_cast<int>(std::ceil(passed.count()));
}

int UtilityTime::GetDiffDataTimeFromMinute(int64_t oldUnixTime, int64_t nowUnixTime) {
    return duration_cast<days>(GetDateTime(nowUnixTime) - GetDateTime(oldUnixTime)).count();
}

}  // namespace game
