#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

namespace game {

// A file of assets as a list names it.
struct AssetBundleInfo {
    std::string bundleName;
    std::vector<std::string> assetNames;          // full paths, by which they are loaded
    std::vector<std::string> dependsBundleNames;  // needed in memory beside it
    std::uint32_t crc = 0;
    std::string hash;  // 32 hexadecimal digits
    std::int64_t size = 0;
    FIELDS(bundleName, assetNames, dependsBundleNames, crc, hash, size)

    static bool IsEmpty(const AssetBundleInfo& info) {
        return info.size == 0 || info.assetNames.empty() || info.bundleName.empty();
    }
};

// What an asset server offers, under one name.
struct AssetBundleList {
    std::string identity, target, version;
    std::vector<AssetBundleInfo> assetBundles;
    FIELDS(identity, target, version, assetBundles)

    bool Exists() const {
        return !identity.empty() && !target.empty() && !version.empty() && !assetBundles.empty();
    }
};

// Bundles to be fetched ahead of use.
struct PreloadList {
    std::string name;  // a label only
    std::vector<std::string> bundleNames;
    FIELDS(name, bundleNames)

    // All bundles of some lists.
    static PreloadList of(std::string name, const std::vector<AssetBundleList>& lists);
    // One name a line. Names that no list knows do no harm, nor do empty ones.
    static PreloadList ofText(std::string name, const std::string& text);
};

}  // namespace game
