// The endless battle: lives that are watched, and those that go on while the player is away.
#include <algorithm>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "server/battles/Dancers.h"
#include "server/battles/Estimate.h"
#include "server/battles/Journey.h"
#include "server/battles/live/Floor.h"
#include "server/battles/Reports.h"
#include "server/battles/Rows.h"
#include "server/battles/Stage.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

constexpr int kStageClosed = 30001, kBossNotReached = 30002, kNotStarted = 30006,
              kNoShortCut = 30007;
constexpr int kCurrentStage = -1;
constexpr std::int64_t kLongestAway = 12 * 60 * 60, kShortestAway = 10 * 60;

Dice diceOf(Call& call) {
    return Dice(call.random());
}

json::array agentsOf(const Team& team) {
    json::array agents;
    for (const std::optional<Dancer>& dancer : team) {
        if (dancer) agents.emplace_back(dancer->agent);
    }
    return agents;
}

// --- time without battles ---

// Puts by what has passed since the last live, until it is paid.
void countTimeAway(Call& call) {
    const json::object& battle = *call.player.find("battles", "1");
    std::int64_t gap = call.now - numberAt<std::int64_t>(battle, "next_battle_time");
    if (gap < kShortestAway) return;
    call.player.edit("battles", "1")["next_battle_time"] = call.now;
    std::int64_t away = std::min(numberAt(call.player.own(), "seconds_away") + gap, kLongestAway);
    call.player.own()["seconds_away"] = away;
}

// Pays the lives of so many seconds by the estimate, and gives the record of it.
json::object passTime(Call& call, int seconds) {
    Journey journey(call.player, call.master);
    Stage stage(call.master, journey.here(), false);
    Team team = Dancers::ofPlayer(call.player, call.master, kEverydayTeam);
    Estimate estimate = seconds > 0 ? Estimate::of(team, stage) : Estimate{};
    int lives = seconds / estimate.secondsALive(), wins = share(lives, estimate.winPercent);
    Rewards rewards{lives * estimate.rewards.experience, lives * estimate.rewards.girlsExperience,
                    lives * estimate.rewards.gold};
    json::array items;
    if (lives > 0) {
        Dice dice = diceOf(call);
        for (int drops = share(lives, estimate.dropPercent); drops > 0; --drops)
            ++rewards.items[stage.drawDrop(dice)];
        items = rewards.pay(call, agentsOf(team)).at("item").as_array();
        journey.addWins(journey.here(), wins);
    }
    return {{"is_passed", lives},
            {"log", json::object{{"pass_time", seconds},
                                 {"win_count", wins},
                                 {"lose_count", lives - wins},
                                 {"battle_second_average", estimate.seconds},
                                 {"all_exp", rewards.experience},
                                 {"all_gold", rewards.gold},
                                 {"item_count", std::move(items)},
                                 {"draw_lot", json::array()}}}};
}

void pass(Call& call) {
    if (call.number(0) != 0) throw Refusal{kNoShortCut};
    countTimeAway(call);
    int away = numberAt(call.player.own(), "seconds_away");
    call.player.own().erase("seconds_away");
    Reports::send(call, "pass", passTime(call, away));
}

// --- lives that are watched ---

// The last one that was started, as the player's file keeps it. It is open until it has been paid.
struct LastLive {
    static std::optional<LastLive> of(Player& player) {
        const json::value* kept = player.own().if_contains("live");
        if (!kept) return {};
        const json::object& live = kept->as_object();
        return LastLive{numberAt(live, "stage"),     numberAt(live, "boss_flag"),
                        live.at("is_won").as_bool(), numberAt<std::int64_t>(live, "ends"),
                        listAt(live, "agents"),      live.at("reward").as_object(),
                        textAt(live, "start")};
    }
    void keep(Player& player) const {
        player.own()["live"] = {{"stage", stage}, {"boss_flag", bossFlag}, {"is_won", isWon},
                                {"ends", ends},   {"agents", agents},      {"reward", reward},
                                {"start", start}};
    }
    bool isOpen() const { return !start.empty(); }
    bool isAt(int asked) const { return asked == stage || asked == kCurrentStage; }

    int stage, bossFlag;
    bool isWon;
    std::int64_t ends;
    json::array agents;
    json::object reward;  // what it will pay, or has paid
    std::string start;    // its record, while it is open; as a text it is quicker to save
};

void noteInBattleRecord(Call& call, const LastLive& live) {
    json::object& battle = call.player.edit("battles", "1");
    battle["stage_id"] = live.stage;
    battle["is_boss"] = live.bossFlag;
    battle["is_win"] = live.isWon ? 1 : 0;
    battle["reward_exp"] = live.reward.at("exp");
    battle["reward_agent_exp"] = live.reward.at("agent_exp");
    battle["reward_medal"] = live.reward.at("medal");
}

