// The scenery behind the live.
#include "battle/LiveWorld.h"
#include "battle_view/field/BattleBG.h"

using namespace game;

namespace {

struct Scenery : LiveWorld {
    Scenery() : LiveWorld(960, 540) {}
    static constexpr int stageOf(int area) { return 60001 + area * 100; }

    // Whether it had to load anything.
    bool show(BattleBG& scenery, int stage, int variant = 1) {
        std::string reply =
            text(R"({"result": {"battles": [{"battle_id": "1", "stage_id": )", stage, "}]}}");
        data::tinyresponse latest;
        EXPECT_TRUE(parseJson(reply, latest));
        pool.SetDataPool(reply, latest);
        auto run = start(bag, scenery.ChangeBattleBackGroundSprite(variant));
        bool loads = !run->isDone();
        waitFor("the scenery", [&] { return run->isDone(); });
        return loads;
    }
};

TEST_F(Scenery, KeepsTheFirstStageAndTheLatest) {
    constexpr int A = stageOf(1), B = stageOf(2), C = stageOf(3), kNoSuchVariant = 7;
    auto& scenery = game.app.engine.root().add("scenery").add<BattleBG>();
    EXPECT_TRUE(show(scenery, A, 0));
    SpritePtr floor = scenery.sprite;
    ASSERT_TRUE(floor);
    EXPECT_FALSE(show(scenery, A, kNoSuchVariant));
    EXPECT_TRUE(show(scenery, B));
    EXPECT_NE(scenery.sprite, floor);
    EXPECT_FALSE(show(scenery, A, kNoSuchVariant));
    EXPECT_EQ(scenery.sprite, floor);
    EXPECT_FALSE(show(scenery, B));

    EXPECT_TRUE(show(scenery, C, kNoSuchVariant));
    EXPECT_FALSE(scenery.sprite);
    EXPECT_TRUE(show(scenery, B));
    EXPECT_FALSE(show(scenery, A));

    // What couldn't be had may be there for the next battle.
    show(scenery, C, kNoSuchVariant);
    EXPECT_TRUE(show(scenery, C));
    EXPECT_TRUE(scenery.sprite);
    EXPECT_FALSE(show(scenery, C));
}

TEST_F(Scenery, HasEightAreas) {
    server->play("growing");
    logIn();
    enterTown();
    watch();
    waitForAction("attack_agent");
    battle.TweenPauseAll();
    for (int area = 1; area <= 8; ++area) {
        show(field<BattleBG>(), stageOf(area));
        EXPECT_TRUE(field<BattleBG>().sprite) << area;
        picture(text("area_", area));
    }
}

}  // namespace
