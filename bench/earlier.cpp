// What a large reply costs the main thread in the earlier client; its worker has parsed it.
#include <benchmark/benchmark.h>

#include "devtools/earlier/DATAPOOL.h"
#include "devtools/earlier/jsonrpc_client.h"

namespace {

using namespace game::earlier;

// So many records, with all their numbers.
JsonList rows(const RecordType& type, std::int64_t count) {
    JsonList all;
    for (std::int64_t id = 1; id <= count; ++id) {
        JsonObject row;
        for (const Field& field : type.fields) {
            bool isList = field.type->kind == Kind::Array;
            row.emplace_back(field.name, isList ? JsonValue(JsonList(3, id)) : JsonValue(id));
        }
        all.emplace_back(std::move(row));
    }
    return all;
}

void mapCardsAndWeapons(benchmark::State& state, bool isFirst) {
    const JsonValue reply = JsonObject{{"chara", rows(chara_t::staticType(), 200)},
                                       {"weapon", rows(weapon_t::staticType(), 3000)}};
    for (auto _ : state) {
        if (isFirst) {
            DATAPOOL::root.chara = nullptr;
            DATAPOOL::root.weapon = nullptr;
        }
        jsonrpc_client::loadDataPool(reply);
    }
}
BENCHMARK_CAPTURE(mapCardsAndWeapons, anew, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(mapCardsAndWeapons, inPlace, false)->Unit(benchmark::kMillisecond);

}  // namespace
