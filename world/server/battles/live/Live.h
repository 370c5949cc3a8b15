#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "server/battles/live/Dice.h"
#include "server/battles/live/Skill.h"
#include "server/battles/Strength.h"

namespace world {

constexpr int kSides = 2, kPlaces = 5;
constexpr int kMostShown = 200;  // townspeople on a client's field
using Elements = std::array<int, kElements>;
template <class T>
using BySide = std::array<T, kSides>;  // the player's first

// Somebody as she enters a live.
struct Dancer {
    int character = 0;
    std::string agent = {};  // empty unless she is a player's
    std::string name = {}, figure = {}, skin = {};
    int level = 1, awakenings = 0;
    Strength strength{};
    std::vector<Skill> skills = {};
};
using Team = std::array<std::optional<Dancer>, kPlaces>;  // from left to right

// 11 to 15 and 21 to 25.
constexpr int positionOf(int side, int place) {
    return (side + 1) * 10 + place + 1;
}

// Where a live takes place.
struct Venue {
    int turns = 1;
    Elements guests{}, moreEachTurn{};
    int worth = 0;               // the GDP that the first turn's guests take, all together
    bool needsKnockOut = false;  // the fuller bar doesn't win
};

// A skill that lasts on a dancer.
struct Buff {
    Skill skill;
    int turnsLeft = 0;
};

// One thing that happens. It has what its action needs, and the bars as they stand after it.
struct Step {
    enum Action {
        Begin,
        Passives,
        GuestPassives,
        Guests,
        SkillUse,
        Performance,
        AfterPerformances,
        TeamPerformance,
        BuffsEnd,
        Gathering,
        TurnEnd,
        RewardPassives,
        End,
    };
    // Whom or what a skill has reached for.
    struct Hit {
        int target;  // a position, or the skill's aim
        bool isSuccess;
        std::vector<Buff> buffs = {};  // the new one last
    };
    struct Passive {
        int position;
        Skill skill;
    };

    Action action;
    int turn;
    BySide<int> bars = {};
    Elements shown = {};  // the townspeople on the field
    int position = 0;

    std::vector<Passive> passives = {};

    Skill skill = {};
    std::vector<Hit> hits = {};
    Elements guestChange = {};
    BySide<int> barChange = {};

    Elements points = {};
    int greatPoints = 0, greatElement = 0;
    bool isAsleep = false;

    std::vector<int> stillBuffed = {};  // positions

    BySide<Elements> sums = {}, won = {}, shownWon = {};
};

// A dance battle from beginning to end. The rules are told in the sample world's README.
struct Live {
    static Live fight(const BySide<Team>& teams, const Venue& venue, Dice& dice);

    // What the passive skills of the player's side make of a reward, in percent.
    int rewardPercent(Handle handle) const;

    std::vector<Step> steps;
    bool isWon = false;
};

}  // namespace world
