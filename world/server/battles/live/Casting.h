#pragma once

#include <vector>

#include "server/battles/live/Floor.h"

namespace world {

// A dancer's use of one of her skills.
struct Casting {
    // Not if it could change nothing: there is nobody to cure, or her bar is full.
    bool isWorthIt() const;
    void perform(Dice& dice, Step& step) const;

    Floor& floor;
    Performer& user;
    const Skill& skill;

private:
    std::vector<Performer*> candidates() const;
    Step::Hit reach(Performer& target, Dice& dice) const;
    int sideOfBar() const;
    int barChange() const;
    int turnedElement() const;
    void turnGuests(Step& step) const;
    Buff takeGuests(Step& step) const;
};

}  // namespace world
