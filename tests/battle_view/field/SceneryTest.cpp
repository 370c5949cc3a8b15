// The scenery behind the live.
#include <epoxy/gl.h>
#include <SDL.h>

#include "battle/LiveWorld.h"
#include "battle_view/field/BattleBG.h"
#include "engine/gfx/Refused.h"

using namespace game;

namespace {

// Shows the scenery of a stage as if the server had just named it in a reply.
struct Scenery : LiveWorld {
    Scenery() : LiveWorld(960, 540) {}
    // Area 1 gives stage 60101, area 8 gives 60801.
    static constexpr int stageOf(int area) { return 60001 + area * 100; }

    // Whether it had to load anything.
    bool show(BattleBG& scenery, int stage, int variant = 1) {
        std::string reply =
            text(R"({"result": {"battles": [{"battle_id": "1", "stage_id": )", stage, "}]}}");
        data::tinyresponse latest;
        EXPECT_TRUE(parseJson(reply, latest));
        pool.SetDataPool(reply, latest);
        auto run = start(bag, scenery.ChangeBattleBackGroundSprite(variant));
        // Has to be asked before any frame passes: a change that is done as soon as it starts
        // found its pictures in memory.
        bool loads = !run->isDone();
        waitFor("the scenery", [&] { return run->isDone(); });
        return loads;
    }
};

TEST_F(Scenery, KeepsTheFirstStageAndTheLatest) {
    // A variant that can't be loaded proves where a picture came from: if the stage shows all the
    // same and at once, it was kept.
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
    // Going back to A didn't push out B: the first stage has a place of its own beside the latest.
    EXPECT_FALSE(show(scenery, B));

    // C takes the place of the latest though nothing could be loaded, so B has to be loaded again,
    // while A is still there.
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

// Its layers are laid together once it stays as it is.
TEST_F(Scenery, LooksTheSameAfterAWhile) {
    Object& root = game.app.engine.root();
    auto& camera = root.add("camera").add<Camera>();
    camera.depth = 99;  // nothing lies over it
    auto& canvas = root.add("sheet").add<Canvas>();
    canvas.camera = &camera;
    canvas.fit();
    auto& scenery = canvas.object().add("scenery").add<BattleBG>();
    scenery.object().setSize({1920, 1080});
    show(scenery, stageOf(1));
    // Kept for later, to change the floor without loading anything.
    SpritePtr floor = scenery.sprite;
    show(scenery, stageOf(2));

    Ui& ui = game.app.ui;
    ui.isWatched = true;
    std::vector<uint32_t> last;
    // Paints into a target of its own and reads that back, so the comparison doesn't depend on
    // what the window shows.
    auto look = [&] {
        RenderTarget target(static_cast<int>(ui.stage.screen.x),
                            static_cast<int>(ui.stage.screen.y));
        ui.stage.gather(root);
        ui.paint(&target);
        return target.read().pixels;
    };
    // Compares the layers laid together, after 0.2 s at rest, with the same layers painted one by
    // one. The picture must also differ from that of the step before, or the change under test
    // hadn't shown; the first time there is none, so that check passes.
    auto expectSame = [&](const char* what) {
        pilot.play(0.2);
        std::vector<uint32_t> now = look();
        scenery.ChangeFloorTexture(scenery.sprite);  // each layer by itself again
        EXPECT_TRUE(look() == now) << what;
        EXPECT_TRUE(now != std::exchange(last, now)) << what;
    };
    expectSame("at first");
    // Lets the layers be laid together again, so that the change meets them in that form.
    pilot.play(0.2);
    scenery.ChangeFloorTexture(floor);
    expectSame("with another floor");
    pilot.play(0.2);
    scenery.object().layout.position.x += 10;
    expectSame("elsewhere");
    SDL_SetWindowSize(game.app.window.handle(), 800, 600);
    expectSame("in another window");
    {
        Refused noBuffers(epoxy_glMapBufferRange);
        scenery.object().layout.position.x += 10;
        pilot.play(0.2);
    }
    expectSame("after the driver had no memory");
    pilot.play(0.2);
    {
        Refused noTargets(epoxy_glCheckFramebufferStatus);
        SDL_SetWindowSize(game.app.window.handle(), 960, 540);
        pilot.play(0.2);
        SDL_SetWindowSize(game.app.window.handle(), 800, 600);
        pilot.play(0.2);
        // The window is back at 800 by 600 and nothing has moved, so without losing its floor the
        // picture would equal the last one and fail the second check.
        scenery.ChangeFloorTexture(nullptr);
    }
    expectSame("back in a window of before");
}

TEST_F(Scenery, HasEightAreas) {
    server->play("growing");
    logIn();
    enterTown();
    watch();
    waitForAction("attack_agent");
    // Holds the battle's tweens while the scenery is changed under it.
    battle.TweenPauseAll();
    for (int area = 1; area <= 8; ++area) {
        show(field<BattleBG>(), stageOf(area));
        EXPECT_TRUE(field<BattleBG>().sprite) << area;
        picture(text("area_", area));
    }
}

}  // namespace
