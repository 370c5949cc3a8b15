#pragma once

#include <algorithm>

#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {

// Her level is below the one from which that row of "permission" opens a feature.
inline bool lacksPermission(const Player& player, const Master& master, const char* feature) {
    return std::ranges::any_of(master.rows("permission"), [&](const json::value& row) {
        return row.at("ID") == feature && player.pc().at("level").to_number<int>() <
                                              row.at("rule").at(0).at("pclvl").to_number<int>();
    });
}

}  // namespace world
