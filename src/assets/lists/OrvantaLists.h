#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "assets/lists/AssetBundleListDownloader.h"
#include "assets/lists/AssetBundlesFeature.h"

namespace game {

enum class ListDownloadResult { AlreadyDownloaded, ListDownloaded };
enum class ListDownloadError {
    OrvantaNotReady,
    AlreadyDownloading,
    FailedToDownload,
    FailedToStoreDownloadedAssetBundleList,
    NotCointainedInRuntimeManifestOrOther,
};

// What came of downloading lists.
struct ListDownload {
    std::optional<ListDownloadError> error;
    int code = 0;  // the HTTP status of a failed download
    std::string reason;
    OrvantaStatus status;
    ListDownloadResult result = ListDownloadResult::ListDownloaded;  // if it is good
    bool isGood() const { return !error; }
};

// Orvanta's lists of bundles: which there are, and how they come here.
class OrvantaLists {
public:
    void InitializeAssetBundleFeature();  // takes up the stored lists

    static AssetBundlesFeatureState Debug_AssetBundle_FeatureState();
    static bool AssetBundle_IsAssetBundleFeatureReady();
    static const AssetBundlesRefusal* CheckAssetBundlesFeatureCondition();  // null: it is ready

    // All lists that this client uses, if any of them isn't here.
    static Routine<ListDownload> AssetBundle_DownloadAssetBundleListsIfNeed(double timeoutSec);
    // The newest list, from this address; in any case.
    static Routine<ListDownload> AssetBundle_DownloadAssetBundleListFromUrlManually(
        std::string listUrl, double timeoutSec);
    // Side by side. What one of them ends in is the answer for all, but those that come are used.
    static Routine<ListDownload> Internal_AssetBundle_DownloadAssetBundleListFromUrl(
        std::vector<std::string> listUrls, double timeoutSec);
    static std::vector<AssetBundleList> AssetBundle_AssetBundleLists();  // as they are stored
    static std::optional<AssetBundlesError> AssetBundle_DiscardAssetBundleList();

    // --- addresses, by the manifest; the first two throw for a list that it doesn't name ---
    static std::string OnAssetBundleListDownloadUrlRequired(const std::string& listIdentity);
    static std::string OnAssetBundleDownloadUrlRequired(const std::string& listIdentity);
    static std::vector<std::string> OnAssetBundleListUrlsRequired();

    RequestHeaderHook assetBundleListGetRequestHeaderDelegate;
    static HeaderMap OnAssetBundleListGetRequest(const std::string&, HeaderMap map) { return map; }

    // --- on this device ---
    static Routine<bool> StoreAssetBundleListToStorage(std::shared_ptr<const AssetBundleList> list);
    // A file that is damaged, or offers nothing, is as good as none.
    static std::vector<AssetBundleList> LoadAssetBundleListsFromStorage();
    static bool DeleteAssetBundleListsFromStorage();
    static std::vector<std::string> LoadAppUsingAssetBundleListIdentities();
    // Notes in the manifest which version of a list is here.
    static void OnUpdateToNewAssetBundleList(const std::string& identity,
                                             const std::string& newVersion);

    // --- the steps of a download, which an update takes, too ---
    // Null, and the failure, if it can't be had or is of no use.
    Routine<std::pair<std::shared_ptr<AssetBundleList>, ListDownload>> fetchList(std::string url,
                                                                                 double timeoutSec);
    static Routine<bool> takeOver(std::shared_ptr<AssetBundleList> list);  // false: not stored

protected:
    OrvantaLists();

private:
    static void use(const AssetBundleList& list);
    Routine<ListDownload> downloadLists(std::vector<std::string> urls, double timeoutSec);
    Routine<ListDownload> downloadList(std::string url, double timeoutSec);

    AssetBundlesFeatureState assetBundleFeatState = AssetBundlesFeatureState::None;
    AssetBundleListDownloader mDownloader;
};

}  // namespace game
