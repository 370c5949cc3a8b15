/*
 * Works out the points regained since a server timestamp from the local clock, shifted by a server
 * offset that is shared by all columns.
 */
#include "devtools/earlier/ap_column.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "base/formats/UtilityTime.h"

namespace game::earlier {
namespace {

std::int64_t localNow() {
    DateTime now = UtilityTime::GetDateTime(std::time(nullptr));
    return std::chrono::floor<std::chrono::seconds>(now.time_since_epoch()).count();
}

// For sums that wrap around.
std::uint64_t bits(std::int64_t number) {
    return static_cast<std::uint64_t>(number);
}

}  // namespace

ap_column::ap_column() : localtime(localNow()) {}

std::int32_t ap_column::current() const {
    std::int32_t natural = _natural();
    return natural < 0 ? 0 : std::min(natural, maximum);
}

std::int32_t ap_column::_natural() const {
    if (Time == 0 || interval == 0) return Base;
    // Unsigned sums wrap instead of overflowing before the cut to 32 bits. With Base 10, interval
    // 180 and 400 seconds passed, 400 / 180 gives 2 and the result is 12.
    auto passed = static_cast<std::int32_t>(bits(localNow()) - bits(Time) + bits(clockdiff()));
    return static_cast<std::int32_t>(Base + std::int64_t{passed} / interval);
}

std::int64_t ap_column::clockdiff() const {
    if (_clockdiff == 0) _clockdiff = static_cast<std::int64_t>(bits(svtm) - bits(localtime));
    return _clockdiff;
}

}  // namespace game::earlier