void settle(Call& call, LastLive& live) {
    live.reward = Rewards::read(live.reward).pay(call, live.agents);
    live.start.clear();
    live.keep(call.player);
    const json::object* stage = call.master.row("map", live.stage);
    if (!live.isWon || !stage) return;
    Journey journey(call.player, call.master);
    live.bossFlag ? journey.addBossWin(*stage) : journey.addWins(*stage, 1);
}

const json::object& stageFor(Call& call, const Journey& journey, int id, bool isBoss) {
    const json::object* stage = id == kCurrentStage ? &journey.here() : call.master.row("map", id);
    if (!stage || !journey.isOpen(*stage)) throw Refusal{kStageClosed};
    if (isBoss && !journey.isBossReached(*stage)) throw Refusal{kBossNotReached};
    return *stage;
}

void fight(Call& call, int stageId, int bossFlag) {
    Journey journey(call.player, call.master);
    const json::object& row = stageFor(call, journey, stageId, bossFlag);
    Stage stage(call.master, row, bossFlag);
    Dice dice = diceOf(call);
    auto [teams, live, rewards] =
        stage.fight(Dancers::ofPlayer(call.player, call.master, kEverydayTeam), dice);
    if (dice.chance(stage.dropChance(live))) ++rewards.items[stage.drawDrop(dice)];
    if (bossFlag && live.isWon && !journey.isBossBeaten(row)) stage.addFirstWinItems(rewards);
    if (!bossFlag) journey.moveTo(row);

    json::object start = Reports::ofLive(call, teams, live, stage.describe(), rewards.write());
    LastLive open{.stage = stage.id(),
                  .bossFlag = bossFlag,
                  .isWon = live.isWon,
                  .ends = call.now + numberAt(start, "battle_second"),
                  .agents = agentsOf(teams[0]),
                  .reward = rewards.write(),
                  .start = json::serialize(start)};
    open.keep(call.player);
    countTimeAway(call);
    noteInBattleRecord(call, open);
    call.player.edit("battles", "1")["next_battle_time"] = open.ends;
    Reports::sendWithStanding(call, "start", std::move(start), open.agents);
}

void start(Call& call) {
    int stage = call.number(0), bossFlag = call.number(1);
    if (bossFlag < 0 || bossFlag > 2) throw BadRequest("there is no such way to a boss");
    if (call.number(2) != 0) throw Refusal{kNoShortCut};
    std::optional<LastLive> last = LastLive::of(call.player);
    if (last && last->isOpen()) {
        if (last->isAt(stage) && last->bossFlag == bossFlag && call.now < last->ends) {
            noteInBattleRecord(call, *last);
            return Reports::sendWithStanding(call, "start", json::parse(last->start).as_object(),
                                             last->agents);
        }
        settle(call, *last);  // its end call was lost
    }
    fight(call, stage, bossFlag);
}

void end(Call& call) {
    std::optional<LastLive> last = LastLive::of(call.player);
    if (!last || !last->isAt(call.number(0))) throw Refusal{kNotStarted};
    if (last->isOpen()) {
        settle(call, *last);
        if (last->bossFlag) {  // which may have been skipped
            countTimeAway(call);
            call.player.edit("battles", "1")["next_battle_time"] = call.now;
        }
    }
    noteInBattleRecord(call, *last);
    Reports::sendWithStanding(
        call, "end", {{"is_win", last->isWon ? 1 : 0}, {"reward", last->reward}}, last->agents);
    // What follows a boss, her story for one, depends on how often she has been beaten.
    if (last->bossFlag)
        call.result["battle"].as_object()["stage_list"] = Journey(call.player, call.master).list();
}

// --- the tutorial ---

// A new player's first live, and her first boss. The secretary's words fit a live of one turn.
void tutorial(Call& call) {
    constexpr int kSeed = 2, kCrowdPercent = 25, kBossPercent = 60;
    bool isBoss = call.number(0) != 0;
    Stage stage(call.master, call.master.rows("map").front().as_object(), isBoss);
    Dice dice(kSeed);
    BySide<Team> teams = stage.fight(Dancers::ofBeginner(call.master), dice).teams;
    for (std::optional<Dancer>& rival : teams[1]) {
        if (!rival) continue;
        for (int& status : rival->strength)
            status = share(status, isBoss ? kBossPercent : kCrowdPercent);
    }
    Live live = Live::fight(teams, stage.venue(), dice);
    Reports::sendWithStanding(
        call, "start", Reports::ofLive(call, teams, live, stage.describe(), Rewards{}.write()), {});
}

}  // namespace

void addBattles(Methods& methods) {
    methods["battle/start"] = start;
    methods["battle/end"] = end;
    methods["battle/pass"] = pass;
    methods["battle/tutorial"] = tutorial;
    methods["battle/stage_list"] = [](Call& call) {
        Reports::send(call, "stage_list", Journey(call.player, call.master).list());
    };
}

}  // namespace world
