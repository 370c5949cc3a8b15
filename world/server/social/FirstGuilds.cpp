/*
 * Builds the guilds and neighbours of a new world from a data file. The neighbours and guilds that
 * the file describes are taken as they are, and then each guild is filled up to its size with a
 * crowd computed from running numbers. Nothing is random, so the same file gives the same people
 * each time.
 */
#include "server/social/FirstGuilds.h"

#include <boost/json/serialize.hpp>

#include "server/battles/Rows.h"
#include "server/core/DataFile.h"
#include "server/GameServer.h"

namespace world {
namespace {

constexpr int kFirstOfTheCrowd = 210001, kFirstGirl = 10001, kGirls = 30;

// Those who only fill a guild. Their numbers decide what they are like.
Neighbour oneOfTheCrowd(int number, const json::object& guild, const json::object& crowd) {
    auto pick = [&](const char* list, size_t index) {
        const json::array& texts = listAt(crowd, list);
        return std::string(texts[index % texts.size()].as_string());
    };
    // Counts how often the names have been used up, and shifts the endings by that. With 20 names
    // and 10 endings, numbers 0 and 20 share a name, but get the endings 0 and 1.
    size_t round = number / listAt(crowd, "names").size();
    // In a guild of level 3, number 10 gets 5 + 12 + 70 % 17 = 19, and below the favourite 10001 +
    // 110 % 30 = 10021 and the power (19 * 490 + 370) * 5 = 48400.
    int level = 5 + numberAt(guild, "level") * 4 + number * 7 % 17;
    return {.name = pick("names", number) + pick("endings", number + round),
            .introduce = pick("introductions", number),
            .level = level,
            .favourite = kFirstGirl + number * 11 % kGirls,
            .power = (level * (300 + level * 10) + number * 37 % 900) * 5,
            .minutes_away = numberAt(guild, "quiet_minutes") + number * number * 13 % 4000};
}

Society::Content read(const json::object& file) {
    Society::Content content;
    auto take = [](const json::value& value, auto& record) {
        engine::parseJson(json::serialize(value), record);
    };
    take(file.at("neighbours"), content.neighbours);
    // Runs on from guild to guild, so that no two of the crowd share an id. Changing one guild's
    // size therefore changes who fills the guilds after it.
    int crowd = 0;
    for (const json::value& value : listAt(file, "guilds")) {
        const json::object& row = value.as_object();
        Guild& guild = content.guilds[textAt(row, "id")];
        take(value, guild);
        // Members named in the file keep their places at the front, and a guild that they fill
        // already gets nobody else.
        while (guild.members.size() < numberAt<size_t>(row, "size")) {
            std::string uid = "u" + std::to_string(kFirstOfTheCrowd + crowd);
            content.neighbours[uid] = oneOfTheCrowd(crowd++, row, file.at("crowd").as_object());
            size_t place = guild.members.size();
            // The crowd gives a leader only to a guild for which the file names nobody; the places
            // 1, 13, 25 and so on are sub-leaders.
            guild.members.push_back({uid, place == 0        ? Guild::Leader
                                          : place % 12 == 1 ? Guild::SubLeader
                                                            : Guild::Member});
        }
    }
    return content;
}

}  // namespace

const Society::Content& firstGuilds() {
    // Read at the first call and then shared by the worlds, which copy it before they change
    // anything.
    static const Society::Content content =
        read(readDataFile(GameServer::dataFolder() + "/guilds.json"));
    return content;
}

}  // namespace world
