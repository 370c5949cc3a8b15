#pragma once

#include <algorithm>

#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {

// That level is below the one from which that row of "permission" opens a feature.
inline bool lacksPermission(int level, const Master& master, std::string_view feature) {
    return std::ranges::any_of(master.rows("permission"), [&](const json::value& row) {
        return row.at("ID").as_string() == feature &&
               level < row.at("rule").at(0).at("pclvl").to_number<int>();
    });
}
inline bool lacksPermission(const Player& player, const Master& master, std::string_view feature) {
    return lacksPermission(player.pc().at("level").to_number<int>(), master, feature);
}

}  // namespace world
