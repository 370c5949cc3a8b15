#pragma once

#include "characters/TeamsWorld.h"
#include "records/replies/RaidRecords.h"

// The ready-made player who knows five raids, each of another boss.
struct RaidWorld : TeamsWorld {
    using Raids = game::RaidQueries;
    using Network = game::NetworkManager;
    static constexpr int kMedal = 40901, kTicket = 40301;

    RaidWorld() { become("raids"); }

    // As the server tells of it now; without an id if it doesn't.
    Raids::RaidBossInfoParam raidOf(int boss) {
        isDone(Network::callRaidBossInfoList);
        for (const auto& raid : pool.getRaidBossInfoListWithFilter(Raids::RAIDTOP_TAB_INIT)) {
            if (raid.bossDataID == engine::text(boss)) return raid;
        }
        return {};
    }
};
