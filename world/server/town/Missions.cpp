// Missions, how far the player has come with each, and the card of the daily reward.
#include "server/town/Missions.h"

#include <algorithm>

#include "server/battles/RaidBook.h"
#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "server/core/Json.h"
#include "server/core/Master.h"
#include "server/core/Permission.h"
#include "server/core/Player.h"
#include "server/goods/Depot.h"
#include "server/Methods.h"
#include "server/town/Home.h"
#include "server/town/Presents.h"

namespace world {
namespace {

// What missions count besides deeds; see data/mission.csv.
enum Counted { DailyMissions = 8, Level = 25, Logins = 33, Girls = 34 };
// Clients get these as numbers, 0 to 2, so their order must stay.
enum State { Open, Achieved, Rewarded };
// The first is a value of the column "tab", the other two are values of "init", which says when a
// mission begins anew.
constexpr int kDailyTab = 1, kBeginsEveryDay = 1, kBeginsWithRaids = 7;
constexpr int kNoSuchMission = 10000;
// The row of presentspec from which addPresent takes how long such a present keeps and what it
// says.
constexpr int kPresentOfAMission = 5;

// --- the player's own record: counts by id, and the ids of those with the reward taken ---

json::object& countsOf(Player& player) {
    return objectIn(player.own()["missions"]);
}

json::array& rewardedOf(Player& player) {
    // A key that is missing comes back as null, and becomes an empty list here.
    json::value& ids = player.own()["rewarded_missions"];
    return ids.is_array() ? ids.get_array() : ids.emplace_array();
}

// Keys of a JSON object are strings, so counts are found by "12", while the list of rewarded
// missions holds the number 12.
std::string keyOf(const json::object& mission) {
    return std::to_string(numberAt(mission, "ID"));
}

// Both must go: with its id still among the rewarded, a mission would stay Rewarded whatever its
// count.
void beginAnew(Player& player, const json::object& mission) {
    countsOf(player).erase(keyOf(mission));
    json::array& rewarded = rewardedOf(player);
    rewarded.erase(std::remove(rewarded.begin(), rewarded.end(), mission.at("ID")), rewarded.end());
}

// Whoever looks at her missions first on a day finds the daily ones untouched.
void beginDay(Player& player, const Master& master, std::int64_t now) {
    std::int64_t today = Calendar::dayOf(now);
    // Stores today only if there is no day yet, so a new player has nothing to reset. With day 100
    // stored, a look on day 101 resets once, and a clock gone back to day 99 resets nothing.
    json::value& day = player.own().emplace("mission_day", today).first->value();
    if (day.to_number<std::int64_t>() >= today) return;
    // Written before the loop, for beginAnew may add keys to the same object, after which this
    // reference need not hold.
    day = today;
    for (const json::value& mission : master.rows("mission")) {
        if (mission.at("init") == kBeginsEveryDay) beginAnew(player, mission.as_object());
    }
}

// --- progress ---

int countOf(Player& player, const json::object& mission) {
    // Level and girls are read from the player as she is now, so no deed has to be told for them;
    // the default is what countForMissions has stored.
    switch (numberAt(mission, "accumulate")) {
        case Level:
            return numberAt(player.pc(), "level");
        case Logins:
            return 1;  // or nobody would ask
        case Girls:
            return static_cast<int>(player.all("agents").size());
        default:
            return numberAt(countsOf(player), keyOf(mission));
    }
}

State stateOf(Player& player, const json::object& mission, int count) {
    // Comes first, so a mission whose reward was taken stays so even if its count would now fall
    // short of the goal.
    if (std::ranges::count(rewardedOf(player), mission.at("ID")) > 0) return Rewarded;
    return count >= numberAt(mission, "goal") ? Achieved : Open;
}

// Points into the master's rows, so it is meant for use within a call and not for keeping.
struct Progress {
    const json::object* mission;
    int count;
    State state;

