/*
 * Foretells how a team fares at a stage by fighting many trial lives and averaging them.
 * Estimate::of first looks for the answer under a sign made of stage, strengths and skills, and
 * runs the trials only if there is none. write does this for the player's everyday team at the
 * stage where her journey stands, and works out times and rates from the averages.
 */
#include "server/battles/Estimate.h"

#include <algorithm>
#include <map>
#include <vector>

#include "server/battles/Dancers.h"
#include "server/battles/Journey.h"
#include "server/battles/live/Replay.h"
#include "server/battles/Rows.h"
#include "server/battles/Stage.h"
#include "server/core/Player.h"

namespace world {
namespace {

constexpr int kTrials = 1500;       // which are right to within four points, and take 15 ms
constexpr int kCurtainSeconds = 4;  // that a client takes to change the scene

Estimate tried(const Team& team, const Stage& stage) {
    Estimate all;
    Rewards& rewards = all.rewards;
    for (int trial = 0; trial < kTrials; ++trial) {
        // The trial's number is all the dice get, so the same team and stage meet the same 1500
        // throws each time.
        Dice dice(trial);
        Stage::Fought fought = stage.fight(team, dice);
        // With 100 for each win, the average is already a percentage: 900 wins sum up to 90000,
        // and that gives 60.
        all.winPercent += fought.live.isWon ? 100 : 0;
        all.dropPercent += stage.dropChance(fought.live);
        // The highest bonus of all trials, not their average, which is why it is missing from the
        // sums divided below.
        all.experiencePercent = std::max(all.experiencePercent,
                                         fought.live.rewardPercent(Handle::MoreExperience) - 100);
        all.seconds += Replay::seconds(fought.live);
        rewards.experience += fought.rewards.experience;
        rewards.girlsExperience += fought.rewards.girlsExperience;
        rewards.gold += fought.rewards.gold;
    }
    // Half the divisor is added to round to the nearest: a sum of 2300 gives 2, where plain
    // division would give 1.
    for (int* sum : {&all.winPercent, &all.dropPercent, &all.seconds, &rewards.experience,
                     &rewards.girlsExperience, &rewards.gold})
        *sum = (*sum + kTrials / 2) / kTrials;
    return all;
}

// All that tells one live's beginning from another's.
std::vector<int> signOf(const Team& team, int stage) {
    std::vector<int> sign{stage};
    for (const std::optional<Dancer>& dancer : team) {
        // Stands for empty places too, so that the same dancer in another place makes another
        // sign.
        sign.push_back(0);  // her place
        if (!dancer) continue;
        sign.insert(sign.end(), dancer->strength.begin(), dancer->strength.end());
        for (const Skill& skill : dancer->skills) sign.push_back(numberAt(*skill.row, "ID"));
    }
    return sign;
}

}  // namespace

Estimate Estimate::of(const Team& team, const Master& master, const json::object& stage) {
    constexpr size_t kMostKept = 100;
    // Each thread has its own map, so no lock is needed, though threads may work out the same
    // answer twice.
    static thread_local std::map<std::vector<int>, Estimate> kept;  // several answers a live ask
    std::vector<int> sign = signOf(team, numberAt(stage, "ID"));
    auto found = kept.find(sign);
    if (found != kept.end()) return found->second;
    // Drops everything at once instead of the oldest. Callers have copies, so nothing they hold is
    // lost.
    if (kept.size() >= kMostKept) kept.clear();
    return kept[std::move(sign)] = tried(team, Stage(master, stage, false));
}

int Estimate::secondsALive() const {
    return seconds + kSecondsBetweenLives + kCurtainSeconds;
}

json::object Estimate::write(Player& player, const Master& master) {
    constexpr int kHour = 60 * 60;
    const json::object& stage = Journey(player, master).here();
    Estimate estimate = of(Dancers::ofPlayer(player, master, kEverydayTeam), master, stage);
    // A team that earns nothing would otherwise divide by zero below.
    int experience = std::max(estimate.rewards.experience, 1);
    // Rounds up, as a rank is reached only at the end of a live: 1000 missing at 300 a live takes
    // 4.
    int lives = (experienceToNextRank(player.pc(), master) + experience - 1) / experience;
    return {{"stage_id", stage.at("ID")},
            {"win_rate", estimate.winPercent},
            {"exp_bonus_rate", estimate.experiencePercent},
            {"levelup_second", lives * estimate.secondsALive()},
            {"item_get_rate", estimate.dropPercent},
            {"exp_get_average", estimate.rewards.experience},
            {"medal_get_average", estimate.rewards.gold},
            {"battle_count_min", kHour / estimate.secondsALive()},  // an hour's, despite its name
            {"battle_second_average", estimate.seconds}};
}

}  // namespace world
