/*
 * Runs tweens and sequences in a small engine whose frames the tests advance by hand. A tween is
 * built first and starts when it is played into a bag, which gives back a handle to pause,
 * restart, complete or kill it. Most tests move one number of a lamp in a straight line, so the
 * expected values follow from the elapsed time. Callbacks write words to a shared log, which shows
 * what was told, how often and in which order. Later tests cover errors, destroyed targets and
 * callbacks that interfere with their own tween.
 */
#include "engine/anim/Tween.h"

#include <gmock/gmock.h>

#include "engine/anim/Tweens.h"
#include "engine/core/Log.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Offers both ways in for a tween: a public member, and a number behind a getter and a setter.
struct Lamp : Component {
    float glow = 0;
    int number() const { return mNumber; }
    void setNumber(int number) { mNumber = number; }

private:
    int mNumber = 10;
};

// Linear, so that a value can be worked out from the time alone.
Tween glow(Lamp& lamp, float to, double time) {
    return tween(lamp, to, time, &Lamp::glow).ease(Ease::Linear);
}

struct TweenTest : testing::Test {
    // Stands first because the references below point into it, and so that the bag is destroyed
    // before it.
    Engine engine;
    Tweens& tweens = engine.add<Tweens>();
    Object& object = engine.root().add("lamp");
    Lamp& lamp = object.add<Lamp>();
    Bag bag;
    std::vector<std::string> log;

    std::function<void()> note(std::string word) {
        return [this, word] { log.push_back(word); };
    }
    // The glow after each of some frames.
    std::vector<float> glowAfter(std::initializer_list<double> frames) {
        std::vector<float> glows;
        for (double dt : frames) {
            engine.frame(dt);
            glows.push_back(lamp.glow);
        }
        return glows;
    }
};

}  // namespace

TEST_F(TweenTest, MovesMembersReferencesAndSetters) {
    object.layout.position = {3, 4};
    play(bag, tween(lamp, 30, 1, &Lamp::number, &Lamp::setNumber).ease(Ease::Linear));
    play(bag, tween(object, {0.1f, 7, 0}, 1, &Object::scale));
    play(bag, tweenBy(object, 20, 1, [](Object& o) -> float& { return o.layout.position.y; }));
    int count = 0;
    // Halfway, InCubic has covered an eighth: 100 - 12.5 is 87.5, which a whole number shows as
    // 87.
    play(bag, tween<int>(100, 0, 1, [&](int n) { count = n; }).ease(Ease::InCubic));

    engine.frame(0.5);
    EXPECT_EQ(lamp.number(), 20);
    EXPECT_FLOAT_EQ(object.scale.y, 1 + 6 * 0.75f);  // out-quad, when nothing else is said
    EXPECT_EQ(object.layout.position, (Vec2{3, 4 + 20 * 0.75f}));
    EXPECT_EQ(count, 87);
    // Runs past the end at 1.1 seconds. The values must then equal their targets exactly, with no
    // overshoot or rounding left.
    engine.frame(0.6);
    EXPECT_EQ(lamp.number(), 30);
    EXPECT_EQ(object.scale, (Vec3{0.1f, 7, 0}));
    EXPECT_EQ(object.layout.position, (Vec2{3, 24}));
    EXPECT_EQ(count, 0);
}

TEST_F(TweenTest, TakesItsStartValueAfterTheDelay) {
    // The start value is read after onStart has run, so neither the 0 at play nor the 5 counts. At
    // 1.5 seconds the glow is halfway from 8 to 10.
    RunningTween run = play(bag, glow(lamp, 10, 1).delay(1).onStart([&] { lamp.glow = 8; }));
    lamp.glow = 5;
    EXPECT_THAT(glowAfter({0.9}), ElementsAre(5));
    EXPECT_TRUE(run.isPlaying());
    EXPECT_THAT(glowAfter({0.6, 0.5}), ElementsAre(9, 10));
    EXPECT_TRUE(run.isOver());

    // With from, the start is fixed and shown at once, even during the delay. The 7 is therefore
    // ignored, and halfway from 2 to 4 is 3.
    play(bag, tween(lamp, 4, 1, &Lamp::glow).from(2).ease(Ease::Linear).delay(1));
    EXPECT_EQ(lamp.glow, 2);
    lamp.glow = 7;
    EXPECT_THAT(glowAfter({1.5}), ElementsAre(3));
}

