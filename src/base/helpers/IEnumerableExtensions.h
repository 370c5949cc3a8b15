#pragma once

#include <iterator>
#include <string>

#include "base/helpers/Random.h"
#include "engine/core/Log.h"

namespace game {

class IEnumerableExtensions {
public:
    // Any element of a list that has some, each as likely.
    template <class List>
    static const auto& PickUpRandom(const List& list) {
        return *std::next(std::begin(list), randomBelow(static_cast<int>(std::size(list))));
    }

    // "{a, b}" of a and b with the separator ", ".
    template <class List>
    static std::string ToResult(const List& list, const std::string& separator) {
        std::string joined = "{", between;
        for (const auto& element : list) {
            joined += between + engine::text(element);
            between = separator;
        }
        return joined + "}";
    }
};

}  // namespace game
