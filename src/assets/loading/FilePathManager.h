#pragma once

#include <string>

namespace game::FilePathManager {

// The path by which the lists have an asset; empty if they don't have it.
std::string GetFilePath(const std::string& filename);
// What a path is known by: what follows the last backslash of its folder, and never a bare name.
std::string FilePathToFileName(const std::string& filepath);

}  // namespace game::FilePathManager
