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
    EXPECT_THAT(trailOf(GetParam(), 400), HasSubstr("the server is asked for city/"));
}
INSTANTIATE_TEST_SUITE_P(RandomPlayer, Seeds, testing::Values(1, 2, 4));

TEST(RandomPlayer, RepeatsASeedFrameByFrame) {
    std::string trail = trailOf(3, 300);
    EXPECT_THAT(trail, testing::AllOf(HasSubstr("home/info"), HasSubstr("orders the trouble")));
    EXPECT_EQ(trailOf(3, 300), trail);
    EXPECT_FALSE(trail.starts_with(trailOf(5, 20)));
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

TEST_F(RandomPlay, FindsADeadEnd) {
    player.pilot().waitFor(
        "a dialog", [&] { return player.pilot().find("DialogWayToStartChoice"); }, 60);
    player.pilot().play(1);
    game::FadeManager::Instance().NetworkNoMaskEnable(true);  // and nobody lowers it
    EXPECT_THAT([&] { player.play(1000); }, ThrowsMessage<Finding>(HasSubstr("a dead end")));
}
