/*
 * Extends the store fixture with a fixed seed, so that draws repeat from run to run, and with a
 * record lookup that gives an empty record where the pool has none.
 */
#pragma once

#include "shop/StoreWorld.h"

// A player who is about to draw.
struct GachaWorld : StoreWorld {
    static constexpr const char *kCurrent = "gacha/current", *kLot = "gacha/lot_gacha";

    GachaWorld() { server->seed(1); }
    game::data::gacharec record(int32_t id) const {
        const auto& found = pool.pooledRecord<&game::data::responsebody::gachas>(id);
        return found ? *found : game::data::gacharec();
    }
};
