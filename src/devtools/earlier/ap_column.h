#pragma once

#include "devtools/earlier/IDataPool.h"

namespace game::earlier {

// Points that come back by the clock: `Base` at the server's `Time`, one more every `interval`
// seconds. Local time is the wall clock's, counted like Unix seconds.
struct ap_column : Record<ap_column> {
    POOL_FIELDS(Base, Int64(Time), offset, interval, maximum, Int64(svtm), Int64(localtime))
    static inline std::int64_t _clockdiff = 0;

    ap_column();
    std::int32_t current() const;   // from 0 to `maximum`
    std::int32_t _natural() const;  // without bounds
    // Server time less local time. The first that isn't 0 holds for all of them.
    std::int64_t clockdiff() const;
};

}  // namespace game::earlier
