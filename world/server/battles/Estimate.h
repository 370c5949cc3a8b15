#pragma once

#include <boost/json/object.hpp>

#include "server/battles/live/Live.h"
#include "server/battles/Rewards.h"

namespace world {

constexpr int kEverydayTeam = 1;
constexpr int kSecondsBetweenLives = 7;

// How the everyday lives of a team go at a stage, on average.
struct Estimate {
    // With the crowd of that row of "map". From trial lives, which are the same ones each time: it
    // changes only when team or stage do, and is kept until then.
    static Estimate of(const Team& team, const Master& master, const json::object& stage);
    // Where the player's endless battle goes on, as clients get it.
    static json::object write(Player& player, const Master& master);

    int secondsALive() const;  // with the pause before the next

    int winPercent = 0, dropPercent = 0;  // of all lives
    int experiencePercent = 0;            // what passive skills add
    int seconds = 0;
    Rewards rewards = {};  // without items
};

}  // namespace world
