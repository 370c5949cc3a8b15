#pragma once

#include <cstdint>

namespace game {

// Counts the changes of the player's state, so that who has read it can tell whether to ask anew.
class StateChanges {
public:
    static std::uint64_t count() { return sCount; }
    static void note() { ++sCount; }

private:
    static inline std::uint64_t sCount = 0;
};

}  // namespace game
