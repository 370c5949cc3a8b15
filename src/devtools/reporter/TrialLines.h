#pragma once

#include <stdexcept>
#include <string>

#include "engine/core/Log.h"

namespace game::QY {

// For trying the reporter: 0 writes a message, 1 a warning, 2 an error, 3 nothing; all else throws.
inline void writeTrialLine(int kind, const std::string& ending = "") {
    switch (kind) {
        case 0:
            return engine::logInfo("Push", ending);
        case 1:
            return engine::logWarning("Warning", ending);
        case 2:
            return engine::logError("Error", ending);
        case 3:
            return;
        default:
            throw std::runtime_error("Exception" + ending);
    }
}

}  // namespace game::QY
