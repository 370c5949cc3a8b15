#pragma once

namespace game {

enum class AssetBundlesFeatureState { None, ListDownoading, Ready };

enum class AssetBundlesError {
    OrvantaNotReady,
    NeedToDownloadAssetBundleList,
    ListLoading,
    FailedToDiscardList,
};

// Why there are no bundles now.
struct AssetBundlesRefusal {
    AssetBundlesError error;
    const char *name, *reason;
};

}  // namespace game
