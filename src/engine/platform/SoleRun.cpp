/*
 * Locks the folder itself, without waiting, and keeps it open for the object's life, since closing
 * it gives up the lock.
 */
#include "engine/platform/SoleRun.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

#include "engine/io/Files.h"
#include "engine/platform/StartFailure.h"

namespace engine {

SoleRun::SoleRun(const std::string& folder) {
    files::makeFolder(folder);
    // Closed on exec, or a program started from here would inherit the lock.
    mFolder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Where there are no locks, it plays.
    mIsSecond = mFolder >= 0 && flock(mFolder, LOCK_EX | LOCK_NB) && errno == EWOULDBLOCK;
}

SoleRun::~SoleRun() {
    if (mFolder >= 0) close(mFolder);
}

int SoleRun::tellOfTheFirst() {
    return tellOfFailedStart("ゲームはすでに起動しています。\nThe game is running already.");
}

}  // namespace engine
