/*
 * Reads a file through a callback and sorts what goes wrong: an error of reading becomes
 * Unreadable, an exception from the callback Damaged. readOrSetAside() passes the first on and
 * answers the second by giving the file another name, before its caller may write over it.
 */
#include "engine/io/KeptFile.h"

#include <filesystem>
#include <utility>

#include "engine/core/Log.h"
#include "engine/io/Files.h"

namespace fs = std::filesystem;

namespace engine {
namespace {

// By a link, for the program may end before anything has taken the file's place.
std::string setAside(const UnusableFile& file) {
    for (int number = 1;; ++number) {
        std::string aside = file.path + ".damaged" + (number > 1 ? std::to_string(number) : "");
        std::error_code error;
        if (fs::equivalent(file.path, aside, error)) return aside;  // by an earlier start
        // Fails if the name is taken, so an older damaged file isn't lost: when ".damaged" belongs
        // to another file, ".damaged2" is tried next.
        fs::create_hard_link(file.path, aside, error);
        if (!error) return aside;
        // Without a second name the file must not be written over, so the caller gets the
        // exception instead of Kept::Damaged.
        if (error != std::errc::file_exists) throw file;
    }
}

}  // namespace

UnusableFile::UnusableFile(std::string file, Why why, const std::string& problem)
    : runtime_error(text(file, why == Damaged ? " is damaged: " : " can't be read: ", problem)),
      path(std::move(file)),
      why(why) {}

bool readKept(const std::string& path, const TakeFile& take) {
    std::error_code problem;
    auto bytes = files::read(path, problem);
    // An absent file sets no problem: it gets past this line, `take` isn't called, and the result
    // is false.
    if (problem) throw UnusableFile(path, UnusableFile::Unreadable, problem.message());
    try {
        if (bytes) take(*bytes);
    } catch (const std::exception& damage) {
        throw UnusableFile(path, UnusableFile::Damaged, damage.what());
    }
    return bytes.has_value();
}

Kept readOrSetAside(const std::string& path, const TakeFile& take) {
    try {
        return readKept(path, take) ? Kept::Whole : Kept::Absent;
    } catch (const UnusableFile& file) {
        if (file.why != UnusableFile::Damaged) throw;
        logError(file.what(), "; it is kept as ", setAside(file), ", and begins afresh");
        return Kept::Damaged;
    }
}

}  // namespace engine
