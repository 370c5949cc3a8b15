#pragma once

#include <cstdlib>
#include <iterator>
#include <numeric>
#include <utility>

#include "base/helpers/Random.h"

namespace game {

// Whole-number helpers that several features share.
class ExtensionMyMath {
public:
    // The decimal digit at a position, counted from 1 for the units.
    static int DivideValue(int position, int number) {
        for (; position > 1; --position) number /= 10;
        return number % 10;
    }
    // That digit as an index: 1 less.
    static void DivideValue(int position, int number, int& result) {
        result = DivideValue(position, number) - 1;
    }
    // Takes the units off: `result` gets them, and the rest is given.
    static int DivideValue(int number, int* result) {
        *result = number % 10;
        return number / 10;
    }

    // The first of the values that are nearest to the target. There must be one.
    template <class Values, class Value>
    static Value NearestValue(const Values& values, Value target) {
        Value nearest = *std::begin(values);
        for (Value value : values) {
            if (std::abs(value - target) < std::abs(nearest - target)) nearest = value;
        }
        return nearest;
    }

    static int GetGCD(int height, int width) { return std::gcd(height, width); }

    // In place; gives the same list.
    template <class List>
    static List& ShuffleFisherYates(List& list) {
        for (int count = static_cast<int>(std::size(list)); count > 1; --count) {
            std::swap(list[randomBelow(count)], list[count - 1]);
        }
        return list;
    }
};

}  // namespace game
