#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "assets/bundles/AssetBundleLoadError.h"
#include "assets/bundles/BundleCache.h"
#include "assets/lists/AssetBundleListStorage.h"

namespace game {

// Brings bundles into memory, each after those it depends on, and reads assets from them. A bundle
// stays until it is unloaded; only its directory does, its assets are read from its file.
class AssetBundleLoader {
public:
    AssetBundleLoader(HTTPConnection& http, BundleCache& cache,
                      AssetBundleListStorage::BaseAddress baseAddress);

    AssetBundleListStorage bundleListStorage;

    // A limit of 0 seconds is none. What one load waits for counts for all it needs.
    Routine<BundleFailure> LoadAssetBundleOnMemory(std::string bundleName, double timeoutSec = 0);
    // Only sees to it that it is on this device, without what it depends on.
    Routine<BundleFailure> LoadAssetBundleThenNotUse(std::string bundleName);
    // Where the program's files are read, an asset of a bundle in memory has this path.
    std::string resourceOf(const std::string& assetName) const;

    // What was read from them stays for as long as somebody holds it.
    void UnloadOnMemoryAssetBundle(const std::string& bundleName) {
        onMemoryCache.erase(bundleName);
    }
    void UnloadOnMemoryAssetBundles() { onMemoryCache.clear(); }

    bool IsAssetBundleCachedOnMemory(const std::string& bundleName) const {
        return onMemoryCache.contains(bundleName);
    }
    bool IsAssetBundleCachedOnStorage(const std::string& bundleName) const;

private:
    // What a load needs, itself included.
    struct Effort {
        bool isForUse;
        double deadline;                       // 0: none
        std::set<std::string> dependencies{};  // those begun: each once
    };
    struct Loaded {
        std::string hash;
        std::shared_ptr<const Archive> archive;
    };
    struct Files;
    Routine<BundleFailure> bring(std::string bundleName, std::shared_ptr<Effort> effort,
                                 bool isDependency);
    Routine<std::string> bringDependencies(AssetBundleInfoPtr info, std::shared_ptr<Effort> effort);

    HTTPConnection& mHttp;
    BundleCache& mCache;
    std::shared_ptr<Files> mFiles;
    std::set<std::string> loadingAssetBundleNames;
    std::map<std::string, Loaded> onMemoryCache;
};

}  // namespace game
