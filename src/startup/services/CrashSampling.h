#pragma once

namespace game {

// Starts the crash reports on the share of installations that the version file asks for.
void startCrashReportsIfSampled();

}  // namespace game
