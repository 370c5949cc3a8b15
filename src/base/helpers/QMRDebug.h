#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "base/formats/TextFormat.h"
#include "base/helpers/ExtensionLog.h"
#include "engine/core/Object.h"

namespace game {

// For whoever looks for a fault: the log, and files of their own.
class QMRDebug {
public:
    // The time of day to the millisecond, as an invisible mark in front of a line of the log.
    static std::string now();

    // With a context, the line begins with that object's name.
    using Context = const engine::Object*;
    static void Log(const std::string& message, Context context = nullptr);
    static void LogWarning(const std::string& message, Context context = nullptr);
    static void LogError(const std::string& message, Context context = nullptr);
    static void LogException(const std::exception& exception, Context context = nullptr);

    // "{0}" and so on stand for the arguments.
    using Arguments = std::vector<TextValue>;
    static void LogFormat(std::string_view format, const Arguments& arguments);
    static void LogWarningFormat(std::string_view format, const Arguments& arguments);
    static void LogErrorFormat(std::string_view format, const Arguments& arguments);

    // Lines of a topic and assertions are switched off in this client: they write nothing.
    static void Log(ExtensionLog::TYPE, const std::string&) {}
    static void LogWarning(ExtensionLog::TYPE, const std::string&) {}
    static void LogError(ExtensionLog::TYPE, const std::string&) {}
    static void LogFormat(ExtensionLog::TYPE, std::string_view, const Arguments&) {}
    static void LogAssert(bool /*condition*/, const std::string& = {}, Context = nullptr) {}

    // Below "logs" in the client's own folder, and nowhere else. A text gets a line end.
    static void WriteToFile(const std::string& name, std::string_view text, bool isAppending);
    static void WriteToFile(const std::string& name, std::string_view bytes);
};

}  // namespace game
