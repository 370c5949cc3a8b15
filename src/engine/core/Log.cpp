#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

namespace engine {
namespace {

std::recursive_mutex gMutex;
LogListener* gListener = nullptr;

}  // namespace

void log(LogLevel level, const std::string& line) {
    std::lock_guard lock(gMutex);
    if (gListener) {
        gListener->mHeard(level, line);
        return;
    }
    static const char* const names[] = {"", "warning: ", "error: "};
    std::fprintf(level == LogLevel::Info ? stdout : stderr, "%s%s\n",
                 names[static_cast<int>(level)], line.c_str());
}

LogListener::LogListener(Heard heard) : mHeard(std::move(heard)) {
    std::lock_guard lock(gMutex);
    mOuter = gListener;
    gListener = this;
}

LogListener::~LogListener() {
    std::lock_guard lock(gMutex);
    gListener = mOuter;
}

}  // namespace engine
