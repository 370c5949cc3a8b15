#pragma once

#include "pool/PoolCore.h"

namespace game {

// Which scenes of the story are open, and which one comes next.
class StoryQueries : public virtual PoolCore {
};

}  // namespace game