TEST_F(TweenTest, ShowsItsStartInTheFrameThatPlaysIt) {
    nextFrame(bag, [&] { play(bag, glow(lamp, 10, 1).onStart([&] { lamp.glow = 2; })); });
    // The first frame lasts half a second, but the tween is played within it and shows its start
    // of 2. The next frame takes it halfway to 10.
    EXPECT_THAT(glowAfter({0.5, 0.5}), ElementsAre(2, 6));
}

TEST_F(TweenTest, Loops) {
    RunningTween run = play(bag, glow(lamp, 1, 1).loops(4).onComplete(note("restarts")));
    // Time left over goes into the next pass: 2.25 seconds is a quarter into the third. After the
    // fourth the glow rests at 1.
    EXPECT_THAT(glowAfter({0.25, 2, 1.5, 0.5}), ElementsAre(0.25, 0.25, 0.75, 1));
    lamp.glow = 0;
    run = play(bag, glow(lamp, 1, 1).loops(4, Loop::Yoyo).onComplete(note("yoyos")));
    // Odd passes rise and even ones fall: at 1.25 and 3.25 seconds the glow is falling and stands
    // at 0.75. An even number of passes ends at 0.
    EXPECT_THAT(glowAfter({0.25, 1, 2, 0.5}), ElementsAre(0.25, 0.75, 0.75, 0.25));
    EXPECT_THAT(log, ElementsAre("restarts"));
    EXPECT_THAT(glowAfter({5}), ElementsAre(0));
    EXPECT_THAT(log, ElementsAre("restarts", "yoyos"));

    run = play(bag, glow(lamp, 1, 1).loops(kEndless, Loop::Yoyo).onComplete(note("completed")));
    EXPECT_THAT(glowAfter({1000.25, 1}), ElementsAre(0.25, 0.75));
    // An endless tween can be completed too; the yoyo then rests where it began.
    run.complete();
    EXPECT_EQ(lamp.glow, 0);
    EXPECT_EQ(log.back(), "completed");
}

TEST_F(TweenTest, SequenceKeepsItsOrderHoweverLongAFrameIs) {
    const auto build = [&] {
        // One pass lasts 5 seconds. The glow reaches 1 after the first and jumps to 5, the number
        // moves alongside the wait from 1 to 2, and the last part waits until 3 and ends at 5. The
        // inserted call comes at 0.5 without lengthening the pass, and the delay of 1 comes once,
        // before both passes.
        return Sequence()
            .call(note("first"))
            .append(glow(lamp, 1, 1).onComplete(note("at 1")))
            .append(glow(lamp, 5, 0))
            .call(note("jumped"))
            .wait(1)
            .join(tween(lamp, 11, 1, &Lamp::number, &Lamp::setNumber).onStart(note("joined")))
            .append(glow(lamp, 6, 2).delay(1))
            .insert(0.5, Sequence().call(note("inserted")))
            .loops(2)
            .delay(1)
            .onStart(note("start"))
            .onComplete(note("end"));
    };
    play(bag, build());
    // Without the delay these are 0.5, 1.5, 4, 5 and 5.5 seconds. At 4 the last part is halfway
    // from 5 to 6; at 5 the second pass begins from 0.
    EXPECT_THAT(glowAfter({1.5, 1, 2.5, 1, 0.5}), ElementsAre(0.5, 5, 5.5, 0, 0.5));
    EXPECT_EQ(lamp.number(), 10);  // a new pass puts everything back, also what moves later
    EXPECT_THAT(glowAfter({10}), ElementsAre(6));
    const std::vector<std::string> steps = log;
    // On the second pass the calls and completions are told again, but the joined tween's onStart
    // is not.
    EXPECT_THAT(steps, ElementsAre("start", "first", "inserted", "at 1", "jumped", "joined",
                                   "first", "inserted", "at 1", "jumped", "end"));
    log.clear();
    lamp.glow = 0;
    lamp.setNumber(10);
    // A single frame of 100 seconds must tell the same steps in the same order as many short ones.
    play(bag, build());
    EXPECT_THAT(glowAfter({100}), ElementsAre(6));
    EXPECT_EQ(log, steps);
}

