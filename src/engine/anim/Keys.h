#pragma once

#include <algorithm>
#include <vector>

#include "engine/anim/Ease.h"
#include "engine/core/Math.h"

namespace engine {

// Between keys that stand in the order of their times, each with the ease of the way to it; level
// before the first and after the last. There must be one.
template <class Key>
auto valueBetween(const std::vector<Key>& keys, float time) {
    auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return next->value;
    const Key& last = next[-1];
    if (next == keys.end()) return last.value;
    float way = (time - last.time) / (next->time - last.time);
    return lerp(last.value, next->value, static_cast<float>(eased(next->ease, way)));
}

}  // namespace engine
