/*
 * Fetches the bundles of a list to the disk, several at a time. The names that are missing there
 * are gathered once and shown to the caller, who may decline. Then a few fetches run in the bag
 * and take names from one shared queue, which also collects failures and progress. When the caller
 * leaves, the queue is marked, and each fetch stops after the bundle it is at.
 */
#include "assets/bundles/AssetBundlePreloader.h"

#include <algorithm>
#include <unordered_set>

#include "engine/core/Log.h"

namespace game {
namespace {

std::vector<std::string> missing(const AssetBundleLoader& loader, const PreloadList& list) {
    std::vector<std::string> names;
    std::unordered_set<std::string> seen;
    auto add = [&](const std::string& name) {
        auto info = loader.AssetBundleInfoFromBundleName(name);
        // A name is marked as seen before the disk is asked, so it is looked for there once. If A
        // and B both need C, and A is on the disk, the names are C and B.
        if (info && seen.insert(name).second && !loader.IsAssetBundleCachedOnStorage(name)) {
            names.push_back(name);
        }
        return info;
    };
    for (const std::string& name : list.bundleNames) {
        if (auto info = add(name)) {
            for (const std::string& needed : info->dependsBundleNames) add(needed);
        }
    }
    return names;
}

// Both forms of Preload end here for a count below 1. With 0, no fetch would start and the result
// would still look good; a negative one would turn into a huge number of slots.
Routine<Preload> refuseParallelCount() {
    co_await frames(1);
    co_return Preload{.code = -1,
                      .reason = "maxParallelCount is negative or 0. unable to start preload."};
}

}  // namespace

struct AssetBundlePreloader::Queue {
    std::vector<std::string> names;
    Progress progress;
    size_t next = 0, successes = 0;
    int brokenOff = 0;    // the latest ones, without another between them
    bool isLeft = false;  // nobody wants the rest, nor hears of it
    std::map<std::string, BundleFailure> failures{};

    void giveUp(BundleFailure why) {
        why.wasSilent = false;  // the others haven't been tried
        // Moving next to the end leaves the other fetches nothing to take. Bundles already under
        // way aren't touched and may still come.
        for (; next < names.size(); ++next) failures[names[next]] = why;
    }
};

Routine<HttpAnswer> AssetBundlePreloader::DownloadPreloadList(HttpErrand errand) {
    const std::string& url = errand.url;
    return HTTPConnection::send(
        "GET", errand, "",
        {.late = "timeout to download preload list:" + url,
         .refused = "failed to download preload list:" + url + " was not downloaded."});
}

Routine<Preload> AssetBundlePreloader::Preload(AssetBundleLoader& loader, std::string listUrl,
                                               Ask onBeforePreloading, Progress progress,
                                               int maxParallelCount, double timeoutSec) {
    if (maxParallelCount < 1) co_return co_await refuseParallelCount();
    HttpAnswer answer = co_await DownloadPreloadList(
        mHooks.errand(AssetBundlesSettings::ASSETBUNDLES_PRELOADLIST_PREFIX, listUrl, timeoutSec));
    mHooks.judge(answer);
    Downloaded<PreloadList> list = co_await recordOf<PreloadList>(std::move(answer));
    if (!list.record) {
        co_return game::Preload{.code = list.code, .reason = list.reason, .status = list.status};
    }
    co_return co_await Preload(loader, *list.record, std::move(onBeforePreloading),
                               std::move(progress), maxParallelCount);
}

Routine<Preload> AssetBundlePreloader::Preload(AssetBundleLoader& loader, PreloadList preloadList,
                                               Ask onBeforePreloading, Progress progress,
                                               int maxParallelCount) {
    if (maxParallelCount < 1) co_return co_await refuseParallelCount();
    game::Preload result;
    auto queue = std::make_shared<Queue>(Queue{missing(loader, preloadList), std::move(progress)});
    bool isWanted = co_await onBeforePreloading(queue->names);
    result.isCancelled = !isWanted;
    if (!isWanted) co_return result;

    Bag stay;
    // The fetches run in mWork and can outlive this routine; the mark keeps them from beginning
    // another bundle or calling progress for a caller who has gone.
    stay.onEnd([queue] { queue->isLeft = true; });
    std::vector<std::shared_ptr<Running<void>>> runs;
    size_t slots = std::min(static_cast<size_t>(maxParallelCount), queue->names.size());
    for (size_t i = 0; i < slots; ++i) runs.push_back(start(mWork, fetch(loader, queue)));
    for (const auto& run : runs) {
        co_await until([&] { return run->error() || run->result(); });  // not if it was ended
        if (run->error()) std::rethrow_exception(run->error());
    }
    result.failures = std::move(queue->failures);
    co_return result;
}

// One after the other, for as long as there are any. When the line is away, each could take half a
// minute to say so: the second in a row speaks for the rest.
Routine<> AssetBundlePreloader::fetch(AssetBundleLoader& loader, std::shared_ptr<Queue> queue) {
    while (!queue->isLeft && queue->next < queue->names.size()) {
        // Taken and counted on without a wait in between, so two fetches don't get the same
        // bundle.
        const std::string& name = queue->names[queue->next++];
        BundleFailure failure = co_await loader.LoadAssetBundleThenNotUse(name);
        if (queue->isLeft) co_return;
        // Counted in the order in which bundles end, across the fetches: broken off, good, broken
        // off gives 1, 0, 1 and goes on; two in a row give 2.
        queue->brokenOff = failure.hasBrokenOff ? queue->brokenOff + 1 : 0;
        if (queue->brokenOff == 2) queue->giveUp(failure);
        if (failure) {
            logWarning("the bundle ", name, " can't be had: ", failure.reason);
            queue->failures[name] = failure;
        } else if (queue->progress) {
            // The share is of the bundles that were missing, and failed ones don't count: with 1
            // of 4 failed it ends at 0.75.
            queue->progress(static_cast<double>(++queue->successes) /
                            static_cast<double>(queue->names.size()));
        }
    }
}

}  // namespace game
