/*
 * Brings bundles from the disk or a server into memory and makes their assets readable by path. A
 * load finds the bundle in the lists, brings what it depends on side by side, waits for another
 * load of the same bundle, and then has the cache open or download the file. What comes for use is
 * held by name in onMemoryCache and entered by hash in Files, from which other threads read. What
 * fails is noted with a time and a pause, which loads for the sake of another bundle respect. The
 * lists have to be set first, for a name in none is refused.
 */
#include "assets/bundles/AssetBundleLoader.h"

#include <algorithm>
#include <mutex>
#include <ranges>
#include <unordered_map>

#include "assets/framework/Routines.h"
#include "base/device/Ciphers.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {
namespace {

constexpr std::string_view kRoot = "bundles/";
constexpr double kLongSilence = 15, kSomeFrames = 0.3;  // seconds

std::string describe(const std::string& bundleName, const BundleFailure& failure) {
    return text("bundleName:", bundleName, " error:", nameOf(failure.error),
                " reason:", failure.reason, " orvantaStatus:  ", failure.status.ToString("  "));
}

// A limit becomes a moment on the engine's clock, so that a bundle and its dependencies share it:
// of 20 seconds, dependencies that take 12 leave 8. No limit stays 0.
double deadlineIn(double timeoutSec) {
    return timeoutSec > 0 ? Engine::get().unscaledTime() + timeoutSec : 0;
}

// What a server calls a bundle's content may be wrong, but its sum has been checked.
std::string hashOf(const AssetBundleInfo& info) {
    return fileNameOf(info.hash, text(info.crc));
}

// The old scene goes only when all of the new one stands.
Object& buildScene(const Template& layout, const std::string& name, LoadSceneMode mode) {
    Engine& engine = Engine::get();
    // If this throws, the present scene hasn't been touched, and LoadSceneAssetBundleOnMemory
    // turns the exception into a failure.
    Object& built = layout.instantiate(engine.root(), {}, true);
    if (mode == LoadSceneMode::Single) {
        // The mark is for the change of scenes alone: the layout has to outlive the old scene, and
        // then belongs to the new one.
        built.isPersistent = true;
        engine.defineScene(name, [](Object&) {});
        built.setParent(*engine.loadScene(name));
        built.isPersistent = false;
    }
    built.setActive(true);
    return built;
}

}  // namespace

// The bundles in memory by their hashes, for the threads that read pictures and sounds. So a file
// of a newer bundle has another path, too, and nobody takes the old one for it.
struct AssetBundleLoader::Files {
    std::mutex mutex;
    // Weak, so that an entry here keeps no unloaded bundle in memory. One whose archive has gone
    // reads as missing.
    std::unordered_map<std::string, std::weak_ptr<const Archive>> archives;

    std::optional<std::string> read(const std::string& path) {
        if (!path.starts_with(kRoot)) return std::nullopt;
        // In "bundles/ab12/ui/icon.png" the hash begins at 8 and end is 12: "ab12" is looked up,
        // and "ui/icon.png" is read from that archive.
        size_t end = path.find('/', kRoot.size());
        std::shared_ptr<const Archive> archive;
        {
            // Held for the lookup alone. The shared pointer keeps the archive alive after it, so
            // threads don't wait for each other's reading.
            std::lock_guard lock(mutex);
            auto found = archives.find(path.substr(kRoot.size(), end - kRoot.size()));
            if (found != archives.end()) archive = found->second.lock();
        }
        return archive ? archive->read(path.substr(end + 1)) : std::nullopt;
    }
};

AssetBundleLoader::AssetBundleLoader(BundleCache& cache, Bag& work,
                                     AssetBundleListStorage::BaseAddress baseAddress,
                                     DownloadHooks hooks)
    : bundleListStorage(std::move(baseAddress)),
      mCache(cache),
      mWork(work),
      mHooks(std::move(hooks)),
      mFiles(std::make_shared<Files>()) {
    // The function shares the table and doesn't hold the loader, so it may be called after the
    // loader has gone.
    App::get().resources.add(
        [files = mFiles](const std::string& path) { return files->read(path); });
}

// --- what the lists say ---

void AssetBundleLoader::UpdateAssetBundleList(AssetBundleList newList) {
    // Bundles in memory stay through the change; bring() compares their hash with the new list
    // when they are next asked for by name.
    assetNamesAndAssetBundleNamesDict.clear();  // it names what goes now
    assetNamesAndAssetBundleNamesDict = bundleListStorage.Update(std::move(newList));
}

