#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/Digits.h"

// Reading records in which the server or the master data may have left something out.

namespace game {

// The whole number that a text is; 0 for any other text.
template <class Number = std::int32_t>
Number toNumber(std::string_view text) {
    return engine::parseWhole<Number>(text).value_or(0);
}

// A sum of the server's numbers, as far as 32 bits hold it.
constexpr std::int32_t saturated(std::int64_t sum) {
    return static_cast<std::int32_t>(std::clamp<std::int64_t>(sum, INT32_MIN, INT32_MAX));
}

// 0 or an empty text beyond the end.
template <class T>
const T& valueAt(const std::vector<T>& list, std::int64_t index) {
    static const T none{};
    return index >= 0 && index < static_cast<std::int64_t>(list.size()) ? list[index] : none;
}

}  // namespace game
