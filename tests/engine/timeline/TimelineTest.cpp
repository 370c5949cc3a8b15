/*
 * Plays timelines built from short layout texts and checks what their tracks do to objects as time
 * passes. A test hands its tracks to build(), starts the timeline with play() and moves it on with
 * engine.frame(), whose argument is the step in seconds. Control clips are followed through
 * probes, which note their starts and stops in one shared list, so the order across objects can be
 * compared. Move, fade and switch tracks are read from the state of the image "c".
 */
#include "engine/timeline/Timeline.h"

#include <gmock/gmock.h>

#include "engine/core/Log.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/timeline/TimelineWidgets.h"
#include "engine/ui/Image.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Notes its hooks.
struct Probe : TimeControl {
    // The hooks write through this without a check, so build() has to set it before a clip can
    // start.
    std::vector<std::string>* calls = nullptr;
    std::function<void()> atStart;
    // Stays at -1 until a clip first passes its time on.
    double time = -1;

    void onClipStart() override {
        calls->push_back("start " + object().name);
        if (atStart) atStart();
    }
    void onClipTime(double sinceStart) override { time = sinceStart; }
    void onClipStop() override { calls->push_back("stop " + object().name); }
};

struct Timelines : testing::Test {
    Timelines() {
        // The loader must know the timeline's tags and both widgets before build() loads a layout
        // that uses them.
        registerTimeline(layouts);
        layouts.registerWidget<Probe>("Probe");
        layouts.registerWidget<Image>("Image");
    }
    // Puts a new tree under the engine's root and makes it the current one, which probe() and the
    // tests search. An earlier tree is not removed here, so a test that builds repeatedly destroys
    // the old one itself. If the tracks are faulty it throws, and root keeps its former value.
    Timeline& build(const std::string& tracks) {
        root =
            &layouts
                 .load("<Image><Template id='Spark'><Image id='spark'/></Template><Timeline>" +
                       tracks + "</Timeline><Probe id='a'/><Probe id='b'/><Image id='c'/></Image>")
                 ->instantiate(engine.root());
        for (Probe* probe : root->findAll<Probe>()) probe->calls = &calls;
        return *root->find<Timeline>();
    }
    Probe& probe(const char* id) { return *root->findByName(id)->get<Probe>(); }

    // Declared before the engine and so destroyed after it: the probes' pointers stay valid as
    // long as the objects live.
    std::vector<std::string> calls;
    Engine engine;
    // The first function returns its argument, so load() can be given the layout text itself where
    // a name would otherwise stand.
    LayoutLoader layouts{{[](const std::string& xml) { return xml; }, {}, {}}};
    Object* root = nullptr;
};

// B is listed first but starts later: a runs from 1 to 3, while b starts and stops at 2. Both
// clips have the same id, so findClip() needs the track's name too.
constexpr const char* kClips = R"(
    <ControlTrack id="B"><ControlClip id="Clip" at="2" length="0" source="b"/></ControlTrack>
    <ControlTrack id="A"><ControlClip id="Clip" at="1" length="2" source="a" spawns="Spark"/></ControlTrack>)";

TEST_F(Timelines, AClipRunsItsControlsAndKeepsItsTemplateForItsTime) {
    Timeline& timeline = build(kClips);
    timeline.play();
    engine.frame(0.5);
    EXPECT_FALSE(root->findByName("spark"));
    // The time is now 1.5, which is 0.5 into the clip that began at 1. The next frame leads to
    // 3.5, past its end at 3.
    engine.frame(1);
    EXPECT_EQ(probe("a").time, 0.5);
    EXPECT_TRUE(probe("a").object().findByName("spark"));
    engine.frame(2);
    EXPECT_FALSE(root->findByName("spark"));
    EXPECT_FALSE(timeline.isPlaying());
    EXPECT_EQ(timeline.findClip("A", "Clip")->at, 1);
    EXPECT_FALSE(timeline.findClip("A", "Other"));
    EXPECT_FALSE(timeline.findClip("C", "Clip"));
}

