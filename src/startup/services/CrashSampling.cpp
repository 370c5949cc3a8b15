/*
 * Draws one number per installation, keeps it in the settings, and starts the crash reports when
 * the configured divisor goes into it.
 */
#include "startup/services/CrashSampling.h"

#include "base/device/Services.h"
#include "base/helpers/Random.h"
#include "base/settings/SettingSaveData.h"
#include "base/settings/TemporarilySaved.h"
#include "engine/core/Digits.h"
#include "net/singleRPCrequest.h"

namespace game {

void startCrashReportsIfSampled() {
    constexpr int kNumbers = 100000;
    // Text that isn't a number counts as 0, and a divisor below 1 starts nothing and draws
    // nothing.
    int divisor = engine::parseWhole(singleRPCrequest::smartbeat).value_or(0);
    if (divisor < 1) return;

    // A stored 0 means that nothing has been drawn, so the draw is shifted to begin at 1. With a
    // divisor of 20, a stored 40 is chosen and 41 is not.
    if (SettingSaveData::LoadSmartBeat() == 0)
        SettingSaveData::SaveSmartBeat(1 + randomBelow(kNumbers));
    bool isChosen = SettingSaveData::LoadSmartBeat() % divisor == 0;
    auto* services = platformServices();
    if (!isChosen || TemporarilySaved::smartbeatCreated || !services) return;
    TemporarilySaved::smartbeatCreated = true;
    services->crashes.start();
}

}  // namespace game
