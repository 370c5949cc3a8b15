/*
 * Plays small animations frame by frame and checks where their layers stand, how visible they are
 * and when the callbacks come. AESettings::parse turns XML into settings, AEPlayer finds an object
 * for each layer and moves it, and play() lets the engine's time pass in steps of a thirtieth of a
 * second. SetTime puts a player at a moment directly, so positions can be checked without any
 * frames. The small animations of widgets, which need no settings, are tested with the same clock.
 */
#include <gmock/gmock.h>

#include <set>
#include <stdexcept>

#include "engine/anim/Tweens.h"
#include "engine/core/Log.h"
#include "shell/animation/AEPlayer.h"
#include "shell/animation/WidgetAnimations.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Keys, starts and events all count from the beginning of the animation, so star's key at 0 lies
// before its start at 0.5. An ease belongs to the way that leads to its key. Two of the events are
// faulty on purpose: one lacks its parameters, the other names a layer that doesn't exist.
constexpr const char* kStar = R"(
    <Animation time="2" size="200 100">
        <Layer name="star" start="0.5" scale="50">
            <Key at="0" position="100 20"/>
            <Key at="1" position="160 20" alpha="100" ease="InQuad"/>
            <Key at="2" position="160 80" alpha="0"/>
        </Layer>
        <Layer name="inner" start="1"/>
        <Event at="1.5" layer="star" name="wiggle" parameters="10 3"/>
        <Event at="1.5" layer="star" name="wiggle"/>
        <Event at="0" layer="lost" name="wiggle" parameters="1 1"/>
    </Animation>)";

struct Animations : testing::Test {
    Engine engine;
    Tweens& tweens = engine.add<Tweens>();
    std::vector<std::string> complaints;
    LogListener listener{[this](auto, const std::string& line) { complaints.push_back(line); }};

    AEPlayer& player(const AESettings& settings, Object* object = nullptr) {
        if (!object) object = &engine.root().add("player");
        // The player looks for its layers by name among the objects below it and complains of a
        // missing one, so they have to be there before AESetting.
        for (const auto& layer : settings.layerdetail) object->add(layer.layername);
        auto& player = object->add<AEPlayer>();
        player.AESetting(std::make_shared<const AESettings>(settings));
        return player;
    }
    void play(double seconds) {
        // The small allowance keeps rounding from adding a frame: 0.2 seconds are 6 frames, not 7.
        for (double passed = 0; passed < seconds - 1e-6; passed += 1 / 30.0) engine.frame(1 / 30.0);
    }
};

}  // namespace

TEST_F(Animations, MoveTheirLayers) {
    AEPlayer& star = player(AESettings::parse(kStar));
    EXPECT_EQ(star.object().size(), (Vec2{200, 100}));
    Object& layer = star.GetLayer("star")->object();
    // With InQuad, half the time to the key at 1 gives a quarter of the way: 100 + 60 * 0.25 =
    // 115. From 1 to 2 the way is even, so 1.51 gives 20 + 60 * 0.51 = 50.6 and an alpha of 0.49.
    // After the last key the layer stays where it is.
    struct {
        float time;
        Vec2 place;  // from the player's upper left corner, y going up
        float alpha;
    } cases[] = {
        {0, {100, -20}, 0},    // not seen yet
        {0.5, {115, -20}, 1},  // eased
        {1, {160, -20}, 1},
        {1.5, {160, -50}, 0.5f},
        {1.51f, {160, -50.6f}, 0.49f},  // between two frames
        {5, {160, -80}, 0},
    };
    for (const auto& c : cases) {
        star.SetTime(c.time);
        EXPECT_NEAR(layer.layout.position.x, c.place.x, 0.01) << c.time;
        EXPECT_NEAR(layer.layout.position.y, c.place.y, 0.01) << c.time;
        EXPECT_NEAR(layer.get<CanvasGroup>()->alpha, c.alpha, 0.001) << c.time;
    }
    EXPECT_EQ(layer.scale, Vec3(0.5f, 0.5f, 1));
}

