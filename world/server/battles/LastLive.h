#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <optional>
#include <string>

#include "server/battles/live/Live.h"

namespace world {

struct Call;

// The last live that was started, of whatever kind, as the player's file keeps it. It is decided at
// its start, and open until it has been paid: by its end call, or by the next other start.
//
//     settleOpenLive(call);                                     // an event's start
//     LastLive live = LastLive::ofEvent(call, LastLive::Raid, teams[0], fought, reward, {...});
//     live.begin(call, Reports::ofLive(call, teams, fought, stage, reward));
//
//     LastLive::of(call.player)->end(call);                     // its end, after checking `kind`
struct LastLive {
    enum Kind { Quest, Raid, Versus };

    static std::optional<LastLive> of(Player& player);
    // It takes place where her girls are; `about` is what its settling needs to know.
    static LastLive ofEvent(Call& call, Kind kind, const Team& team, const Live& fought,
                            json::object reward, json::object about);
    bool isOpen() const { return !start.empty(); }

    void begin(Call& call, json::object record);            // from now on, and tells of it
    void sendStart(Call& call, json::object record) const;  // only tells
    void settle(Call& call);        // each kind has a line there; an ordinary one must have run out
    void settleUnseen(Call& call);  // its end call was lost: what a boss gives waits as presents
    void end(Call& call);  // settles it unless that has been done, and tells what it has paid

    int stage, bossFlag;
    bool isWon;
    std::int64_t ends;
    json::array agents;
    json::object reward;  // what it will pay, or has paid
    std::string start;    // its record, while it is open; as a text it is quicker to save
    Kind kind = Quest;
    json::object about = {};

private:
    bool isCutShort(const Call& call) const;
    void keep(Player& player) const;
    void noteInBattleRecord(Call& call) const;
};

void settleOpenLive(Call& call);  // one whose end call was lost
void settleOpenBoss(Call& call);  // only if it is a boss
// Puts by what has passed since the last live, until it is paid.
void countTimeAway(Call& call);
json::array agentsOf(const Team& team);
void sendEnd(Call& call, bool isWon, const json::object& reward, const json::array& agents);

}  // namespace world
