#pragma once

#include <stdexcept>

#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {

// What her VIP level allows a player: her row of "vipflag".
inline const json::object& vipRowOf(const Player& player, const Master& master) {
    for (const json::value& row : master.rows("vipflag")) {
        if (row.at("viplevel") == player.pc().at("vip_level")) return row.as_object();
    }
    throw std::runtime_error("a player has a VIP level that there isn't");
}

}  // namespace world