TEST_F(TweenTest, SequenceFinishesEveryPartInSpiteOfRounding) {
    Sequence steps;
    for (int i = 1; i <= 30; ++i) {
        // Neither 0.1 nor 1/30 is exact in binary, so the sums drift. Each part must still show
        // its exact end value when it completes, before the next one moves on.
        steps.append(
            glow(lamp, i, 0.1).onComplete([this, i] { log.push_back(text(i == lamp.glow)); }));
    }
    play(bag, std::move(steps));
    for (int i = 0; i < 100; ++i) engine.frame(1 / 30.0);
    EXPECT_EQ(log, std::vector<std::string>(30, "1"));
}

TEST_F(TweenTest, SequenceGoesBackTheWayItCame) {
    play(bag, Sequence()
                  .append(glow(lamp, 1, 1))
                  .call(note("middle"))
                  .append(Sequence().append(glow(lamp, 2, 0.5)).append(glow(lamp, 1, 0.5)).loops(2))
                  .loops(kEndless, Loop::Yoyo));
    // A pass lasts 3 seconds: one to rise to 1, then twice up to 2 and back. At 3.0 it has reached
    // its end.
    EXPECT_THAT(glowAfter({0.5, 0.75, 1, 0.75}), ElementsAre(0.5, 1.5, 1.5, 1));
    // On the way back 3.25 seconds stands for 2.75, and 5.5 for 0.5. The call in the middle is
    // passed again but not told.
    EXPECT_THAT(glowAfter({0.25, 0.5, 0.5, 1.25}), ElementsAre(1.5, 1.5, 1.5, 0.5));
    EXPECT_THAT(log, ElementsAre("middle"));
    // At 6.75 the third pass is rising, and at 13.25 the fifth. Each forward pass tells the call
    // once, which makes three.
    EXPECT_THAT(glowAfter({1.25, 6.5}), ElementsAre(0.75, 1.5));
    EXPECT_THAT(log, ElementsAre("middle", "middle", "middle"));
}

TEST_F(TweenTest, SequenceHasAnEaseOfItsOwn) {
    play(bag, Sequence().append(glow(lamp, 1, 1)).append(glow(lamp, 2, 1)).ease(Ease::InQuad));
    // The ease bends the time of the whole sequence: halfway, InQuad gives a quarter of its 2
    // seconds, so the first part stands at 0.5.
    EXPECT_THAT(glowAfter({1, 1}), ElementsAre(0.5, 2));
    lamp.glow = 0;
    // OutBack runs past the end and returns. The sequence stays at its end meanwhile, and the call
    // there is not repeated.
    play(bag, Sequence().append(glow(lamp, 1, 1)).call(note("once")).ease(Ease::OutBack));
    EXPECT_THAT(glowAfter({0.5, 0.2, 0.3}), ElementsAre(1, 1, 1));
    EXPECT_THAT(log, ElementsAre("once"));
}

TEST_F(TweenTest, IsPausedRestartedCompletedAndKilled) {
    RunningTween run = play(bag, Sequence()
                                     .append(glow(lamp, 1, 1))
                                     .append(glow(lamp, 3, 1))
                                     .delay(1)
                                     .onComplete(note("complete")));
    // Time spent paused doesn't count, not even towards the delay. After resuming, 2.5 seconds are
    // the delay and 1.5 of the sequence, so the glow is halfway from 1 to 3.
    run.pause();
    EXPECT_THAT(glowAfter({2}), ElementsAre(0));
    EXPECT_FALSE(run.isPlaying() || run.isOver());
    run.resume();
    EXPECT_THAT(glowAfter({2.5}), ElementsAre(2));
    // A restart begins with the delay again and puts the glow back to its first value.
    run.restart();
    EXPECT_THAT(glowAfter({0.5, 1}), ElementsAre(0, 0.5));
    run.complete();
    EXPECT_EQ(lamp.glow, 3);
    EXPECT_TRUE(run.isOver());

    run = play(bag, glow(lamp, 0, 1).onComplete(note("killed")));
    engine.frame(0.5);
    // Killing leaves the glow where it is, halfway from 3 to 0, and doesn't tell onComplete.
    run.kill();
    EXPECT_THAT(glowAfter({1}), ElementsAre(1.5));
    EXPECT_THAT(log, ElementsAre("complete"));
    // Neither a tween that is over nor an empty handle minds being called.
    for (auto call : {&RunningTween::pause, &RunningTween::resume, &RunningTween::restart,
                      &RunningTween::complete, &RunningTween::kill}) {
        (run.*call)();
        (RunningTween().*call)();
    }
    EXPECT_THAT(glowAfter({1}), ElementsAre(1.5));
    EXPECT_FALSE(run.isPlaying());
}

