#pragma once

#include "shell/animation/AEPlayer.h"

namespace game {

// Shows an animation and plays it from its start, together with the particles in it.
void playFromStart(AEPlayer& player);
// Shows `stage`, which holds the player and swallows every touch, for as long as the animation of
// a combine plays.
Routine<> playCombine(Object& stage, AEPlayer& player);

}  // namespace game
