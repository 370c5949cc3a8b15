#include "assets/bundles/AssetBundleLoader.h"

#include <mutex>
#include <unordered_map>

#include "assets/framework/Routines.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {
namespace {

constexpr std::string_view kRoot = "bundles/";

std::string describe(const std::string& bundleName, const BundleFailure& failure) {
    auto word = [](bool is) { return is ? "True" : "False"; };
    return text("bundleName:", bundleName, " error:", nameOf(failure.error),
                " reason:", failure.reason,
                " orvantaStatus:  inMaintenance:", word(failure.status.inMaintenance),
                "  isAuthFailed:", word(failure.status.isAuthFailed));
}

}  // namespace

const char* nameOf(AssetBundleLoadError error) {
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

// The bundles in memory by their hashes, for the threads that read pictures and sounds. So a file
// of a newer bundle has another path, too, and nobody takes the old one for it.
struct AssetBundleLoader::Files {
    std::mutex mutex;
    std::unordered_map<std::string, std::weak_ptr<const Archive>> archives;

    std::optional<std::string> read(const std::string& path) {
        if (!path.starts_with(kRoot)) return std::nullopt;
        size_t end = path.find('/', kRoot.size());
        std::shared_ptr<const Archive> archive;
        {
            std::lock_guard lock(mutex);
            auto found = archives.find(path.substr(kRoot.size(), end - kRoot.size()));
            if (found != archives.end()) archive = found->second.lock();
        }
        return archive ? archive->read(path.substr(end + 1)) : std::nullopt;
    }
};

AssetBundleLoader::AssetBundleLoader(HTTPConnection& http, BundleCache& cache,
                                     AssetBundleListStorage::BaseAddress baseAddress)
    : bundleListStorage(std::move(baseAddress)),
      mHttp(http),
      mCache(cache),
      mFiles(std::make_shared<Files>()) {
    App::get().resources.add(
        [files = mFiles](const std::string& path) { return files->read(path); });
}

bool AssetBundleLoader::IsAssetBundleCachedOnStorage(const std::string& bundleName) const {
    auto info = bundleListStorage.AssetBundleInfoFromBundleName(bundleName);
    return info && mCache.has(bundleListStorage.GetAssetBundleUrl(bundleName), info->hash);
}

std::string AssetBundleLoader::resourceOf(const std::string& assetName) const {
    auto loaded = onMemoryCache.find(bundleListStorage.GetContainedAssetBundleName(assetName));
    if (loaded == onMemoryCache.end()) return "";
    return text(kRoot, loaded->second.hash, "/", assetName);
}

Routine<BundleFailure> AssetBundleLoader::LoadAssetBundleOnMemory(std::string bundleName,
                                                                  double timeoutSec) {
    double deadline = timeoutSec > 0 ? Engine::get().unscaledTime() + timeoutSec : 0;
    return bring(std::move(bundleName), std::make_shared<Effort>(Effort{true, deadline}), false);
}

Routine<BundleFailure> AssetBundleLoader::LoadAssetBundleThenNotUse(std::string bundleName) {
    return bring(std::move(bundleName), std::make_shared<Effort>(Effort{false, 0}), false);
}

Routine<BundleFailure> AssetBundleLoader::bring(std::string bundleName,
                                                std::shared_ptr<Effort> effort, bool isDependency) {
    using Error = AssetBundleLoadError;
    BundleFailure failure;
    auto info = bundleListStorage.AssetBundleInfoFromBundleName(bundleName);
    if (!info) {
        failure.error = Error::NoAssetBundleFoundInList;
        failure.reason = "no assetBundle found:" + bundleName + " in list.";
        co_return failure;
    }
    std::string url = bundleListStorage.GetAssetBundleUrl(bundleName);
    std::string missing;
    if (effort->isForUse) missing = co_await bringDependencies(info, effort);

    if (loadingAssetBundleNames.contains(bundleName)) {
        co_await until([&] { return !loadingAssetBundleNames.contains(bundleName); });
        if (!mCache.has(url, info->hash)) {
            failure.error = Error::DownloadFailed;
            failure.reason = "caching failed.";
            co_return failure;
        }
    }
    auto loaded = onMemoryCache.find(bundleName);
    if (loaded != onMemoryCache.end()) {
        bool isSame = loaded->second.hash == info->hash;
        if (isSame && (effort->isForUse || mCache.has(url, info->hash))) co_return failure;
        onMemoryCache.erase(loaded);
    }

    Claim claim(loadingAssetBundleNames, bundleName);  // one load at a time fetches it
    double left = 0;
    if (effort->deadline > 0) {
        left = std::max(effort->deadline - Engine::get().unscaledTime(), 1e-3);
    }
    auto fetched = co_await mCache.fetch(mHttp, url, info, left);
    if (!fetched.archive) {
        bool isOther = fetched.code == BundleCache::CODE_CRC_MISMATCHED;
        failure.error = isOther ? Error::CrcMismatched : Error::DownloadFailed;
        failure.reason = isOther ? fetched.reason
                                 : text("failed to download AssetBundle. code:", fetched.code,
                                        " reason:", fetched.reason);
        failure.status = fetched.status;
        co_return failure;
    }
    if (effort->isForUse) {
        {
            std::lock_guard lock(mFiles->mutex);
            mFiles->archives[info->hash] = fetched.archive;
        }
        onMemoryCache[bundleName] = {info->hash, std::move(fetched.archive)};
    }
    if (!isDependency && !missing.empty()) {
        failure.error = Error::FailedToLoadDependentBundles;
        failure.reason = "failed to load/download dependent bundle:" + missing;
    }
    co_return failure;
}

// Side by side. Gives what failed; what no list knows is left out.
Routine<std::string> AssetBundleLoader::bringDependencies(AssetBundleInfoPtr info,
                                                          std::shared_ptr<Effort> effort) {
    Bag bag;
    std::vector<std::pair<std::string, std::shared_ptr<Running<BundleFailure>>>> runs;
    for (const std::string& name : info->dependsBundleNames) {
        if (effort->dependencies.contains(name) || IsAssetBundleCachedOnMemory(name)) continue;
        if (!bundleListStorage.AssetBundleInfoFromBundleName(name)) continue;
        effort->dependencies.insert(name);
        runs.emplace_back(name, start(bag, bring(name, effort, true)));
    }
    std::string failures;
    for (const auto& [name, run] : runs) {
        co_await until([&] { return run->isDone(); });
        if (run->error()) std::rethrow_exception(run->error());
        if (*run->result()) failures += describe(name, *run->result());
    }
    co_return failures;
}

}  // namespace game
