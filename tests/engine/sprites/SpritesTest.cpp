/*
 * Builds particle systems and animated sprites from short XML, lets engine time pass and checks
 * how many particles live and where their corners are painted. The fixture Sprites carries each
 * test: build() puts an object into the engine's tree, pass() runs frames, and painted() gathers
 * that tree and paints it into a Recorder. Four corners make one picture, so the counts of corners
 * are multiples of four.
 */
#include <gmock/gmock.h>

#include "engine/core/Engine.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/sprites/Animator.h"
#include "engine/sprites/ParticleSystem.h"
#include "engine/sprites/SpriteWidgets.h"
#include "engine/ui/Canvas.h"

using namespace engine;

namespace {

// Keeps the corners of what is painted, in the world.
struct Recorder : Painter {
    Matrix toWorld;
    std::vector<Vertex> corners;

    void setTransform(const Matrix& matrix) override { toWorld = matrix; }
    Matrix toPixels() const override { return toWorld; }
    void quads(std::span<const Vertex> painted, const Texture*) override {
        for (Vertex corner : painted) {
            Vec2 at = toWorld.apply(Vec2{corner.x, corner.y});
            corners.push_back({at.x, at.y, corner.u, corner.v, corner.color});
        }
    }
    void setAlpha(float) override {}
    void setMaterial(const Material*) override {}
    void pushClip(const Rect&) override {}
    void popClip() override {}
    bool isVisible(const Rect&) const override { return true; }
};

struct Sprites : testing::Test {
    Engine engine;
    SpritePtr picture = std::make_shared<Sprite>(Sprite{nullptr, {0, 0, 1, 1}, {100, 100}, {}});
    // The first callback hands back what it is given, so load() can be passed the XML itself, and
    // the last gives the same picture for whatever is asked.
    LayoutLoader layouts{
        {[](const std::string& xml) { return xml; }, {}, [this](auto&&...) { return picture; }}};

    Sprites() {
        // The elements have to be known before any layout uses them, and the style names the
        // picture that sprite='dot' refers to.
        registerSprites(layouts);
        layouts.loadStyle("<Skin><Picture name='dot' file='dot'/></Skin>");
    }
    template <class T = ParticleSystem>
    T& build(const std::string& xml) {
        return *layouts.load(xml)->instantiate(engine.root()).template get<T>();
    }
    // Splits the same time into equal frames, so a test can vary the frame rate alone.
    void pass(double time, int frames) {
        for (int i = 0; i < frames; ++i) engine.frame(time / frames);
    }
    // Paints everything in the tree, so systems left over from an earlier round would be counted
    // too. It also checks that no camera but the given one is asked for.
    std::vector<Vertex> painted(const Camera* only = nullptr) {
        Stage stage;
        Recorder recorder;
        stage.gather(engine.root());
        stage.paint(recorder, [&](const Camera* camera) { EXPECT_EQ(camera, only); });
        return recorder.corners;
    }
};

}  // namespace

TEST_F(Sprites, TheFrameRateChangesNeitherCountNorPath) {
    for (int frames : {1, 7, 150}) {
        auto& system = build(
            "<Particles sprite='dot' loops='true' delay='0.2' burst='2' rate='4' life='9' "
            "direction='0' speed='1' gravity='0 -2' across='0'/>");
        system.play();
        pass(2.5, frames);
        auto corners = painted();
        // After the delay 2.3 seconds are left. Bursts of 2 come at 0, 1 and 2 seconds, and the
        // rate of 4 gives one particle at 0 and then every quarter second up to 2.25, which is 10.
        ASSERT_EQ(corners.size(), 4u * (3 * 2 + 10)) << frames;
        // With across at 0 the corners fall together on the particle's own place. The oldest has
        // flown 2.3 to the side and fallen 2 / 2 * 2.3 * 2.3, even if all that time was one frame.
        EXPECT_NEAR(corners[0].x, 2.3, 1e-3);
        EXPECT_NEAR(corners[0].y, -2.3 * 2.3, 1e-2);
        system.object().destroy();
    }
}

TEST_F(Sprites, ParticlesEndAtTheirFloorWhereverTheSystemStands) {
    ParticleSystem& system =
        build("<Particles pos='0 10' scale='2' life='9' direction='-90' speed='1'/>");
    system.floor = &engine.root().add("floor");
    // The floor is 6 below the system in the world. At scale 2 the speed of 1 covers 2 a second,
    // so the particle arrives after 3 seconds, long before its life of 9 ends.
    system.floor->setWorldPosition({0, 4});
    system.emit(1);
    pass(2.9, 10);
    EXPECT_EQ(system.count(), 1u);
    pass(0.2, 1);
    EXPECT_EQ(system.count(), 0u);
}

TEST_F(Sprites, NestedSystemsPlayPauseAndStopAsOne) {
    auto& effect = build("<Particles><Box><Particles loops='true' rate='10'/></Box></Particles>");
    auto& inner = *effect.object().child(0).find<ParticleSystem>();
    effect.play();
    pass(3.05, 90);
    EXPECT_TRUE(effect.isPlaying()) << "its own pass is over, the inner one's never";
    effect.pause();
    pass(5, 5);
    EXPECT_FALSE(effect.isPlaying());
    // Ten a second that live for one second each; the pause of 5 seconds has neither aged nor
    // added any.
    EXPECT_EQ(inner.count(), 10u);
    effect.play();
    effect.stop();
    pass(0.5, 5);
    // Stopping ends the supply but lets the living finish. At 3.55 seconds those born from 2.6 to
    // 3.0 are left, and half a second later none.
    EXPECT_EQ(inner.count(), 5u);
    pass(0.5, 5);
    EXPECT_FALSE(effect.isPlaying());
}

