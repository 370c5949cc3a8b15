// What home shows: which events are on, and whether there is news.
#include "server/town/Home.h"

#include "server/accounts/Tutorial.h"
#include "server/battles/RaidBook.h"
#include "server/battles/Raids.h"
#include "server/core/Master.h"
#include "server/Methods.h"
#include "server/social/Guilds.h"
#include "server/town/Missions.h"

namespace world {
namespace {

json::value copyOf(const json::object* row) {
    return row ? json::value(*row) : json::value();
}

}  // namespace

void sendOpenEvents(Call& call) {
    call.result["openevents"] = {
        {"raid", copyOf(raidCampaignAt(call.master, call.now))},
        {"thanks", copyOf(call.master.rowAt(call.now, "thanksgiving"))},
    };
}

void addHome(Methods& methods) {
    methods["home/info"] = [](Call& call) {
        constexpr std::int64_t kLatestNews = 1735657200;  // 2025-01-01
        sendOpenEvents(call);
        sendRaids(call);
        // Home would remind her of the day's missions.
        if (!Tutorial{call.player, call.master, call.now}.isRunning()) sendMissions(call);
        call.result["last_info_time"] = kLatestNews;
        writeOwnGuild(call.result, call.player, *call.society, call.now);
    };
}

}  // namespace world
