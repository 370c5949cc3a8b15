/*
 * Describes failed loads of assets from bundles in one form, a BundleFailure with a code and a
 * reason in words. Each of the makers sets a code of its own, and nameOf turns a code into its
 * name.
 */
#include "assets/bundles/AssetBundleLoadError.h"

#include <boost/core/demangle.hpp>

namespace game {

const char* nameOf(AssetBundleLoadError error) {
    // The code is the index, so the names must stand in the order of the enum's values, and only 0
    // to 9 have one.
    static constexpr const char* kNames[] = {"Undefined",
                                             "AssetBundleListIsNotReady",
                                             "NotContained",
                                             "CrcMismatched",
                                             "DownloadFailed",
                                             "AssetLoadFailed",
                                             "NullAssetFound",
                                             "NoAssetBundleFoundInList",
                                             "FailedToLoadDependentBundles",
                                             "NotContainedAssetBundle"};
    return kNames[static_cast<size_t>(error)];
}

BundleFailure notContained(const std::string& assetName) {
    return {.error = AssetBundleLoadError::NotContained,
            .reason = "searching asset name:" + assetName +
                      " is not contained by any AssetBundles in all AssetBundleList."};
}

BundleFailure nullAsset(const std::type_info& type, const std::string& assetName,
                        const std::string& bundleName) {
    // Without a bundle name the whole phrase is left out. With "town" it reads "from
    // bundleName:town. ", and the space at its end parts it from the advice that follows.
    std::string from = bundleName.empty() ? "" : "from bundleName:" + bundleName + ". ";
    // type.name() may be a mangled symbol, as with GCC and Clang; demangle makes it readable.
    return {.error = AssetBundleLoadError::NullAssetFound,
            .reason = "loaded assetName:" + assetName +
                      " type:" + boost::core::demangle(type.name()) +
                      " is null. maybe type does not matched. " + from +
                      "please check asset type and that bundle contains this asset."};
}

BundleFailure loadFailed(const std::string& assetName, const std::string& bundleName,
                         const std::exception& error) {
    // Only the text of the exception is kept, so the failure may outlive it.
    return {.error = AssetBundleLoadError::AssetLoadFailed,
            .reason = "failed to load assetName:" + assetName + " from bundleName:" + bundleName +
                      " error:" + error.what()};
}

}  // namespace game