TEST_F(Timelines, AClipWhoseTemplateIsFaultyRunsItsControls) {
    // The template's track aims at an object that doesn't exist. This shows when the clip starts,
    // not when the layout is built, and must not keep the clip's source from its start and stop.
    Timeline& timeline = build(R"(
        <Template id="Faulty"><Timeline><SwitchTrack target="nothing" at="0"/></Timeline></Template>
        <ControlTrack><ControlClip at="0" length="1" source="a" spawns="Faulty"/></ControlTrack>)");
    LogListener quiet([](LogLevel, const std::string&) {});
    timeline.play();
    engine.frame(2);
    EXPECT_THAT(calls, ElementsAre("start a", "stop a"));
}

TEST_F(Timelines, OneLongFramePassesEveryClipOnceAndInTurn) {
    Timeline& timeline = build(kClips);
    for (int pass = 0; pass < 2; ++pass) {
        calls.clear();
        timeline.play();
        engine.frame(60);
        // A second long frame finds the timeline at its end and must add no calls. The second pass
        // shows that play() starts it over.
        engine.frame(60);
        EXPECT_THAT(calls, ElementsAre("start a", "start b", "stop b", "stop a"));
    }
}

TEST_F(Timelines, AHookMayEndItInAnyWay) {
    const std::function<void(Timeline&)> ways[] = {
        [](Timeline& timeline) { timeline.stop(); }, [](Timeline& timeline) { timeline.play(); },
        [](Timeline& timeline) { timeline.object().setActive(false); },
        [](Timeline& timeline) { timeline.object().destroy(); }};
    for (const auto& end : ways) {
        calls.clear();
        Timeline& timeline = build(kClips);
        probe("a").atStart = [&] { end(timeline); };
        timeline.play();
        engine.frame(60);
        // b would start at 2, within the same long frame, but the hook ended that run at 1. With
        // play() as the way, the rest of the frame must not be spent on the new run either, or
        // "start a" would come again.
        EXPECT_THAT(calls, ElementsAre("start a", "stop a"));
        EXPECT_FALSE(root->findByName("spark"));
        root->destroy();
    }
}

TEST_F(Timelines, GoOnWithoutTracksThatAreGone) {
    Timeline& timeline =
        build(std::string(kClips) + R"(<MoveTrack id="M" target="c" keys="0: 0, 3: 90"/>)");
    timeline.play();
    // They go after play(), when the timeline has already taken up its tracks. M would have moved
    // c by 30 a second.
    for (const char* track : {"A", "M"}) root->findByName(track)->destroy();
    for (int frame = 0; frame < 3; ++frame) engine.frame(1);
    EXPECT_THAT(calls, ElementsAre("start b", "stop b"));
    EXPECT_EQ(root->findByName("c")->layout.position.x, 0);
}

TEST_F(Timelines, TracksMoveFadeAndSwitch) {
    build(R"(<MoveTrack target="c" keys="1: 0 10, 3: 100 10 InQuad"/>
             <FadeTrack target="c" keys="0: 0, 4: 1"/>
             <SwitchTrack target="c" at="1" length="2"/>)")
        .play();
    const Object& shown = *root->findByName("c");
    // play() applies time 0 at once: before its first key a track holds that key's value, and the
    // switch is off until 1.
    EXPECT_EQ(shown.layout.position, (Vec2{0, 10}));
    EXPECT_FALSE(shown.isActive());
    engine.frame(2);
    // Time 2 is halfway between the keys at 1 and 3, and InQuad squares that: 0.5 * 0.5 = 0.25, so
    // x is 25. The fade has no easing and gives 2 / 4 = 0.5.
    EXPECT_EQ(shown.layout.position, (Vec2{25, 10}));
    EXPECT_EQ(shown.get<Image>()->alpha(), 0.5f);
    EXPECT_TRUE(shown.isActive());
    engine.frame(60);
    // Past the last key its value stays, whereas the switched object goes off again at 1 + 2 = 3.
    EXPECT_EQ(shown.layout.position, (Vec2{100, 10}));
    EXPECT_FALSE(shown.isActive());

    // In turn: an unknown target, a key without a value, keys that go back in time, and an unknown
    // easing.
    for (const char* wrong : {"<FadeTrack target='nobody'/>", "<FadeTrack target='c' keys='1'/>",
                              "<FadeTrack target='c' keys='2: 0, 1: 1'/>",
                              "<FadeTrack target='c' keys='1: 0 Slowly'/>"}) {
        EXPECT_THROW(build(wrong), LayoutError) << wrong;
    }
}

}  // namespace
