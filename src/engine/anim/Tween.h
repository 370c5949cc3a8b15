#pragma once

#include <concepts>
#include <memory>
#include <utility>

#include "engine/anim/Motion.h"
#include "engine/core/Routine.h"

// Tweens: values that move over time.
//
//     play(shown(), tween(*mWindow, {1, 1, 1}, 0.15, &Object::scale).ease(Ease::OutCirc));
//
// A tween moves a property of an object or component, told by a member, by a call that gives a
// reference, or by a getter and a setter. What is moved often deserves a name of its own:
//
//     inline auto fade(CanvasGroup& group, float to, double time) {
//         return tween(group, to, time, &CanvasGroup::alpha);
//     }
//     inline auto moveY(Object& object, float to, double time) {
//         return tween(object, to, time, [](Object& o) -> float& { return o.layout.position.y; });
//     }
//     inline auto slide(Slider& slider, float to, double time) {
//         return tween(slider, to, time, &Slider::value, &Slider::setValue);
//     }
//
// Several make a sequence:
//
//     mPulse = play(life(), Sequence()
//                               .append(fade(*mGlow, 1, 0.3).from(0))
//                               .join(moveY(*mArrow, 20, 0.2))
//                               .wait(1)
//                               .call([this] { playSound(); })
//                               .loops(kEndless, Loop::Yoyo));
//
// The start value is the one found when the delay has passed. A tween ends silently with its bag,
// and when anything that it moves is destroyed.
namespace engine {

class RunningTween;
class TweenRun;

// What is to move, and how. Nothing moves before play(). Each call gives the tween itself back.
class Tween {
public:
    explicit Tween(std::unique_ptr<Motion> motion) : mMotion(std::move(motion)) {}

    Tween&& ease(Ease ease) { return set(&Motion::ease, ease); }
    Tween&& delay(double seconds) { return set(&Motion::delay, seconds); }
    Tween&& loops(int count, Loop loop = Loop::Restart) {
        mMotion->loop = loop;
        return set(&Motion::loops, count);
    }
    // Runs in the player's time, however the game's does. For a sequence this holds as a whole.
    Tween&& unscaled() { return set(&Motion::isUnscaled, true); }
    // Once, after the delay and before start values are taken.
    Tween&& onStart(std::function<void()> call) { return set(&Motion::onStart, std::move(call)); }
    // When it has come to its end, not when it is killed.
    Tween&& onComplete(std::function<void()> call) {
        return set(&Motion::onComplete, std::move(call));
    }

protected:
    std::unique_ptr<Motion> mMotion;

private:
    template <class Value>
    Tween&& set(Value Motion::* member, std::type_identity_t<Value> value) {
        (*mMotion).*member = std::move(value);
        return std::move(*this);
    }
    friend class Sequence;
    friend RunningTween play(Bag& bag, Tween tween);
};

// A tween of one property.
template <class V>
class PropertyTween : public Tween {
public:
    explicit PropertyTween(std::unique_ptr<PropertyMotion<V>> motion) : Tween(std::move(motion)) {}
    // Puts the property there at once, and later starts from there. Said before anything else.
    PropertyTween&& from(const V& value) {
        static_cast<PropertyMotion<V>&>(*mMotion).startFrom(value);
        return std::move(*this);
    }
};

// Tweens one after another and side by side. It moves evenly unless it is given an ease.
class Sequence : public Tween {
public:
    Sequence();
    Sequence&& append(Tween tween);             // when all so far have ended
    Sequence&& join(Tween tween);               // together with the last tween or wait
    Sequence&& insert(double at, Tween tween);  // so many seconds after the start
    Sequence&& wait(double seconds);
    Sequence&& call(std::function<void()> call);  // each time it is passed, but not on the way back
};

// A tween that was played. Safe to keep: when the tween is over, nothing happens any more.
class RunningTween {
public:
    RunningTween() = default;
    explicit RunningTween(std::shared_ptr<TweenRun> run) : mRun(std::move(run)) {}

    bool isPlaying() const;  // not over, nor paused by itself; waiting out its delay counts
    bool isOver() const;
    void pause();
    void resume();
    void restart();   // from the beginning, its delay included
    void complete();  // goes to its end at once; an endless one ends with the present pass
    void kill();      // ends it where it stands

    // co_await mFade.untilOver();
    auto untilOver() const {
        return until([run = *this] { return run.isOver(); });
    }

private:
    std::shared_ptr<TweenRun> mRun;
};

// Starts with this frame, which shows the start value.
RunningTween play(Bag& bag, Tween tween);

// --- what can move ---

// A value on its own, told to `set` every frame: tween<int>(0, 500, 1, [this](int n) { ... })
template <class V, class Set>
Tween tween(std::type_identity_t<V> from, std::type_identity_t<V> to, double time, Set set) {
    return Tween(std::make_unique<CountMotion<V, Set>>(from, to, time, std::move(set)));
}

template <class Target, class Path, class Get, class... Set>
PropertyTween<PropertyType<Target, Get>> tweenAlong(Target& target, double time, Ease ease,
                                                    Path path, Get get, Set... set) {
    return PropertyTween<PropertyType<Target, Get>>(
        std::make_unique<PathMotion<Target, Path, Get, Set...>>(target, time, ease, std::move(path),
                                                                std::move(get), std::move(set)...));
}

// A property, to a value.
template <std::derived_from<Referable> Target, class Get, class... Set>
auto tween(Target& target, PropertyType<Target, Get> to, double time, Get get, Set... set) {
    auto path = [to](const auto& start, double progress) { return mix(start, to, progress); };
    return tweenAlong(target, time, kDefaultEase, path, get, set...);
}

// A property, by so much from where it starts.
template <std::derived_from<Referable> Target, class Get, class... Set>
auto tweenBy(Target& target, PropertyType<Target, Get> way, double time, Get get, Set... set) {
    auto path = [way](const auto& start, double progress) {
        return mix(start, start + way, progress);
    };
    return tweenAlong(target, time, kDefaultEase, path, get, set...);
}

// Those below move a Vec2 or Vec3, evenly unless they are given an ease.

// A blow: swings out by `strength` and back, ever less; `vibrato` is swings a second. With an
// elasticity of 1 every other swing goes as far to the other side, with 0 nowhere.
template <std::derived_from<Referable> Target, class Get, class... Set>
auto punch(Target& target, Vec3 strength, double time, int vibrato, double elasticity, Get get,
           Set... set) {
    const Swing path(strength, time, vibrato, elasticity, 0);
    return tweenAlong(target, time, Ease::Linear, path, get, set...);
}

// Trembles along `strength`, ever less, each swing turned by up to `randomness` degrees.
template <std::derived_from<Referable> Target, class Get, class... Set>
auto shake(Target& target, Vec3 strength, double time, int vibrato, double randomness, Get get,
           Set... set) {
    const Swing path(strength, time, vibrato, 1, randomness);
    return tweenAlong(target, time, Ease::Linear, path, get, set...);
}

// Leaps to a place, in a curve that is `power` high.
template <std::derived_from<Referable> Target, class Get, class... Set>
auto jump(Target& target, PropertyType<Target, Get> to, float power, double time, Get get,
          Set... set) {
    auto path = [to, power](const auto& start, double progress) {
        auto place = mix(start, to, progress);
        place.y += static_cast<float>(4 * power * progress * (1 - progress));
        return place;
    };
    return tweenAlong(target, time, Ease::Linear, path, get, set...);
}

}  // namespace engine
