#include "assets/bundles/OrvantaBundles.h"

#include "assets/framework/Orvanta.h"
#include "engine/core/Log.h"

namespace game {

AssetBundleLoader& OrvantaBundles::loader() {
    if (mLoader) return *mLoader;
    auto baseAddress = [](const std::string& identity) -> std::optional<std::string> {
        if (!Orvanta::Manifest_LoadRuntimeManifest().find(identity)) return std::nullopt;
        return Orvanta::OnAssetBundleDownloadUrlRequired(identity);
    };
    Bag& work = Orvanta::get().work;
    mPreloader.emplace(work, Orvanta::hooksWith(assetBundlePreloadListGetRequestHeaderDelegate));
    return mLoader.emplace(mCache, work, baseAddress,
                           Orvanta::hooksWith(assetBundleGetRequestHeaderDelegate));
}

void OrvantaBundles::ReadyLoaderAndPreloader(AssetBundleList list) {
    loader().UpdateAssetBundleList(std::move(list));
}

AssetBundleLoader* OrvantaBundles::readyLoader() {
    return Orvanta::AssetBundle_IsAssetBundleFeatureReady() ? &Orvanta::get().loader() : nullptr;
}

// --- what there is ---

bool OrvantaBundles::AssetBundle_IsAssetExist(const std::string& assetName) {
    AssetBundleLoader* loader = readyLoader();
    return loader && loader->IsAssetExists(assetName);
}

bool OrvantaBundles::AssetBundle_IsAssetBundleExist(const std::string& bundleName) {
    AssetBundleLoader* loader = readyLoader();
    return loader && loader->IsBundleExists(bundleName);
}

int64_t OrvantaBundles::AssetBundle_GetAssetBundlesWeight(
    const std::vector<std::string>& bundleNames) {
    AssetBundleLoader* loader = readyLoader();
    return loader ? loader->GetAssetBundlesWeight(bundleNames) : 0;
}

BundleNames OrvantaBundles::bundleNames(bool isCached) {
    AssetBundleLoader* loader = readyLoader();
    if (!loader) return {{}, Orvanta::CheckAssetBundlesFeatureCondition()};
    std::vector<std::string> names = loader->GetWholeBundleNames();
    std::erase_if(names, [&](const std::string& name) {
        return loader->IsAssetBundleCachedOnStorage(name) != isCached;
    });
    return {std::move(names)};
}

// --- loading ---

BundleFailure OrvantaBundles::refusalToLoad() {
    const AssetBundlesRefusal* refusal = Orvanta::CheckAssetBundlesFeatureCondition();
    if (!refusal) return {};
    return {.error = refusal->error == AssetBundlesError::OrvantaNotReady
                         ? AssetBundleLoadError::DownloadFailed
                         : AssetBundleLoadError::AssetBundleListIsNotReady,
            .reason = text("code:", refusal->name, " reason:", refusal->reason)};
}

Routine<SceneLoad> OrvantaBundles::AssetBundle_LoadScene(std::string assetName, LoadSceneMode mode,
                                                         bool async) {
    if (BundleFailure refused = refusalToLoad()) co_return SceneLoad{{}, refused};
    co_return co_await carriedOn(Orvanta::get().work,
                                 readyLoader()->LoadScene(std::move(assetName), mode, async));
}

Routine<Preload> OrvantaBundles::AssetBundle_PreloadByList(
    PreloadList preloadList, AssetBundlePreloader::Ask onBeforePreloading,
    AssetBundlePreloader::Progress progress, int maxParallelCount) {
    if (const auto* refusal = Orvanta::CheckAssetBundlesFeatureCondition()) {
        co_return Preload{.code = static_cast<int>(refusal->error), .reason = refusal->reason};
    }
    AssetBundleLoader& loader = *readyLoader();
    co_return co_await Orvanta::get().mPreloader->Preload(loader, std::move(preloadList),
                                                          std::move(onBeforePreloading),
                                                          std::move(progress), maxParallelCount);
}

Routine<Preload> OrvantaBundles::AssetBundle_Preload(std::string preloadListUrl,
                                                     AssetBundlePreloader::Ask onBeforePreloading,
                                                     AssetBundlePreloader::Progress progress,
                                                     int maxParallelCount, double timeoutSec) {
    if (const auto* refusal = Orvanta::CheckAssetBundlesFeatureCondition()) {
        co_return Preload{.code = -static_cast<int>(refusal->error), .reason = refusal->reason};
    }
    AssetBundleLoader& loader = *readyLoader();
    co_return co_await Orvanta::get().mPreloader->Preload(
        loader, std::move(preloadListUrl), std::move(onBeforePreloading), std::move(progress),
        maxParallelCount, timeoutSec);
}

// --- unloading ---

bool OrvantaBundles::AssetBundle_UnloadOnMemoryAssetBundles() {
    AssetBundleLoader* loader = readyLoader();
    if (loader) loader->UnloadOnMemoryAssetBundles();
    return loader != nullptr;
}

void OrvantaBundles::AssetBundle_UnloadOnMemoryAssetBundle(const std::string& bundleName) {
    if (AssetBundleLoader* loader = readyLoader()) loader->UnloadOnMemoryAssetBundle(bundleName);
}

void OrvantaBundles::AssetBundle_UnloadOnMemoryAsset(const std::string& assetName) {
    if (AssetBundleLoader* loader = readyLoader()) loader->UnloadOnMemoryAsset(assetName);
}

bool OrvantaBundles::AssetBundle_DeleteAllStorageCache() {
    AssetBundleLoader* loader = readyLoader();
    return loader && loader->CleanCachedAssetBundles();
}

Routine<> OrvantaBundles::AssetBundle_DeleteUnlistedStorageCache() {
    if (AssetBundleLoader* loader = readyLoader()) co_await loader->CleanUnlistedAssetBundles();
}

std::optional<FactoryResetFailure> OrvantaBundles::AssetBundle_FactoryReset() {
    using enum FactoryResetError;
    if (!AssetBundle_UnloadOnMemoryAssetBundles()) {
        return {{UnloadAssetBundles_Failed, "failed to unload AssetBundles on memory."}};
    }
    if (!AssetBundle_DeleteAllStorageCache()) {
        return {{DeleteAllStorageCache_Failed, "failed to delete cached AssetBundles."}};
    }
    if (Orvanta::AssetBundle_DiscardAssetBundleList()) {
        return {{DiscardAssetBundleList_Failed, "failed to delete AssetBundleList."}};
    }
    return std::nullopt;
}

}  // namespace game
