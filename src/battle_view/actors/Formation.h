#pragma once

#include "base/Game.h"
#include "battle/replay/BattleCommon.h"

namespace game {

// Where the dancers stand: on its ten children, the player's first.
class Formation : public Component {
public:
    Vec3 GetPosition(int id, int positionId) const {
        size_t anchor = id * BattleCommon::MAX_PARTY_COUNT + positionId;
        return {object().child(anchor).worldPosition().xy(), static_cast<float>(anchor)};
    }
};

}  // namespace game
