/*
 * Handles files and folders by path and turns system errors into empty or false results, mostly
 * with a line in the log. Reading goes through the inner scan(), which tells an absent file
 * (false, no error) from a failure (false and an error); its callers either log that error or hand
 * it on. Writing goes through FileWriter, whose temporary files list() leaves out and
 * removeUnfinished() deletes, both knowing them by their prefix.
 */
#include "engine/io/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>

#include "engine/core/Log.h"
#include "engine/io/FileWriter.h"

namespace fs = std::filesystem;

namespace engine::files {
namespace {

bool isUnfinished(const fs::path& file) {
    return file.filename().native().starts_with(FileWriter::kTemporaryPrefix);
}

// Logs a failure; true if there was none.
bool worked(const std::error_code& error, const char* what, const std::string& path) {
    if (error) logError("cannot ", what, " ", path, ": ", error.message());
    return !error;
}

// False and no error: there is no such file.
bool scan(const std::string& path, const std::function<void(std::string_view)>& piece,
          std::error_code& problem) {
    constexpr size_t longest = 64 * 1024;
    auto buffer = std::make_unique_for_overwrite<char[]>(longest);
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rbe"),
                                                         std::fclose);
    // ENOTDIR is absence as well: where "a" is a file, there can be no "a/b".
    if (!file && (errno == ENOENT || errno == ENOTDIR)) return false;
    // Skipped when the file didn't open, so that errno is still the one from fopen() when it is
    // put into `problem`.
    while (file) {
        size_t got = std::fread(buffer.get(), 1, longest, file.get());
        if (std::ferror(file.get())) break;
        if (got > 0) piece({buffer.get(), got});
        // A short count without an error is the end of the file. A file of exactly 64 KiB takes a
        // second round, which gets 0 bytes and passes none on; an empty one gives true without a
        // call of `piece`.
        if (got < longest) return true;
    }
    problem.assign(errno, std::generic_category());
    return false;
}

}  // namespace

bool scan(const std::string& path, const std::function<void(std::string_view)>& piece) {
    std::error_code problem;
    // worked() logs only if there is a problem; the result is false either way.
    return scan(path, piece, problem) || (worked(problem, "read", path) && false);
}

std::optional<std::string> read(const std::string& path, std::error_code& problem) {
    std::string bytes;
    std::error_code ignored;
    // Merely saves regrowing the string. If the size can't be told, or changes meanwhile, what
    // scan() finds still counts.
    if (auto expected = fs::file_size(path, ignored); !ignored) bytes.reserve(expected);
    if (!scan(path, [&](std::string_view piece) { bytes += piece; }, problem)) return std::nullopt;
    return bytes;
}

std::optional<std::string> read(const std::string& path) {
    std::error_code problem;
    auto bytes = read(path, problem);
    worked(problem, "read", path);
    return bytes;
}

bool write(const std::string& path, std::string_view bytes) {
    FileWriter writer(path);
    // When either step fails, the writer has dropped its temporary file, and the old content stays
    // in place.
    return writer.write(bytes) && writer.finish(FileWriter::Flush::Yes);
}

// Logs nothing: an absent file and one whose size can't be told look the same to the caller.
std::optional<uint64_t> size(const std::string& path) {
    std::error_code error;
    uint64_t bytes = fs::file_size(path, error);
    if (error) return std::nullopt;
    return bytes;
}

bool remove(const std::string& path) {
    std::error_code error;
    fs::remove_all(path, error);
    // An absent path is no error for remove_all(), so deleting something twice succeeds both
    // times.
    return worked(error, "delete", path);
}

bool makeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    // Goes by the error, since create_directories() also returns false for a folder that exists
    // already.
    return worked(error, "make the folder", path);
}

std::vector<std::string> list(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    fs::directory_iterator entry(folder, error);
    // An absent folder is an empty list without a log line. After other errors, the names found so
    // far are still returned.
    if (error == std::errc::no_such_file_or_directory) return names;
    for (; !error && entry != fs::directory_iterator(); entry.increment(error)) {
        if (!isUnfinished(entry->path())) names.push_back(entry->path().filename().string());
    }
    worked(error, "list", folder);
    std::sort(names.begin(), names.end());
    return names;
}

std::optional<uint64_t> freeSpace(const std::string& folder) {
    std::error_code error;
    fs::space_info space = fs::space(folder, error);
    if (!worked(error, "tell the free space of", folder)) return std::nullopt;
    if (space.capacity == 0) return std::nullopt;  // some file systems tell no sizes
    return space.available;
}

void removeUnfinished(const std::string& folder) {
    std::error_code error;
    // Gathered first and deleted afterwards, so that the walk doesn't lose entries from under
    // itself.
    std::vector<fs::path> found;
    fs::recursive_directory_iterator entry(folder, error);
    for (; !error && entry != fs::recursive_directory_iterator(); entry.increment(error)) {
        if (isUnfinished(entry->path())) found.push_back(entry->path());
    }
    for (const fs::path& path : found) remove(path.string());
}

bool staysInside(std::string_view path) {
    if (path.starts_with('/') || path.find('\0') != path.npos) return false;
    fs::path parts(path);
    // Compares whole parts: "a..b/c" passes, while "a/../b" doesn't, although it would lead back
    // inside. An empty path passes too, and stands for the folder itself.
    return std::find(parts.begin(), parts.end(), "..") == parts.end();
}

}  // namespace engine::files
