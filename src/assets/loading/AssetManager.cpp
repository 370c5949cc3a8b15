/*
 * Loads assets by path, either from inside the program or from downloaded bundles. A caller gets a
 * request at once, and a coroutine owned by that request fills in the asset and then sets isDone;
 * the asset may still be null then. load chooses the source, and fromBundle sees to the lists
 * first and falls back on the copy inside when the bundle fails. Layouts get more care: an
 * outdated one is replaced, and a slow one isn't waited for long. A version number in the
 * preferences decides whether some assets must come from inside.
 */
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
// Raising this makes getForceResource true on a device until SaveINResourceVersion has run there.
constexpr int INResourceVersion = 3;

// The file's name, without its ending.
std::string_view nameOf(std::string_view path) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so nothing is cut. "ui/Shop.prefab"
    // gives "Shop"; a name without a dot stays whole.
    path.remove_prefix(path.rfind('/') + 1);
    return path.substr(0, path.rfind('.'));
}

// Where an asset is if it ships inside the program.
template <class T>
std::string placeInside(std::string_view path) {
    // Only the file's name counts for a layout, so two of the same name in different folders share
    // one file inside.
    if (std::is_same_v<T, TemplatePtr>) return text("layouts/", nameOf(path), ".xml");
    if (path.starts_with(AppDefine::COMMON_URL)) path.remove_prefix(AppDefine::COMMON_URL.size());
    if (std::is_same_v<T, SpritePtr> || std::is_same_v<T, FigureDataPtr>) return std::string(path);
    // A sound or a text loses its sound folder: what is "SoundData/a.ogg" by now becomes
    // "App/a.ogg".
    for (std::string_view folder : {"SoundData/", "SoundList/"}) {
        if (path.starts_with(folder)) path.remove_prefix(folder.size());
    }
    return text("App/", path);
}

// A load that ends with its request.
template <class T>
struct Load : ResourceRequestLight<T> {
    // Being a member of the derived type, it is destroyed before the base, so the coroutine ends
    // before the fields that it writes to are gone.
    Bag life;
};

template <class T>
Routine<> fromInside(ResourceRequestLight<T>& request, std::string place) {
    request.asset = co_await readAsset<T>(std::move(place));
    // Set after the asset, because whoever waits reads the asset as soon as this is true.
    request.isDone = true;
}

const BundleFailure* reasonToWait(const std::string& path, double atMost = 60) {
    const AssetBundleLoader& loader = Orvanta::get().loader();
    return loader.reasonToWait(loader.GetContainedAssetBundleName(path), atMost);
}

// A layout may have been downloaded before this program came out. Where it lacks what a screen may
// look for, the one inside takes its place.
Routine<> checkAge(TemplatePtr& layout, std::string path) {
    std::string place = placeInside<TemplatePtr>(path);
    // A layout that failed to load is left null here, and fromBundle's own fallback deals with it.
    if (!layout || !shipsInside(place)) co_return;
    TemplatePtr inside = co_await readAsset<TemplatePtr>(std::move(place));
    // If the one inside can't be read, nothing counts as missing and the downloaded layout stays.
    std::string missing = inside ? layout->lacks(*inside) : "";
    if (missing.empty()) co_return;
    logInfo(layout->place(), " lacks ", missing, ", so the layout inside is taken");
    layout = std::move(inside);
}

