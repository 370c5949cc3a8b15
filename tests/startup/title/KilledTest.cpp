/*
 * Starts the game in a child process and kills it after a random time below 2.5 seconds, five
 * times on one folder. A last start in the test's own process then has to reach home as a player
 * whom the accounts left by the killed ones, if there are such, already name.
 */
#include <gmock/gmock.h>

#include <csignal>
#include <random>
#include <thread>

#include "engine/io/Files.h"
#include "engine/io/OutlivingFolder.h"
#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"

namespace {

struct City {
    explicit City(const std::string& folder)
        : game({.folder = folder, .width = 320, .height = 180}) {
        world::readAllSpotPages();
        player.logIn();
        player.comeHome();
    }
    world::SampleGame game;
    world::SamplePlayer player{game};
};

void playUntilKilled(const std::string& folder, std::chrono::milliseconds time) {
    // Joined when the function is left, so the kill comes even after City is home.
    std::jthread killer([time] {
        std::this_thread::sleep_for(time);
        std::raise(SIGKILL);
    });
    City city(folder);
}

}  // namespace

TEST(KilledStart, GoesOnInTheTownThatItHasBegun) {
    OutlivingFolder folder;
    std::mt19937 random(35);
    for (int kill = 0; kill < 5; ++kill) {
        std::chrono::milliseconds time(random() % 2500);
        EXPECT_EXIT(playUntilKilled(folder.path, time), testing::KilledBySignal(SIGKILL), "");
    }
    auto accounts = engine::files::read(folder.path + "/server/accounts.json");
    City city(folder.path);
    if (accounts) EXPECT_THAT(*accounts, testing::HasSubstr(city.game.client.pool.getPlayerID()));
}
