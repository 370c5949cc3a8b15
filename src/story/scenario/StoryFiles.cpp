/*
 * Finds and loads the files a scenario names. The constructor moves a file into another folder by
 * rewriting loadPath; readStoryFile later turns that path into an asset path and fills the member
 * that suits the file's type.
 */
#include "story/scenario/StoryFiles.h"

#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "engine/core/Log.h"

namespace game {
namespace {

// The path is taken by value because the routine outlives the call that starts it. The asset is a
// reference, so its file must live until the routine ends.
template <class T>
Routine<> fill(T& asset, std::string path) {
    // The viewer begins without the lists of bundles, and only one request can fetch them.
    co_await until([] {
        return Orvanta::Debug_AssetBundle_FeatureState() !=
               AssetBundlesFeatureState::ListDownoading;
    });
    auto request = AssetManager::Asset_LoadAssetAsync<T>(path);
    co_await until([&] { return request->isDone; });
    asset = request->asset;
}

}  // namespace

CityLoaclCharacterFile::CityLoaclCharacterFile(const std::string& oldFolder,
                                               const std::string& newFolder,
                                               const AssetFileInfo& info)
    : AssetFile(info) {
    std::string rest = info.fileName;
    for (size_t at = 0; (at = rest.find(oldFolder, at)) != rest.npos;)
        rest.erase(at, oldFolder.size());
    loadPath = newFolder + rest;
    logForTools("LoadPath:" + loadPath);
}

std::string assetPathOf(const AssetFile& file) {
    const std::string& path = file.loadPath;
    if (path.starts_with(AppDefine::COMMON_URL)) return path;
    if (file.info.type != AssetFileType::Sound) return AppDefine::COMMON_URL + path;
    // Only the name after the last slash counts: "a/b/c" gives "c". Without a slash, rfind gives
    // npos, and adding 1 wraps to 0, so the whole name stays.
    return AppDefine::GetResourceSoundFilePath(path.substr(path.rfind('/') + 1));
}

Routine<> readStoryFile(AssetFile& file) {
    if (file.info.type == AssetFileType::Text) return fill(file.text, assetPathOf(file));
    if (file.info.type == AssetFileType::Sound) return fill(file.sound, assetPathOf(file));
    // Every type but text and sound is loaded as a picture.
    return fill(file.picture, assetPathOf(file));
}

}  // namespace game