bool AssetBundleLoader::IsAssetExists(const std::string& assetName) const {
    return assetNamesAndAssetBundleNamesDict.contains(assetName);
}

bool AssetBundleLoader::IsBundleExists(const std::string& bundleName) const {
    auto holders = std::views::values(assetNamesAndAssetBundleNamesDict);
    return std::ranges::find(holders, bundleName) != holders.end();
}

std::string AssetBundleLoader::GetContainedAssetBundleName(const std::string& assetName) const {
    auto found = assetNamesAndAssetBundleNamesDict.find(assetName);
    return std::string(found == assetNamesAndAssetBundleNamesDict.end() ? "" : found->second);
}

AssetBundleInfoPtr AssetBundleLoader::AssetBundleInfoOfAsset(const std::string& assetName) const {
    return AssetBundleInfoFromBundleName(GetContainedAssetBundleName(assetName));
}

// --- what is where ---

bool AssetBundleLoader::IsAssetBundleCachedOnStorage(const std::string& bundleName) const {
    auto info = AssetBundleInfoFromBundleName(bundleName);
    // Both the address and the hash pick the file, so a bundle whose hash has changed in the list
    // counts as missing even while its older file is there.
    return info && mCache.has(GetAssetBundleDownloadUrl(bundleName), info->hash);
}

std::vector<std::string> AssetBundleLoader::OnMemoryBundleNames() const {
    std::vector<std::string> names;
    for (const auto& [name, loaded] : onMemoryCache) names.push_back(name);
    return names;
}

std::vector<std::string> AssetBundleLoader::OnMemoryAssetNames() const {
    std::vector<std::string> names;
    for (auto [asset, bundle] : assetNamesAndAssetBundleNamesDict) {
        if (IsAssetBundleCachedOnMemory(std::string(bundle))) names.emplace_back(asset);
    }
    std::ranges::sort(names);
    return names;
}

std::shared_ptr<const Archive> AssetBundleLoader::archiveOf(const std::string& bundleName) const {
    auto loaded = onMemoryCache.find(bundleName);
    return loaded == onMemoryCache.end() ? nullptr : loaded->second.archive;
}

std::string AssetBundleLoader::resourceOf(const std::string& bundleName,
                                          const std::string& assetName) const {
    auto loaded = onMemoryCache.find(bundleName);
    if (loaded == onMemoryCache.end()) return "";
    return text(kRoot, loaded->second.hash, "/", assetName);
}

// --- unloading ---

void AssetBundleLoader::UnloadOnMemoryAssetBundle(const std::string& bundleName) {
    onMemoryCache.erase(bundleName);
}

void AssetBundleLoader::UnloadOnMemoryAsset(const std::string& assetName) {
    UnloadOnMemoryAssetBundle(GetContainedAssetBundleName(assetName));
}

bool AssetBundleLoader::CleanCachedAssetBundles() {
    UnloadOnMemoryAssetBundles();
    return mCache.clear();
}

// Not a coroutine itself: memory is cleared and the list gathered at the call, and just the
// removal of files is left to the routine it returns.
Routine<> AssetBundleLoader::CleanUnlistedAssetBundles() {
    // What is in memory keeps its room on the disk.
    std::erase_if(onMemoryCache, [this](const auto& loaded) {
        return !IsAssetBundleCachedOnStorage(loaded.first);
    });
    BundleCache::Places listed;
    for (const std::string& name : GetWholeBundleNames()) {
        auto info = AssetBundleInfoFromBundleName(name);
        if (info) listed.emplace_back(GetAssetBundleDownloadUrl(name), info->hash);
    }
    return mCache.keepOnly(std::move(listed));
}

// --- what couldn't be had ---

const BundleFailure* AssetBundleLoader::reasonToWait(const std::string& bundleName,
                                                     double atMost) const {
    auto found = mFailures.find(bundleName);
    if (found == mFailures.end()) return nullptr;
    const Failed& failed = found->second;
    // The shorter pause counts, from the time of the failure. After one at 100 with a pause of 55,
    // the bundle is left alone until 155, or until 110 if atMost is 10.
    const double end = failed.time + std::min(failed.pause, atMost);
    // This points into mFailures, so copy it before the next wait: the entry goes when the bundle
    // comes.
    return Engine::get().unscaledTime() < end ? &failed.why : nullptr;
}

bool AssetBundleLoader::hasFailed(const std::string& bundleName) const {
    return mFailures.contains(bundleName);
}

