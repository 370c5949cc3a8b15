/*
 * Takes a live from its start to its payment, and keeps it in the player's own data so that a
 * later call can finish it. begin fixes the end time, stores the live and sends the start; end
 * settles it if it is still open and sends the result. If the client never asks for the end,
 * settleOpenLive or settleOpenBoss pays it without a report. All ways to the reward lead through
 * settle, which checks the time, pays, stores the outcome and only then moves the journey or the
 * event on.
 */
#include "server/battles/LastLive.h"

#include <algorithm>
#include <boost/json/serialize.hpp>
#include <utility>

#include "server/battles/Journey.h"
#include "server/battles/Raids.h"
#include "server/battles/Reports.h"
#include "server/battles/Rewards.h"
#include "server/battles/Rows.h"
#include "server/battles/Versus.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"
#include "server/town/Missions.h"
#include "server/town/Presents.h"

namespace world {

// Empty places are skipped, so an index here need not be the place in the team.
json::array agentsOf(const Team& team) {
    json::array agents;
    for (const std::optional<Dancer>& dancer : team) {
        if (dancer) agents.emplace_back(dancer->agent);
    }
    return agents;
}

// Adds the time since the next live was due to what the player has gathered while away. Less than
// ten minutes counts as no absence, and neither does a live still to come, whose gap is negative.
void countTimeAway(Call& call) {
    constexpr std::int64_t kLongestAway = 12 * 60 * 60, kShortestAway = 10 * 60;
    const json::object& battle = *call.player.find("battles", "1");
    std::int64_t gap = call.now - numberAt<std::int64_t>(battle, "next_battle_time");
    if (gap < kShortestAway) return;
    // Moves the due time to now, or the next call would count the same gap again.
    call.player.edit("battles", "1")["next_battle_time"] = call.now;
    // The limit is on the sum: 11 hours gathered and 2 more make 12.
    std::int64_t away = std::min(numberAt(call.player.own(), "seconds_away") + gap, kLongestAway);
    call.player.own()["seconds_away"] = away;
}

std::optional<LastLive> LastLive::of(Player& player) {
    const json::value* kept = player.own().if_contains("live");
    if (!kept) return {};
    const json::object& live = kept->as_object();
    auto kind = static_cast<Kind>(numberAt(live, "kind"));
    return LastLive{numberAt(live, "stage"),
                    numberAt(live, "boss_flag"),
                    live.at("is_won").as_bool(),
                    numberAt<std::int64_t>(live, "ends"),
                    listAt(live, "agents"),
                    live.at("reward").as_object(),
                    textAt(live, "start"),
                    kind,
                    kind == Quest ? json::object() : live.at("about").as_object()};
}

LastLive LastLive::ofEvent(Call& call, Kind kind, const Team& team, const Live& fought,
                           json::object reward, json::object about) {
    return {.stage = numberAt(Journey(call.player, call.master).here(), "ID"),
            .bossFlag = 0,
            .isWon = fought.isWon,
            .ends = 0,
            .agents = agentsOf(team),
            .reward = std::move(reward),
            .start = {},
            .kind = kind,
            .about = std::move(about)};
}

// Overwrites the live kept before, so one that is still open should be settled first or its reward
// is lost.
void LastLive::keep(Player& player) const {
    player.own()["live"] = {{"stage", stage},   {"boss_flag", bossFlag},
                            {"is_won", isWon},  {"ends", ends},
                            {"agents", agents}, {"reward", reward},
                            {"start", start},   {"kind", static_cast<int>(kind)},
                            {"about", about}};
}

void LastLive::noteInBattleRecord(Call& call) const {
    json::object& battle = call.player.edit("battles", "1");
    battle["stage_id"] = stage;
    battle["is_boss"] = bossFlag;
    battle["is_win"] = isWon ? 1 : 0;
    battle["reward_exp"] = reward.at("exp");
    battle["reward_agent_exp"] = reward.at("agent_exp");
    battle["reward_medal"] = reward.at("medal");
}

void LastLive::begin(Call& call, json::object record) {
    // Set before the record is serialized, so the stored start and the sent one agree.
    record["start_time"] = call.now;
    ends = call.now + numberAt(record, "battle_second");
    call.player.own()["live_began"] = call.now;
    start = json::serialize(record);
    keep(call.player);
    // Must come before the due time is overwritten below, as the gap is measured from the old one.
    countTimeAway(call);
    call.player.edit("battles", "1")["next_battle_time"] = ends;
    sendStart(call, std::move(record));
}

void LastLive::sendStart(Call& call, json::object record) const {
    noteInBattleRecord(call);
    Reports::addStageList(call);
    Reports::sendWithStanding(call, "start", std::move(record), agents);
}

// Lives would pay whoever asks the fastest. One that begins later than now is of a clock that has
// gone back, and over.
bool LastLive::isCutShort(const Call& call) const {
    constexpr int kHaste = 5;  // seconds, which a client's clock may be wrong
    bool hasBegun = numberAt<std::int64_t>(call.player.own(), "live_began") <= call.now;
    // With ends at 1000, asking at 994 is too early and asking at 995 is accepted. Bosses and
    // event lives are exempt, since they may end ahead of time.
    return kind == Quest && !bossFlag && hasBegun && call.now + kHaste < ends;
}

void LastLive::settle(Call& call) {
    // Checked before anything is paid: a live cut short counts as lost, and its reward is replaced
    // by an empty one.
    if (isCutShort(call)) {
        isWon = false;
        reward = Rewards().write();
    }
    // What pay returns takes the place of the planned reward, and is what gets stored and sent.
    reward = Rewards::read(reward).pay(call, agents);
    start.clear();
    keep(call.player);
    if (kind == Raid) settleSortie(call, *this);
    if (kind == Versus) settleVersus(call, *this);
    const json::object* row = call.master.row("map", stage);
    // Only a won quest moves the journey on, and only if its stage is still in the table.
    if (kind != Quest || !isWon || !row) return;
    Journey journey(call.player, call.master);
    bossFlag ? journey.addBossWin(*row) : journey.addWins(*row, 1);
    if (bossFlag) countForMissions(call, Deed::BossWin);
}

void LastLive::settleUnseen(Call& call) {
    constexpr int kPresentOfABoss = 14;
    if (bossFlag) {
        Rewards rest = Rewards::read(reward);
        // The exchange empties the items as they become presents, so that settle pays the rest and
        // doesn't hand them out a second time.
        for (auto [item, number] : std::exchange(rest.items, {}))
            addPresent(call.player, call.master, {kPresentOfABoss, item, number, call.now});
        reward = rest.write();
    }
    settle(call);
}

void LastLive::end(Call& call) {
    // Asking again for the end of a settled live sends the stored result once more and pays
    // nothing.
    if (isOpen()) {
        settle(call);
        if (bossFlag || kind != Quest) {  // which may have been skipped
            // The planned end may still lie ahead after a skip, so the next live is due from now.
            // Time away is counted first, from the old due time.
            countTimeAway(call);
            call.player.edit("battles", "1")["next_battle_time"] = call.now;
        }
    }
    // Comes after settle, which may have turned the win into a loss and changed the reward.
    noteInBattleRecord(call);
    sendEnd(call, isWon, reward, agents);
}

void settleOpenLive(Call& call) {
    std::optional<LastLive> last = LastLive::of(call.player);
    if (last && last->isOpen()) last->settleUnseen(call);
}

// Leaves an ordinary open live as it is, so that it can still be ended in the usual way.
void settleOpenBoss(Call& call) {
    std::optional<LastLive> last = LastLive::of(call.player);
    if (last && last->isOpen() && last->bossFlag) last->settleUnseen(call);
}

void sendEnd(Call& call, bool isWon, const json::object& reward, const json::array& agents) {
    Reports::addStageList(call);
    Reports::sendWithStanding(call, "end", {{"is_win", isWon ? 1 : 0}, {"reward", reward}}, agents);
}

}  // namespace world
