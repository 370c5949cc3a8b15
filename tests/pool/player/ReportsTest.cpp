/*
 * Checks what is reported to the outside as play goes on: scores and achievements to the games
 * account, first steps to the tracking service. The services are connected and the account is
 * signed in before each test. Replies then change the pool, and scores and achievements are looked
 * for after some frames, while tracked events are there at once.
 */
#include "base/addresses/AppDefine.h"
#include "base/device/Services.h"
#include "engine/platform/services/DesktopServices.h"
#include "pool/PoolFixture.h"
#include "startup/services/GooglePlayGameManager.h"

using namespace game;
using testing::ElementsAre;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

struct Reports : PoolFixture {
    Reports() {
        Connected<PlatformServices>::connect(bag, services.all);
        Connected<GamesAccount>::connect(bag, games);
        games.Init();
        // Login takes several frames, so the engine is run until it is done; scores are sent only
        // while signed in.
        auto signedIn = start(bag, games.Login());
        while (!signedIn->isDone()) engine.frame(0.1);
    }
    // Runs 50 frames of 0.1, five seconds of game time, for reports that aren't sent at once.
    void play() {
        for (int i = 0; i < 50; ++i) engine.frame(0.1);
    }
    std::vector<std::string> tracked() const {
        std::vector<std::string> tokens;
        for (const TrackedEvent& event : services.tracking.events) tokens.push_back(event.token);
        return tokens;
    }
    DesktopServices services{folder.path()};
    GooglePlayGameManager& games = engine.root().add<GooglePlayGameManager>();
};

TEST_F(Reports, SendScoresWhenTheyChange) {
    const auto& boards = BuildSettings::get().leaderboards;
    auto& scores = services.games.scores;
    reply(R"({"pc": {"level": 5}})");
    play();
    EXPECT_THAT(scores, ElementsAre(Pair(boards.playerLevel, 5)));
    scores.clear();
    reply(R"({"pc": {"level": 5}})");
    play();
    // The same level again is no change, so nothing is sent.
    EXPECT_THAT(scores, ElementsAre());
    reply(R"({"agents": [{"agent_id": "1"}]})");
    play();
    // One changed value sends both scores, the unchanged level included.
    EXPECT_THAT(scores,
                UnorderedElementsAre(Pair(boards.playerLevel, 5), Pair(boards.characterCount, 1)));
    scores.clear();
    games.Logout();
    reply(R"({"pc": {"level": 6}})");
    play();
    EXPECT_THAT(scores, ElementsAre());
}

TEST_F(Reports, SendBeatenBosses) {
    master(R"({"googleplay_achivement": [
        {"achivement_id": "a", "check_id": 60001, "googleplay_accumulate": 1},
        {"achivement_id": "b", "check_id": 60002, "googleplay_accumulate": 1},
        {"achivement_id": "c", "check_id": 60001, "googleplay_accumulate": 2}]})");
    reply(
        R"({"battle": {"stage_list": {"stage": [{"id": 60001, "boss_cleared": 1}, {"id": 60002}]}}})");
    play();
    // Stage 60001 has one win. That completes a, but c needs two and reports nothing, not even a
    // half.
    EXPECT_THAT(services.games.achievements, ElementsAre(Pair("a", 100)));
}

TEST_F(Reports, CountFirstSteps) {
    reply(R"({"pc": {"vip_level": 1, "_was_viplevelup": 1}})");
    EXPECT_THAT(tracked(), ElementsAre(AppDefine::ADJUST_ID_VIP0TO1()));
    pool.resetNeedPlayerVipLevelUpView();
    reply(R"({"pc": {"vip_level": 2, "_was_viplevelup": 1}})");
    // Only the step from 0 to 1 is tracked; the rise to 2 adds no event.
    EXPECT_EQ(tracked().size(), 1u);

    master(
        R"({"mission": [{"ID": 3, "accumulate": 35, "goal": 1}, {"ID": 4, "accumulate": 35, "goal": 2}]})");
    // Mission 3 has a goal of 1 and counts, while 4 with its goal of 2 doesn't. An id that is no
    // number is passed over.
    EXPECT_TRUE(pool.CheckAdjustGuildJoinCheckNeed({"x", "4", "3"}));
    EXPECT_FALSE(pool.CheckAdjustGuildJoinCheckNeed({"x", "4"}));
}

}  // namespace
