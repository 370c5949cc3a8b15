#include "engine/core/Log.h"
#include "pool/PoolFixture.h"

using namespace game;
using namespace std::chrono_literals;

namespace {

struct Clock : PoolFixture {
    std::string at(DateTime time) {
        auto day = std::chrono::floor<std::chrono::days>(time);
        std::chrono::year_month_day date(day);
        auto hours = std::chrono::duration_cast<std::chrono::hours>(time - day).count();
        return engine::text(unsigned(date.month()), "/", unsigned(date.day()), " ", hours);
    }
};

TEST_F(Clock, GoesByTheServer) {
    EXPECT_EQ(pool.getNowUnixTime(), now);
    EXPECT_EQ(pool.getNowTime(), UtilityTime::GetDateTime(now));

    auto device = std::chrono::system_clock::from_time_t(now) + 90500ms;  // ahead
    pool.deviceClock = [&] { return device; };
    pool.SetDiffTime(now);
    EXPECT_DOUBLE_EQ(pool.DiffSecondTime(), 90.5);
    device += 1700ms;
    EXPECT_EQ(pool.getNowUnixTime(), now + 1);
    EXPECT_EQ(pool.getNowTime(), UtilityTime::GetDateTime(now) + 1700ms);
    EXPECT_EQ(ServerClock::getTicks(UtilityTime::GetDateTime(0)), 621356292000000000);  // 9 o'clock
}

TEST_F(Clock, KnowsWhenDaysBegin) {
    now = unixTime("2024-03-01 03:59:59");
    EXPECT_EQ(at(pool.getDayStart()), "3/1 0");
    EXPECT_EQ(at(pool.getDayStart(4)), "2/29 4");
    EXPECT_EQ(at(pool.getNextDayStart(20)), "3/1 20");
    now += 1;
    EXPECT_EQ(at(pool.getDayStart(4)), "3/1 4");
    EXPECT_TRUE(pool.isNowBetween(now, now));
    EXPECT_FALSE(pool.isNowBetween(now + 1, now + 2));
    EXPECT_FALSE(pool.isNowBetween(now - 2, now - 1));
}

}  // namespace