void AssetBundleLoader::leaveAlone(const std::string& bundleName, const BundleFailure& why,
                                   double seconds) {
    // isTold is left as it is, so that a bundle that fails again each minute isn't announced each
    // time.
    Failed& failed = mFailures[bundleName];
    failed.why = why;
    failed.time = Engine::get().unscaledTime();
    failed.pause = seconds;
}

bool AssetBundleLoader::tellOf(const std::string& bundleName) {
    return !std::exchange(mFailures[bundleName].isTold, true);
}

void AssetBundleLoader::tryAgain() {
    // The pause is changed but not the time, so it counts from the failure: with 10 seconds, what
    // failed 4 seconds ago waits 6 more, and what failed 20 seconds ago is free at once.
    for (auto& [name, failed] : mFailures) {
        failed.isTold = false;
        // A server that has answered says the same a moment later, and a damaged bundle costs as
        // much as a good one. One that has broken off just now is still left alone for some frames,
        // in which who has waited for it learns that it may come.
        failed.pause = failed.why.hasBrokenOff ? kSomeFrames : 10;
    }
}

// But not what has failed after a long silence, for she would wait again.
void AssetBundleLoader::tryOnceMore() {
    for (auto& [name, failed] : mFailures) {
        // The minimum keeps a pause that is shorter already, and isTold isn't reset, so the player
        // doesn't hear of the same failure again.
        if (!failed.why.wasSilent) failed.pause = std::min(failed.pause, kSomeFrames);
    }
}

// --- loading ---

Routine<SceneLoad> AssetBundleLoader::LoadScene(std::string assetName, LoadSceneMode mode,
                                                bool async, double timeoutSec) {
    if (!IsAssetExists(assetName)) co_return SceneLoad{{}, notContained(assetName)};
    co_return co_await LoadSceneAssetBundleOnMemory(GetContainedAssetBundleName(assetName),
                                                    assetName, mode, async, timeoutSec);
}

Routine<SceneLoad> AssetBundleLoader::LoadSceneAssetBundleOnMemory(std::string bundleName,
                                                                   std::string sceneAssetName,
                                                                   LoadSceneMode mode, bool async,
                                                                   double timeoutSec) {
    BundleFailure failure = co_await LoadAssetBundleOnMemory(bundleName, timeoutSec);
    if (failure) co_return SceneLoad{{}, failure};
    auto layout = co_await LoadOnMemoryAssetAsync<TemplatePtr>(bundleName, sceneAssetName);
    if (layout.failure) co_return SceneLoad{{}, layout.failure};
    if (async) co_await frames(1);
    try {
        co_return SceneLoad{&buildScene(*layout.asset, sceneAssetName, mode), {}};
    } catch (const std::exception& error) {
        co_return SceneLoad{{}, loadFailed(sceneAssetName, bundleName, error)};
    }
}

Routine<BundleFailure> AssetBundleLoader::LoadAssetBundleOnMemory(std::string bundleName,
                                                                  double timeoutSec) {
    // The limit runs from the call. The shared effort carries the deadline, and the names already
    // begun, to the dependencies.
    Effort effort{.isForUse = true, .withDependencies = true, .deadline = deadlineIn(timeoutSec)};
    return bring(std::move(bundleName), std::make_shared<Effort>(effort), false);
}

Routine<BundleFailure> AssetBundleLoader::LoadAssetBundleThenNotUse(std::string bundleName,
                                                                    bool considerDependencies,
                                                                    double timeoutSec) {
    Effort effort{false, considerDependencies, deadlineIn(timeoutSec)};
    return bring(std::move(bundleName), std::make_shared<Effort>(effort), false);
}

