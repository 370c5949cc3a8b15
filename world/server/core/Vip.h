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
    throw std::runtime_error("vipflag has no row for the viplevel " +
                             std::to_string(player.pc().at("vip_level").to_number<int>()));
}

}  // namespace world
