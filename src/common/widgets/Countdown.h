#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Game.h"
#include "engine/ui/Label.h"
#include "pool/core/ServerClock.h"

// Times are in ticks, as the pool's getNowUnixTick() counts.
namespace game {

// How long it is until then; nothing but zeros after it.
std::string GetRemainTime(int64_t timeEnd);

// Has the label tell that, at once and every second. `onOver` is called when no more than `early`
// is left, and ends the count; it may begin the next one.
//     start(mClock, countDown(*textRemainTime, timeEnd, [this] { nextPhase(); }));
Routine<> countDown(Label& label, int64_t timeEnd, std::function<void()> onOver, int64_t early = 0);

}  // namespace game
