/*
 * Walks a folder with all its subfolders and notes the files in it, both as a list and by key.
 */
#include "assets/loading/ResourcesManager.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "assets/loading/FilePathManager.h"
#include "engine/core/Log.h"

namespace game {

void ResourcesManager::UpdateAssets(const std::string& folder) {
    logInfo("UpdateAssets");
    // Emptied before the walk, so that an exception from the iterator leaves no old entries
    // behind.
    resourcesassets = {};
    // The set sorts the paths, so the result doesn't depend on the order in which the file system
    // gives them.
    std::set<std::string> paths;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        std::string path = entry.path().string();
        std::ranges::replace(path, '\\', '/');
        // Skips a file if ".meta" occurs anywhere in its path, even in a folder's name.
        if (entry.is_regular_file() && path.find(".meta") == path.npos) paths.insert(path);
    }
    for (const std::string& path : paths) {
        std::string key = FilePathManager::FilePathToFileName(path);
        logInfo("Path:", path);
        logInfo("FileName:", key);
        resourcesassets.filepath.emplace(key, path);
        resourcesassets.filelist.push_back(path);
    }
}

}  // namespace game
