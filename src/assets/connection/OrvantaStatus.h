#pragma once

#include <string>

namespace game {

// What an answer of the framework's servers shows besides what was asked for.
struct OrvantaStatus {
    bool inMaintenance = false, isAuthFailed = false;
    bool HasError() const { return inMaintenance || isAuthFailed; }
    std::string ToString(const char* gap = " ") const {
        auto word = [](bool is) { return std::string(is ? "True" : "False"); };
        return "inMaintenance:" + word(inMaintenance) + gap + "isAuthFailed:" + word(isAuthFailed);
    }
};

}  // namespace game
