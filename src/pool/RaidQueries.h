#pragma once

#include "pool/PoolCore.h"

namespace game {

// Raid bosses, and what they bring.
class RaidQueries : public virtual PoolCore {
};

}  // namespace game