TEST_F(TweenTest, CallbacksMayDoAnythingToTheirOwnTween) {
    RunningTween run;
    // The callbacks run in later frames, when the handle has been assigned. After the kill, the
    // rest of the sequence is dropped although the frame reaches beyond it.
    run = play(bag, Sequence()
                        .append(glow(lamp, 1, 1))
                        .call([&] { run.kill(); })
                        .call(note("after the kill"))
                        .onComplete(note("complete")));
    engine.frame(5);
    EXPECT_TRUE(run.isOver());
    EXPECT_THAT(log, IsEmpty());

    int rounds = 0;
    lamp.glow = 0;
    run = play(bag, glow(lamp, 1, 1).onComplete([&] {
        // Restarts twice, so the tween completes three times. The frames that complete it show 1,
        // and the restart begins from 0 in the following frame.
        if (++rounds < 3) run.restart();
    }));
    EXPECT_THAT(glowAfter({1, 0.5, 0.5, 1, 1}), ElementsAre(1, 0.5, 1, 1, 1));
    EXPECT_EQ(rounds, 3);

    // Completing calls the setter again, which completes once more; this must not go on for ever.
    run = play(bag, tween<float>(0, 1, 10, [&](float) { run.complete(); }));
    engine.frame(1);
    engine.frame(1);
    EXPECT_TRUE(run.isOver());

    // Nothing is told to a setter that has ended its own tween.
    int calls = 0;
    // The frame spans ten passes, but after the kill in the first call no other may follow.
    run = play(bag, tween<float>(0, 1, 0.1, [&](float) { ++calls, run.kill(); }).loops(kEndless));
    engine.frame(1);
    EXPECT_EQ(calls, 1);

    // One that plays the next, whose bag is cleared from within.
    play(bag, glow(lamp, 2, 0).onComplete([&] {
        // Drops the tween whose callback is still running. The next one goes into the same bag
        // afterwards and must survive; it shows its 3 in the following frame.
        bag.clear();
        play(bag, glow(lamp, 3, 0).onComplete(note("next")));
    }));
    EXPECT_THAT(glowAfter({1, 1}), ElementsAre(2, 3));
    EXPECT_THAT(log, ElementsAre("next"));
}

