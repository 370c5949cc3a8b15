#pragma once

#include <string>

#include "assets/connection/DownloadHooks.h"
#include "assets/lists/AssetBundleList.h"

namespace game {

// Fetches a list of bundles from an address. The limit counts from the last byte that came; one of
// 0 seconds is none.
class AssetBundleListDownloader {
public:
    explicit AssetBundleListDownloader(DownloadHooks hooks = {}) : mHooks(std::move(hooks)) {}

    Routine<Downloaded<AssetBundleList>> DownloadAssetBundleList(std::string url,
                                                                 double timeoutSec) const;
    static Routine<HttpAnswer> DownloadAssetBundleListTask(HttpErrand errand);  // without the hooks

private:
    DownloadHooks mHooks;
};

}  // namespace game
