#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/lists/AssetBundleList.h"

namespace game {

using AssetBundleInfoPtr = std::shared_ptr<const AssetBundleInfo>;

// The lists in use, one of each identity, and what is asked of them. Where two lists say different
// things of a name, the one that came first to the store describes a bundle, and the one that came
// last says where it and the assets are.
class AssetBundleListStorage {
public:
    // Gives the address below which a list's bundles are; nothing: they can't be had.
    using BaseAddress = std::function<std::optional<std::string>(const std::string& listIdentity)>;
    explicit AssetBundleListStorage(BaseAddress baseAddress)
        : OnBundleDownloadUrlRequired(std::move(baseAddress)) {}

    // Gives the bundle of every asset, by names that last until the next update.
    using BundleOfAsset = std::unordered_map<std::string_view, std::string_view>;
    BundleOfAsset Update(AssetBundleList newList);
    const AssetBundleList* GetListByIdentity(const std::string& identity) const;  // null: none

    // Null if there is none, or nothing in it.
    AssetBundleInfoPtr AssetBundleInfoFromBundleName(const std::string& bundleName) const;
    std::string GetAssetBundleUrl(const std::string& bundleName) const;  // throws: in no list
    // In bytes; the greatest number there is, if they are more.
    int64_t AssetBundleWeightFromBundleNames(std::span<const std::string> bundleNames) const;
    std::vector<std::string> WholeBundleNames() const;
    std::string CurrentAssetBundleListInfos() const;  // for the log

private:
    struct Place {
        AssetBundleInfoPtr info;
        std::string base;
    };
    std::vector<std::shared_ptr<const AssetBundleList>> storage;
    BaseAddress OnBundleDownloadUrlRequired;
    // By names that stand in the lists.
    std::unordered_map<std::string_view, Place> mBundles;
};

}  // namespace game
