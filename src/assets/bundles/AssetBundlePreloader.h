#pragma once

#include <functional>
#include <string>
#include <vector>

#include "assets/bundles/AssetBundleLoader.h"

namespace game {

// What came of preloading.
struct Preload {
    std::string reason;  // why it couldn't start; empty if it did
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
    AssetBundlePreloader(AssetBundleLoader& loader, Bag& work) : mLoader(loader), mWork(work) {}

    Routine<Preload> run(PreloadList list, Ask onBeforePreloading, Progress progress,
                         int maxParallelCount);

private:
    struct Queue;
    std::vector<std::string> missing(const PreloadList& list) const;
    static Routine<> fetch(AssetBundleLoader& loader, std::shared_ptr<Queue> queue);

    AssetBundleLoader& mLoader;
    Bag& mWork;
};

}  // namespace game
