#pragma once

#include <cstdint>

namespace world {

class Master;
class Player;

// Where achieved missions wait for the player to take the reward.
struct MissionRewards {
    bool daily = false, allOfTheDay = false, others = false;
};
MissionRewards missionRewards(Player& player, const Master& master, std::int64_t now);

}  // namespace world
