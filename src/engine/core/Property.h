#pragma once

#include "engine/core/Signal.h"

namespace engine {

// A value that tells its followers: each gets it on subscribing, and then every change.
template <class T>
class Property {
public:
    Property() = default;
    explicit Property(T value) : mValue(std::move(value)) {}

    const T& value() const { return mValue; }
    void set(T value) {
        if (value == mValue) return;
        mValue = std::move(value);
        mChanged.raise(mValue);
    }

    void on(Bag& bag, std::function<void(const T&)> follower) {
        // Subscribed first, so that a follower who ends the bag at the first value is gone.
        Signal<const T&> first;
        mChanged.on(bag, follower);
        first.on(bag, std::move(follower));
        first.raise(mValue);
    }
    void onChange(Bag& bag, std::function<void(const T&)> follower) {
        mChanged.on(bag, std::move(follower));
    }

private:
    T mValue{};
    Signal<const T&> mChanged;
};

}  // namespace engine
