/*
 * Derives the client's folders from one root and measures the space left for downloads.
 */
#include "base/settings/LocalFolders.h"

#include "engine/io/Files.h"

namespace game::LocalFolders {
namespace {

std::string gRoot = ".";

}  // namespace

void set(const std::string& root) {
    gRoot = root;
}
std::string preferences() {
    return gRoot + "/preferences";
}
std::string persistent() {
    return gRoot + "/files";
}
std::string cache() {
    return gRoot + "/cache";
}

int64_t freeMegabytes() {
    // The shift turns bytes into whole megabytes, rounded down; an unknown free space counts as 0,
    // and so as full.
    return static_cast<int64_t>(engine::files::freeSpace(cache()).value_or(0) >> 20);
}

bool areFull() {
    constexpr int64_t kLargestDownload = 16;
    return freeMegabytes() < kLargestDownload;
}

}  // namespace game::LocalFolders
