/*
 * Keeps file access within one root folder. Each operation has resolve() check its path and hands
 * the whole path to engine::files; a refused one gives nothing, false or an empty list. The check
 * looks at the path's text first and then at where links on the disk lead, and it is made anew at
 * each call, since the links may change.
 */
#include "engine/io/Folder.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace fs = std::filesystem;

namespace engine {

// Absolute, so that it stays the same folder whatever the program's working directory becomes, and
// without a slash at its end.
Folder::Folder(std::string path)
    : mPath((fs::absolute(path) / "").lexically_normal().parent_path().string()) {}

std::optional<std::string> Folder::resolve(const std::string& path) const {
    if (files::staysInside(path)) {
        std::error_code error;
        fs::path whole = fs::path(mPath) / path;
        // weakly_canonical() follows links in the part of the path that exists and takes the rest
        // as text, so a file that is yet to be written can be checked too.
        fs::path root = fs::weakly_canonical(mPath, error), target;
        if (!error) target = fs::weakly_canonical(whole, error);
        // Where the links on the way lead, the last one included.
        auto [rootEnd, rest] =
            std::mismatch(root.begin(), root.end(), target.begin(), target.end());
        // All parts of the root must begin the target: with the root "/data/a", "/data/a/b" passes
        // and "/data/ab" doesn't, which a comparison of plain text would let through. The returned
        // path still has its links in it.
        if (!error && rootEnd == root.end()) return whole.string();
    }
    logError("refused a path that leaves ", mPath, ": ", path);
    return std::nullopt;
}

std::optional<std::string> Folder::read(const std::string& path) const {
    auto whole = resolve(path);
    return whole ? files::read(*whole) : std::nullopt;
}

bool Folder::write(const std::string& path, std::string_view bytes) const {
    auto whole = resolve(path);
    return whole && files::write(*whole, bytes);
}

std::optional<uint64_t> Folder::size(const std::string& path) const {
    auto whole = resolve(path);
    return whole ? files::size(*whole) : std::nullopt;
}

bool Folder::remove(const std::string& path) const {
    auto whole = resolve(path);
    if (!whole) return false;
    std::error_code error;
    // An empty path, "." and a link back to the root all pass resolve(). The disk is asked whether
    // it is the same folder, since the texts may differ.
    if (fs::equivalent(*whole, mPath, error)) {
        logError("refused to delete the whole of ", mPath);
        return false;
    }
    return files::remove(*whole);
}

bool Folder::makeFolder(const std::string& path) const {
    auto whole = resolve(path);
    return whole && files::makeFolder(*whole);
}

std::vector<std::string> Folder::list(const std::string& path) const {
    auto whole = resolve(path);
    return whole ? files::list(*whole) : std::vector<std::string>();
}

}  // namespace engine
