/*
 * Writes the time left until a given tick, once or every second until it is over.
 */
#include "common/widgets/Countdown.h"

#include "pool/core/PoolCore.h"
#include "shell/text/TextManager.h"

namespace game {

std::string GetRemainTime(int64_t timeEnd) {
    int64_t left = timeEnd - poolOf<PoolCore>().getNowUnixTick();
    return TextManager::getRaidBossRemainTime(std::max<int64_t>(left, 0));
}

Routine<> countDown(Label& label, int64_t timeEnd, std::function<void()> onOver, int64_t early) {
    while (poolOf<PoolCore>().getNowUnixTick() < timeEnd - early) {
        label.setText(GetRemainTime(timeEnd));
        co_await seconds(1);
    }
    label.setText(TextManager::getRaidBossRemainTime(0));
    // Comes last because it may start the next count in place of this one.
    onOver();
}

}  // namespace game
