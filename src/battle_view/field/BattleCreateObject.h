#pragma once

#include "base/Game.h"

namespace game {

// Makes what the live needs on its field, whose root it stands on: the dancers, the crowd, and the
// display over them.
class BattleCreateObject : public Component {
public:
    Routine<> InitCreateBattleNeedObject();  // fails when a template can't be had
    static bool IsCreate() { return false; }
};

}  // namespace game
