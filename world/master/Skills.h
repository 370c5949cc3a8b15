#pragma once

#include <map>
#include <string>
#include <vector>

#include "master/Tables.h"

namespace world {

// Makes rows of "skill" from what skills can do. Their texts get the same numbers, so they are
// true.
class Skills {
public:
    explicit Skills(Tables& tables);  // adds those that are shared

    struct Order {
        int id;
        std::string name, effect;
        std::string motion;    // none: it is always at work
        int strength = 100;    // percent of the effect's own
        bool isGreat = false;  // stronger still, and reaches further
    };
    json::object make(const Order& order) const;

    // The shared ones in turn, by any number.
    int active(size_t number) const { return mActive[number % mActive.size()]; }
    int passive(size_t number) const { return mPassive[number % mPassive.size()]; }

private:
    std::map<std::string, json::value> mEffects;
    std::vector<int> mActive, mPassive;
};

}  // namespace world