    int id() const { return numberAt(*mission, "ID"); }
    bool countsOthers() const { return mission->at("accumulate") == DailyMissions; }
};

// Goes through the table once, in its order, and counts the day's finished missions on the way. If
// those before it are Achieved, Rewarded and Open, the mission that counts others has 2; with a
// goal of 3 it is still Open. A daily mission placed behind it in the table would not be counted.
std::vector<Progress> progressOf(Player& player, const Master& master, std::int64_t now) {
    beginDay(player, master, now);
    std::vector<Progress> all;
    int daily = 0;
    for (const json::value& row : master.rows("mission")) {
        const json::object& mission = row.as_object();
        if (!Master::holds(mission, now)) continue;
        bool countsOthers = mission.at("accumulate") == DailyMissions;  // which come before it
        int count = countsOthers ? daily : countOf(player, mission);
        State state = stateOf(player, mission, count);
        daily += mission.at("tab") == kDailyTab && state != Open;
        // Only the count that is shown stops at the goal: 7 of 5 appears as 5, while the state was
        // found from the 7.
        all.push_back({&mission, std::min(count, numberAt(mission, "goal")), state});
    }
    return all;
}

// Clients hide a mission that leads to a page which is closed to the player.
bool isHidden(const json::object& mission, const Player& player, const Master& master,
              std::int64_t now) {
    auto lacks = [&](const char* feature) { return lacksPermission(player, master, feature); };
    // Values of the column "transition_page"; those without a number follow on, so Raid is 8 and
    // RaidRanking 15.
    enum { Vs = 6, WorldLive, Raid, VsRanking = 13, WorldLiveRanking, RaidRanking, Guild = 17 };
    switch (numberAt(mission, "transition_page")) {
        case Vs:
        case VsRanking:
            return lacks("pvp");
        case WorldLive:
        case WorldLiveRanking:
            // No season is ever held, so there is nothing behind these pages.
            return true;
        case Guild:
            return lacks("gvg");
        case Raid:
        case RaidRanking:
            // A festival closes the raid pages even while a raid campaign is on.
            return lacks("raid") || master.rowAt(now, "thanksgiving") ||
                   !raidCampaignAt(master, now);
        default:
            return false;
    }
}

}  // namespace

// Hidden missions are in the list too, for only the badges leave them out on this side.
void sendMissions(Call& call) {
    json::array& list = call.result["mission_progress"].emplace_array();
    for (const Progress& one : progressOf(call.player, call.master, call.now)) {
        list.push_back(json::object{{"data_id", one.id()},
                                    {"cur", one.count},
                                    {"goal", one.mission->at("goal")},
                                    {"state", static_cast<int>(one.state)}});
    }
    if (const json::object* card = call.master.rowAt(call.now, "dailyreward")) {
        // The number of rewards taken from the card in this round; see receiveDailyReward for when
        // it starts over.
        call.result["daily_reward_progress"] = {{"dr_id", card->at("ID")},
                                                {"day", numberAt(call.player.own(), "reward_day")}};
    }
}

namespace {

// --- rewards ---

// What a call pays. Buildings for which the warehouse has no room go to the present box.
class Payment {
public:
    // Call add for each reward and send once at the end: it moves the lists out, and its mission
    // list must show the states after payment.
    explicit Payment(Call& call) : mCall(call) {}

