#pragma once

#include <cstdint>
#include <vector>

#include "server/battles/live/Live.h"

namespace world {

// So many parts of a whole, rounded down; nothing of nothing.
inline int share(std::int64_t of, std::int64_t parts, std::int64_t whole = 100) {
    return whole > 0 ? static_cast<int>(of * parts / whole) : 0;
}
inline int sum(const Elements& values) {
    return values[Farming] + values[Industry] + values[Commerce];
}

// A dancer during a live.
struct Performer {
    int status(Status status) const;  // with what lasts on her
    bool isUnder(Handle handle) const;
    int percentOf(int state) const;  // what the changes of just that state come to

    int side, position;
    Strength strength;          // with the passive skills
    std::vector<Skill> skills;  // each with the turn from which it can come next
    std::vector<Buff> buffs = {};
};

// A team during a live.
struct Side {
    int average(Status status) const;
    // As far as it goes: only guests take a bar's last point. Gives the change.
    int moveBar(int by);

    std::vector<Performer> performers;
    int bar = 0, capacity = 0;
    Elements points{};           // of this turn
    Elements won{}, shownWon{};  // this turn's guests who are hers already
};

// How a live stands.
struct Floor {
    Side& otherThan(int side) { return sides[1 - side]; }

    BySide<Side> sides;
    int turn = 1;
    int guestPercent = 100;
    Elements guests{}, shown{};  // who hasn't chosen yet, and the townspeople who stand for them
};

}  // namespace world
