/*
 * Echoes frames back to the visitors marked for it and passes the lines of the others around chat
 * rooms. A visitor enters a room with a special frame, gets a guest name and from then on speaks
 * to everyone in that room, the speaker included. Visitors and the counters for names and lines
 * live in memory only.
 */
#include "server/development/SampleSockets.h"

#include <boost/algorithm/string/replace.hpp>
#include <ctime>
#include <iomanip>
#include <string_view>

#include "engine/core/Log.h"

namespace world {
namespace {

constexpr std::string_view kEnter{"\0room\0", 6};

std::string timeInJapan(std::int64_t now) {
    // gmtime_r() applies no time zone, so the nine hours are added beforehand: 0 gives 09:00:00.
    std::time_t shifted = now + 9 * 3600;
    std::tm parts{};
    return engine::text(std::put_time(gmtime_r(&shifted, &parts), "%T"));
}

}  // namespace

bool SampleSockets::entersRoom(const std::string& frame) {
    return frame.starts_with(kEnter);
}

void SampleSockets::hear(int port, const std::string& frame, std::int64_t now) {
    Visitor& visitor = mVisitors[port];
    if (visitor.isEchoed) return mSockets.say(port, frame);
    if (!entersRoom(frame)) return tell(visitor.room, visitor.name, frame, now);

    // A line is taken apart at its points and spaces.
    std::string room = frame.substr(kEnter.size());
    if (room.empty() || room.find_first_of(". ") != room.npos) return mSockets.drop(port);
    // A visitor who changes rooms keeps the name.
    if (visitor.name.empty()) visitor.name = engine::text("guest", ++mNames);
    visitor.room = room;
    tell(room, "system", visitor.name + "さんが" + room + "に入りました。", now);
}

// "NUMBER.ROOM.AUTHOR TIME BODY". A reader stops at the body's first space, so it gets wide ones.
void SampleSockets::tell(const std::string& room, const std::string& author, std::string body,
                         std::int64_t now) {
    boost::replace_all(body, " ", "　");
    std::string line =
        engine::text(++mLines, '.', room, '.', author, ' ', timeInJapan(now), ' ', body);
    for (const auto& [port, visitor] : mVisitors) {
        if (!visitor.isEchoed && visitor.room == room) mSockets.say(port, line);
    }
}

}  // namespace world
