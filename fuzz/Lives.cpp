// What the server says of a live: its records, played one by one, and its start and end in the
// loop.
#include <boost/json.hpp>
#include <mutex>
#include <ranges>

#include "battle/BattleManager.h"
#include "battle/crowd/TraficPersonManager.h"
#include "battle/OnField.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/hud/BattleUIManager.h"
#include "engine/core/Log.h"
#include "Json.h"
#include "shell/screens/ScreenName.h"
#include "Town.h"

using namespace game;

namespace fuzz {
namespace {

namespace json = boost::json;
using State = BattleManager::State;

// Seconds: two hundred guests may be called away, one a frame.
constexpr double kLongestRecord = 90;

// A player who watches the field. The loop stands still. A few lives are fetched from the server;
// then both calls of a live are answered with `answer`.
struct Watcher {
    static Watcher& get() {
        static Watcher& watcher = *new Watcher;
        return watcher;
    }

    Watcher() {
        town.open(ScreenName::Quest);
        for (const char* method : kMethods) {
            town.game.server.rewrite(method, [this](const auto&, std::string result) {
                std::lock_guard lock(mutex);
                if (!answer.empty()) return R"({"battle":)" + answer + "}";
                json::object said = json::parse(result).at("battle").as_object();
                if (said.contains("start")) real.emplace_back();
                if (!real.empty()) real.back().insert(said.begin(), said.end());
                return result;
            });
        }
        BattleLogManager& logs = battle.GetBattleLogManager();
        for (int live = 0; live < 3; ++live) {
            finish(logs.GetBattleLogAsync(BattleStackData::Normal, battle.GetRequest()));
            town.game.lockstep->skip(std::chrono::minutes(4));
            finish(logs.GetButtleResultResponse(BattleStackData::Normal, battle.GetRequest()));
        }
        for (const char* method : kMethods) town.game.server.suspend(method);
        phases.Initialize();
    }

    template <class T>
    void finish(Routine<T> routine) {
        Bag running;
        auto run = start(running, std::move(routine));
        require(town.playUntil([&] { return run->isDone(); }, kLongestRecord), "a record ends");
    }

    static constexpr const char* kMethods[] = {"battle/start", "battle/end"};
    Town& town = Town::get();
    BattleManager& battle = BattleManager::Instance();
    BattleTurnAction phases;
    std::mutex mutex;  // guards the next two from the server's thread
    std::vector<json::object> real;
    std::string answer;
};

// Without teams of its own, those of a real live dance it.
void readTurns(const std::string& input) {
    static std::vector<data::result_teams> onStage;
    static const auto sample = [] {
        data::battle_result live;
        parseJson(json::serialize(Watcher::get().real.at(0).at("start")), live);
        live.process.clear();
        return live;
    }();
    auto live = std::make_shared<data::battle_result>(sample);
    if (!overlayJson(input, *live)) return;
    Watcher& watcher = Watcher::get();
    auto& roster = field<CharacterManager>();
    ResponceLog log;
    log.Initialize_BattleStart({.start = live});
    if (std::exchange(onStage, live->teams) != live->teams)
        watcher.finish(stepEach(roster.ParameterSetting(log)));
    for (const data::result_process& record : live->process | std::views::take(12))
        watcher.finish(watcher.phases.BattleTutolialTask(log, record));
    look();

    watcher.battle.Stop();
    field<BattleUIManager>().AllStop();
    field<BattleUIManager>().Reset();
    field<TraficPersonManager>().StopWalks();
    roster.TurnInit();
    roster.AllCharacterResetAnimation();
}

// A skill of that kind and the end of its turn: a few real lives don't have them all.
std::string skillSeed(int handle) {
    const std::string kind = text(R"("handle":)", handle, R"(,"state":)", handle,
                                  R"(,"buff_type":)", handle == 2 ? 101 : handle % 12 + 1);
    return text(R"({"process":[{"turn":1,"phase":3,"action":"skill_agent","position_id":13,)",
                R"("display_visitor":{"farming":2},"skill":[{"skill_id":1,"is_debuff":0,)", kind,
                R"(,"motion_id":"12_0000_0040","voice_id":"","diff":{"hp":[0,-9],"visitor":)",
                R"({"farming":-3,"industry":3}},"target":[{"position_id":23,"is_success":1,)",
                R"("buffs":[{"value":5,"calc_type":1,"priority":1,)", kind, "}]}]}]},",
                R"({"phase":6,"action":"skill_turn_less","agent":[{"position_id":11}]}]})");
}

// A few records at a time.
Seeds turnSeeds() {
    constexpr ptrdiff_t kSome = 4;
    Seeds seeds;
    for (const json::object& live : Watcher::get().real) {
        json::object start = live.at("start").as_object();
        const json::array records = start["process"].as_array();
        for (auto from = records.begin(); from < records.end(); from += kSome) {
            json::array some(from, from + std::min(kSome, records.end() - from));
            seeds.push_back(json::serialize(json::object{{"process", some}}));
        }
        start["process"] = json::array{records.front(), records.back()};
        seeds.push_back(json::serialize(start));
    }
    for (int handle = 1; handle <= static_cast<int>(SkillConfigration::SkillHandle::RatioDamage);
         ++handle)
        seeds.push_back(skillSeed(handle));
    return seeds;
}

// The loop asks for a live, replays it, has it ended, and sets up the next.
void readLive(const std::string& input) {
    data::responses_battle said;
    json::error_code error;
    json::parse(input, error, {}, {.max_depth = 20});  // or the server couldn't send it
    if (error || !parseJson(input, said) || !said.start) return;
    Watcher& watcher = Watcher::get();
    BattleManager& battle = watcher.battle;
    {
        std::lock_guard lock(watcher.mutex);
        watcher.answer = input;
    }
    auto reaches = [&](State state, double seconds) {
        return watcher.town.playUntil([&] { return battle.BattleState == state; }, seconds);
    };
    battle.BattleInit();
    battle.BattlePlay();
    if (!reaches(State::Finish, 20)) {
        Bag skipping;
        start(skipping, battle.BattleskipEvent());
        require(reaches(State::Finish, kLongestRecord), "a live can be skipped");
    }
    look();
    reaches(State::Prepare, 8);  // the server may ask for any wait
    battle.Stop();
}

// With their first and last records only, which are due at once, and no wait after them.
Seeds liveSeeds() {
    Seeds seeds;
    for (json::object live : Watcher::get().real) {
        live["stage_list"] = json::parse(shortened(json::serialize(live["stage_list"]), 2));
        json::object& start = live["start"].as_object();
        json::array& records = start["process"].as_array();
        records.erase(records.begin() + 1, records.end() - 1);
        for (json::value& record : records) record.as_object()["pass_time"] = 0;
        start["battle_second"] = start["next_battle_wait"] = 0;
        seeds.push_back(json::serialize(live));
    }
    return seeds;
}

const Target turns{"turns", asJson, readTurns, turnSeeds};
const Target lives{"lives", asJson, readLive, liveSeeds};

}  // namespace
}  // namespace fuzz
