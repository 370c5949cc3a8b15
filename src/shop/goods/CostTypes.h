#pragma once

#include <cstdint>
#include <functional>

#include "base/Game.h"
#include "engine/core/Routine.h"

// What goods are paid with, by the cost type of their rows.
namespace game {

// Of a cost type that the shops don't know, she always has enough.
bool isShortOf(int32_t costType, int64_t price);
// The dialog that says so.
const char* shortageDialogOf(int32_t costType);
// Tells the player that her material is too little, and offers the sale of parts that brings more.
Routine<> offerToSellParts(std::function<void()> closed);

}  // namespace game
