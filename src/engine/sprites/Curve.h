#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

// The values between two.
struct Range {
    float from = 0, to = 0;
    float at(float fraction) const { return lerp(from, to, fraction); }
};

// A value that changes over a time from 0 to 1: straight from key to key, level before and after.
template <class V>
struct Curve {
    struct Key {
        float time;
        V value;
    };
    std::vector<Key> keys;  // at least one, in the order of their times

    V at(float time) const {
        if (time <= keys.front().time) return keys.front().value;
        for (size_t i = 1; i < keys.size(); ++i) {
            const Key &a = keys[i - 1], &b = keys[i];
            if (time < b.time) return lerp(a.value, b.value, (time - a.time) / (b.time - a.time));
        }
        return keys.back().value;
    }
};

}  // namespace engine
