#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace world {

// Chance that goes the same way for the same seed, on every machine, and costs nothing to set up.
class Dice {
public:
    explicit Dice(std::uint64_t seed) : mState(seed) {}

    int below(int limit) { return static_cast<int>(next() % static_cast<std::uint64_t>(limit)); }
    int between(int least, int most) { return least + below(most - least + 1); }
    bool chance(int percent) { return below(100) < percent; }
    // So many of them at most, in any order.
    template <class T>
    void keep(std::vector<T>& all, size_t count) {
        for (size_t left = all.size(); left > 1; --left)
            std::swap(all[left - 1], all[below(static_cast<int>(left))]);
        if (all.size() > count) all.erase(all.begin() + count, all.end());
    }

private:
    std::uint64_t next() {  // SplitMix64
        std::uint64_t z = mState += 0x9e3779b97f4a7c15;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
        z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
        return z ^ (z >> 31);
    }

    std::uint64_t mState;
};

}  // namespace world