Routine<BundleFailure> AssetBundleLoader::bring(std::string bundleName,
                                                std::shared_ptr<Effort> effort, bool isDependency) {
    using Error = AssetBundleLoadError;
    BundleFailure failure;
    auto info = AssetBundleInfoFromBundleName(bundleName);
    if (!info) {
        failure.error = Error::NoAssetBundleFoundInList;
        failure.reason = "no assetBundle found:" + bundleName + " in list.";
        co_return failure;
    }
    // Taken together with info before the first wait, so that the two belong to the same list even
    // if it is replaced meanwhile.
    std::string url = GetAssetBundleDownloadUrl(bundleName);
    std::string missing;
    // Failed dependencies don't stop the bundle. Their descriptions are kept for the end.
    if (effort->withDependencies) missing = co_await bringDependencies(info, effort);

    if (loadingAssetBundleNames.contains(bundleName)) {
        co_await until([&] { return !loadingAssetBundleNames.contains(bundleName); });
        // The other load has noted its own failure, so no second try follows at once. If the file
        // is there this goes on, as the other may have fetched it just for the disk.
        if (!mCache.has(url, info->hash)) {
            failure.error = Error::DownloadFailed;
            failure.reason = "caching failed.";
            co_return failure;
        }
    }
    std::shared_ptr<const Archive> old;  // for whoever still reads from it
    auto loaded = onMemoryCache.find(bundleName);
    if (loaded != onMemoryCache.end()) {
        // Were its file gone, the next start would miss it.
        if (loaded->second.hash == hashOf(*info) && mCache.has(url, info->hash)) co_return failure;
        // The entry is outdated, or its file is gone. The old archive lives until this routine
        // ends, so paths with the old hash can still be read during the download, while the name
        // counts as not in memory.
        old = std::move(loaded->second.archive);
        onMemoryCache.erase(loaded);
    }

    // A dependency that failed a moment ago isn't tried again for each bundle that needs it. A
    // bundle asked for by name is tried whatever has been noted.
    if (const auto* why = isDependency ? reasonToWait(bundleName) : nullptr) co_return *why;
    const double begun = Engine::get().unscaledTime();
    failure = co_await DownloadAssetThenCacheAndLoadToMemory(info, url, *effort);
    if (failure) {  // tried once a minute, but after a long silence not at once
        const double took = Engine::get().unscaledTime() - begun;
        failure.wasSilent = took > kLongSilence;
        // After 5 seconds the pause is 55, so tries begin a minute apart. After 40 it is 30 and
        // not 20.
        leaveAlone(bundleName, failure, std::max(60 - took, 30.));
    } else {
        mFailures.erase(bundleName);
    }
    // The bundle itself has come and stays, and nothing is noted against it, yet the caller hears
    // that something it needs is missing. A failure of its own goes before this one.
    if (!failure && !isDependency && !missing.empty()) {
        failure.error = Error::FailedToLoadDependentBundles;
        failure.reason = "failed to load/download dependent bundle:" + missing;
    }
    co_return failure;
}

// Into memory only if it is for use.
Routine<BundleFailure> AssetBundleLoader::DownloadAssetThenCacheAndLoadToMemory(
    AssetBundleInfoPtr info, std::string url, Effort effort) {
    using Error = AssetBundleLoadError;
    Claim claim(loadingAssetBundleNames, info->bundleName);  // one load at a time fetches it
    double left = 0;
    // A limit of 0 means none, so a deadline already passed gives a millisecond instead.
    if (effort.deadline > 0) left = std::max(effort.deadline - Engine::get().unscaledTime(), 1e-3);
    auto fetched = co_await mCache.DownloadAssetBundle(mHooks, url, info, left);
    if (fetched.code == BundleCache::CODE_CRC_MISMATCHED) {
        co_return BundleFailure{Error::CrcMismatched, fetched.reason, fetched.status};
    }
    if (!fetched.archive) {
        std::string reason =
            text("failed to download AssetBundle. code:", fetched.code, " reason:", fetched.reason);
        co_return BundleFailure{Error::DownloadFailed, reason, fetched.status,
                                fetched.hasBrokenOff};
    }
    if (effort.isForUse) {
        const std::string hash = hashOf(*info);
        std::lock_guard lock(mFiles->mutex);
        // The weak entry is made first, because the next line moves the archive away.
        mFiles->archives[hash] = fetched.archive;
        onMemoryCache[info->bundleName] = {hash, std::move(fetched.archive)};
    }
    co_return BundleFailure();
}

// Side by side. Gives what failed; what no list knows is left out.
Routine<std::string> AssetBundleLoader::bringDependencies(AssetBundleInfoPtr info,
                                                          std::shared_ptr<Effort> effort) {
    Bag bag;
    std::vector<std::pair<std::string, std::shared_ptr<Running<BundleFailure>>>> runs;
    for (const std::string& name : info->dependsBundleNames) {
        // Each name is begun once as a dependency. If A needs B and C, and both need D, whichever
        // comes first waits for D and the other passes it by; A waits for both, so D is settled by
        // then. A circle ends here as well. What is in memory is taken as it is.
        if (effort->dependencies.contains(name) || IsAssetBundleCachedOnMemory(name)) continue;
        if (!AssetBundleInfoFromBundleName(name)) continue;
        // Noted before the start, so that a dependency further down finds it.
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
