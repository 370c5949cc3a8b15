#pragma once

#include <string>
#include <string_view>

#include "engine/core/Log.h"

namespace game {

// For whoever looks for a fault: the log, and files of their own.
class QMRDebug {
public:
    // The time of day to the millisecond, as an invisible mark in front of a line of the log.
    static std::string now();

    static void Log(const std::string& message) { engine::logInfo(message); }
    static void LogWarning(const std::string& message) { engine::logWarning(message); }
    static void LogError(const std::string& message) { engine::logError(message); }

    // Below "logs" in the client's own folder, and nowhere else.
    static void WriteToFile(const std::string& name, std::string_view text, bool isAppending);
};

}  // namespace game
