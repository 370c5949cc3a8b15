#pragma once

#include <vector>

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

// A list that tells what happened to it, by index.
template <class T>
class ObservableList {
public:
    const std::vector<T>& items() const { return mItems; }
    size_t size() const { return mItems.size(); }
    const T& operator[](size_t i) const { return mItems[i]; }

    void add(T item) {
        mItems.push_back(std::move(item));
        added.raise(mItems.size() - 1);
    }
    void replace(size_t i, T item) {
        mItems.at(i) = std::move(item);
        replaced.raise(i);
    }
    void remove(size_t i) {
        mItems.erase(mItems.begin() + static_cast<std::ptrdiff_t>(i));
        removed.raise(i);
    }
    void clear() {
        mItems.clear();
        cleared.raise();
    }

    Signal<size_t> added, replaced, removed;
    Signal<> cleared;

private:
    std::vector<T> mItems;
};

}  // namespace engine
