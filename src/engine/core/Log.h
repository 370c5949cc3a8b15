#pragma once

#include <functional>
#include <sstream>
#include <string>

namespace engine {

// Joins anything that streams into one text: text("row ", 3, " is broken").
template <class... Parts>
std::string text(const Parts&... parts) {
    std::ostringstream out;
    (out << ... << parts);
    return std::move(out).str();
}

// Assert is for what can't be; Exception for one that was caught.
enum class LogLevel { Info, Warning, Error, Assert, Exception };

// Writes one line to the log. Callable from any thread.
void log(LogLevel level, const std::string& line);
// For developers: hooks and listeners hear it, and the console stays free of it.
void logForTools(const std::string& line);

template <class... Parts>
void logInfo(const Parts&... parts) {
    log(LogLevel::Info, text(parts...));
}
template <class... Parts>
void logWarning(const Parts&... parts) {
    log(LogLevel::Warning, text(parts...));
}
template <class... Parts>
void logError(const Parts&... parts) {
    log(LogLevel::Error, text(parts...));
}

// While it lives, takes every line instead of the console; listeners may stand inside each other,
// and the newest one is heard. Tests use it to expect an error, or to fail on one.
class LogListener {
public:
    using Heard = std::function<void(LogLevel, const std::string&)>;
    explicit LogListener(Heard heard);
    ~LogListener();
    LogListener(const LogListener&) = delete;
    LogListener& operator=(const LogListener&) = delete;

private:
    Heard mHeard;
    LogListener* mOuter;
    friend void log(LogLevel, const std::string&);
    friend void logForTools(const std::string&);
};

// While it lives, hears every line besides the console or the listener, on the thread that wrote it
// and under the log's lock. A line that a hook writes is told to no hook.
class LogHook {
public:
    explicit LogHook(LogListener::Heard heard);
    ~LogHook();
    LogHook(const LogHook&) = delete;
    LogHook& operator=(const LogHook&) = delete;

private:
    LogListener::Heard mHeard;
};

}  // namespace engine
