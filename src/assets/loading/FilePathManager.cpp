/*
 * Finds the full path of an asset in the stored bundle lists by a shortened key. The table is
 * filled by the first look-up and shared by all later ones.
 */
#include "assets/loading/FilePathManager.h"

#include <unordered_map>

#include "assets/framework/Orvanta.h"

namespace game {
namespace {

std::unordered_map<std::string, std::string> filelist;

}  // namespace

void FilePathManager::CreateFileList() {
    for (const AssetBundleList& list : Orvanta::AssetBundle_AssetBundleLists()) {
        for (const AssetBundleInfo& bundle : list.assetBundles) {
            for (const std::string& path : bundle.assetNames) {
                // try_emplace leaves an existing key alone, so earlier lists win.
                filelist.try_emplace(FilePathToFileName(path), path);
            }
        }
    }
}

std::string FilePathManager::FilePathToFileName(const std::string& filepath) {
    size_t slash = filepath.rfind('/');
    if (slash == filepath.npos) return "/" + filepath;
    // Searches backwards from the last slash: "A\B/c.png" becomes "B/c.png", "A/B/c.png" stays
    // whole, and "c.png" became "/c.png" above.
    size_t backslash = filepath.rfind('\\', slash);
    return backslash == filepath.npos ? filepath : filepath.substr(backslash + 1);
}

std::string FilePathManager::GetFilePath(const std::string& filename) {
    // An empty table is filled anew at each look-up, so lists that arrive late are still found; a
    // filled one isn't refreshed here.
    if (filelist.empty()) CreateFileList();
    bool isPath = filename.find("Assets") != filename.npos;
    // A name without "Assets" must already be in the form of a key.
    auto found = filelist.find(isPath ? FilePathToFileName(filename) : filename);
    return found == filelist.end() ? "" : found->second;
}

}  // namespace game
