// Missions, and how far the player has come with each.
#include "server/town/Missions.h"

#include <algorithm>

#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

// What missions count; see data/mission.csv.
enum Counted { DailyMissions = 8, Level = 25, Logins = 33, Girls = 34 };
enum State { Open, Achieved, Rewarded };
constexpr int kDailyTab = 1;

// The player's own record of missions: counts by id, and the ids of those with the reward taken.
int countOf(Player& player, const json::object& mission) {
    switch (mission.at("accumulate").to_number<int>()) {
        case Level:
            return player.pc().at("level").to_number<int>();
        case Logins:
            return 1;  // or nobody would ask
        case Girls:
            return static_cast<int>(player.all("agents").size());
        default:
            const json::value* counts = player.own().if_contains("missions");
            const json::value* count = counts ? counts->as_object().if_contains(std::to_string(
                                                    mission.at("ID").to_number<int>()))
                                              : nullptr;
            return count ? count->to_number<int>() : 0;
    }
}

State stateOf(Player& player, const json::object& mission, int count) {
    const json::value* rewarded = player.own().if_contains("rewarded_missions");
    if (rewarded && std::ranges::count(rewarded->as_array(), mission.at("ID")) > 0) return Rewarded;
    return count >= mission.at("goal").to_number<int>() ? Achieved : Open;
}

struct Progress {
    const json::object* mission;
    int count;
    State state;
};

std::vector<Progress> progressOf(Player& player, const Master& master, std::int64_t now) {
    std::vector<Progress> all;
    int daily = 0;
    for (const json::value& row : master.rows("mission")) {
        const json::object& mission = row.as_object();
        if (!Master::holds(mission, now)) continue;
        bool countsOthers = mission.at("accumulate") == DailyMissions;  // which come before it
        int count = countsOthers ? daily : countOf(player, mission);
        State state = stateOf(player, mission, count);
        daily += mission.at("tab") == kDailyTab && state != Open;
        all.push_back({&mission, std::min(count, mission.at("goal").to_number<int>()), state});
    }
    return all;
}

}  // namespace

MissionRewards missionRewards(Player& player, const Master& master, std::int64_t now) {
    MissionRewards waiting;
    for (const Progress& one : progressOf(player, master, now)) {
        if (one.state != Achieved) continue;
        (one.mission->at("accumulate") == DailyMissions ? waiting.allOfTheDay
         : one.mission->at("tab") == kDailyTab          ? waiting.daily
                                                        : waiting.others) = true;
    }
    return waiting;
}

void addMissions(Methods& methods) {
    methods["mission/enumerate"] = [](Call& call) {
        json::array& list = call.result["mission_progress"].emplace_array();
        for (const Progress& one : progressOf(call.player, call.master, call.now)) {
            list.push_back(json::object{{"data_id", one.mission->at("ID")},
                                        {"cur", one.count},
                                        {"goal", one.mission->at("goal")},
                                        {"state", static_cast<int>(one.state)}});
        }
        const json::object* calendar = call.master.rowAt(call.now, "dailyreward");
        if (!calendar) return;
        const json::value* day = call.player.own().if_contains("reward_day");
        call.result["daily_reward_progress"] = {{"dr_id", calendar->at("ID")},
                                                {"day", day ? *day : json::value(1)}};
    };
}

}  // namespace world
