/*
 * Times the trip of a set of tables to JSON text and back through engine::writeJson and
 * engine::parseJson. The rows are computed from their ids alone, so both directions handle the
 * same content in each run. Reading starts from a text written before the timed loop, and writing
 * from tables built before it, so neither figure includes the making of its input.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Log.h"
#include "engine/records/Fields.h"

// Reading and writing about 10 MB of table rows, as master data comes.

namespace {

struct Reward {
    std::int32_t item_id = 0;
    std::int32_t item_num = 0;
    FIELDS(item_id, item_num)
};

struct Row {
    std::int32_t ID = 0;
    std::string name;
    std::string explain;
    std::int32_t rarity = 0;
    std::int32_t category = 0;
    std::string icon_asset_id;
    std::int32_t begin = 0;
    std::int32_t end = 0;
    std::int32_t farm = 0;
    std::int32_t industry = 0;
    std::int32_t commerce = 0;
    double grow_factor = 0;
    std::vector<std::int32_t> skill_id;
    std::vector<Reward> reward;
    std::int32_t sort_id = 0;
    FIELDS(ID, name, explain, rarity, category, icon_asset_id, begin, end, farm, industry, commerce,
           grow_factor, skill_id, reward, sort_id)
};

struct Tables {
    std::vector<Row> item;
    // Holds the same rows as item, each in an allocation of its own, so that both ways of keeping
    // a row are measured.
    std::vector<std::shared_ptr<Row>> equip;
    FIELDS(item, equip)
};

Tables tables() {
    const auto row = [](std::int32_t id) {
        // Row 7, for example, has rarity 2, category 7, farm 21 and a grow_factor of 1.25 + 7 /
        // 8.0 = 2.125. The initializers have to stay in the order in which Row declares its
        // members.
        return Row{.ID = id,
                   .name = engine::text("桜並木の噴水広場", id),
                   .explain = "町のみんなが集まる広場。\n農業と商業の力が上がります。",
                   .rarity = id % 5,
                   .category = id % 9,
                   .icon_asset_id = engine::text("icon_equip_", id),
                   .begin = 1500000000 + id,
                   .end = 1600000000 + id,
                   .farm = id * 3 % 1000,
                   .industry = id * 5 % 1000,
                   .commerce = id * 7 % 1000,
                   .grow_factor = 1.25 + id % 100 / 8.0,
                   .skill_id = {15001 + id % 900, 15002, 15003},
                   .reward = {{40001, 3}, {40002, id % 10}},
                   .sort_id = id};
    };
    Tables tables;
    for (std::int32_t id = 0; id < 12500; ++id) {
        tables.item.push_back(row(id));
        tables.equip.push_back(std::make_shared<Row>(row(id)));
    }
    return tables;
}

void readTables(benchmark::State& state) {
    const std::string json = engine::writeJson(tables());
    for (auto _ : state) {
        // New in each pass, so no pass fills vectors that already have capacity. Its destruction
        // falls into the measured time.
        Tables read;
        if (!engine::parseJson(json, read)) state.SkipWithError("unreadable");
        benchmark::DoNotOptimize(read);
    }
    // Counts the text in millions of bytes, to set the time against.
    state.counters["MB"] = static_cast<double>(json.size()) / 1e6;
}
BENCHMARK(readTables)->Unit(benchmark::kMillisecond);

void writeTables(benchmark::State& state) {
    const Tables written = tables();
    for (auto _ : state) benchmark::DoNotOptimize(engine::writeJson(written));
}
BENCHMARK(writeTables)->Unit(benchmark::kMillisecond);

}  // namespace
