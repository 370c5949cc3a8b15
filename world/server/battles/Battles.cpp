// The endless battle: lives that are watched, and those that nobody sees.
#include <algorithm>
#include <boost/json/parse.hpp>

#include "server/battles/Allowance.h"
#include "server/battles/Dancers.h"
#include "server/battles/Estimate.h"
#include "server/battles/Journey.h"
#include "server/battles/LastLive.h"
#include "server/battles/live/Floor.h"
#include "server/battles/Raids.h"
#include "server/battles/Reports.h"
#include "server/battles/Rows.h"
#include "server/battles/Stage.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/core/Vip.h"
#include "server/Methods.h"
#include "server/town/Missions.h"

namespace world {
namespace {

constexpr int kStageClosed = 30001, kBossNotReached = 30002, kBossNotBeaten = 30004,
              kNotStarted = 30006, kNoShortCut = 30007, kVipLevelTooLow = 19006;
// What a client sends for the stage she is at. In isAt it fits a quest live at whatever stage.
constexpr int kCurrentStage = -1;
constexpr int kBossByTicket = 2;  // a start's boss flag; 1 is by a right or prisms, 0 no boss

Dice diceOf(Call& call) {
    return Dice(call.random());
}

// Made anew for each use, so the constructor sees to a new day before anything is paid.
Allowance allowanceOf(Call& call) {
    return {call.player, call.master, call.now};
}

// --- time without battles ---

// What fans bring in the course of hours: any kind of building, of the three lowest grades, and
// none above those of the area.
std::vector<int> plainBuildings(const Master& master, const json::object& stage) {
    constexpr int kBestPlain = 3;
    // The stage's first drop stands for the grade of the area: with a rarity of 5 the limit is 3,
    // with 2 it is 2.
    const json::object& own = master.need("equip", listAt(stage, "drop_item_id").at(0).as_int64());
    int best = std::min(kBestPlain, numberAt(own, "rarity"));
    std::vector<int> ids;
    for (const json::value& row : master.rows("equip")) {
        if (row.at("landmark_for") == 0 && numberAt(row.as_object(), "rarity") <= best)
            ids.push_back(numberAt(row.as_object(), "ID"));
    }
    return ids;
}

// Pays the lives of so many seconds by the estimate, and gives the record of it.
json::object passTime(Call& call, int seconds) {
    Journey journey(call.player, call.master);
    Stage stage(call.master, journey.here(), false);
    Team team = Dancers::ofPlayer(call.player, call.master, kEverydayTeam);
    // No seconds need no estimate, but the next line divides all the same, so even an empty
    // Estimate must give a secondsALive() other than 0.
    Estimate estimate = seconds > 0 ? Estimate::of(team, call.master, journey.here()) : Estimate{};
    // 3600 seconds at 25 a live are 144 lives, and at 75 percent 108 of them are won. Seconds that
    // don't fill a live are lost.
    int lives = seconds / estimate.secondsALive(), wins = share(lives, estimate.winPercent);
    Rewards rewards{lives * estimate.rewards.experience, lives * estimate.rewards.girlsExperience,
                    lives * estimate.rewards.gold};
    json::array items;
    if (lives > 0) {
        Dice dice = diceOf(call);
        std::vector<int> plain = plainBuildings(call.master, journey.here());
        // Odd numbers draw from the stage, even ones from the plain buildings: of 5 drops, 5, 3
        // and 1 are the stage's, 4 and 2 plain. A single drop is therefore the stage's.
        for (int drops = share(lives, estimate.dropPercent); drops > 0; --drops) {
            ++rewards.items[drops % 2 ? stage.drawDrop(dice)
                                      : plain[dice.below(static_cast<int>(plain.size()))]];
        }
        // Pays her at once and gives back what the log shows. Without a full live this is skipped,
        // and the record goes out with zeros and no items.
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

// passTime must run before the stage list is added, for it counts the wins.
void sendTime(Call& call, int seconds) {
    Reports::send(call, "pass", passTime(call, seconds));
    Reports::addStageList(call);
}

void payTimeAway(Call& call) {
    countTimeAway(call);
    int away = numberAt(call.player.own(), "seconds_away");
    // Erased as soon as it is read, so that the next call can't pay for the same seconds.
    call.player.own().erase("seconds_away");
    sendTime(call, away);
}

// The seconds come from a payment made as the argument is worked out. If that is refused, this
// never runs and no mission counts the live.
void bulletLive(Call& call, int seconds) {
    countForMissions(call, Deed::BulletLive);
    sendTime(call, seconds);
}

void pass(Call& call) {
    // The values are those the client sends as its first number: 0, 1 and 2. With 1 the second
    // number is the ticket's item.
    enum { TimeAway, BulletByTicket, Bullet };
    switch (call.number(0)) {
        case TimeAway:
            return payTimeAway(call);
        case BulletByTicket:
            return bulletLive(call, allowanceOf(call).payBulletLiveWithTicket(call.number(1)));
        case Bullet:
            return bulletLive(call, allowanceOf(call).payBulletLive());
        default:
            throw Refusal{kNoShortCut};
    }
}

// --- lives that are watched ---

bool isAt(const LastLive& live, int stage) {
    return live.kind == LastLive::Quest && (stage == live.stage || stage == kCurrentStage);
}

// An unknown id is refused like a closed stage, and the pointer is tested before the journey looks
// at it. A boss must have been reached as well.
const json::object& stageFor(Call& call, const Journey& journey, int id, bool isBoss) {
    const json::object* stage = id == kCurrentStage ? &journey.here() : call.master.row("map", id);
    if (!stage || !journey.isOpen(*stage)) throw Refusal{kStageClosed};
    if (isBoss && !journey.isBossReached(*stage)) throw Refusal{kBossNotReached};
    return *stage;
}

void payBoss(Call& call, int bossFlag) {
    // Payment comes first: if it throws, the challenge isn't counted for missions.
    bossFlag == kBossByTicket ? allowanceOf(call).payBossWithTicket() : allowanceOf(call).payBoss();
    countForMissions(call, Deed::BossChallenge);
}

// By her everyday team, with what it drops.
Stage::Fought fightAt(Call& call, const Stage& stage) {
    Dice dice = diceOf(call);
    Stage::Fought fought =
        stage.fight(Dancers::ofPlayer(call.player, call.master, kEverydayTeam), dice);
    // The chance depends on how the live went, so it can only be drawn after the fight. The same
    // dice go on, and one item at most is added.
    if (dice.chance(stage.dropChance(fought.live))) ++fought.rewards.items[stage.drawDrop(dice)];
    return fought;
}

// All is decided here, before she watches: the fight is fought and its rewards written down in
// LastLive, not paid as sweep does. stageFor comes before payBoss, so a closed stage or an
// unreached boss costs nothing.
void fight(Call& call, int stageId, int bossFlag, bool moves) {
    Journey journey(call.player, call.master);
    const json::object& row = stageFor(call, journey, stageId, bossFlag);
    if (bossFlag) payBoss(call, bossFlag);
    Stage stage(call.master, row, bossFlag);
    auto [teams, live, rewards] = fightAt(call, stage);
    // This win isn't in the journey yet, so the first win still finds the boss unbeaten and gets
    // its items.
    if (bossFlag && live.isWon && !journey.isBossBeaten(row)) stage.addFirstWinItems(rewards);
    if (!bossFlag && moves) journey.moveTo(row);

    json::object start = Reports::ofLive(call, teams, live, stage.describe(), rewards.write());
    LastLive open{.stage = stage.id(),
                  .bossFlag = bossFlag,
                  .isWon = live.isWon,
                  .ends = 0,
                  .agents = agentsOf(teams[0]),
                  .reward = rewards.write(),
                  .start = {}};
    open.begin(call, std::move(start));
}

bool maySweep(const Call& call) {
    return numberAt(vipRowOf(call.player, call.master), "boss_shortcut") == 1;
}

// A beaten boss once more, at a stroke and beside the live that is running.
void sweep(Call& call, int stageId, int bossFlag) {
    if (!bossFlag) throw Refusal{kNoShortCut};
    Journey journey(call.player, call.master);
    // Asked for as if without a boss, because the next line demands more than a boss that is
    // reached and has a refusal of its own.
    const json::object& row = stageFor(call, journey, stageId, false);
    if (!journey.isBossBeaten(row)) throw Refusal{kBossNotBeaten};
    if (!maySweep(call)) throw Refusal{kVipLevelTooLow};
    // After all the checks, so that a refused sweep costs neither right, ticket nor prisms.
    payBoss(call, bossFlag);
    auto [teams, live, rewards] = fightAt(call, Stage(call.master, row, true));
    json::array agents = agentsOf(teams[0]);
    // Paid here and now, for there is no end to wait for: no LastLive is begun, and the one she
    // has stays as it is. A lost sweep is paid what its rewards hold too, but adds no boss win.
    json::object reward = rewards.pay(call, agents);
    if (live.isWon) {
        journey.addBossWin(row);
        countForMissions(call, Deed::BossWin);
    }
    call.player.edit("battles", "1")["is_win"] = live.isWon ? 1 : 0;
    sendEnd(call, live.isWon, reward, agents);
}

// A third number other than 0 asks for a sweep. Otherwise an open live is either sent again or
// settled before a new one is fought, so that it isn't dropped without its outcome.
void start(Call& call) {
    int stage = call.number(0), bossFlag = call.number(1);
    if (bossFlag < 0 || bossFlag > kBossByTicket)
        throw BadRequest("there is no such way to a boss");
    if (call.number(2) != 0) return sweep(call, stage, bossFlag);
    std::optional<LastLive> last = LastLive::of(call.player);
    bool moves = true;
    if (last && last->isOpen()) {
        // Say a live ends at 1060 and the same one is asked for. At 1030 its stored start is sent
        // again; from 1060 on, a live without a boss is settled and a new one fought, while a boss
        // begins again from the stored start, with no second payment and the same outcome.
        bool hasRunOut = call.now >= last->ends;
        // A boss has been paid for, so she waits however long it takes.
        if (isAt(*last, stage) && last->bossFlag == bossFlag && (bossFlag || !hasRunOut)) {
            json::object again = json::parse(last->start).as_object();
            return hasRunOut ? last->begin(call, std::move(again))
                             : last->sendStart(call, std::move(again));
        }
        // The stage she is at is noted before settling, to see whether that moves her. If a boss
        // at stage 5 was won and she is now at 6, a start for 5 is fought there but doesn't take
        // her back; a start for another stage moves her as usual.
        const Journey journey(call.player, call.master);
        const json::object* before = &journey.here();
        last->settleUnseen(call);
        // A boss's win has led her on, which she doesn't know yet.
        moves = stage != last->stage || &journey.here() == before;
    }
    fight(call, stage, bossFlag, moves);
}

void end(Call& call) {
    std::optional<LastLive> last = LastLive::of(call.player);
    if (!last || !isAt(*last, call.number(0))) throw Refusal{kNotStarted};
    // Asked before end() is called, for that may close the live. An end sent twice is answered
    // again, but looks for a raid only the first time, and only after a win without a boss.
    bool isFirstEnd = last->isOpen();
    last->end(call);
    if (isFirstEnd && last->isWon && !last->bossFlag) tryToFindRaid(call);
}

// The second number is a ticket's item or the price shown, the third how many rights. The daily
// counts are added last, so the reply has the new ones.
void addRights(Call& call) {
    enum { ForTickets, ForPrisms };
    switch (call.number(0)) {
        case ForTickets:
            allowanceOf(call).exchangeTickets(call.number(1), call.number(2));
            break;
        case ForPrisms:
            allowanceOf(call).buyRights(call.number(1), call.number(2));
            break;
        default:
            throw BadRequest("there is no such way to pay");
    }
    Reports::addDaily(call);
}

// --- the tutorial ---

// A new player's first live, and her first boss. The secretary's words fit a live of one turn.
void tutorial(Call& call) {
    // The fixed seed gives the same rolls every time, so the live doesn't change from one beginner
    // to the next. A rival's strength of 200 becomes 50 in the first live and 120 for the boss.
    constexpr int kSeed = 2, kCrowdPercent = 25, kBossPercent = 60;
    bool isBoss = call.number(0) != 0;
    Stage stage(call.master, call.master.rows("map").front().as_object(), isBoss);
    Dice dice(kSeed);
    // This fight serves only to set up the teams; its outcome is dropped. The one that is shown is
    // fought below, once the rivals are weaker.
    BySide<Team> teams = stage.fight(Dancers::ofBeginner(call.master), dice).teams;
    for (std::optional<Dancer>& rival : teams[1]) {
        if (!rival) continue;
        for (int& status : rival->strength)
            status = share(status, isBoss ? kBossPercent : kCrowdPercent);
    }
    Live live = Live::fight(teams, stage.venue(), dice);
    // The rewards are empty and no LastLive is begun, so this live pays nothing and has no end to
    // settle.
    Reports::sendWithStanding(
        call, "start", Reports::ofLive(call, teams, live, stage.describe(), Rewards{}.write()), {});
}

}  // namespace

void addBattles(Methods& methods) {
    methods["battle/start"] = start;
    methods["battle/end"] = end;
    methods["battle/pass"] = pass;
    methods["battle/tutorial"] = tutorial;
    methods["battle/add_bossbattle"] = addRights;
    methods["battle/stage_list"] = Reports::addStageList;
}

}  // namespace world
