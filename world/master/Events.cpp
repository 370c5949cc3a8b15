// Events that take turns through every month, so that one is always on and the other near.
#include <boost/json/serialize.hpp>
#include <chrono>
#include <set>
#include <stdexcept>

#include "master/Tables.h"

namespace world {
namespace {

constexpr int kFirstYear = 2024, kLastYear = 2037;

// A row for each round of each month, with its beginning and its last second.
void repeat(Tables& tables, const char* table, const char* begin, const char* end) {
    using namespace std::chrono;
    int id = 0;
    const json::array events = tables.take(table);
    tables[table];  // it may be empty
    for (const json::value& event : events) {
        const json::array &firstDays = cell(event, "first_day").as_array(),
                          &lastDays = cell(event, "last_day").as_array();
        const size_t rounds = firstDays.size();
        if (lastDays.size() != rounds)
            throw std::runtime_error(placeOf(event) + ": each first_day needs its last_day");
        for (size_t round = 0; round < (kLastYear - kFirstYear + 1) * 12 * rounds; ++round) {
            year_month here = year(kFirstYear) / 1 + months(round / rounds);
            auto lastOfMonth = static_cast<int>(static_cast<unsigned>((here / last).day()));
            int y = static_cast<int>(here.year()),
                m = static_cast<int>(static_cast<unsigned>(here.month()));
            int lastOne = std::min(lastDays.at(round % rounds).to_number<int>(), lastOfMonth);
            json::object row = event.as_object();
            row.erase("first_day");
            row.erase("last_day");
            row["ID"] = ++id;
            row[begin] = unixTime(y, m, firstDays[round % rounds].to_number<int>());
            row[end] = unixTime(y, m, lastOne) + 24 * 60 * 60 - 1;
            tables.add(table, std::move(row));
        }
    }
}

// Who is named must be there, or won lives couldn't end.
void checkBosses(const Tables& tables) {
    std::set<std::int64_t> bosses{0};  // for nobody
    for (const json::value& boss : tables.at("raid_boss")) bosses.insert(number(boss, "ID"));
    auto check = [&](const json::value& row, const json::value& boss) {
        if (!boss.is_int64() || !bosses.contains(boss.get_int64()))
            throw std::runtime_error(placeOf(row) + ": there is no raid boss " +
                                     json::serialize(boss));
    };
    for (const json::value& boss : tables.at("raid_boss")) {
        if (const json::value* next = boss.as_object().if_contains("next_id")) check(boss, *next);
    }
    for (const json::value& campaign : tables.at("raid_campaign")) {
        const json::array& firsts = cell(campaign, "appear_boss").as_array();
        if (firsts.empty()) throw std::runtime_error(placeOf(campaign) + ": nobody would appear");
        for (const json::value& boss : firsts) check(campaign, boss);
    }
}

}  // namespace

void makeEvents(Tables& tables) {
    checkBosses(tables);
    repeat(tables, "raid_campaign", "begin_time", "end_time");
    repeat(tables, "thanksgiving", "begin", "end");

    // All sides of a raid boss grow with its power.
    for (json::value& boss : tables["raid_boss"]) {
        json::object& row = boss.as_object();
        int power = number(boss, "power");
        row.erase("power");
        for (const char* column : {"farming", "industry", "commerce"}) {
            row[column] = power;
            row[std::string("visitor_") + column] = power * 2 / 5;
            row[std::string("visitor_add_") + column] = power / 20;
        }
        for (const char* column : {"charm", "offence", "defence", "satisfaction", "mental"}) {
            row[column] = power / 2;
        }
    }
}

void makeLevels(Tables& tables) {
    // The ranks that open something take days, and the highest about as long as the last stage.
    constexpr int kHighest = 100, kLastQuick = 30;
    for (int level = 1, sum = 0; level <= kHighest; ++level) {
        tables.add("explevel", {{"ID", level}, {"level", level}, {"sumexp", {sum}}});
        int late = std::max(level - kLastQuick, 0);
        sum += 20 * level + 2 * level * level + 50 * late * late;
    }
}

}  // namespace world
