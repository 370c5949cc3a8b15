#pragma once

#include <cstdint>

namespace world {

struct Call;
class Master;
class Player;

// What missions count: the column "accumulate" of data/mission.csv. The level, the number of girls,
// the login and the day's other missions are seen without being told.
enum class Deed {
    BossChallenge = 2,
    BossWin = 4,
    BulletLive = 5,
    Training = 6,
    Casting = 7,
    VsLive = 9,
    WorldLive = 10,
    RaidSortie = 11,
    RaidWin = 14,
    Chat = 15,
    ProfileChange = 16,
    PiecesJoined = 22,
    JewelMixed = 23,
    GuildJoined = 35,
};
// A method that has done one says so: countForMissions(call, Deed::Training);
void countForMissions(Call& call, Deed deed, int times = 1);
// With a new raid campaign its missions begin anew. Rewards that she hasn't taken come as presents.
void beginRaidMissions(Call& call);
void sendMissions(Call& call);  // how far she has come with each

// Where achieved missions that the player can see wait for her to take the reward.
struct MissionRewards {
    bool daily = false, allOfTheDay = false, others = false;
};
MissionRewards missionRewards(Player& player, const Master& master, std::int64_t now);

}  // namespace world
