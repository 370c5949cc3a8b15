/*
 * Writes to a temporary file in the target's own folder, and finish() renames it over the target,
 * so that the new content appears in one step. An open mFile means that writing may go on, and a
 * non-empty mTemporary that there is a name to unlink. drop() resets both, so the destructor finds
 * nothing to do after finish() or a failure.
 */
#include "engine/io/FileWriter.h"

#include <fcntl.h>
#include <stdlib.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <system_error>
#include <utility>

#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace engine {

FileWriter::FileWriter(std::string path) : mPath(std::move(path)) {
    std::filesystem::path folder = std::filesystem::path(mPath).parent_path();
    if (!folder.empty() && !files::makeFolder(folder.string())) return;
    mTemporary = (folder / kTemporaryPrefix).string() + "XXXXXX";
    mFile = mkostemp(mTemporary.data(), O_CLOEXEC);  // readable by this user alone
    if (mFile < 0) fail();
}

FileWriter::~FileWriter() {
    drop();
}

bool FileWriter::write(std::string_view bytes) {
    while (mFile >= 0 && !bytes.empty()) {
        ssize_t written = ::write(mFile, bytes.data(), bytes.size());
        if (written >= 0) {
            // The system may take only a part of the bytes; the rest goes in the next round.
            bytes.remove_prefix(static_cast<size_t>(written));
        } else if (errno != EINTR) {
            return fail();
        }
    }
    return mFile >= 0;
}

bool FileWriter::finish(Flush flush) {
    if (mFile < 0 || (flush == Flush::Yes && fsync(mFile) != 0)) return fail();
    // The member is reset before the result is known, so that drop() doesn't close the same
    // descriptor again.
    bool isClosed = close(std::exchange(mFile, -1)) == 0;
    if (!isClosed || std::rename(mTemporary.c_str(), mPath.c_str()) != 0) return fail();
    mTemporary.clear();
    return true;
}

bool FileWriter::fail() {
    // Without a temporary name, the reason was logged before, by files::makeFolder() or an earlier
    // fail(), and errno no longer belongs to it.
    if (!mTemporary.empty()) {
        logError("cannot write ", mPath, ": ", std::generic_category().message(errno));
    }
    drop();
    return false;
}

void FileWriter::drop() {
    if (mFile >= 0) close(std::exchange(mFile, -1));
    if (!mTemporary.empty()) unlink(mTemporary.c_str());
    mTemporary.clear();
}

}  // namespace engine
