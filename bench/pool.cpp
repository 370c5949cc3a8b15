// On a large account (200 characters in 9 buildings each, 3,000 buildings, 2,000 items, 500
// jewels): how long a reply takes until the player's state, its badges and all who follow them are
// up to date, and how long the questions take that screens ask.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "base/settings/LocalFolders.h"
#include "engine/core/Log.h"
#include "engine/io/TemporaryFolder.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "social/chat/ChatManager.h"
#include "story/tutorial/TutorialCityManager.h"

using namespace game;

namespace {

// The characters wear nine buildings each, which takes 1800 of the 3000; the others are in store.
constexpr int kCharacters = 200, kEquips = 3000, kItems = 2000, kJewels = 500;

// A JSON list of what `write` makes of the numbers from 0.
template <class Write>
std::string list(int count, Write write) {
    // The comma goes before each entry but the first, so a count of 0 gives a plain []. With the
    // number itself as the entry, a count of 3 gives [0,1,2].
    std::string json = "[";
    for (int i = 0; i < count; ++i) json += text(i ? "," : "", write(i));
    return json + "]";
}

// The numbers as JSON strings: ids(9, 3) gives ["9","10","11"].
std::string ids(int first, int count) {
    return list(count, [&](int i) { return text('"', first + i, '"'); });
}

// The records that the account refers to. Its data_id values have to lie within the ranges made
// here: 10001 to 10050 for characters and 20001 to 21000 for buildings.
std::string masterData() {
    auto agents = list(50, [](int i) {
        return text(
            R"({"ID":)", 10001 + i, R"(,"grow_factor":1.2,"awaken_piece":)", 11001 + i,
            R"(,"awaken_candy":40002,"awaken_piece_num":[10,20,30],"awaken":)",
            list(3, [](int) { return R"({"pmin_farm":100,"pmax_farm":900,"max_gdp":500})"; }), "}");
    });
    // At most one of the three pmin values is above 0, chosen by the remainder of 3: building 4
    // has only pmin_indu, with 4. So the buildings differ in kind as well as in strength.
    auto equips = list(1000, [](int i) {
        return text(R"({"ID":)", 20001 + i, R"(,"rarity":)", i % 8 + 1, R"(,"equip_rank":)", i % 90,
                    R"(,"pmin_farm":)", i % 3 ? 0 : i, R"(,"pmin_indu":)", i % 3 == 1 ? i : 0,
                    R"(,"pmin_comm":)", i % 3 == 2 ? i : 0, R"(,"imin_off":)", i % 5, "}");
    });
    // The first 500 are the jewels, 70001 to 70500. The other 4500 start again at 40001, which is
    // why kJewels is taken off.
    auto items = list(5000, [](int i) {
        bool isJewel = i < kJewels;
        return text(R"({"ID":)", isJewel ? 70001 + i : 40001 + i - kJewels, R"(,"series":)", i / 10,
                    R"(,"lvl":)", i % 10, R"(,"power":5,"category":1})");
    });
    auto levels = list(
        100, [](int i) { return text(R"({"level":)", i + 1, R"(,"sumexp":[)", i * 1000, "]}"); });
    return text(R"({"agent":)", agents, R"(,"equip":)", equips, R"(,"item":)", items,
                R"(,"explevel":)", levels, R"(,"vipflag":[{"viplevel":0,"can_equip_has":5000}]})");
}

// Builds the reply that holds the whole account. Character i wears the buildings 9i to 9i+8 and
// the jewels from 70001+i on.
std::string account() {
    auto agents = list(kCharacters, [](int i) {
        return text(R"({"agent_id":"a)", i, R"(","level":50,"data_id":)", 10001 + i % 50,
                    R"(,"equip_ids":)", ids(i * 9, 9), R"(,"jewel_ids":)", ids(70001 + i, 3), "}");
    });
    // Says from the building's side what equip_ids says from the character's, and the two have to
    // agree: building 17 is on a1, since 17 / 9 is 1. From 1800 on attach_to holds an empty name.
    auto equips = list(kEquips, [](int i) {
        return text(R"({"equip_id":")", i, R"(","data_id":)", 20001 + i % 1000,
                    R"(,"attach_to":[")", i < kCharacters * 9 ? text('a', i / 9) : "", "\"]}");
    });
    // 500 jewels and then the items 40001 to 42000, three of each.
    auto items = list(kItems + kJewels, [](int i) {
        return text(R"({"item_id":")", i < kJewels ? 70001 + i : 40001 + i - kJewels,
                    R"(","num":3})");
    });
    auto teams = list(3, [](int i) {
        return text(R"({"team_id":")", i + 1,
                    R"(","agent_ids":{"center":3,"from1":["a1","a2","a3"]}})");
    });
    return text(R"({"result":{"pc":{"uid":"1","level":60},"agents":)", agents, R"(,"equips":)",
                equips, R"(,"items":)", items, R"(,"teams":)", teams, "}}");
}

