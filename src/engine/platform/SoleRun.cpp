#include "engine/platform/SoleRun.h"

#include <fcntl.h>
#include <SDL.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>

#include "engine/io/Files.h"

namespace engine {

SoleRun::SoleRun(const std::string& folder) {
    files::makeFolder(folder);
    mFolder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Where there are no locks, it plays.
    mIsSecond = mFolder >= 0 && flock(mFolder, LOCK_EX | LOCK_NB) && errno == EWOULDBLOCK;
}

SoleRun::~SoleRun() {
    if (mFolder >= 0) close(mFolder);
}

int SoleRun::tellOfTheFirst() {
    // In both tongues, for the system's box may have no Japanese letters.
    constexpr const char* kWords = "ゲームはすでに起動しています。\nThe game is running already.";
    std::fprintf(stderr, "%s\n", kWords);
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "City", kWords, nullptr);
    return 1;
}

}  // namespace engine
