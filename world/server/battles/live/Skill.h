#pragma once

#include <boost/json/object.hpp>

#include "server/battles/Strength.h"

namespace world {

// What a skill does. These and the next two have the client's numbers.
enum class Handle {
    Change = 1,  // a status, for some turns or the whole live
    Remove,
    Lucky,
    Unlucky,
    Sleep,
    Cold,
    PokerFace,
    Charm,
    MoveGdp,
    MoreGuests,
    TurnGuests,
    TakeGuests,
    MoreGold,
    MoreExperience,
    MoreGirlsExperience,
    MoreDrops,
    MoreVersusPoints,
    ShareOfGdp,
};

enum class Aim { Herself = 1, OwnGdp = 7, OtherGdp = 9, OwnTeam = 10, OtherTeam = 20 };

// Two of the states that a change can be about: GDP, and the chance of skills.
constexpr int kGdpState = 8, kChanceState = 31;
constexpr int kRemovesGood = 101;  // as a removal's look; the other one removes what is bad

// A row of "skill", ready for a live.
struct Skill {
    Skill() = default;
    explicit Skill(const json::object& row);

    bool changes(Status status) const;
    void applyTo(Strength& strength) const;  // for the whole live
    bool isHostile() const { return aim == Aim::OtherTeam; }

    const json::object* row = nullptr;  // for its id, its texts and its motion
    Handle handle{};
    int state = 0;  // what it changes
    int look = 0;   // of those under it, the strongest first
    int value = 0;  // percent: what something becomes, or the share that is taken
    Aim aim{};
    int count = 0, turns = 0;
    bool isPassive = false;
    int chance = 0, firstTurn = 0, rest = 0;  // percent in a turn; turns until it can come again
};

}  // namespace world
