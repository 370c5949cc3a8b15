#pragma once

#include <algorithm>
#include <cstddef>
#include <utility>
#include <vector>

namespace game {

// Puts the lowest key first and leaves equal ones in their order. Makes each key only once, for
// those that take a look-up.
template <class T>
void sortByKey(std::vector<T>& list, auto keyOf) {
    std::vector<std::pair<decltype(keyOf(list[0])), std::size_t>> order;
    order.reserve(list.size());
    for (std::size_t i = 0; i < list.size(); ++i) order.emplace_back(keyOf(list[i]), i);
    std::ranges::sort(order);
    std::vector<T> sorted;
    sorted.reserve(list.size());
    for (const auto& [key, place] : order) sorted.push_back(std::move(list[place]));
    list = std::move(sorted);
}

}  // namespace game
