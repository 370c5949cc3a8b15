#pragma once

#include <exception>
#include <string>
#include <typeinfo>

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
    bool hasBrokenOff = false;  // neither refused nor damaged: others may not arrive either
    bool wasSilent = false;     // it has taken long to fail
    explicit operator bool() const { return !reason.empty(); }
};

// An asset, or why it can't be had.
template <class T>
struct AssetLoad {
    T asset{};
    BundleFailure failure;
};

const char* nameOf(AssetBundleLoadError error);

// The failures of an asset: no list has it; it is of another kind; reading it threw.
BundleFailure notContained(const std::string& assetName);
BundleFailure nullAsset(const std::type_info& type, const std::string& assetName,
                        const std::string& bundleName);  // of no bundle: ""
template <class T>
BundleFailure nullAsset(const std::string& assetName, const std::string& bundleName) {
    return nullAsset(typeid(typename T::element_type), assetName, bundleName);
}
BundleFailure loadFailed(const std::string& assetName, const std::string& bundleName,
                         const std::exception& error);

}  // namespace game
