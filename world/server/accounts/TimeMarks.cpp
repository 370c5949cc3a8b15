/*
 * Brings times in a player's record that lie beyond now back to it, or to the latest value they
 * may rightly hold. takeBackMarksAhead goes through the running live, then the day marks under
 * own(), then the flags and last login in pc(). What isn't ahead stays as it is, so a second call
 * with the same now changes nothing more.
 */
#include "server/accounts/TimeMarks.h"

#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "server/core/Player.h"
#include "server/social/Guilds.h"

namespace world {
namespace {

bool isAhead(const json::object& record, std::string_view mark, std::int64_t latest) {
    return numberAt<std::int64_t>(record, mark) > latest;
}

void takeBack(json::object& record, std::string_view mark, std::int64_t latest) {
    if (isAhead(record, mark, latest)) record[mark] = latest;
}

// A live that began at a time which hasn't come is over, and the next one needn't wait for it.
void takeBackLive(Player& player, std::int64_t now) {
    json::object& own = player.own();
    // With now at 1000, a live that began at 900 and ends at 1060 runs on, and a next_battle_time
    // of 1090 becomes 1060. Had the live begun at 5000, its end and the next battle would both
    // become 1000.
    std::int64_t latest = now;
    if (json::value* live = own.if_contains("live")) {
        if (isAhead(own, "live_began", now) || !own.contains("live_began"))
            takeBack(live->as_object(), "ends", now);
        latest = std::max(now, numberAt<std::int64_t>(live->as_object(), "ends"));
    }
    if (isAhead(*player.find("battles", "1"), "next_battle_time", latest))
        player.edit("battles", "1")["next_battle_time"] = latest;
}

void takeBackDays(json::object& own, std::int64_t now) {
    const std::int64_t today = Calendar::dayOf(now);
    for (const char* day : {"mission_day", "packs_day", "vip_day"}) takeBack(own, day, today);
    for (auto& [name, day] : own) {
        if (name.starts_with("free_draw_day_") && day.to_number<std::int64_t>() > today)
            day = today;
    }
    // Allowance empties its counts when this day isn't today's. Taken back to today it matches, so
    // the counts stay and nothing is free twice.
    if (json::value* counts = own.if_contains("allowance"))
        takeBack(counts->as_object(), "day", today);
    if (json::value* bazaar = own.if_contains("bazaar"))
        takeBack(bazaar->as_object(), "day", Calendar::shopDayOf(now));
}

// Only one that is ahead is edited, for then the whole record comes with the reply.
void takeBackInRecord(Player& player, std::int64_t now) {
    struct Mark {
        const char *group, *name;
        std::int64_t latest;
    };
    // union_leave and pvpxchg may rightly lie ahead, so their limit is the furthest time that now
    // allows, not now itself.
    const Mark marks[] = {{"chargenum", "t", now},
                          {"chargedays", "t", now},
                          {"_t", "union_leave", now + kLockAfterLeaving},
                          {"_t", "pvpxchg", Calendar::nextMonday(now)}};
    for (const auto& [group, name, latest] : marks) {
        if (isAhead(player.pc().at("flags").at(group).as_object(), name, latest))
            player.editPc().at("flags").at(group).as_object()[name] = latest;
    }
    if (isAhead(player.pc(), "last_login_time", now)) player.editPc()["last_login_time"] = now;
}

}  // namespace

void takeBackMarksAhead(Player& player, std::int64_t now) {
    takeBackLive(player, now);
    takeBackDays(player.own(), now);
    takeBackInRecord(player, now);
}

}  // namespace world