// A parameter as large as an int can be must not throw the layer out of all bounds.
TEST_F(Animations, WiggleWithinMeasure) {
    AEPlayer& star = player(AESettings::parse(R"(<Animation time="1"><Layer name="star"/>
        <Event at="0" layer="star" name="wiggle" parameters="1 2147483647"/></Animation>)"));
    star.Play();
    play(0.2);
    EXPECT_LT(length(star.GetLayer("star")->object().layout.position), 20'000);
}

TEST_F(Animations, CutInsteadOfFlyingFar) {
    AELayerDetail layer;
    layer.layername = "a";
    // Between two neighbouring frames x jumps by 1100 and y by 999. The larger step is cut, so x
    // waits at 100 until the next frame, while y is still drawn halfway, at 100 + 499.5. Each axis
    // is judged by itself.
    layer.position.frames = {{100, 100}, {1200, 1099}};
    AEPlayer& cut = player({1, {}, {layer}, {}});
    cut.SetTime(0.5f / AE_FPS);
    EXPECT_EQ(cut.GetLayer("a")->object().layout.position.x, 100);
    EXPECT_NEAR(cut.GetLayer("a")->object().layout.position.y, -599.5, 0.1);
    cut.SetTime(1 / AE_FPS);
    EXPECT_EQ(cut.GetLayer("a")->object().layout.position.x, 1200);
}

TEST_F(Animations, RunToTheirEnd) {
    AESettings settings = AESettings::parse(kStar);
    AEPlayer& star = player(settings);
    int ends = 0, pauses = 0;
    star.SetDelayTime(0.5);
    star.SetPause(1);
    star.Play([&] { ++ends; }, [&] { ++pauses; });
    // Half a second of this is the delay, so the animation stands at 0.9, before the pause at 1.
    // The next 0.2 seconds carry it over that, which calls the pause callback and not the one for
    // the end.
    play(1.4);
    EXPECT_TRUE(star.CheckPlay());
    play(0.2);
    EXPECT_FALSE(star.CheckPlay());
    EXPECT_THAT((std::vector{ends, pauses}), ElementsAre(0, 1));

    star.SetPause(0);
    star.SetRunSpeed(2);
    star.Play([&] { ++ends; });
    std::set<float> places;
    // Twelve frames at double speed are 0.8 seconds of animation. Play goes on from the pause at
    // 1, without the delay, and so passes the event at 1.5; from the beginning x would be near 100
    // and not near 160.
    for (int frame = 0; frame < 12; ++frame) {
        play(1 / 30.0);
        places.insert(star.GetLayer("star")->object().layout.position.x);
    }
    EXPECT_GT(places.size(), 1u) << "it trembles";
    EXPECT_THAT(places, testing::Each(testing::AllOf(testing::Ge(157), testing::Le(162))));
    EXPECT_THAT(complaints, testing::SizeIs(1)) << "an event without its parameters";
    play(0.3);
    EXPECT_EQ(ends, 1);
    // Stop calls the end callback too, even when the run is already over, and puts the time back
    // to 0.
    star.Stop();
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(star.GetRunnningTime(), 0);

    star.SetDelayTime(0);
    star.SetRunSpeed(1);
    star.SetLoop(0.5, 1);
    star.Play([&] { ++ends; });
    play(10);
    EXPECT_TRUE(star.CheckPlay());
    EXPECT_LT(star.GetRunnningTime(), 1);
    star.SetLoop(0, 0);
    star.isLoop = true;
    play(5);
    EXPECT_TRUE(star.CheckPlay());
    // Ten seconds between 0.5 and 1 have called no end. With isLoop each full round of two seconds
    // calls it, and five seconds hold two such ends: 2 + 2 = 4.
    EXPECT_EQ(ends, 4);
}

TEST_F(Animations, PlayOthersInside) {
    AEPlayer& outer = player(AESettings::parse(kStar));
    AEPlayer& inner =
        player(AESettings::parse(R"(<Animation time="1"><Layer name="b"/></Animation>)"),
               &outer.GetLayer("inner")->object());
    outer.Initialize();
    outer.SetTime(0);
    // Nobody plays the inner one: the outer player drives it, from the moment its layer starts at
    // 1.
    outer.Play();
    play(0.9);
    EXPECT_EQ(inner.GetLayer("b")->object().get<CanvasGroup>()->alpha, 0)
        << "it waits for its layer";
    play(0.2);
    EXPECT_EQ(inner.GetLayer("b")->object().get<CanvasGroup>()->alpha, 1);
    outer.SetCanvasGroup(0);
    EXPECT_FALSE(outer.CheckPlay());
}

TEST_F(Animations, AreOverAtOnceWhenBroken) {
    for (const char* faulty :
         {"", "<Animation/>", "<Animation time='-1'/>", "<Animation time='1'><Layer",
          "<Animation time='1'><Layer><Key at='2' alpha='3'/></Layer></Animation>",
          "<Animation time='1'><Layer><Key at='0' alpha='x'/></Layer></Animation>"}) {
        EXPECT_THROW(AESettings::parse(faulty), std::runtime_error) << faulty;
    }
    AEPlayer& broken = player({});
    // With no length to play, a loop could turn without end. The callback has to come exactly
    // once, in a later frame and not from within Play.
    broken.isLoop = true;
    int ends = 0;
    broken.Play([&] { ++ends; });
    EXPECT_EQ(ends, 0);
    play(1);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(broken.CheckPlay());
}

TEST_F(Animations, OfWidgets) {
    Object& object = engine.root().add("widget");
    auto& image = object.add<Image>();
    auto& blink = object.add<ImageBlinkCtrl>();
    blink.BlinkPlay();
    EXPECT_EQ(image.alpha(), 0);
    play(0.4);
    // Half visible at 0.4 seconds and again at 1.2.
    EXPECT_NEAR(image.alpha(), 0.5, 0.05);
    play(0.8);
    EXPECT_NEAR(image.alpha(), 0.5, 0.05);
    blink.BlinkStop();
    EXPECT_FALSE(image.isEnabled());

    object.layout.position = {300, 40};
    auto& arrow = object.add<ArrowAnimation>();
    arrow.Play(-1);
    std::vector<float> places;
    // The arrow stands still through the first 1.9 seconds, has moved to the left by 2.2, and is
    // away from its place again at 5. Stop has to bring it back to exactly where it was.
    for (double wait : {1.9, 0.3, 0.2, 0.2, 0.2, 2.2}) {
        play(wait);
        places.push_back(object.layout.position.x);
    }
    EXPECT_THAT(places, ElementsAre(300, testing::Lt(299), testing::Gt(281), testing::Lt(299),
                                    testing::Gt(281), testing::Lt(299)));
    arrow.Stop();
    EXPECT_EQ(object.layout.position, (Vec2{300, 40}));

    auto& quest = object.add<FooterQuestRotation>();
    quest.setRotation(true);
    play(0.5);
    // Half a second turns it by 150 degrees, and stopping sets it upright at once.
    EXPECT_NEAR(object.rotation.z, -150, 1);
    quest.setRotation(false);
    EXPECT_EQ(object.rotation.z, 0);
}

TEST_F(Animations, ReachALastKeyBetweenTwoFrames) {
    // At thirty frames a second the key at 0.25 falls on frame 7.5, so no frame meets it. Alpha
    // must still arrive at exactly 0, even when the whole way from 1 takes a hundredth of a
    // second.
    for (const char* before : {"0", "0.24"}) {
        AEPlayer& fading = player(AESettings::parse(
            text("<Animation time='0.25'><Layer name='a'><Key at='", before,
                 "' alpha='100'/><Key at='0.25' alpha='0'/></Layer></Animation>")));
        float& alpha = fading.GetLayer("a")->object().get<CanvasGroup>()->alpha;
        fading.OnLoopPlay();
        EXPECT_EQ(alpha, 1);
        play(1);
        EXPECT_EQ(alpha, 0) << before;
    }
}

TEST_F(Animations, KeepTheAnchorsWhenAskedTo) {
    auto sized =
        AESettings::parse("<Animation time='1'><Layer name='a' size='30 20'/></Animation>");
    AEPlayer &kept = player(sized), &moved = player(sized);
    // The usual set-up moves the anchors of a layer to the upper left corner, (0, 1). This one
    // leaves them in the middle, and both still apply the size.
    kept.InitializeNoAnchorChange();
    for (AEPlayer* each : {&kept, &moved}) {
        each->SetTime(0);
        Object& layer = each->GetLayer("a")->object();
        EXPECT_EQ(layer.layout.anchorMin, each == &kept ? Vec2(0.5f, 0.5f) : Vec2(0, 1));
        EXPECT_EQ(layer.size(), (Vec2{30, 20}));
    }
}

TEST_F(Animations, MayChangeWhileTheyPlay) {
    AEPlayer& star = player(AESettings::parse(kStar));
    auto alphaOf = [&](const char* name) {
        return star.object().findByName(name)->get<CanvasGroup>()->alpha;
    };
    star.LoopPlay();
    play(1.2);
    EXPECT_EQ(alphaOf("inner"), 1);
    // The change comes at 1.2 seconds, before the event without parameters at 1.5, so the lacking
    // layer stays the only complaint.
    star.AESetting(std::make_shared<const AESettings>(AESettings::parse(
        "<Animation time='2'><Layer name='lacking'/><Layer name='star'/></Animation>")));
    play(5);
    EXPECT_TRUE(star.CheckPlay());
    EXPECT_EQ(alphaOf("star"), 1);
    EXPECT_EQ(alphaOf("inner"), 0) << "it is no layer any more";
    EXPECT_THAT(complaints, ElementsAre("player has no layer lacking"));

    // It has a CanvasGroup but was in no settings. Empty settings hide it along with the rest, and
    // real ones have to show it again.
    star.object().add("more").add<CanvasGroup>();
    star.AESetting(std::make_shared<const AESettings>());  // what a missing file gives
    play(0.1);
    EXPECT_EQ(alphaOf("star"), 0);
    EXPECT_EQ(alphaOf("more"), 0);
    star.AESetting(std::make_shared<const AESettings>(AESettings::parse(kStar)));
    EXPECT_EQ(alphaOf("more"), 1) << "it is no layer, and shows again";
}

TEST_F(Animations, MoveThePartsTheyAreGiven) {
    AEPlayer& star = player(AESettings::parse(kStar));
    auto part = [&](const char* name) { return &star.object().add(name).add<AEParts>(); };
    AEParts *first = part("first"), *second = part("second"), *another = part("first");
    // Parts are given to layers by their order and not by name, and kStar has two layers. With one
    // part for two layers none is set.
    star.PartsSetting({first});
    star.Initialize();
    EXPECT_FALSE(star.GetLayer("star")) << "there is one too few";

    star.PartsSetting({first, second});
    // The new part takes the place of the one with the same name, so another moves as star from
    // now on and first stays where it was.
    star.UpdatePartsSetting(*another);
    star.Initialize();
    star.SetTime(1);
    EXPECT_EQ(another->object().layout.position, (Vec2{160, -20}));
    EXPECT_EQ(first->object().layout.position, Vec2{});
    EXPECT_GT(another->object().siblingIndex(), second->object().siblingIndex());
}
