#pragma once

#include "pool/PoolCore.h"

namespace game {

// What VIPs get, and what they still have to buy for it.
class VipQueries : public virtual PoolCore {
};

}  // namespace game
