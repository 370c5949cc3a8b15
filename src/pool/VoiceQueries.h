#pragma once

#include "pool/PoolCore.h"

namespace game {

// What characters say, and the picture book that lists it.
class VoiceQueries : public virtual PoolCore {
};

}  // namespace game
