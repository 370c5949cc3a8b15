// What home shows: which events are on, and whether there is news.
#include "server/Master.h"
#include "server/Methods.h"

namespace world {
namespace {

// Takes the first row whose span holds call.now, with both ends included: one from 100 to 200 is
// open at 200 and closed at 201. Where two spans overlap, the table's order decides.
json::value openRow(const Call& call, const char* table, const char* begin, const char* end) {
    for (const json::value& row : call.master.rows(table)) {
        bool isOpen = row.at(begin).to_number<std::int64_t>() <= call.now &&
                      call.now <= row.at(end).to_number<std::int64_t>();
        if (isOpen) return row;
    }
    // Becomes a JSON null, so that home/info still names the event while none is on.
    return nullptr;
}

}  // namespace

void addHome(Methods& methods) {
    methods["home/info"] = [](Call& call) {
        constexpr std::int64_t kLatestNews = 1735657200;  // 2025-01-01
        call.result["openevents"] = {
            {"raid", openRow(call, "raid_campaign", "begin_time", "end_time")},
            {"thanks", openRow(call, "thanksgiving", "begin", "end")},
        };
        call.result["last_info_time"] = kLatestNews;
    };
}

}  // namespace world