TEST_F(Sprites, StartedAheadOfTheirShowingsPlayAtEachUnlessStopped) {
    for (bool isStopped : {false, true}) {
        auto& system = build("<Particles plays='true' loops='true' rate='10'/>");
        engine.startNow(system.object());
        // Stopped before it was ever shown; being shown afterwards must not start it again, in
        // spite of plays='true'.
        if (isStopped) system.stop();
        for (int showing = 0; showing < 2; ++showing) {
            system.object().setActive(false);
            pass(1, 2);
            system.object().setActive(true);
            pass(1, 2);
            EXPECT_EQ(system.isPlaying(), !isStopped);
        }
    }
}

TEST_F(Sprites, AMirroredSystemFliesTheOtherWayWithReadablePictures) {
    build("<Particles sprite='dot' rotate='0 180 0' scale='2' burst='1' direction='0' radius='3'/>")
        .play();
    pass(0.1, 1);
    auto corners = painted();
    ASSERT_EQ(corners.size(), 4u);
    for (const Vertex& corner : corners) {
        // The radius of 3 at scale 2 puts the centre at -6, and the picture is 2 wide. u is 0 on
        // the left side, so the turn moves the particle without mirroring its picture.
        EXPECT_NEAR(corner.x, corner.u == 0 ? -7 : -5, 1e-3);
        EXPECT_NEAR(corner.y, corner.v == 0 ? -1 : 1, 1e-3);
    }
}

TEST_F(Sprites, TheyKeepTimeUnderACameraThatIsOff) {
    auto& camera = engine.root().add("camera").add<Camera>();
    auto& system = build("<Particles order='1' plays='true' sprite='dot' rate='10' life='5'/>");
    system.object().get<SortGroup>()->camera = &camera;
    camera.setEnabled(false);
    pass(0.55, 11);
    EXPECT_TRUE(painted().empty());
    camera.setEnabled(true);
    // No frame runs after the camera is back on, so the six particles, born at 0 to 0.5 seconds,
    // must have come while it was off.
    EXPECT_EQ(painted(&camera).size(), 4u * 6);
}

TEST_F(Sprites, ATriggerChangesTheClipAndKeepsTheStep) {
    auto& animator = build<Animator>("<AnimatedSprite pixelsPerUnit='10' origin='0.5 0'/>");
    animator.look = 3;
    animator.setController(AnimatorController::parse(
        "<Controller><Clip trigger='Stand' cells='1 1'/><Clip trigger='Walk' cells='4 2' fps='4'/>"
        "</Controller>",
        [&](auto&) { return picture; }));
    animator.trigger("Walk");
    pass(1.6, 16);
    // Neither the trigger of the clip that is running nor an unknown one may disturb the step.
    animator.trigger("Walk");
    animator.trigger("Fly");
    // The third frame of the lower row, standing on the object's place.
    auto corners = painted();
    ASSERT_EQ(corners.size(), 4u);
    // 1.6 seconds at 4 frames a second reach step 6, which is column 2 of 4, so u runs from 0.5 to
    // 0.75. A cell is 25 by 50 pixels, or 2.5 by 5 units, centred sideways and with its foot at 0.
    EXPECT_THAT(corners[0], testing::FieldsAre(-1.25f, 0, 0.5f, 0, ~0u));
    EXPECT_THAT(corners[2], testing::FieldsAre(1.25f, 5, 0.75f, 0.5f, ~0u));
}

TEST_F(Sprites, FaultyDescriptionsAreRefused) {
    for (const char* attribute : {"cells='0 1'", "cells='99999'", "fade='1 0, 0 1'", "grow=''",
                                  "grow='0'", "colors=''", "colors='nil'"}) {
        // The error has to come from load() already, before an object is made.
        EXPECT_THROW(layouts.load(std::string("<Particles ") + attribute + "/>"), LayoutError)
            << attribute;
    }
    for (std::string clip : {"cells='0 0'", "cells='99999'", "cells='1' fps='nan'"}) {
        auto any = [&](auto&) { return picture; };
        EXPECT_THROW(AnimatorController::parse("<C><Clip " + clip + "/></C>", any),
                     std::runtime_error)
            << clip;
    }
}

TEST_F(Sprites, NoNumbersMakeAnEffectTakeAllTimeOrMemory) {
    // Each set would run away if taken literally: a delay of -999999 at a rate of 99 asks for some
    // 99 million particles at once, and a looping pass of no length never moves on.
    for (std::string numbers :
         {"rate='999999' life='999999'", "burst='999999' duration='0'",
          "rate='99' delay='-999999' duration='0'", "rate='9' life='-9000'"}) {
        auto& system = build("<Particles loops='true' " + numbers + "/>");
        system.play();
        pass(2, 8);
        EXPECT_LE(system.count(), 2000u) << numbers;
        system.object().destroy();
    }
}
