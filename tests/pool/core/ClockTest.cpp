/*
 * Checks that the pool's time follows the server when the device clock is off, and where days
 * begin.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"

using namespace game;
using namespace std::chrono_literals;

namespace {

using Clock = PoolFixture;

TEST_F(Clock, GoesByTheServer) {
    EXPECT_EQ(pool.getNowUnixTime(), now);
    EXPECT_EQ(pool.getNowTime(), UtilityTime::GetDateTime(now));

    auto device = std::chrono::system_clock::from_time_t(now) + 90500ms;  // ahead
    // The lambda holds a reference, so moving device later moves the pool's clock too.
    pool.deviceClock = [&] { return device; };
    pool.SetDiffTime(now);
    EXPECT_DOUBLE_EQ(pool.DiffSecondTime(), 90.5);
    device += 1700ms;
    // Whole seconds drop the fraction of the 1.7 s passed, while getNowTime() keeps it.
    EXPECT_EQ(pool.getNowUnixTime(), now + 1);
    EXPECT_EQ(pool.getNowTime(), UtilityTime::GetDateTime(now) + 1700ms);
    EXPECT_EQ(ServerClock::getTicks(UtilityTime::GetDateTime(0)), 621356292000000000);  // 9 o'clock
}

TEST_F(Clock, KnowsWhenDaysBegin) {
    now = unixTime("2024-03-01 03:59:59");
    EXPECT_EQ(pool.getDayStart(), unixTime("2024-03-01 00:00:00"));
    // At 03:59:59 a day that starts at 4 is still yesterday's, here the leap day.
    EXPECT_EQ(pool.getDayStart(4), unixTime("2024-02-29 04:00:00"));
    EXPECT_EQ(pool.getNextDayStart(20), unixTime("2024-03-01 20:00:00"));
    now += 1;
    EXPECT_EQ(pool.getDayStart(4), now);
    EXPECT_TRUE(pool.isNowBetween(now, now));
    EXPECT_FALSE(pool.isNowBetween(now + 1, now + 2));
    EXPECT_FALSE(pool.isNowBetween(now - 2, now - 1));
}

}  // namespace
