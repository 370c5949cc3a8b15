#pragma once

#include <string>

#include "assets/connection/OrvantaStatus.h"

namespace game {

enum class AssetBundleLoadError {
    Undefined,
    AssetBundleListIsNotReady,
    NotContained,
    CrcMismatched,
    DownloadFailed,
    AssetLoadFailed,
    NullAssetFound,
    NoAssetBundleFoundInList,
    FailedToLoadDependentBundles,
    NotContainedAssetBundle,
};

// Why a bundle, or an asset in it, can't be had. Without a reason, it can.
struct BundleFailure {
    AssetBundleLoadError error = AssetBundleLoadError::Undefined;
    std::string reason;
    OrvantaStatus status;
    explicit operator bool() const { return !reason.empty(); }
};

const char* nameOf(AssetBundleLoadError error);

}  // namespace game
