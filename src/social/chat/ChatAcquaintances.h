#pragma once

#include <string>
#include <vector>

#include "base/Game.h"

// The pool holds only the profiles that were asked for last, and a player's card asks for one. The
// lists of partners and of blocked players need them all:
//
//     if (!areAcquaintancesPooled()) co_await fetchAcquaintances();
namespace game {

// The partners of personal chats, then who is blocked; each once.
std::vector<std::string> acquaintanceIds();
bool areAcquaintancesPooled();
// Under the input lock, unless nobody has asked for them (see Call.h). Without anybody to ask
// for, there is no call. False: it has failed.
Routine<bool> fetchAcquaintances(bool isAsked = true);

}  // namespace game
