#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "play/soak/RandomPlayer.h"
#include "shell/display/FadeManager.h"

using namespace world;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

constexpr int kDeeds = 120;

// As `./test soak` plays it. What she finds is printed.
std::string trailOf(int seed, int deeds) {
    TemporaryFolder folder;
    std::string command = engine::text("'", engine::App::besideProgram("bin/soak"), "' '",
                                       folder.path(), "' -n ", deeds, " ", seed);
    EXPECT_EQ(std::system(command.c_str()), 0) << "./test soak " << seed;
    return engine::files::read(folder / engine::text(seed, ".txt")).value_or("");
}

struct Seeds : testing::TestWithParam<int> {};

struct RandomPlay : testing::Test {
    TemporaryFolder folder;
    RandomPlayer player{1, folder.path(), [](const std::string&) {}};
};

}  // namespace

TEST_P(Seeds, FindNothing) {
    EXPECT_THAT(trailOf(GetParam(), kDeeds), HasSubstr("] taps "));
}
INSTANTIATE_TEST_SUITE_P(RandomPlayer, Seeds, testing::Values(101, 102, 103));

// Every change to the game changes what a seed does, so it takes the first that gets far enough.
TEST(RandomPlayer, GetsIntoTownAndRepeatsASeedFrameByFrame) {
    auto isEventful = testing::AllOf(HasSubstr("home/info"), HasSubstr("orders the trouble"));
    int seed = 0;
    std::string trail;
    while (!testing::Value(trail, isEventful)) {
        ASSERT_LT(seed, 8) << "she doesn't get far";
        trail = trailOf(++seed, kDeeds);
    }
    EXPECT_EQ(trailOf(seed, kDeeds), trail);
    EXPECT_FALSE(trail.starts_with(trailOf(seed + 1, 5)));
}

TEST_F(RandomPlay, FindsAnErrorThatNoTroubleExplains) {
    engine::logError("screen ScreenOfTomorrow can't be loaded: there is no layout");
    EXPECT_NO_THROW(player.play(1));
    for (const char* line :
         {"screen DialogRule can't be loaded: it throws", "a.png can't be had"}) {
        engine::logError(line);
        EXPECT_THAT([&] { player.play(1); }, ThrowsMessage<Finding>(HasSubstr(line)));
    }
}

TEST(Complaints, ATroubleExplainsOnlyWhatItCanCause) {
    Complaints complaints([](const std::string&) {});
    auto isExplained = [&](const char* line, int secondsSinceTrouble) {
        engine::logError(line);
        return !complaints.unexplained(secondsSinceTrouble);
    };
    EXPECT_TRUE(isExplained("a.png can't be had: HTTP status 503", 5));
    EXPECT_FALSE(isExplained("a.png can't be had: HTTP status 503", 600));
    EXPECT_FALSE(isExplained("a.png can't be had: a.png is not contained by any AssetBundles", 5));
    EXPECT_FALSE(isExplained("there is no text OK", 5));
}

TEST_F(RandomPlay, FindsADeadEnd) {
    player.pilot().waitFor(
        "a dialog", [&] { return player.pilot().find("DialogWayToStartChoice"); }, 60);
    player.pilot().play(1);
    game::FadeManager::Instance().NetworkNoMaskEnable(true);  // and nobody lowers it
    EXPECT_THAT([&] { player.play(20); }, ThrowsMessage<Finding>(HasSubstr("a dead end")));
}
