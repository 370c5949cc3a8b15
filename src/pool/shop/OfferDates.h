#pragma once

#include <cstdint>

#include "pool/core/PoolCore.h"

namespace game {

// When the server's offers change: its days begin in Japan, and some offers and events end earlier.
class OfferDates : public virtual PoolCore {
public:
    // Since that Unix time, of which the pool's offers are.
    bool haveOffersChangedSince(int64_t time) const;
};

}  // namespace game