template <class T>
Routine<> fromBundle(ResourceRequestLight<T>& request, std::string path) {
    // If the lists are here already this comes back at once, as good and with an empty reason.
    ListDownload lists = co_await Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(
        AssetBundlesSettings::TIMEOUT_SEC);
    std::string problem = lists.reason;
    bool hasFailed = false, isAskedFor = false;
    if (lists.isGood()) {
        std::string listed = FilePathManager::GetFilePath(path);
        if (!listed.empty()) path = listed;
        // All texts ship inside but those that she opens: stories, and pages. Each tap is a try,
        // but a story's second text isn't another.
        isAskedFor = std::is_same_v<T, TextAsset> && !shipsInside(placeInside<T>(path));
        AssetLoad<T> load;
        // A bundle that lately gave trouble isn't tried again yet: its earlier failure is taken as
        // this load's, and the fallback below follows. What she asked for herself gets the lower
        // limit, 3 instead of 60.
        if (const BundleFailure* why = reasonToWait(path, isAskedFor ? 3 : 60)) {
            load.failure = *why;
        } else {
            load = co_await Orvanta::AssetBundle_LoadAsset<T>(path);
            // Only a bundle that it needs is missing. That is said once, and then it is given.
            if (load.failure.error == AssetBundleLoadError::FailedToLoadDependentBundles)
                load = co_await Orvanta::AssetBundle_LoadAsset<T>(path);
        }
        if constexpr (std::is_same_v<T, TemplatePtr>) co_await checkAge(load.asset, path);
        request.asset = std::move(load.asset);
        problem = load.failure.reason;
        // Decides whether a failure is announced. Lists that can't be had never set it, and a
        // wrong checksum counts only for what she asked for.
        hasFailed = load.failure.error == AssetBundleLoadError::DownloadFailed ||
                    (isAskedFor && load.failure.error == AssetBundleLoadError::CrcMismatched);
    }
    if (!problem.empty()) {
        logError(path, " can't be had: ", problem);
        std::string place = placeInside<T>(path);
        if (shipsInside(place)) {
            // fromInside sets isDone itself. Returning here also means that no failure is
            // announced when a copy inside could stand in.
            co_await fromInside<T>(request, std::move(place));
            co_return;
        }
    }
    if (hasFailed) publish(AssetDownloadFailedEvent{path, isAskedFor});
    request.isDone = true;
}

template <class T>
ResourceRequest<T> loadInside(std::string place) {
    auto load = std::make_shared<Load<T>>();
    start(load->life, fromInside<T>(*load, std::move(place)));
    return load;
}

// A newer layout is worth a moment, or she would see an old one after each update. But no screen
// waits long for a layout that it has, and the newer one comes all the same, for the next time.
Routine<> unlessLate(ResourceRequestLight<TemplatePtr>& request, ResourceRequest<TemplatePtr> newer,
                     std::string place, double moment) {
    // Ends when the newer layout is done or the moment is over, whichever comes first; with a
    // moment of 0 the one inside is taken unless the newer is done already.
    co_await until([&] { return newer->isDone; }, moment);
    if (!newer->isDone) co_return co_await fromInside(request, std::move(place));
    request.asset = newer->asset;
    request.isDone = true;
}

template <class T>
ResourceRequest<T> load(const std::string& path, bool isWantedFromBundles) {
    bool isInBundle = isWantedFromBundles && Orvanta::AssetBundle_IsAssetExist(path);
    std::string place = placeInside<T>(path);
    // What is neither in a bundle nor inside still goes on to the bundles: the lists may not be
    // here yet, and fromBundle fetches them and logs what fails.
    if (!isInBundle && shipsInside(place)) return loadInside<T>(std::move(place));
    auto fromBundle = AssetManager::Asset_LoadAssetAsyncBase<T>(path);
    if constexpr (std::is_same_v<T, TemplatePtr>) {
        if (AssetManager::isStillToCome(path) && shipsInside(place)) {
            const AssetBundleLoader& loader = Orvanta::get().loader();
            // If the bundle has failed before there is no point in holding up the screen, so the
            // moment is 0 instead of 2.
            double moment = loader.hasFailed(loader.GetContainedAssetBundleName(path)) ? 0 : 2;
            auto load = std::make_shared<Load<T>>();
            start(load->life, unlessLate(*load, std::move(fromBundle), std::move(place), moment));
            return load;
        }
    }
    return fromBundle;
}

Routine<> loadTexture(std::string path, Ref<Image> image, std::function<void()> onCompleted) {
    auto request = AssetManager::Asset_LoadAssetAsync<SpritePtr>(path);
    co_await until([&] { return request->isDone; });
    // The image may have gone during the wait. Then, or without an asset, onCompleted isn't
    // called.
    if (!request->asset || !image) co_return;
    image->sprite = request->asset;
    image->object().setActive(true);
    if (onCompleted) onCompleted();
}

}  // namespace

template <class T>
ResourceRequest<T> AssetManager::Asset_LoadAssetAsync(const std::string& path) {
    return load<T>(path, true);
}

