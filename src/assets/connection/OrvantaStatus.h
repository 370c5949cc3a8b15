#pragma once

namespace game {

// What an answer of the framework's servers shows besides what was asked for.
struct OrvantaStatus {
    bool inMaintenance = false, isAuthFailed = false;
    bool HasError() const { return inMaintenance || isAuthFailed; }
};

}  // namespace game