    void add(int item, int number) {
        mRewards.push_back(rewardOf(item, number));
        // Asked anew each time, as earlier rewards may have filled places. A reward is never
        // split: of 3 buildings with 2 places free, all 3 go to the box as one present. It is told
        // among the rewards either way.
        if (mCall.master.row("equip", item) && freePlaces(mCall.player, mCall.master) < number) {
            mPresents.push_back(addPresent(mCall.player, mCall.master,
                                           {kPresentOfAMission, item, number, mCall.now}));
        } else {
            mCall.player.give(item, number, mCall.now);
        }
    }
    void send() {
        mCall.result["anyreward_gets"] = std::move(mRewards);
        if (!mPresents.empty()) mCall.result["presents_modified"] = std::move(mPresents);
        sendMissions(mCall);
    }

private:
    Call& mCall;
    json::array mRewards, mPresents;
};

void receive(Call& call) {
    if (call.arguments.empty()) throw Refusal{kNoSuchMission};
    std::vector<Progress> all = progressOf(call.player, call.master, call.now);
    Payment payment(call);
    for (size_t i = 0; i < call.arguments.size(); ++i) {
        // An id that is unknown, or whose mission does not run now, isn't in the list and is
        // refused.
        auto one = std::ranges::find(all, call.number(i), &Progress::id);
        if (one == all.end() || one->state != Achieved) throw Refusal{kNoSuchMission};
        if (one->countsOthers()) continue;  // it stays achieved, for the daily reward
        // Marked in the local list too, so that an id named twice in one call is refused the
        // second time.
        one->state = Rewarded;
        rewardedOf(call.player).push_back(one->id());
        for (const json::value& reward : one->mission->at("reward").as_array()) {
            payment.add(reward.at("item_id").to_number<int>(), reward.at("num").to_number<int>());
        }
    }
    payment.send();
}

// Pays the next day of the card once the mission that counts the others is achieved. Marking that
// mission as rewarded keeps a second call from paying again until it begins anew.
void receiveDailyReward(Call& call) {
    std::vector<Progress> all = progressOf(call.player, call.master, call.now);
    auto ofTheDay = std::ranges::find_if(all, &Progress::countsOthers);
    const json::object* card = call.master.rowAt(call.now, "dailyreward");
    if (!card || ofTheDay == all.end() || ofTheDay->state != Achieved) {
        throw Refusal{kNoSuchMission};
    }
    rewardedOf(call.player).push_back(ofTheDay->id());
    const json::array& days = card->at("days").as_array();
    // Starts over after the last day. On a card of 7, a stored 6 pays the seventh day and stores
    // 7; next time 7 % 7 is 0, which pays the first and stores 1. The card must have at least one
    // day.
    size_t earned = numberAt<size_t>(call.player.own(), "reward_day") % days.size();
    call.player.own()["reward_day"] = static_cast<int>(earned + 1);
    const json::object& day = days[earned].as_object();
    Payment payment(call);
    payment.add(numberAt(day, "item_id"), numberAt(day, "item_num"));
    payment.send();
}

}  // namespace

void countForMissions(Call& call, Deed deed, int times) {
    // First of all, or the next look at the missions would begin the day and erase what is counted
    // here.
    beginDay(call.player, call.master, call.now);
    for (const json::value& row : call.master.rows("mission")) {
        const json::object& mission = row.as_object();
        if (mission.at("accumulate") != static_cast<int>(deed)) continue;
        if (!Master::holds(mission, call.now)) continue;
        // No deed shares a number with what countOf reads elsewhere, so this is the stored count.
        // It may grow past the goal.
        int count = countOf(call.player, mission) + times;
        countsOf(call.player)[keyOf(mission)] = count;
    }
}

void beginRaidMissions(Call& call) {
    Player& player = call.player;
    const json::object* campaign = raidCampaignAt(call.master, call.now);
    const std::int64_t begun = campaign ? numberAt<std::int64_t>(*campaign, "begin_time") : 0;
    // A player without an entry gets the present campaign's begin, or 0 if none is on, and so
    // starts without a reset. Later only a greater begin goes on: 100 stored and 200 begun resets,
    // 200 and 200 does not. Without a campaign the stored time stays as it is.
    json::value& last = player.own().emplace("raid_campaign", begun).first->value();
    // The clock may have gone back.
    if (!campaign || std::exchange(last, begun).to_number<std::int64_t>() >= begun) return;
    for (const json::value& row : call.master.rows("mission")) {
        const json::object& mission = row.as_object();
        if (mission.at("init") != kBeginsWithRaids) continue;
        // Must be asked before beginAnew, which erases the count. Missions already rewarded aren't
        // paid again.
        if (stateOf(player, mission, countOf(player, mission)) == Achieved) {
            for (const json::value& reward : mission.at("reward").as_array())
                addPresent(player, call.master,
                           {kPresentOfAMission, reward.at("item_id").to_number<int>(),
                            reward.at("num").to_number<int>(), call.now});
        }
        beginAnew(player, mission);
    }
}

MissionRewards missionRewards(Player& player, const Master& master, std::int64_t now) {
    MissionRewards waiting;
    for (const Progress& one : progressOf(player, master, now)) {
        // A badge for a mission that the client hides would lead the player nowhere. The mission
        // that counts others has its own flag, whatever its tab.
        if (one.state != Achieved || isHidden(*one.mission, player, master, now)) continue;
        (one.countsOthers()                    ? waiting.allOfTheDay
         : one.mission->at("tab") == kDailyTab ? waiting.daily
                                               : waiting.others) = true;
    }
    return waiting;
}

void addMissions(Methods& methods) {
    methods["mission/enumerate"] = [](Call& call) {
        sendMissions(call);
        sendOpenEvents(call);  // those of a raid can be seen only while it is on
    };
    methods["mission/get"] = receive;
    methods["mission/get_dailyreward"] = receiveDailyReward;
}

}  // namespace world
