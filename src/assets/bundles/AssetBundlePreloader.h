#pragma once

#include <functional>
#include <string>
#include <vector>

#include "assets/bundles/AssetBundleLoader.h"

namespace game {

// What came of preloading.
struct Preload {
    int code = 0;        // with the reason; the HTTP status if it was the list that didn't come
    std::string reason;  // why it couldn't start; empty if it did
    OrvantaStatus status;
    bool isCancelled = false;
    std::map<std::string, BundleFailure> failures;  // by the bundle; the others are there
    bool isGood() const { return reason.empty() && !isCancelled && failures.empty(); }
};

// Fetches the bundles of a list, and what they depend on, ahead of use.
class AssetBundlePreloader {
public:
    // Gets the names of those that aren't here, even if there are none, and says whether to fetch
    // them. It may take its time, to ask the player for instance.
    using Ask = std::function<Routine<bool>(std::vector<std::string> bundleNames)>;
    using Progress = std::function<void(double fraction)>;

    // What is being fetched when the caller leaves is still fetched to its end in the bag.
    explicit AssetBundlePreloader(Bag& work, DownloadHooks hooks = {})
        : mWork(work), mHooks(std::move(hooks)) {}

    Routine<game::Preload> Preload(AssetBundleLoader& loader, PreloadList preloadList,
                                   Ask onBeforePreloading, Progress progress, int maxParallelCount);
    // The same with a list from a server. A limit of 0 seconds is none.
    Routine<game::Preload> Preload(AssetBundleLoader& loader, std::string listUrl,
                                   Ask onBeforePreloading, Progress progress, int maxParallelCount,
                                   double timeoutSec);
    static Routine<HttpAnswer> DownloadPreloadList(HttpErrand errand);  // without the hooks

private:
    struct Queue;
    static Routine<> fetch(AssetBundleLoader& loader, std::shared_ptr<Queue> queue);

    Bag& mWork;
    DownloadHooks mHooks;
};

}  // namespace game
