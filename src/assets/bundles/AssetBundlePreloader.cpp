#include "assets/bundles/AssetBundlePreloader.h"

#include <unordered_set>

#include "engine/core/Log.h"

namespace game {

struct AssetBundlePreloader::Queue {
    std::vector<std::string> names;
    Progress progress;
    size_t next = 0, successes = 0;
    bool isLeft = false;  // nobody wants the rest, nor hears of it
    std::map<std::string, BundleFailure> failures{};
};

std::vector<std::string> AssetBundlePreloader::missing(const PreloadList& list) const {
    std::vector<std::string> names;
    std::unordered_set<std::string> seen;
    auto add = [&](const std::string& name) {
        auto info = mLoader.bundleListStorage.AssetBundleInfoFromBundleName(name);
        if (info && seen.insert(name).second && !mLoader.IsAssetBundleCachedOnStorage(name)) {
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

Routine<Preload> AssetBundlePreloader::run(PreloadList list, Ask onBeforePreloading,
                                           Progress progress, int maxParallelCount) {
    Preload result;
    if (maxParallelCount < 1) {
        result.reason = "maxParallelCount is negative or 0. unable to start preload.";
        co_return result;
    }
    auto queue = std::make_shared<Queue>(Queue{missing(list), std::move(progress)});
    bool isWanted = co_await onBeforePreloading(queue->names);
    result.isCancelled = !isWanted;
    if (!isWanted) co_return result;

    Bag stay;
    stay.onEnd([queue] { queue->isLeft = true; });
    std::vector<std::shared_ptr<Running<void>>> runs;
    for (int i = 0; i < maxParallelCount; ++i) runs.push_back(start(mWork, fetch(mLoader, queue)));
    for (const auto& run : runs) {
        co_await until([&] { return run->error() || run->result(); });  // not if it was ended
        if (run->error()) std::rethrow_exception(run->error());
    }
    result.failures = std::move(queue->failures);
    co_return result;
}

// One after the other, for as long as there are any.
Routine<> AssetBundlePreloader::fetch(AssetBundleLoader& loader, std::shared_ptr<Queue> queue) {
    while (!queue->isLeft && queue->next < queue->names.size()) {
        const std::string& name = queue->names[queue->next++];
        BundleFailure failure = co_await loader.LoadAssetBundleThenNotUse(name);
        if (queue->isLeft) co_return;
        if (failure) {
            logWarning("the bundle ", name, " can't be had: ", failure.reason);
            queue->failures[name] = failure;
        } else {
            queue->progress(static_cast<double>(++queue->successes) /
                            static_cast<double>(queue->names.size()));
        }
    }
}

}  // namespace game
