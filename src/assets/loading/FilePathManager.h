#pragma once

#include <string>

namespace game::FilePathManager {

inline void Initialize() {}  // there is nothing to prepare: the first look-up does it
// Notes the paths of all stored lists by their keys. Of two with one key, the first counts.
void CreateFileList();
// The path by which the lists have an asset; empty if they didn't have it when they were noted.
std::string GetFilePath(const std::string& filename);
// What a path is known by: what follows the last backslash of its folder, and never a bare name.
std::string FilePathToFileName(const std::string& filepath);

}  // namespace game::FilePathManager
