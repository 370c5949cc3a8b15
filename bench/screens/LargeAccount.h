/*
 * Writes the characters and buildings of a large account as JSON and puts them in front of the
 * other members of a reply. Both lists are made from the same numbering, so that characters and
 * buildings refer to each other.
 */
#pragma once

#include "engine/core/Log.h"
#include "server/GameServer.h"

// For GameServer::rewrite(): the reply brings 200 characters and 3,000 buildings along, of which
// 1,200 are in the warehouse.
inline std::string withLargeAccount(const world::GameServer::Arguments&, std::string result) {
    using engine::text;
    std::string girls, buildings;
    for (int i = 0; i < 200; ++i) {
        girls += text(i ? "," : "", R"({"agent_id":"b)", i, R"(","data_id":)", 10001 + i % 20,
                      R"(,"level":)", 1 + i % 30, R"(,"equip_ids":[)");
        // Character b199 wears e1791 to e1799. The building loop finds the way back with i / 9, as
        // 1799 / 9 is 199, and leaves the buildings from e1800 on without a wearer.
        for (int slot = 0; slot < 9; ++slot)
            girls += text(slot ? "," : "", "\"e", i * 9 + slot, '"');
        girls += "]}";
    }
    for (int i = 0; i < 3000; ++i) {
        buildings += text(i ? "," : "", R"({"equip_id":"e)", i, R"(","data_id":)",
                          20101 + i % 18 * 100 + i % 4, R"(,"attach_to":[")",
                          i < 1800 ? text("b", i / 9) : "", "\"]}");
    }
    // Position 1 is just behind the opening brace. The inserted text ends in a comma, so the reply
    // must be an object with at least one member.
    return result.insert(
        1, text(R"("agents_modified":[)", girls, R"(],"equips_modified":[)", buildings, "],"));
}
