/*
 * Hands each line to the hooks first, then to the newest listener or, without one, to the console.
 * One lock covers the whole delivery, so lines from several threads don't mix.
 */
#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>
#include <vector>

namespace engine {
namespace {

// Recursive, because a hook or listener may write a line itself while its thread holds the lock.
std::recursive_mutex gMutex;
LogListener* gListener = nullptr;
std::vector<const LogListener::Heard*> gHooks;

void tellHooks(LogLevel level, const std::string& line) {
    static bool isTelling = false;
    if (isTelling) return;
    // Resets the flag even when a hook throws; otherwise the hooks would stay deaf from then on.
    struct Telling {
        Telling() { isTelling = true; }
        ~Telling() { isTelling = false; }
    } telling;
    for (const LogListener::Heard* heard : gHooks) (*heard)(level, line);
}

}  // namespace

void log(LogLevel level, const std::string& line) {
    std::lock_guard lock(gMutex);
    tellHooks(level, line);
    if (gListener) {
        gListener->mHeard(level, line);
        return;
    }
    // In the order of LogLevel, whose value is the index.
    static const char* const names[] = {"", "warning: ", "error: ", "assertion: ", "exception: "};
    std::fprintf(level == LogLevel::Info ? stdout : stderr, "%s%s\n",
                 names[static_cast<int>(level)], line.c_str());
}

void logForTools(const std::string& line) {
    std::lock_guard lock(gMutex);
    tellHooks(LogLevel::Info, line);
    if (gListener) gListener->mHeard(LogLevel::Info, line);
}

LogListener::LogListener(Heard heard) : mHeard(std::move(heard)) {
    std::lock_guard lock(gMutex);
    mOuter = gListener;
    gListener = this;
}

LogListener::~LogListener() {
    std::lock_guard lock(gMutex);
    // Listeners must end in the reverse order of their making, or this brings back the wrong one.
    gListener = mOuter;
}

LogHook::LogHook(LogListener::Heard heard) : mHeard(std::move(heard)) {
    std::lock_guard lock(gMutex);
    gHooks.push_back(&mHeard);
}

LogHook::~LogHook() {
    std::lock_guard lock(gMutex);
    std::erase(gHooks, &mHeard);
}

}  // namespace engine
