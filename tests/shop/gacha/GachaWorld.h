#pragma once

#include "shop/StoreWorld.h"

// A player who is about to draw.
struct GachaWorld : StoreWorld {
    static constexpr const char *kCurrent = "gacha/current", *kLot = "gacha/lot_gacha";

    GachaWorld() { server->seed(1); }
    void become(const char* player) {
        server->play(player);
        logIn();
    }
    long calls(const char* method) const { return std::ranges::count(server->asked(), method); }
    game::data::gacharec record(int32_t id) const {
        const auto& found = pool.pooledRecord<&game::data::responsebody::gachas>(id);
        return found ? *found : game::data::gacharec();
    }
};