// The managers and the pool that a reply passes through, filled with the large account. Members
// are destroyed from the last to the first, so the connections go before the pool and the engine,
// and the folder goes last.
struct LargeAccount {
    LargeAccount() {
        LocalFolders::set(folder.path());
        auto& root = engine.root();
        auto& tutorial = root.add<TutorialCityManager>();
        Connected<TutorialGuide>::connect(connections, tutorial);
        Connected<TutorialProgress>::connect(connections, tutorial);
        Connected<ChatClient>::connect(connections, root.add<ChatManager>());
        root.add<ScreenManager>();
        auto master = std::make_shared<data::SD_root>();
        parseJson(masterData(), *master);
        // The master records come first, since the account refers to them by data_id.
        pool.SetSDPool(master);
        take(account());
    }
    void take(const std::string& reply) {
        data::tinyresponse latest;
        // Parsing is part of the measured time, as it is part of taking a reply. A reply that
        // can't be read ends the program, so that no time is printed for it.
        if (!parseJson(reply, latest)) std::abort();
        pool.SetDataPool(reply, latest);
    }
    TemporaryFolder folder;
    Engine engine;
    DataPoolManager pool;
    Bag connections;
};

void measure(benchmark::State& state, const std::string& reply) {
    // Filled once, outside the timed loop. From the second round on, the reply meets an account
    // that has already taken it.
    LargeAccount large;
    for (auto _ : state) large.take(reply);
}

void AfterABattle(benchmark::State& state) {
    // A small change: a1 goes from level 50 to 51 and is listed with "9", the first of her nine
    // buildings. The building "new" is named both as modified and as deleted in the same reply.
    measure(state, R"({"result":{"pc":{"exp":5,"coin_s":100},
        "agents_modified":[{"agent_id":"a1","level":51,"data_id":10002,"equip_ids":["9"]}],
        "items_modified":[{"item_id":"40001","num":4}],
        "equips_modified":[{"equip_id":"new","data_id":20500}],"equips_deleted":["new"]}})");
}
BENCHMARK(AfterABattle)->Unit(benchmark::kMicrosecond);

