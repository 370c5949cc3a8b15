#pragma once

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <tuple>
#include <type_traits>

#include "engine/anim/Ease.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

// What tweens are made of. Tween.h builds them; nobody else needs to look in here.
namespace engine {

enum class Loop { Restart, Yoyo };  // yoyo: there and back, each way being one loop
constexpr int kEndless = -1;

// Something that unfolds over time, in one pass or several.
class Motion {
public:
    Motion(double length, Ease ease) : length(std::max(0.0, length)), ease(ease) {}
    virtual ~Motion() = default;

    double length;  // seconds of one pass
    double delay = 0;
    int loops = 1;
    Loop loop = Loop::Restart;
    Ease ease;
    bool isUnscaled = false;
    std::function<void()> onStart, onComplete;

    double total() const;  // seconds of all passes, without the delay
    bool isComplete() const { return mIsComplete; }
    void makeThisPassTheLast() { loops = mPass + 1; }

    // Goes to a time after the delay, through everything that lies between. False when it can't go
    // on, because what it moves is gone or a call-back has set `isOver`.
    bool moveTo(double time, const bool& isOver);
    // Back to the start, or right to the end, without call-backs.
    void putAt(bool end, const bool& isOver);

protected:
    virtual void begin() {}
    virtual bool show(double progress, const bool& isOver) = 0;
    virtual void put(bool end, const bool& isOver) { show(end, isOver); }

private:
    bool isReversed() const { return loop == Loop::Yoyo && mPass % 2 == 1; }
    bool showPass(double progress, const bool& isOver);

    int mPass = 0;
    bool mHasBegun = false, mIsComplete = false;
};

template <class V>
V mix(const V& from, const V& to, double progress) {
    if (progress == 1) return to;  // exactly, whatever rounding makes of the sum
    if constexpr (std::is_integral_v<V>) {
        return from + static_cast<V>(std::llround((double(to) - double(from)) * progress));
    } else {
        return lerp(from, to, static_cast<float>(progress));
    }
}

// Hands out the values between two.
template <class V, class Set>
class CountMotion : public Motion {
public:
    CountMotion(V from, V to, double time, Set set)
        : Motion(time, kDefaultEase), mFrom(from), mTo(to), mSet(std::move(set)) {}

private:
    bool show(double progress, const bool&) override {
        mSet(mix(mFrom, mTo, progress));
        return true;
    }
    V mFrom, mTo;
    Set mSet;
};

// Moves a property of something that may go away meanwhile.
template <class V>
class PropertyMotion : public Motion {
public:
    using Motion::Motion;
    void startFrom(const V& value) {
        mFrom = value;
        write(value);
    }

protected:
    virtual void write(const V& value) = 0;
    std::optional<V> mFrom;
};

// A property is told by a member, by a call that gives a reference, or by a getter and a setter.
template <class Target, class Get>
using PropertyType = std::remove_cvref_t<std::invoke_result_t<Get&, Target&>>;

// `path(start, progress)` says where the property is on its way.
template <class Target, class Path, class Get, class... Set>
class PathMotion : public PropertyMotion<PropertyType<Target, Get>> {
    using V = PropertyType<Target, Get>;

public:
    PathMotion(Target& target, double time, Ease ease, Path path, Get get, Set... set)
        : PropertyMotion<V>(time, ease),
          mTarget(&target),
          mPath(std::move(path)),
          mGet(std::move(get)),
          mSet(std::move(set)...) {}

private:
    void begin() override {
        if (this->mFrom) {
            mStart = *this->mFrom;
        } else if (Target* target = mTarget.get()) {
            mStart = std::invoke(mGet, *target);
        }
    }
    bool show(double progress, const bool&) override {
        if (!mTarget) return false;
        write(mPath(mStart, progress));
        return true;
    }
    void write(const V& value) override {
        if constexpr (sizeof...(Set) == 0) {
            std::invoke(mGet, *mTarget) = value;
        } else {
            std::invoke(std::get<0>(mSet), *mTarget, value);
        }
    }

    Ref<Target> mTarget;
    Path mPath;
    Get mGet;
    [[no_unique_address]] std::tuple<Set...> mSet;
    V mStart{};
};

// The path of something that swings to and fro around its place, ever less until it rests there.
class Swing {
public:
    Swing(Vec3 strength, double time, int vibrato, double elasticity, double randomness);
    Vec3 operator()(Vec3 start, double progress) const;
    Vec2 operator()(Vec2 start, double progress) const {
        return (*this)(Vec3(start), progress).xy();
    }

private:
    Vec3 mStrength;
    int mCount;  // of swings, each to one side
    double mElasticity, mRandomness;
};

}  // namespace engine
