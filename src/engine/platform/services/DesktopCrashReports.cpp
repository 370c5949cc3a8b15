#include "engine/platform/services/DesktopCrashReports.h"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <ctime>

#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace engine {
namespace {

// All that a crashed program may still use: what was made ready before.
char gReport[4096];
char gStack[64 * 1024];  // for when the ordinary one is full

const char* nameOf(int signal) {
    switch (signal) {
        case SIGSEGV:
            return "SIGSEGV\n";
        case SIGBUS:
            return "SIGBUS\n";
        case SIGFPE:
            return "SIGFPE\n";
        case SIGILL:
            return "SIGILL\n";
        default:
            return "SIGABRT\n";
    }
}

void report(int signal) {
    int file = open(gReport, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file >= 0) {
        const char* name = nameOf(signal);
        if (write(file, name, std::strlen(name)) > 0) {
            void* places[64];
            backtrace_symbols_fd(places, backtrace(places, 64), file);
        }
        close(file);
    }
    raise(signal);  // which now ends the program as it would have
}

}  // namespace

void DesktopCrashReports::start() {
    std::string path = text(mFolder, "/crash-", std::time(nullptr), "-", getpid(), ".txt");
    if (!files::makeFolder(mFolder) || path.size() >= sizeof gReport) return;
    std::strcpy(gReport, path.c_str());

    void* place;
    backtrace(&place, 1);  // the first call loads a library, which a crashed program can't
    stack_t stack{};
    stack.ss_sp = gStack;
    stack.ss_size = sizeof gStack;
    sigaltstack(&stack, nullptr);
    struct sigaction action{};
    action.sa_handler = report;
    action.sa_flags = static_cast<int>(SA_RESETHAND) | SA_ONSTACK;
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT})
        sigaction(signal, &action, nullptr);
}

}  // namespace engine
