#pragma once

#include <optional>
#include <string>
#include <vector>

#include "assets/bundles/AssetBundleLoader.h"
#include "assets/bundles/AssetBundlePreloader.h"
#include "assets/lists/AssetBundlesFeature.h"

namespace game {

enum class FactoryResetError {
    UnloadAssetBundles_Failed,
    DeleteAllStorageCache_Failed,
    DiscardAssetBundleList_Failed,
};

struct FactoryResetFailure {
    FactoryResetError error;
    const char* reason;
};

// Names of bundles, or why they aren't known.
struct BundleNames {
    std::vector<std::string> names;
    const AssetBundlesRefusal* refusal = nullptr;
};

// Orvanta's bundles: what there is in them, and how it comes into memory. Unless the lists are
// here, nothing exists, weighs or happens.
class OrvantaBundles {
public:
    static bool AssetBundle_IsAssetExist(const std::string& assetName);
    static bool AssetBundle_IsAssetBundleExist(const std::string& bundleName);
    static int64_t AssetBundle_GetAssetBundlesWeight(const std::vector<std::string>& bundleNames);
    static BundleNames AssetBundle_CachedBundleNames() { return bundleNames(true); }
    static BundleNames AssetBundle_NotCachedBundleNames() { return bundleNames(false); }

    // T is as for readAsset(). What is in memory already comes at once.
    template <class T>
    static Routine<AssetLoad<T>> AssetBundle_LoadAsset(std::string assetName) {
        if (BundleFailure refused = refusalToLoad()) co_return AssetLoad<T>{{}, refused};
        co_return co_await readyLoader()->LoadAsset<T>(std::move(assetName));
    }
    static Routine<SceneLoad> AssetBundle_LoadScene(std::string assetName, LoadSceneMode mode,
                                                    bool async = true);

    // `onBeforePreloading` may give false once it knows what is missing. The progress is a fraction
    // of the bundles. Refused, its code is the AssetBundlesError.
    static Routine<Preload> AssetBundle_PreloadByList(PreloadList preloadList,
                                                      AssetBundlePreloader::Ask onBeforePreloading,
                                                      AssetBundlePreloader::Progress progress,
                                                      int maxParallelCount);
    // The same with a list from a server. Refused, its code is the negated AssetBundlesError.
    static Routine<Preload> AssetBundle_Preload(std::string preloadListUrl,
                                                AssetBundlePreloader::Ask onBeforePreloading,
                                                AssetBundlePreloader::Progress progress,
                                                int maxParallelCount, double timeoutSec);

    static bool AssetBundle_UnloadOnMemoryAssetBundles();
    static void AssetBundle_UnloadOnMemoryAssetBundle(const std::string& bundleName);
    static void AssetBundle_UnloadOnMemoryAsset(const std::string& assetName);  // its whole bundle
    static bool AssetBundle_DeleteAllStorageCache();
    static Routine<> AssetBundle_DeleteUnlistedStorageCache();  // what newer lists have replaced
    // Forgets all that was downloaded.
    static std::optional<FactoryResetFailure> AssetBundle_FactoryReset();

    // --- what ships inside the program, by its path there; lists or not ---
    template <class T>
    static Routine<AssetLoad<T>> Resources_LoadAsset(std::string assetPath) {
        if (!shipsInside(assetPath)) co_return AssetLoad<T>{{}, notContained(assetPath)};
        T asset = co_await readAsset<T>(assetPath);
        co_return AssetLoad<T>{asset, asset ? BundleFailure() : nullAsset<T>(assetPath, "")};
    }
    // Lets go of it. Assets are shared, and leave the memory with the last who holds them.
    template <class T>
    static void Resources_Unload(std::shared_ptr<T>& asset) {
        asset.reset();
    }

    // --- the headers of their requests ---
    RequestHeaderHook assetBundleGetRequestHeaderDelegate,
        assetBundlePreloadListGetRequestHeaderDelegate;
    static HeaderMap OnAssetBundleGetRequest(const std::string&, HeaderMap map) { return map; }
    static HeaderMap OnAssetBundlePreloadListGetRequest(const std::string&, HeaderMap map) {
        return map;
    }

    void ReadyLoaderAndPreloader(AssetBundleList list);  // from now on, bundles are as it says
    AssetBundleLoader& loader();

protected:
    explicit OrvantaBundles(std::string cacheFolder) : mCache(std::move(cacheFolder)) {}

private:
    static AssetBundleLoader* readyLoader();  // null unless the lists are here
    static BundleFailure refusalToLoad();
    static BundleNames bundleNames(bool isCached);

    BundleCache mCache;
    std::optional<AssetBundleLoader> mLoader;
    std::optional<AssetBundlePreloader> mPreloader;
};

}  // namespace game
