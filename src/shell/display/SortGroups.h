#pragma once

#include "base/Game.h"
#include "engine/ui/Canvas.h"

namespace game {

// What gives the object a place of its own in the draw order; added if it has none.
inline SortGroup& sortGroupOf(Object& object) {
    SortGroup* group = object.get<SortGroup>();
    return group ? *group : object.add<SortGroup>();
}

}  // namespace game
