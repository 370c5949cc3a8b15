/*
 * Fetches a list of bundles in steps: the hooks make the errand, a GET sends it, the hooks judge
 * the answer, and the answer is then read as a record.
 */
#include "assets/lists/AssetBundleListDownloader.h"

namespace game {

Routine<Downloaded<AssetBundleList>> AssetBundleListDownloader::DownloadAssetBundleList(
    std::string url, double timeoutSec) const {
    HttpAnswer answer = co_await DownloadAssetBundleListTask(
        mHooks.errand(AssetBundlesSettings::ASSETBUNDLES_ASSETBUNDLELIST_PREFIX, url, timeoutSec));
    // Comes before the reading, which takes the answer over, so the record is made from what the
    // hooks left.
    mHooks.judge(answer);
    co_return co_await recordOf<AssetBundleList>(std::move(answer));
}

Routine<HttpAnswer> AssetBundleListDownloader::DownloadAssetBundleListTask(HttpErrand errand) {
    const std::string& url = errand.url;
    return HTTPConnection::send(
        "GET", errand, "",
        {.late = "timeout to download assetBundleList:" + url,
         .refused = "failed to load assetBundle. assetBundleList:" + url + " was not downloaded.",
         .patience = Patience::WhileSilent});
}

}  // namespace game
