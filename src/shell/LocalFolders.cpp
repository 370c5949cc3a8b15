/*
 * Derives three folders from one root; paths asked for before set is called lie under the current
 * folder.
 */
#include "shell/LocalFolders.h"

namespace game::LocalFolders {
namespace {

std::string gRoot = ".";

}  // namespace

void set(const std::string& root) { gRoot = root; }
std::string preferences() { return gRoot + "/preferences"; }
std::string persistent() { return gRoot + "/files"; }
std::string cache() { return gRoot + "/cache"; }

}  // namespace game::LocalFolders
