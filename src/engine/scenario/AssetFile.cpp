/*
 * Hands out one shared file per name while somebody holds it; the map's weak pointers keep nothing
 * alive, so a forgotten file is loaded afresh.
 */
#include "engine/scenario/AssetFile.h"

namespace engine {

AssetFilePtr AssetFileManager::load(const AssetFileInfo& info) {
    std::erase_if(mFiles, [](const auto& entry) { return entry.second.expired(); });
    AssetFilePtr file = mFiles[info.fileName].lock();
    if (file) return file;
    onFindAsset.raise(info, file);
    if (!file) file = std::make_shared<AssetFile>(info);
    mFiles[info.fileName] = file;
    if (read) start(file->mLoad, read(*file));
    return file;
}

}  // namespace engine
