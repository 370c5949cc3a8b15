#include "startup/services/CrashSampling.h"

#include <charconv>

#include "base/device/Services.h"
#include "base/helpers/Random.h"
#include "base/settings/SettingSaveData.h"
#include "base/settings/TemporarilySaved.h"
#include "net/singleRPCrequest.h"

namespace game {

void startCrashReportsIfSampled() {
    constexpr int kNumbers = 100000;
    const std::string& written = singleRPCrequest::smartbeat;
    int divisor = 0;
    auto [end, error] = std::from_chars(written.data(), written.data() + written.size(), divisor);
    if (error != std::errc() || end != written.data() + written.size() || divisor < 1) return;

    if (SettingSaveData::LoadSmartBeat() == 0)
        SettingSaveData::SaveSmartBeat(1 + randomBelow(kNumbers));
    bool isChosen = SettingSaveData::LoadSmartBeat() % divisor == 0;
    auto* services = platformServices();
    if (!isChosen || TemporarilySaved::smartbeatCreated || !services) return;
    TemporarilySaved::smartbeatCreated = true;
    services->crashes.start();
}

}  // namespace game
