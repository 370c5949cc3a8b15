#pragma once

#include <memory>
#include <string>

#include "base/Game.h"
#include "engine/net/Http.h"

namespace game {

// Waits for an answer, so many seconds of the player's time: in all, or from the last byte that
// came. False when it took too long; it is given up then.
enum class Patience { InAll, WhileSilent };
Routine<bool> arrival(std::shared_ptr<HttpExchange> exchange, double seconds, Patience patience);

// Bytes of a download that is held in memory. The game's own have a megabyte or two.
constexpr uint64_t kLongestInMemory = 32 << 20;

// Why an answer that has arrived is of no use; empty if it is good. A page that tells of an error
// is no answer, whatever it holds.
std::string failureOf(const HttpExchange& exchange);

}  // namespace game
