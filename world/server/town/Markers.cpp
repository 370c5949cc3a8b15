/*
 * Works out which badges a player has and keeps them in her record as a list of numbers under
 * notify_dots. Each condition is put to the part of the server that knows it, such as missions,
 * draws, the bazaar or the present box, and the list is built afresh on every call. The record is
 * edited only if the new list differs from the old one.
 */
#include "server/town/Markers.h"

#include <algorithm>

#include "server/battles/Allowance.h"
#include "server/core/Player.h"
#include "server/gacha/Draws.h"
#include "server/goods/Bazaar.h"
#include "server/social/Society.h"
#include "server/town/Missions.h"
#include "server/town/Presents.h"

namespace world {
namespace {

// Rows of data/markerlist.csv.
enum class Marker {
    // These numbers go into the record as they are, so a new entry must not shift those behind it;
    // 5, 6 and 10 are left out.
    Mission = 1,
    DailyMission,
    DailyReward,
    FreeDraw,
    Monthly = 7,
    FreeRefresh,
    GuildRequest = 9,
    Present = 11,
    FreeVersusLive,
    NewLevel
};

// Hers counts in lives once the player has seen it in the camp.
bool hasNewLevel(const json::value& girl) {
    return girl.at("m_level").to_number<int>() > girl.at("level").to_number<int>();
}

}  // namespace

void updateMarkers(Player& player, const Society& society, const Master& master, std::int64_t now) {
    json::array markers;
    auto mark = [&](Marker marker, bool isOn) {
        if (isOn) markers.emplace_back(static_cast<int>(marker));
    };
    // This may begin the day's missions anew, so the player can change here even if no badge does.
    MissionRewards waiting = missionRewards(player, master, now);
    mark(Marker::Mission, waiting.others);
    mark(Marker::DailyMission, waiting.daily);
    mark(Marker::DailyReward, waiting.allOfTheDay);
    mark(Marker::FreeDraw, hasFreeDraw(player, now));
    const json::value& boughtUntil = player.pc().at("flags").at("_t").at("monthly_gift");
    // Lit when the time bought has run out, not while it lasts.
    mark(Marker::Monthly, boughtUntil.to_number<std::int64_t>() < now);
    mark(Marker::FreeRefresh, Bazaar::hasFreeRefresh(player, master, now));
    mark(Marker::GuildRequest, society.hasRequestsFor(player.uid()));
    mark(Marker::Present, hasPresents(player, now));
    mark(Marker::FreeVersusLive, Allowance(player, master, now).freeVersusLives() > 0);
    mark(Marker::NewLevel, std::ranges::any_of(player.all("agents"), hasNewLevel));
    // Arrays are equal only in the same order, which the fixed order of the calls above ensures.
    if (player.pc().at("notify_dots") != markers)
        player.editPc()["notify_dots"] = std::move(markers);
}

}  // namespace world
