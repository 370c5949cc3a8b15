/*
 * Holds the lists of bundles in use and an index from bundle names to addresses and records. An
 * update replaces the list of the same identity or adds a new one, then rebuilds the index from
 * the stored lists and returns which bundle each asset is in. Lookups by bundle name use that
 * index, while sums and name lists walk the stored lists themselves. A list without a base address
 * is therefore left out of the former but counted in the latter.
 */
#include "assets/lists/AssetBundleListStorage.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>
#include <unordered_set>

#include "engine/net/Url.h"

namespace game {
namespace {

// A name as a part of an address. Its folders stay apart.
std::string inAddress(const std::string& bundleName) {
    std::string path = engine::percentEscaped(bundleName);
    // "ui/main" is escaped to "ui%2Fmain" and becomes "ui/main" again.
    for (size_t at; (at = path.find("%2F")) != path.npos;) path.replace(at, 3, "/");
    return path;
}

const std::string& identityOf(const std::shared_ptr<const AssetBundleList>& list) {
    return list->identity;
}

}  // namespace

AssetBundleListStorage::BundleOfAsset AssetBundleListStorage::Update(AssetBundleList newList) {
    for (AssetBundleInfo& info : newList.assetBundles) {
        // Hashes are kept in lower case, whatever case the list used. The character is unsigned
        // because tolower is undefined for other negative values than EOF.
        std::ranges::transform(info.hash, info.hash.begin(),
                               [](unsigned char c) { return std::tolower(c); });
    }
    auto list = std::make_shared<const AssetBundleList>(std::move(newList));
    mBundles.clear();  // it names what goes now
    BundleOfAsset bundleOfAsset;
    auto old = std::ranges::find(storage, list->identity, identityOf);
    if (old == storage.end()) {
        storage.push_back(list);
    } else {
        *old = list;
    }
    for (const auto& stored : storage) {
        auto base = OnBundleDownloadUrlRequired(stored->identity);
        if (!base) continue;
        for (const AssetBundleInfo& info : stored->assetBundles) {
            // Where several lists name a bundle, the address comes from the last and the record
            // from the first that isn't empty.
            Place& place = mBundles[info.bundleName];
            place.base = *base;
            if (!place.info && !AssetBundleInfo::IsEmpty(info)) {
                // Shares ownership of the whole list, so a record handed out stays valid after its
                // list is replaced.
                place.info = AssetBundleInfoPtr(stored, &info);
            }
            for (const std::string& asset : info.assetNames) {
                bundleOfAsset[asset] = info.bundleName;
            }
        }
    }
    return bundleOfAsset;
}

// The pointer doesn't keep the list alive: it holds until an update replaces that list.
const AssetBundleList* AssetBundleListStorage::GetListByIdentity(
    const std::string& identity) const {
    auto found = std::ranges::find(storage, identity, identityOf);
    return found == storage.end() ? nullptr : found->get();
}

// Null also for a bundle that is listed with empty records only.
AssetBundleInfoPtr AssetBundleListStorage::AssetBundleInfoFromBundleName(
    const std::string& bundleName) const {
    auto found = mBundles.find(bundleName);
    return found == mBundles.end() ? nullptr : found->second.info;
}

std::string AssetBundleListStorage::GetAssetBundleUrl(const std::string& bundleName) const {
    auto found = mBundles.find(bundleName);
    if (found == mBundles.end()) throw std::out_of_range("no list has the bundle " + bundleName);
    return found->second.base + inAddress(bundleName);
}

int64_t AssetBundleListStorage::AssetBundleWeightFromBundleNames(
    std::span<const std::string> bundleNames) const {
    // A name given twice counts once.
    std::unordered_set<std::string_view> wanted(bundleNames.begin(), bundleNames.end());
    int64_t bytes = 0;
    for (const auto& list : storage) {
        for (const AssetBundleInfo& info : list->assetBundles) {
            if (!wanted.contains(info.bundleName)) continue;
            // Negative sizes add nothing, and the sum stops at INT64_MAX: with 10 left below it, a
            // size of 50 adds 10.
            bytes += std::clamp<int64_t>(info.size, 0, INT64_MAX - bytes);
        }
    }
    return bytes;
}

std::vector<std::string> AssetBundleListStorage::WholeBundleNames() const {
    std::vector<std::string> names;
    for (const auto& list : storage) {
        for (const AssetBundleInfo& info : list->assetBundles) names.push_back(info.bundleName);
    }
    return names;
}

std::string AssetBundleListStorage::CurrentAssetBundleListInfos() const {
    std::string infos;
    for (const auto& list : storage) {
        // Two lists give "list:a ver:1, list:b ver:2".
        infos += (infos.empty() ? "list:" : ", list:") + list->identity + " ver:" + list->version;
    }
    return infos;
}

}  // namespace game
