// What there is in the bundles, and how it comes into memory.
#include "assets/framework/Orvanta.h"
#include "assets/framework/Routines.h"
#include "engine/core/Log.h"

namespace game {

const Orvanta::Refusal* Orvanta::CheckAssetBundlesFeatureCondition() {
    static constexpr Refusal kNone{AssetBundlesError::OrvantaNotReady, "OrvantaNotReady",
                                   "Orvanta not ready."},
        kNoLists{AssetBundlesError::NeedToDownloadAssetBundleList, "NeedToDownloadAssetBundleList",
                 "need to download AssetBundleList first. use "
                 "AssetBundle_DownloadAssetBundleListIfNeed()."},
        kLoading{AssetBundlesError::ListLoading, "ListLoading",
                 "AssetBundleList is loading. please wait end."};
    if (!orvanta) return &kNone;
    switch (orvanta->assetBundleFeatState) {
        case AssetBundlesFeatureState::None:
            return &kNoLists;
        case AssetBundlesFeatureState::ListDownoading:
            return &kLoading;
        case AssetBundlesFeatureState::Ready:
            return nullptr;
    }
    return &kNone;
}

AssetBundlesFeatureState Orvanta::Debug_AssetBundle_FeatureState() {
    return orvanta ? orvanta->assetBundleFeatState : AssetBundlesFeatureState::None;
}

bool Orvanta::AssetBundle_IsAssetBundleFeatureReady() {
    return !CheckAssetBundlesFeatureCondition();
}

// --- what there is ---

bool Orvanta::AssetBundle_IsAssetExist(const std::string& assetName) {
    return AssetBundle_IsAssetBundleFeatureReady() &&
           !orvanta->mLoader.bundleListStorage.GetContainedAssetBundleName(assetName).empty();
}

bool Orvanta::AssetBundle_IsAssetBundleExist(const std::string& bundleName) {
    return AssetBundle_IsAssetBundleFeatureReady() &&
           orvanta->mLoader.bundleListStorage.IsBundleExists(bundleName);
}

int64_t Orvanta::AssetBundle_GetAssetBundlesWeight(const std::vector<std::string>& bundleNames) {
    if (!AssetBundle_IsAssetBundleFeatureReady()) return 0;
    return orvanta->mLoader.bundleListStorage.AssetBundleWeightFromBundleNames(bundleNames);
}

std::vector<std::string> Orvanta::bundleNames(bool isCached) {
    std::vector<std::string> names;
    if (!AssetBundle_IsAssetBundleFeatureReady()) return names;
    names = orvanta->mLoader.bundleListStorage.WholeBundleNames();
    std::erase_if(names, [&](const std::string& name) {
        return orvanta->mLoader.IsAssetBundleCachedOnStorage(name) != isCached;
    });
    return names;
}

// --- loading ---

template <class T>
Routine<AssetLoad<T>> Orvanta::AssetBundle_LoadAsset(std::string assetName) {
    using Error = AssetBundleLoadError;
    AssetLoad<T> load;
    BundleFailure& failure = load.failure;
    if (const Refusal* refusal = CheckAssetBundlesFeatureCondition()) {
        failure.error = refusal->error == AssetBundlesError::OrvantaNotReady
                            ? Error::DownloadFailed
                            : Error::AssetBundleListIsNotReady;
        failure.reason = text("code:", refusal->name, " reason:", refusal->reason);
        co_return load;
    }
    AssetBundleLoader& loader = orvanta->mLoader;
    std::string bundle = loader.bundleListStorage.GetContainedAssetBundleName(assetName);
    if (bundle.empty()) {
        failure.error = Error::NotContained;
        failure.reason = "searching asset name:" + assetName +
                         " is not contained by any AssetBundles in all AssetBundleList.";
        co_return load;
    }
    failure = co_await carriedOn(orvanta->mWork, loader.LoadAssetBundleOnMemory(bundle));
    if (failure) co_return load;
    load.asset = co_await readAsset<T>(loader.resourceOf(assetName));
    if (!load.asset) {
        failure.error = Error::NullAssetFound;
        failure.reason = "loaded assetName:" + assetName +
                         " is null. maybe type does not matched. from bundleName:" + bundle +
                         ". please check asset type and that bundle contains this asset.";
    }
    co_return load;
}
template Routine<AssetLoad<TemplatePtr>> Orvanta::AssetBundle_LoadAsset(std::string);
template Routine<AssetLoad<SpritePtr>> Orvanta::AssetBundle_LoadAsset(std::string);
template Routine<AssetLoad<SoundClipPtr>> Orvanta::AssetBundle_LoadAsset(std::string);
template Routine<AssetLoad<TextAsset>> Orvanta::AssetBundle_LoadAsset(std::string);
template Routine<AssetLoad<FigureDataPtr>> Orvanta::AssetBundle_LoadAsset(std::string);

Routine<Preload> Orvanta::AssetBundle_PreloadByList(PreloadList preloadList,
                                                    AssetBundlePreloader::Ask onBeforePreloading,
                                                    AssetBundlePreloader::Progress progress,
                                                    int maxParallelCount) {
    Preload result;
    if (const Refusal* refusal = CheckAssetBundlesFeatureCondition()) {
        result.reason = refusal->reason;
        co_return result;
    }
    AssetBundlePreloader preloader(orvanta->mLoader, orvanta->mWork);
    result = co_await preloader.run(std::move(preloadList), std::move(onBeforePreloading),
                                    std::move(progress), maxParallelCount);
    co_return result;
}

// --- unloading ---

bool Orvanta::AssetBundle_UnloadOnMemoryAssetBundles() {
    if (!AssetBundle_IsAssetBundleFeatureReady()) return false;
    orvanta->mLoader.UnloadOnMemoryAssetBundles();
    return true;
}

void Orvanta::AssetBundle_UnloadOnMemoryAssetBundle(const std::string& bundleName) {
    if (!AssetBundle_IsAssetBundleFeatureReady()) return;
    orvanta->mLoader.UnloadOnMemoryAssetBundle(bundleName);
}

void Orvanta::AssetBundle_UnloadOnMemoryAsset(const std::string& assetName) {
    if (!AssetBundle_IsAssetBundleFeatureReady()) return;
    orvanta->mLoader.UnloadOnMemoryAssetBundle(
        orvanta->mLoader.bundleListStorage.GetContainedAssetBundleName(assetName));
}

bool Orvanta::AssetBundle_DeleteAllStorageCache() {
    return AssetBundle_UnloadOnMemoryAssetBundles() && orvanta->mCache.clear();
}

std::optional<FactoryResetError> Orvanta::AssetBundle_FactoryReset() {
    if (!AssetBundle_UnloadOnMemoryAssetBundles()) {
        return FactoryResetError::UnloadAssetBundles_Failed;
    }
    if (!AssetBundle_DeleteAllStorageCache()) {
        return FactoryResetError::DeleteAllStorageCache_Failed;
    }
    if (AssetBundle_DiscardAssetBundleList()) {
        return FactoryResetError::DiscardAssetBundleList_Failed;
    }
    return std::nullopt;
}

}  // namespace game
