#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "assets/bundles/AssetBundleLoader.h"
#include "assets/bundles/AssetBundlePreloader.h"
#include "assets/connection/AuthRouter.h"
#include "assets/connection/HTTPConnection.h"
#include "assets/framework/Notifications.h"
#include "assets/lists/AppManifestStore.h"
#include "assets/loading/AssetReader.h"
#include "assets/storage/FilePersistence.h"
#include "assets/storage/URLCache.h"

namespace game {

class OrvantaMainthreadDispatcher;

enum class AssetBundlesFeatureState { None, ListDownoading, Ready };
enum class AssetBundlesError {
    OrvantaNotReady,
    NeedToDownloadAssetBundleList,
    ListLoading,
    FailedToDiscardList,
};
enum class ListDownloadError {
    OrvantaNotReady,
    AlreadyDownloading,
    FailedToDownload,
    FailedToStoreDownloadedAssetBundleList,
    NotCointainedInRuntimeManifestOrOther,
};
enum class FactoryResetError {
    UnloadAssetBundles_Failed,
    DeleteAllStorageCache_Failed,
    DiscardAssetBundleList_Failed,
};

// What came of downloading lists.
struct ListDownload {
    std::optional<ListDownloadError> error;
    int code = 0;  // the HTTP status of a failed download
    std::string reason;
    OrvantaStatus status;
    bool isGood() const { return !error; }
};

// An asset, or why it can't be had.
template <class T>
struct AssetLoad {
    T asset{};
    BundleFailure failure;
};

// The framework behind all that is downloaded: it knows which lists of bundles there are, keeps
// them and the bundles on this device, and gives what is in them. Whatever is called goes on to its
// end, whether the caller still waits or not.
class Orvanta {
public:
    // Folders for what must stay and for what can be downloaded again. It boots in its first frame.
    Orvanta(const std::string& basePath, const std::string& cachePath);
    ~Orvanta();
    Orvanta(const Orvanta&) = delete;
    Orvanta& operator=(const Orvanta&) = delete;
    static inline Orvanta* orvanta = nullptr;  // the one made last

    // Runs it from the next frame on. From any thread.
    static void Mainthread_Commit(Routine<> routine);

    // --- lists ---
    static AssetBundlesFeatureState Debug_AssetBundle_FeatureState();
    static bool AssetBundle_IsAssetBundleFeatureReady();
    // All lists that this client uses, if any of them isn't here.
    static Routine<ListDownload> AssetBundle_DownloadAssetBundleListsIfNeed(double timeoutSec);
    // The newest list, from this address; in any case.
    static Routine<ListDownload> AssetBundle_DownloadAssetBundleListFromUrlManually(
        std::string listUrl, double timeoutSec);
    static std::vector<AssetBundleList> AssetBundle_AssetBundleLists();  // as they are stored
    static std::optional<AssetBundlesError> AssetBundle_DiscardAssetBundleList();

    // --- bundles; unless the lists are here, nothing exists, weighs or happens ---
    static bool AssetBundle_IsAssetExist(const std::string& assetName);
    static bool AssetBundle_IsAssetBundleExist(const std::string& bundleName);
    static int64_t AssetBundle_GetAssetBundlesWeight(const std::vector<std::string>& bundleNames);
    static std::vector<std::string> AssetBundle_CachedBundleNames() { return bundleNames(true); }
    static std::vector<std::string> AssetBundle_NotCachedBundleNames() {
        return bundleNames(false);
    }

    // T is as for readAsset(). What is in memory already comes at once.
    template <class T>
    static Routine<AssetLoad<T>> AssetBundle_LoadAsset(std::string assetName);
    // `onBeforePreloading` may give false once it knows what is missing. The progress is a fraction
    // of the bundles.
    static Routine<Preload> AssetBundle_PreloadByList(PreloadList preloadList,
                                                      AssetBundlePreloader::Ask onBeforePreloading,
                                                      AssetBundlePreloader::Progress progress,
                                                      int maxParallelCount);
    // The same with a list from a server.
    static Routine<Preload> AssetBundle_Preload(std::string preloadListUrl,
                                                AssetBundlePreloader::Ask onBeforePreloading,
                                                AssetBundlePreloader::Progress progress,
                                                int maxParallelCount, double timeoutSec);

    static bool AssetBundle_UnloadOnMemoryAssetBundles();
    static void AssetBundle_UnloadOnMemoryAssetBundle(const std::string& bundleName);
    static void AssetBundle_UnloadOnMemoryAsset(const std::string& assetName);  // its whole bundle
    static bool AssetBundle_DeleteAllStorageCache();
    // Forgets all that was downloaded.
    static std::optional<FactoryResetError> AssetBundle_FactoryReset();

    // --- manifests ---
    // The lists are those of a new client again, at the present asset server.
    static void Debug_Manifest_RenewRuntimeManifest() {
        if (orvanta) orvanta->manifests.UpdateRuntimeManifest({});
    }

    // --- its services ---
    const FilePersistence persistence;
    HTTPConnection http;
    AppManifestStore manifests;
    AuthRouter auth;
    URLCache urlCache;
    Notifications notifications;

    // --- news that come with the servers' answers ---
    std::function<void(const std::string& version)> OnNewAppRequested;
    std::function<Routine<>()> onMaintenanceAction;  // none: nothing happens

    // A request with the framework's headers. Refused until there is a token.
    static Routine<HttpAnswer> Http_Send(HttpRequest request,
                                         double timeoutSec = HTTPConnection::HTTP_TIMEOUT_SEC);

private:
    Routine<> boot();
    void HttpResponseHandling(const HttpExchange& exchange, HttpAnswer& answer);

    // Why there are no bundles now; null if there are.
    struct Refusal {
        AssetBundlesError error;
        const char *name, *reason;
    };
    static const Refusal* CheckAssetBundlesFeatureCondition();
    static std::vector<std::string> bundleNames(bool isCached);

    void loadStoredLists();
    void deleteOldBundles();
    bool hasAllLists() const;
    Routine<ListDownload> downloadLists(std::vector<std::string> urls, double timeoutSec);
    Routine<ListDownload> downloadList(std::string url, double timeoutSec);
    Routine<ListDownload> takeOver(std::shared_ptr<AssetBundleList> list);
    void updateLists(const std::string& announced);

    BundleCache mCache;
    AssetBundleLoader mLoader;
    AssetBundlesFeatureState assetBundleFeatState = AssetBundlesFeatureState::None;
    Ref<OrvantaMainthreadDispatcher> mainthreadDispatcher;
    Bag mWork;    // all that is under way
    Bag mUpdate;  // lists that a server told of
    Orvanta* mOuter;
};

}  // namespace game