// A boss's end as the server sends it, with the whole map. It should take under 2 ms.
void ABattlesEnd(benchmark::State& state) {
    auto areas = list(8, [](int i) {
        return text(R"({"id":)", i + 1, R"(,"name":"ひだまりの街","countly":"はじまりの国",)",
                    R"("city":"ひだまり市","pos_x":400,"pos_y":600,"is_open":1,"is_now":0})");
    });
    // Five stages for each of the eight areas: stage 12 has the id 60113 and belongs to area 3, as
    // its number 2.
    auto stages = list(40, [](int i) {
        return text(R"({"id":)", 60101 + i, R"(,"area_id":)", i / 5 + 1, R"(,"stage_id":)", i % 5,
                    R"(,"name":"中央広場","title":"はじめてのステージ","boss_name":"ひなた",)",
                    R"("pos_x":440,"pos_y":640,"reward_items":[20001,20002,20003,20004],)",
                    R"("is_open":1,"is_now":0,"is_boss":1,"normal_cleared":5,"boss_needs":5,)",
                    R"("boss_cleared":1})");
    });
    // The characters a0 to a4 with the same buildings and jewels as in account(), so the reply
    // repeats what they wear instead of changing it.
    auto girls = list(5, [](int i) {
        return text(R"({"agent_id":"a)", i, R"(","level":50,"exp":9000,"data_id":)", 10001 + i,
                    R"(,"equip_ids":)", ids(i * 9, 9), R"(,"jewel_ids":)", ids(70001 + i, 3), "}");
    });
    measure(state, text(R"({"result":{"pc":{"uid":"1","exp":5,"coin_s":100},"agents_modified":)",
                        girls, R"(,"items_modified":[{"item_id":"40001","num":4}],
        "equips_modified":[{"equip_id":"new","data_id":20500,"attach_to":[""]}],
        "battles_modified":[{"battle_id":"1","stage_id":60101,"is_boss":1,"is_win":1}],
        "battle":{"daily":{"bossbattle_left_num":2},"estimate":{"stage_id":60102,"win_rate":80},
            "end":{"is_win":1,"reward":{"exp":5,"item":[{"item_id":"20500","num":1}]}},
            "stage_list":{"area":)",
                        areas, R"(,"stage":)", stages, "}}}}"));
}
BENCHMARK(ABattlesEnd)->Unit(benchmark::kMicrosecond);

void NothingButMoney(benchmark::State& state) {
    // The smallest of the replies, for comparison: it shows what a change costs that touches no
    // character, building or item.
    measure(state, R"({"result":{"pc":{"coin_s":100}}})");
}
BENCHMARK(NothingButMoney)->Unit(benchmark::kMicrosecond);

void TheWholeAccount(benchmark::State& state) {
    // The text is made once, before the account is set up, so writing the JSON isn't measured.
    measure(state, account());
}
BENCHMARK(TheWholeAccount)->Unit(benchmark::kMicrosecond);

// The badges of all characters at once: is there something better to wear, can they grow?
int64_t countBadges(DataPoolManager& pool) {
    return std::ranges::count_if(pool.getRoomVessamorDataList(), [&](const auto& agent) {
        const std::string& id = agent->agent_id;
        // Added up rather than joined with ||, so all four questions are asked for each character
        // even if the first says yes. One yes is enough to count her.
        return pool.isHaveHighQualityBuilding(id) + pool.isHaveHighQualityJewel(id) +
                   pool.isAvailableAwake(id) + pool.isAvailableIkusei(id) >
               0;
    });
}

// What screens ask when they turn a page, each after a change of the pool, so that the first
// question pays for the indexes.
template <class Question>
void ask(benchmark::State& state, Question question) {
    LargeAccount large;
    for (auto _ : state) {
        // Within the timed loop, so each round includes telling the pool of the change as well as
        // the answer. Without it, later rounds could use indexes that the first one made.
        large.pool.poolChanged();
        // Keeps the compiler from dropping a question whose answer nobody uses.
        benchmark::DoNotOptimize(question(large.pool));
    }
}
// The name becomes the benchmark's case, as in ask/Badges, and what follows it is passed to ask as
// the question.
#define QUESTION(name, ...) BENCHMARK_CAPTURE(ask, name, __VA_ARGS__)->Unit(benchmark::kMicrosecond)
QUESTION(Badges, countBadges);
QUESTION(CharactersForATeam, [](auto& pool) { return pool.getHenseiVessamorData(TYPE_RAID); });
// Asks for a1, who exists in the account and already wears nine buildings.
QUESTION(BuildingsForAPlace,
         [](auto& pool) { return pool.getAvailableEquipBuildingDataList("a1", 0); });
QUESTION(Warehouse, [](auto& pool) { return pool.getSoukoEquipCount(); });
QUESTION(Jewels, [](auto& pool) { return pool.getSoukoJewelAll(); });

}  // namespace
