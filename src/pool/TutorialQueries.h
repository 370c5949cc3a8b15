#pragma once

#include "pool/PoolCore.h"

namespace game {

// The steps of the tutorial, and the explanations that come at their moment.
class TutorialQueries : public virtual PoolCore {
public:
    int getTutorialSequenceID() const;  // how far the player has come
};

}  // namespace game
