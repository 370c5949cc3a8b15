#include "engine/platform/services/Desktop.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <cstring>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr double kSoon = 5;  // seconds; what ends later has shown something

std::vector<pid_t> gStarted;  // and not known to have ended

bool mayBeOpened(const std::string& address) {
    std::string scheme = address.substr(0, address.find(':'));
    std::transform(scheme.begin(), scheme.end(), scheme.begin(),
                   [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    return scheme.size() < address.size() &&
           (scheme == "http" || scheme == "https" || scheme == "mailto");
}

// Japanese, blanks and line ends in the form that every browser and mail program takes.
std::string escaped(const std::string& address) {
    std::string out;
    for (unsigned char c : address) {
        if (std::isalnum(c) || (c && std::strchr("-._~:/?#[]@!$&'()*+,;=%", c))) {
            out += static_cast<char>(c);
        } else {
            char code[4];
            std::snprintf(code, sizeof code, "%%%02X", c);
            out += code;
        }
    }
    return out;
}

// Notices know mark-up, and the program that sends them knows backslashes.
std::string plain(const std::string& text) {
    std::string out;
    for (char c : text) {
        switch (c) {
            case '&':
                out += "&amp;";
                break;
            case '<':
                out += "&lt;";
                break;
            case '>':
                out += "&gt;";
                break;
            case '\\':
                out += "\\\\";
                break;
            default:
                out += c;
        }
    }
    return out;
}

}  // namespace

int startProgram(const std::vector<std::string>& command) {
    std::erase_if(gStarted, [](pid_t program) { return waitpid(program, nullptr, WNOHANG) != 0; });

    std::vector<char*> arguments;
    for (const std::string& argument : command) {
        arguments.push_back(const_cast<char*>(argument.c_str()));
    }
    arguments.push_back(nullptr);

    // It says nothing on our terminal, doesn't end with us, and holds none of our files and ports.
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    for (int file : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO}) {
        posix_spawn_file_actions_addopen(&files, file, "/dev/null", O_RDWR, 0);
    }
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);
    pid_t program = 0;
    int error =
        posix_spawnp(&program, arguments[0], &files, &attributes, arguments.data(), environ);
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error) {
        logWarning("cannot start ", command[0], ": ", std::strerror(error));
        return 0;
    }
    gStarted.push_back(program);
    return program;
}

bool hasFailed(int process) {
    auto found = std::ranges::find(gStarted, process);
    int result = 0;
    if (found == gStarted.end() || waitpid(process, &result, WNOHANG) == 0) return false;
    gStarted.erase(found);
    return result != 0;
}

void Desktop::open(const std::string& address) {
    bool isAllowed = mayBeOpened(address);
    if (!isAllowed) logWarning("refused to open ", address);
    int process = isAllowed ? start({"xdg-open", escaped(address)}) : 0;
    mOpening.clear();  // who taps again and again is told once
    engine::start(mOpening, tellOfFailure(process, address));
}

// Where nothing is there to open it with, the program that looks for it soon ends with an error.
Routine<> Desktop::tellOfFailure(int process, std::string address) {
    double last = Engine::get().unscaledTime() + kSoon;
    bool isFailure = process == 0;
    do {
        co_await frames(1);
        isFailure = isFailure || hasFailed(process);
    } while (!isFailure && Engine::get().unscaledTime() < last);
    if (isFailure) failed.raise(address);
}

bool Desktop::notify(const std::string& title, const std::string& text) {
    return start({"notify-send", "--", title, plain(text)});
}

}  // namespace engine
