#include "assets/loading/AssetManager.h"

#include <algorithm>

#include "assets/framework/Orvanta.h"
#include "assets/loading/FilePathManager.h"
#include "base/addresses/AppDefine.h"
#include "base/settings/LocalPreferences.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {
namespace {

constexpr const char* SAVE_KEY_INResourceVersion = "INResourceVersion";
constexpr int INResourceVersion = 3;

// Layouts that never come from bundles: what there is before anything has been downloaded, and what
// tells of its failure.
constexpr std::string_view kAlwaysInside[] = {
    "ScreenADVViewerMain",
    "DialogDevelopmentSelectServer",
    "DialogMultipurpose",
    "DialogNetworkError",
    "ScreenInitialize",
    "DialogRuleAgreement",
    "DialogRule",
    "DialogWayToStartChoice",
    "DialogSNSRenkeiTakeOver",
};

// The file's name, without its ending.
std::string_view nameOf(std::string_view path) {
    path.remove_prefix(path.rfind('/') + 1);
    return path.substr(0, path.rfind('.'));
}

// Where an asset is if it ships inside the program.
template <class T>
std::string placeInside(std::string_view path) {
    if (std::is_same_v<T, TemplatePtr>) return text("layouts/", nameOf(path), ".xml");
    if (path.starts_with(AppDefine::COMMON_URL)) path.remove_prefix(AppDefine::COMMON_URL.size());
    if (std::is_same_v<T, SpritePtr>) return std::string(path);
    for (std::string_view folder : {"SoundData/", "SoundList/"}) {
        if (path.starts_with(folder)) path.remove_prefix(folder.size());
    }
    return text("App/", path);
}

// A load that ends with its request.
template <class T>
struct Load : ResourceRequestLight<T> {
    Bag life;
};

template <class T>
Routine<> fromInside(ResourceRequestLight<T>& request, std::string place) {
    request.asset = co_await readAsset<T>(std::move(place));
    request.isDone = true;
}

bool shipsInside(const std::string& place) {
    return App::get().resources.read(place).has_value();
}

template <class T>
Routine<> fromBundle(ResourceRequestLight<T>& request, std::string path) {
    ListDownload lists = co_await Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10);
    std::string problem = lists.reason;
    bool hasFailed = false;
    if (lists.isGood()) {
        std::string listed = FilePathManager::GetFilePath(path);
        if (!listed.empty()) path = listed;
        AssetLoad<T> load = co_await Orvanta::AssetBundle_LoadAsset<T>(path);
        request.asset = std::move(load.asset);
        problem = load.failure.reason;
        hasFailed = load.failure.error == AssetBundleLoadError::DownloadFailed;
    }
    if (!problem.empty()) {
        logError(path, " can't be had: ", problem);
        std::string place = placeInside<T>(path);
        if (shipsInside(place)) {
            co_await fromInside<T>(request, std::move(place));
            co_return;
        }
    }
    if (hasFailed) publish(AssetDownloadFailedEvent{path});
    request.isDone = true;
}

template <class T>
ResourceRequest<T> load(const std::string& path, bool isWantedFromBundles) {
    auto load = std::make_shared<Load<T>>();
    bool isInBundle = isWantedFromBundles && Orvanta::AssetBundle_IsAssetExist(path);
    std::string place = placeInside<T>(path);
    if (!isInBundle && shipsInside(place)) {
        start(load->life, fromInside<T>(*load, std::move(place)));
    } else {
        start(load->life, fromBundle<T>(*load, path));
    }
    return load;
}

}  // namespace

template <class T>
ResourceRequest<T> AssetManager::Asset_LoadAssetAsync(const std::string& path) {
    return load<T>(path, true);
}

template <class T>
ResourceRequest<T> AssetManager::Asset_LoadAssetAsyncCheckInResource(const std::string& path) {
    bool isAlwaysInside = std::is_same_v<T, TemplatePtr> &&
                          std::ranges::find(kAlwaysInside, nameOf(path)) != std::end(kAlwaysInside);
    return load<T>(path, !getForceResource() && !isAlwaysInside);
}

#define LOADABLE(T)                                                                     \
    template ResourceRequest<T> AssetManager::Asset_LoadAssetAsync(const std::string&); \
    template ResourceRequest<T> AssetManager::Asset_LoadAssetAsyncCheckInResource(      \
        const std::string&)
LOADABLE(TemplatePtr);
LOADABLE(SpritePtr);
LOADABLE(SoundClipPtr);
LOADABLE(TextAsset);
LOADABLE(FigureDataPtr);

void AssetManager::UnloadOnmemoryAsset(const std::string& assetName) {
    Orvanta::AssetBundle_UnloadOnMemoryAsset(assetName);
}

bool AssetManager::getForceResource() {
    return localPreferences().getInt(SAVE_KEY_INResourceVersion) != INResourceVersion;
}
void AssetManager::SaveINResourceVersion() {
    localPreferences().setInt(SAVE_KEY_INResourceVersion, INResourceVersion);
}
void AssetManager::ResetINResourceVersion() {
    localPreferences().setInt(SAVE_KEY_INResourceVersion, 0);
}

PreloadList AssetManager::TutorialPreloadList() {
    constexpr const char* TutorialPreloadListFilePath = "App/preload_list_tutorial.txt";
    auto text = App::get().resources.read(TutorialPreloadListFilePath);
    return PreloadList::ofText("tutorialPreloadList", text.value_or(""));
}

void AssetManager::AssetInitialize() {
    if (!CacheClearFlag) {
        Orvanta::AssetBundle_UnloadOnMemoryAssetBundles();
        return;
    }
    CacheClearFlag = Orvanta::AssetBundle_FactoryReset().has_value();
    ResetINResourceVersion();
}

}  // namespace game
