// The whole program, left open from one day to the next.
#include <gtest/gtest.h>

#include "engine/io/TemporaryFolder.h"
#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"

using namespace game;

// Each night ends at the title and with a fresh login, after which the pool must hold a normal
// login bonus again.
TEST(Nights, FiveInTheBackgroundBringTheBonusesOfFiveLogins) {
    TemporaryFolder folder;
    world::SampleGame::forgetEarlierGames();
    world::SampleGame city({.folder = folder.path(), .width = 640, .height = 360});
    world::readAllSpotPages();
    world::SamplePlayer player(city);
    constexpr const char* kResult = "DialogLeftedResult/Button_OK";
    // Reads what she is told, until that shows.
    auto readUntil = [&](const char* wanted) {
        // The wanted thing is looked for first, so nothing more is tapped once it shows. Otherwise
        // a result or a rank-up in the way is closed and the look repeated.
        player.waitFor(wanted, [&] {
            if (player.find(wanted)) return true;
            if (player.find(kResult)) player.tap(kResult);
            if (player.find("ScreenLevelUp")) player.tapAt({8, 180});
            return false;
        });
    };
    player.logIn();
    player.comeHome();
    for (int night = 1; night <= 5; ++night) {
        SCOPED_TRACE(night);
        readUntil("ScreenCityHome/RotationBannerBase");
        engine::Platform& platform = city.client.app.platform;
        // The day passes between pause and resume, so the program learns of it on waking and has
        // to send her to the title.
        platform.paused.raise();
        city.lockstep->skip(std::chrono::hours(24));
        platform.resumed.raise();
        readUntil("DialogNetworkError/button_Type3_ToTitle");
        player.tap("DialogNetworkError/button_Type3_ToTitle");
        player.logIn();
        EXPECT_TRUE(city.client.pool.isNormalLoginBonusOpen());
        player.comeHome();
    }
}
