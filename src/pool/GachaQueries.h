#pragma once

#include "pool/PoolCore.h"

namespace game {

// The order of the gachas, and the login bonuses.
class GachaQueries : public virtual PoolCore {
};

}  // namespace game
