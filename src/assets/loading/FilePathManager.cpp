#include "assets/loading/FilePathManager.h"

#include "assets/framework/Orvanta.h"

namespace game {

std::string FilePathManager::FilePathToFileName(const std::string& filepath) {
    size_t slash = filepath.rfind('/');
    if (slash == filepath.npos) return "/" + filepath;
    size_t backslash = filepath.rfind('\\', slash);
    return backslash == filepath.npos ? filepath : filepath.substr(backslash + 1);
}

std::string FilePathManager::GetFilePath(const std::string& filename) {
    bool isPath = filename.find("Assets") != filename.npos;
    std::string name = isPath ? FilePathToFileName(filename) : filename;
    return Orvanta::AssetBundle_IsAssetExist(name) ? name : "";
}

}  // namespace game