template <class T>
ResourceRequest<T> AssetManager::Asset_LoadAssetAsyncCheckInResource(const std::string& path) {
    const auto& rows = AssetBandleInResourceList();
    auto row = std::ranges::find(rows, path, &InResourceParam::assetpath);
    // A path without a row follows the usual choice, except that its bundle is passed over while
    // getForceResource is true.
    if (row == rows.end()) return load<T>(path, !getForceResource());
    if (row->type == InResourceParamType_TO_ASSETBUNDLE && !getForceResource() &&
        Orvanta::AssetBundle_IsAssetExist(path)) {
        return Asset_LoadAssetAsyncBase<T>(path);
    }
    // The row's path has no ending, so that of the asset is added: "App/title" for "ui/title.png"
    // becomes "App/title.png". Except for a layout, the path must have a dot, or substr throws.
    return loadInside<T>(std::is_same_v<T, TemplatePtr>
                             ? placeInside<T>(row->resourcepath)
                             : row->resourcepath + path.substr(path.rfind('.')));
}

template <class T>
ResourceRequest<T> AssetManager::Asset_LoadAssetAsyncBase(const std::string& path) {
    auto load = std::make_shared<Load<T>>();
    start(load->life, fromBundle<T>(*load, path));
    return load;
}

// The templates are defined in this file, so a type can be loaded from elsewhere only if it is
// instantiated here. A new type needs a line below.
#define LOADABLE(T)                                                                         \
    template ResourceRequest<T> AssetManager::Asset_LoadAssetAsync(const std::string&);     \
    template ResourceRequest<T> AssetManager::Asset_LoadAssetAsyncBase(const std::string&); \
    template ResourceRequest<T> AssetManager::Asset_LoadAssetAsyncCheckInResource(          \
        const std::string&)
LOADABLE(TemplatePtr);
LOADABLE(SpritePtr);
LOADABLE(SoundClipPtr);
LOADABLE(TextAsset);
LOADABLE(FigureDataPtr);

void AssetManager::LoadTexture(const std::string& path, Image* image, Bag& disposable,
                               std::function<void()> onCompleted) {
    start(disposable, loadTexture(path, image, std::move(onCompleted)));
}

// True for an asset that the lists name but whose bundle isn't on the device, so loading it would
// mean a download.
bool AssetManager::isStillToCome(const std::string& path) {
    if (!Orvanta::AssetBundle_IsAssetExist(path)) return false;
    const AssetBundleLoader& loader = Orvanta::get().loader();
    return !loader.IsAssetBundleCachedOnStorage(loader.GetContainedAssetBundleName(path));
}

void AssetManager::UnloadOnmemoryAsset(const std::string& assetName) {
    Orvanta::AssetBundle_UnloadOnMemoryAsset(assetName);
}

bool AssetManager::isLeftAlone(const std::string& path) {
    // Orvanta is tested first, because reasonToWait needs its loader.
    return Orvanta::orvanta && reasonToWait(path);
}

bool AssetManager::getForceResource() {
    return LoadINResourceVersion() != INResourceVersion;
}
int AssetManager::LoadINResourceVersion() {
    return localPreferences().getInt(SAVE_KEY_INResourceVersion);
}
void AssetManager::SaveINResourceVersion() {
    localPreferences().setInt(SAVE_KEY_INResourceVersion, INResourceVersion);
}
void AssetManager::ResetINResourceVersion() {
    // 0 differs from INResourceVersion, so getForceResource is true until the version is saved
    // again.
    localPreferences().setInt(SAVE_KEY_INResourceVersion, 0);
}

PreloadList AssetManager::TutorialPreloadList() {
    constexpr const char* TutorialPreloadListFilePath = "App/preload_list_tutorial.txt";
    auto text = App::get().resources.read(TutorialPreloadListFilePath);
    // If the file can't be read, the list is made from an empty text.
    return PreloadList::ofText("tutorialPreloadList", text.value_or(""));
}

void AssetManager::AssetInitialize() {
    // Without a request to clear the cache, only the bundles in memory are let go, and the files
    // stay.
    if (!CacheClearFlag) {
        Orvanta::AssetBundle_UnloadOnMemoryAssetBundles();
        return;
    }
    auto failure = Orvanta::AssetBundle_FactoryReset();
    if (failure) logInfo("the cache stays: ", failure->reason);
    // After a failed reset the flag stays true, so the next call tries again. The version is reset
    // in either case.
    CacheClearFlag = failure.has_value();
    ResetINResourceVersion();
}

}  // namespace game
