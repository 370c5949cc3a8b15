#pragma once

#include <functional>
#include <stdexcept>
#include <string>

// The one way to read what can't be had again, a town or a purchase above all: it tells a file that
// isn't there from one that can't be read and from a damaged one.
namespace engine {

// There is such a file, and it is of no use now. It has to stay as it is.
struct UnusableFile : std::runtime_error {
    enum Why { Unreadable, Damaged };
    UnusableFile(std::string path, Why why, const std::string& problem);
    std::string path;
    Why why;
};

// Gets the file's bytes, and throws if it can make nothing of them.
using TakeFile = std::function<void(const std::string& bytes)>;

// False: there is no such file. Throws UnusableFile if it can't be read, or is damaged.
bool readKept(const std::string& path, const TakeFile& take);

// For what may begin afresh: a damaged file, too, counts as absent, and may be written over, for it
// has another name as well from then on, "<path>.damaged". The log tells of it.
enum class Kept { Absent, Whole, Damaged };
Kept readOrSetAside(const std::string& path, const TakeFile& take);

}  // namespace engine
