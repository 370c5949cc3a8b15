/*
 * Works out what a dancer's buffs make of her, and keeps a side's bar within its limits.
 */
#include "server/battles/live/Floor.h"

#include <algorithm>

namespace world {

int Performer::status(Status status) const {
    int value = strength[status];
    // Each buff works on what the last one left, so two of 120 make 144 out of 100, where
    // percentOf would add them up to 140.
    for (const Buff& buff : buffs) {
        if (buff.skill.changes(status)) value = share(value, buff.skill.value);
    }
    return value;
}

bool Performer::isUnder(Handle handle) const {
    return std::ranges::any_of(buffs, [&](auto& buff) { return buff.skill.handle == handle; });
}

int Performer::percentOf(int state) const {
    int percent = 100;
    for (const Buff& buff : buffs) {
        if (buff.skill.handle == Handle::Change && buff.skill.state == state)
            percent += buff.skill.value - 100;
    }
    return percent;
}

int Side::average(Status status) const {
    std::int64_t all = 0;
    for (const Performer& one : performers) all += one.status(status);
    return share(all, 1, std::ssize(performers));
}

int Side::moveBar(int by) {
    int before = bar;
    // From 5, a change of -20 stops at 1 and gives back -4.
    bar = std::clamp(bar + by, 1, capacity);
    return bar - before;
}

}  // namespace world
