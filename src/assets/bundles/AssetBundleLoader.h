#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "assets/bundles/AssetBundleLoadError.h"
#include "assets/bundles/BundleCache.h"
#include "assets/lists/AssetBundleListStorage.h"
#include "assets/loading/AssetReader.h"

namespace game {

// A scene in a bundle is a layout. It takes the place of the present scene, or stands beside it.
enum class LoadSceneMode { Single, Additive };
using SceneLoad = AssetLoad<Ref<Object>>;

// Brings bundles into memory, each after those it depends on, and reads assets from them. A bundle
// stays until it is unloaded; only its directory does, its assets are read from its file.
class AssetBundleLoader {
public:
    // A bundle that is on its way for an asset comes in the bag, whether the caller waits or not.
    AssetBundleLoader(BundleCache& cache, Bag& work,
                      AssetBundleListStorage::BaseAddress baseAddress, DownloadHooks hooks = {});

    // --- what the lists say ---
    void UpdateAssetBundleList(AssetBundleList newList);
    const AssetBundleList* GetAssetBundleListByIdentity(const std::string& identity) const {
        return bundleListStorage.GetListByIdentity(identity);
    }
    AssetBundleInfoPtr AssetBundleInfoFromBundleName(const std::string& bundleName) const {
        return bundleListStorage.AssetBundleInfoFromBundleName(bundleName);
    }
    std::vector<std::string> GetWholeBundleNames() const {
        return bundleListStorage.WholeBundleNames();
    }
    int64_t GetAssetBundlesWeight(std::span<const std::string> bundleNames) const {
        return bundleListStorage.AssetBundleWeightFromBundleNames(bundleNames);
    }
    std::string GetAssetBundleDownloadUrl(const std::string& bundleName) const {
        return bundleListStorage.GetAssetBundleUrl(bundleName);
    }
    bool IsAssetExists(const std::string& assetName) const;
    bool IsBundleExists(const std::string& bundleName) const;  // and has an asset
    // The bundle that has an asset; empty or null: none.
    std::string GetContainedAssetBundleName(const std::string& assetName) const;
    AssetBundleInfoPtr AssetBundleInfoOfAsset(const std::string& assetName) const;

    // --- loading; a limit of 0 seconds is none, and one limit counts for all that a load needs ---
    template <class T>
    Routine<AssetLoad<T>> LoadAsset(std::string assetName, double timeoutSec = 0);
    template <class T>
    Routine<AssetLoad<T>> LoadOnMemoryAssetAsync(std::string bundleName, std::string assetName);
    // With `async`, it is built in a frame of its own. When it can't be, the present one stays.
    Routine<SceneLoad> LoadScene(std::string assetName, LoadSceneMode mode, bool async,
                                 double timeoutSec = 0);
    Routine<SceneLoad> LoadSceneAssetBundleOnMemory(std::string bundleName,
                                                    std::string sceneAssetName, LoadSceneMode mode,
                                                    bool async, double timeoutSec = 0);
    Routine<BundleFailure> LoadAssetBundleOnMemory(std::string bundleName, double timeoutSec = 0);
    // Only sees to it that it is on this device.
    Routine<BundleFailure> LoadAssetBundleThenNotUse(std::string bundleName,
                                                     bool considerDependencies = false,
                                                     double timeoutSec = 0);

    // --- what couldn't be had: others that need it, and screens, leave it alone for a minute ---
    // Null: there is none. With a limit, only what has failed within so many seconds is one.
    const BundleFailure* reasonToWait(const std::string& bundleName, double atMost = 60) const;
    bool hasFailed(const std::string& bundleName) const;  // and hasn't come since
    void leaveAlone(const std::string& bundleName, const BundleFailure& why, double seconds = 60);
    bool tellOf(const std::string& bundleName);  // false: the player has heard of it already
    void tryAgain();                             // she wants to
    void tryOnceMore();                          // she has tapped for what comes only once

    // --- unloading; what was read from a bundle stays for as long as somebody holds it ---
    void UnloadOnMemoryAssetBundle(const std::string& bundleName);
    void UnloadOnMemoryAsset(const std::string& assetName);  // its whole bundle
    void UnloadOnMemoryAssetBundles() { onMemoryCache.clear(); }
    bool CleanCachedAssetBundles();         // from this device, too
    Routine<> CleanUnlistedAssetBundles();  // the same with those that are in no list any more

    // --- what is where ---
    bool IsAssetBundleCachedOnMemory(const std::string& bundleName) const {
        return onMemoryCache.contains(bundleName);
    }
    bool IsAssetBundleCachedOnStorage(const std::string& bundleName) const;
    std::vector<std::string> OnMemoryBundleNames() const;
    std::vector<std::string> OnMemoryAssetNames() const;

private:
    // What a load needs, itself included.
    struct Effort {
        bool isForUse, withDependencies;
        double deadline;                       // 0: none
        std::set<std::string> dependencies{};  // those begun: each once
    };
    struct Loaded {
        std::string hash;
        std::shared_ptr<const Archive> archive;
    };
    struct Failed {
        BundleFailure why;
        double time = 0, pause = 0;  // by the engine's clock
        bool isTold = false;
    };
    struct Files;
    Routine<BundleFailure> bring(std::string bundleName, std::shared_ptr<Effort> effort,
                                 bool isDependency);
    Routine<std::string> bringDependencies(AssetBundleInfoPtr info, std::shared_ptr<Effort> effort);
    Routine<BundleFailure> DownloadAssetThenCacheAndLoadToMemory(AssetBundleInfoPtr info,
                                                                 std::string url, Effort effort);
    std::shared_ptr<const Archive> archiveOf(const std::string& bundleName) const;
    // Where the program's files are read, an asset of a bundle in memory has this path.
    std::string resourceOf(const std::string& bundleName, const std::string& assetName) const;

    AssetBundleListStorage bundleListStorage;
    AssetBundleListStorage::BundleOfAsset assetNamesAndAssetBundleNamesDict;
    BundleCache& mCache;
    Bag& mWork;
    DownloadHooks mHooks;
    std::shared_ptr<Files> mFiles;
    std::set<std::string> loadingAssetBundleNames;
    std::map<std::string, Loaded> onMemoryCache;
    std::map<std::string, Failed> mFailures;
};

template <class T>
Routine<AssetLoad<T>> AssetBundleLoader::LoadAsset(std::string assetName, double timeoutSec) {
    if (!IsAssetExists(assetName)) co_return AssetLoad<T>{{}, notContained(assetName)};
    std::string bundle = GetContainedAssetBundleName(assetName);
    BundleFailure failure = co_await carriedOn(mWork, LoadAssetBundleOnMemory(bundle, timeoutSec));
    if (failure) co_return AssetLoad<T>{{}, failure};
    co_return co_await LoadOnMemoryAssetAsync<T>(bundle, assetName);
}

template <class T>
Routine<AssetLoad<T>> AssetBundleLoader::LoadOnMemoryAssetAsync(std::string bundleName,
                                                                std::string assetName) {
    AssetLoad<T> load;
    auto inUse = archiveOf(bundleName);  // it may be unloaded while another thread reads
    try {
        load.asset = co_await readAsset<T>(resourceOf(bundleName, assetName));
        if (!load.asset) load.failure = nullAsset<T>(assetName, bundleName);
    } catch (const std::exception& error) {
        load.failure = loadFailed(assetName, bundleName, error);
    }
    co_return load;
}

}  // namespace game