TEST_F(TweenTest, EndsWithItsBagOrWhatItMoves) {
    float value = 0;
    RunningTween byBag = play(bag, tween<float>(0, 1, 1, [&](float v) { value = v; }));
    Bag other;
    RunningTween byTarget =
        play(other,
             Sequence().append(glow(lamp, 1, 1)).call(note("after")).onComplete(note("complete")));
    engine.frame(0.5);
    const float reached = value;
    // One tween loses its bag, the other its target. The long frame would finish both, yet neither
    // may set a value or tell a callback.
    bag.clear();
    object.destroy();
    engine.frame(5);
    EXPECT_EQ(value, reached);
    EXPECT_TRUE(byBag.isOver() && byTarget.isOver());
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(TweenTest, AnErrorEndsOnlyItsOwnTween) {
    std::vector<std::string> errors;
    LogListener listener([&](LogLevel, const std::string& line) { errors.push_back(line); });
    RunningTween bad =
        play(bag, glow(lamp, 1, 1).onStart([] { throw std::runtime_error("no such lamp"); }));
    play(bag, glow(lamp, 4, 1));
    // The other tween moves the same lamp in the same frames and goes on undisturbed to 4.
    EXPECT_THAT(glowAfter({0.5, 0.5}), ElementsAre(2, 4));
    EXPECT_TRUE(bad.isOver());
    EXPECT_THAT(errors, ElementsAre(testing::HasSubstr("no such lamp")));
}

TEST_F(TweenTest, PauseAllFreezesTheSceneButNotWhatComesAfter) {
    float window = 0, message = 0;
    RunningTween scene = play(bag, glow(lamp, 1, 1));
    // Paused on its own account, so resumeAll must not wake it; its setter would write to the log.
    RunningTween paused = play(bag, tween<int>(0, 1, 1, [&](int) { log.push_back("paused"); }));
    paused.pause();
    play(bag, tween<float>(0, 1, 1, [&](float v) { window = v; }).unscaled().ease(Ease::Linear));
    engine.frame(0.25);
    tweens.pauseAll();
    play(bag, tween<float>(0, 1, 1, [&](float v) { message = v; }).ease(Ease::Linear));
    engine.timeScale = 0.5;
    // The unscaled tween takes the full half second and goes from 0.25 to 0.75, in spite of
    // pauseAll. The one played after pauseAll runs at half speed and reaches 0.25.
    engine.frame(0.5);
    EXPECT_EQ(lamp.glow, 0.25f);
    EXPECT_EQ(window, 0.75f);
    EXPECT_EQ(message, 0.25f);
    // A tween frozen by pauseAll still counts as playing, unlike one paused through its handle.
    EXPECT_TRUE(scene.isPlaying());
    tweens.resumeAll();
    EXPECT_THAT(glowAfter({0.5}), ElementsAre(0.5));
    EXPECT_THAT(log, IsEmpty());
}

TEST_F(TweenTest, PunchShakeAndJumpComeToRest) {
    const auto position = [](Object& o) -> Vec2& { return o.layout.position; };
    object.layout.position = {5, 5};
    // The swing passes its resting place every quarter second and fades evenly. At 0.125 it is 80
    // * 0.875 = 70 above 5; at 0.375, on the other side, 80 * 0.625 halved by the elasticity, 25
    // below.
    play(bag, punch(object, {0, 80}, 1, 4, 0.5, position));
    std::vector<float> heights;
    for (double dt : {0.125, 0.125, 0.125, 0.125, 0.5}) {
        engine.frame(dt);
        heights.push_back(std::round(object.layout.position.y * 100) / 100);
    }
    EXPECT_THAT(heights, ElementsAre(75, 5, -20, 5, 5));
    EXPECT_EQ(object.layout.position, (Vec2{5, 5}));

    float farthest = 0;
    play(bag, shake(object, {10, 0, 0}, 1, 10, 90, &Object::scale));
    // Twenty frames of 0.051 make 1.02 seconds, just enough to end the shake, which must then
    // leave no offset.
    for (int i = 0; i < 20; ++i) {
        engine.frame(0.051);
        farthest = std::max(farthest, std::abs(object.scale.y - 1));
        EXPECT_LE(length(object.scale.xy() - Vec2{1, 1}), 10);
    }
    EXPECT_GT(farthest, 1);  // it leaves the line of its strength
    EXPECT_EQ(object.scale, (Vec3{1, 1, 1}));

    play(bag, jump(object, {9, 5}, 30, 1, position));
    engine.frame(0.5);
    // Halfway along, x is in the middle between 5 and 9, and y is the full 30 above the ground.
    EXPECT_EQ(object.layout.position, (Vec2{7, 35}));
    engine.frame(0.5);
    EXPECT_EQ(object.layout.position, (Vec2{9, 5}));
}

TEST_F(TweenTest, ARoutineWaitsForItsEnd) {
    // The routine gets what it needs as parameters, which live as long as it does; captures would
    // belong to the lambda instead.
    const auto wait = [](Lamp& lamp, Bag& bag, std::vector<std::string>& log) -> Routine<> {
        co_await play(bag, glow(lamp, 1, 1).delay(1)).untilOver();
        log.push_back("over");
    };
    start(bag, wait(lamp, bag, log));
    engine.frame(1.5);
    EXPECT_THAT(log, IsEmpty());
    engine.frame(1);
    // The tween ends within the frame before. One more gives the waiting routine time to go on.
    engine.frame(1);
    EXPECT_THAT(log, ElementsAre("over"));
}
