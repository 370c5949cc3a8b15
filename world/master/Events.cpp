// Events that come anew every month, so that one is always on.
#include <chrono>

#include "master/Tables.h"

namespace world {
namespace {

constexpr int kFirstYear = 2024, kLastYear = 2037;

// A row for each month, with its beginning and its last second.
void repeat(Tables& tables, const char* table, const char* begin, const char* end) {
    using namespace std::chrono;
    int id = 0;
    for (const json::value& event : tables.take(table)) {
        const json::value* lastDay = event.as_object().if_contains("last_day");
        for (int month = 0; month < (kLastYear - kFirstYear + 1) * 12; ++month) {
            year_month here = year(kFirstYear) / 1 + months(month);
            auto lastOfMonth = static_cast<unsigned>((here / last).day());
            int y = static_cast<int>(here.year()),
                m = static_cast<int>(static_cast<unsigned>(here.month()));
            int lastOne = lastDay ? lastDay->to_number<int>() : static_cast<int>(lastOfMonth);
            json::object row = event.as_object();
            row.erase("first_day");
            row.erase("last_day");
            row["ID"] = ++id;
            row[begin] = unixTime(y, m, number(event, "first_day"));
            row[end] = unixTime(y, m, lastOne) + 24 * 60 * 60 - 1;
            tables.add(table, std::move(row));
        }
    }
}

}  // namespace

void makeEvents(Tables& tables) {
    repeat(tables, "raid_campaign", "begin_time", "end_time");
    repeat(tables, "thanksgiving", "begin", "end");

    // All sides of a raid boss grow with its power.
    for (json::value& boss : tables["raid_boss"]) {
        json::object& row = boss.as_object();
        int power = number(boss, "power");
        row.erase("power");
        for (const char* column : {"farming", "industry", "commerce"}) {
            row[column] = power;
            row[std::string("visitor_") + column] = power * 2;
            row[std::string("visitor_add_") + column] = power / 4;
        }
        for (const char* column : {"charm", "offence", "defence", "satisfaction", "mental"}) {
            row[column] = power / 2;
        }
    }
}

void makeLevels(Tables& tables) {
    constexpr int kHighest = 100;
    for (int level = 1, sum = 0; level <= kHighest; ++level) {
        tables.add("explevel", {{"ID", level}, {"level", level}, {"sumexp", {sum}}});
        sum += 20 * level + 2 * level * level;
    }
}

}  // namespace world
