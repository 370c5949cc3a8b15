#pragma once

#include <vector>

#include "server/battles/live/Live.h"
#include "server/battles/Rewards.h"

namespace world {

// A stage of the quest map, with its crowd or with its boss: who is met there, and what it pays.
class Stage {
public:
    Stage(const Master& master, const json::object& row, bool isBoss);

    struct Fought {
        BySide<Team> teams;
        Live live;
        Rewards rewards;  // without items
    };
    // Against some of the crowd, or the boss with all who come with her.
    Fought fight(const Team& team, Dice& dice) const;

    int dropChance(const Live& live) const;  // percent
    int drawDrop(Dice& dice) const;
    void addFirstWinItems(Rewards& rewards) const;

    int id() const;
    const Venue& venue() const { return mVenue; }
    json::object describe() const;  // as a start tells of it
    json::object describe(const json::array& rivalsBuildings) const;

private:
    struct Opponent {
        Dancer dancer;
        const json::object* row;
    };

    const Master& mMaster;
    const json::object& mRow;
    bool mIsBoss;
    Venue mVenue;
    std::vector<Opponent> mOpponents;  // the boss first
};

}  // namespace world
