// Which lists of bundles there are, and how they come here.
#include <algorithm>
#include <sstream>

#include "assets/framework/Orvanta.h"
#include "assets/framework/OrvantaMainthreadDispatcher.h"
#include "assets/framework/Routines.h"
#include "engine/core/Log.h"

namespace game {
namespace {

using State = AssetBundlesFeatureState;

constexpr const char* ASSETBUNDLES_LIST_STORED_DOMAIN = "assetbundles";

ListDownload failure(ListDownloadError error, std::string reason) {
    return {error, 0, std::move(reason), {}};
}

// It becomes the name of a file.
bool isPlainName(const std::string& identity) {
    return !identity.empty() && !identity.starts_with('.') &&
           identity.find_first_of(std::string_view("/\\\0", 3)) == identity.npos;
}

// A record from a server, or why there is none.
template <class Record>
struct Fetched {
    std::shared_ptr<Record> record;
    HttpAnswer answer;
};

template <class Record>
Routine<Fetched<Record>> fetch(HTTPConnection& http, std::string url, double timeoutSec,
                               HTTPConnection::Reasons reasons) {
    HttpRequest request;
    request.url = std::move(url);
    Fetched<Record> fetched;
    HttpAnswer& answer = fetched.answer;
    answer = co_await http.send(std::move(request), timeoutSec, std::move(reasons));
    if (!answer.isGood()) co_return fetched;
    auto parse = [text = std::move(answer.body)] {
        auto record = std::make_shared<Record>();
        std::string problem;
        constexpr size_t kShortest = 3;  // "{}" tells nothing
        if (text.size() < kShortest) problem = "it is empty";
        if (problem.empty() && parseJson(text, *record, &problem))
            return std::pair(record, problem);
        return std::pair(std::shared_ptr<Record>(), problem);
    };
    auto parsed = co_await aside(std::move(parse));
    fetched.record = parsed.first;
    answer.reason = parsed.second;
    if (!fetched.record) answer.code = 0;
    co_return fetched;
}

}  // namespace

std::vector<AssetBundleList> Orvanta::AssetBundle_AssetBundleLists() {
    std::vector<AssetBundleList> lists;
    if (!orvanta) return lists;
    const FilePersistence& files = orvanta->persistence;
    for (const std::string& file : files.FileNamesInDomain(ASSETBUNDLES_LIST_STORED_DOMAIN)) {
        std::string problem;
        AssetBundleList list;
        if (parseJson(files.Load(ASSETBUNDLES_LIST_STORED_DOMAIN, file), list, &problem)) {
            lists.push_back(std::move(list));
        } else {
            logError("the stored list ", file, " is damaged: ", problem);
        }
    }
    return lists;
}

void Orvanta::loadStoredLists() {
    for (AssetBundleList& list : AssetBundle_AssetBundleLists()) {
        if (!manifests.names(list.identity)) continue;
        // The manifest may have been renewed for a list that never came.
        manifests.setVersion(list.identity, list.version);
        mLoader.bundleListStorage.Update(std::move(list));
    }
    if (hasAllLists()) assetBundleFeatState = State::Ready;
}

// Those of older versions are of no use any more.
void Orvanta::deleteOldBundles() {
    const AssetBundleListStorage& lists = mLoader.bundleListStorage;
    std::set<std::string> files;
    for (const std::string& name : lists.WholeBundleNames()) {
        auto info = lists.AssetBundleInfoFromBundleName(name);
        if (info) files.insert(BundleCache::fileOf(lists.GetAssetBundleUrl(name), info->hash));
    }
    mCache.keepOnly(files);
}

bool Orvanta::hasAllLists() const {
    return std::ranges::all_of(
        manifests.GetRuntimeManifest().resourceInfos, [&](const AssetBundleListInfo& info) {
            return mLoader.bundleListStorage.GetListByIdentity(info.listIdentity);
        });
}

// --- downloading ---

Routine<ListDownload> Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(double timeoutSec) {
    ListDownload result;
    if (!orvanta) co_return failure(ListDownloadError::OrvantaNotReady, "Orvanta not ready.");
    if (orvanta->assetBundleFeatState == State::Ready) co_return result;
    if (orvanta->assetBundleFeatState == State::ListDownoading) {
        co_return failure(ListDownloadError::AlreadyDownloading, "already downloading.");
    }
    std::vector<std::string> urls;
    for (const AssetBundleListInfo& info : orvanta->manifests.GetRuntimeManifest().resourceInfos) {
        urls.push_back(AppManifestStore::listUrl(info, info.listVersion));
    }
    result =
        co_await carriedOn(orvanta->mWork, orvanta->downloadLists(std::move(urls), timeoutSec));
    co_return result;
}

Routine<ListDownload> Orvanta::AssetBundle_DownloadAssetBundleListFromUrlManually(
    std::string listUrl, double timeoutSec) {
    if (!orvanta) co_return failure(ListDownloadError::OrvantaNotReady, "Orvanta not ready.");
    if (orvanta->assetBundleFeatState == State::ListDownoading) {
        co_return failure(
            ListDownloadError::AlreadyDownloading,
            "already downloading another AssetBundleList. please wait finish downloading.");
    }
    std::vector<std::string> urls;
    urls.push_back(std::move(listUrl));
    ListDownload result =
        co_await carriedOn(orvanta->mWork, orvanta->downloadLists(std::move(urls), timeoutSec));
    co_return result;
}

// Side by side. What one of them ends in is the answer for all, but those that come are used.
Routine<ListDownload> Orvanta::downloadLists(std::vector<std::string> urls, double timeoutSec) {
    assetBundleFeatState = State::ListDownoading;
    Bag bag;
    std::vector<std::shared_ptr<Running<ListDownload>>> runs;
    for (const std::string& url : urls) runs.push_back(start(bag, downloadList(url, timeoutSec)));
    ListDownload result;
    for (const auto& run : runs) {
        co_await until([&] { return run->isDone(); });
        if (run->error()) std::rethrow_exception(run->error());
        if (result.isGood()) result = *run->result();
    }
    // A list that isn't ours changes nothing of what is here.
    bool isUsable =
        result.isGood() || result.error == ListDownloadError::NotCointainedInRuntimeManifestOrOther;
    assetBundleFeatState = isUsable && hasAllLists() ? State::Ready : State::None;
    co_return result;
}

Routine<ListDownload> Orvanta::downloadList(std::string url, double timeoutSec) {
    HTTPConnection::Reasons reasons{
        "timeout to download assetBundleList:" + url,
        "failed to load assetBundle. assetBundleList:" + url + " was not downloaded."};
    auto fetched = co_await fetch<AssetBundleList>(http, url, timeoutSec, std::move(reasons));
    ListDownload result;
    if (fetched.record) {
        result = co_await takeOver(fetched.record);
    } else {
        const HttpAnswer& answer = fetched.answer;
        result = {ListDownloadError::FailedToDownload, answer.code, answer.reason + " url:" + url,
                  answer.status};
    }
    if (!result.isGood()) logWarning("a list of bundles can't be had: ", result.reason);
    co_return result;
}

Routine<ListDownload> Orvanta::takeOver(std::shared_ptr<AssetBundleList> list) {
    if (isPlainName(list->identity) && !manifests.names(list->identity)) {
        co_return failure(
            ListDownloadError::NotCointainedInRuntimeManifestOrOther,
            "failed to detect bundle info from runtime manifest. requested listIdentity:" +
                list->identity + " is not contained in runtime manifest.");
    }
    bool isStored = false;
    if (isPlainName(list->identity)) {
        auto store = [list, files = persistence] {
            return files.Update(ASSETBUNDLES_LIST_STORED_DOMAIN, list->identity, writeJson(*list));
        };
        isStored = co_await aside(std::move(store));
    }
    if (!isStored) {
        co_return failure(
            ListDownloadError::FailedToStoreDownloadedAssetBundleList,
            "failed to store assetBundleList info to device. downloaded list identity:" +
                list->identity);
    }
    manifests.setVersion(list->identity, list->version);
    mLoader.bundleListStorage.Update(std::move(*list));
    co_return ListDownload();
}

// --- news of other versions: "identity:version,identity:version" ---

void Orvanta::updateLists(const std::string& announced) {
    if (!mUpdate.isEmpty()) return;
    std::istringstream pieces(announced);
    for (std::string piece; std::getline(pieces, piece, ',');) {
        size_t colon = piece.find(':');
        if (colon == piece.npos) continue;
        std::string version = piece.substr(colon + 1);
        for (const AssetBundleListInfo& info : manifests.GetRuntimeManifest().resourceInfos) {
            if (info.listIdentity != piece.substr(0, colon) || info.listVersion == version)
                continue;
            start(mUpdate, downloadList(AppManifestStore::listUrl(info, version), 0));
            break;
        }
    }
}

// --- what to preload ---

Routine<Preload> Orvanta::AssetBundle_Preload(std::string preloadListUrl,
                                              AssetBundlePreloader::Ask onBeforePreloading,
                                              AssetBundlePreloader::Progress progress,
                                              int maxParallelCount, double timeoutSec) {
    Preload result;
    if (const Refusal* refusal = CheckAssetBundlesFeatureCondition()) {
        result.reason = refusal->reason;
        co_return result;
    }
    HTTPConnection::Reasons reasons{
        "timeout to download preload list:" + preloadListUrl,
        "failed to download preload list:" + preloadListUrl + " was not downloaded."};
    auto fetched = co_await fetch<PreloadList>(orvanta->http, std::move(preloadListUrl), timeoutSec,
                                               std::move(reasons));
    if (fetched.record) {
        result = co_await AssetBundle_PreloadByList(*fetched.record, std::move(onBeforePreloading),
                                                    std::move(progress), maxParallelCount);
    } else {
        result.reason = fetched.answer.reason;
    }
    co_return result;
}

// --- forgetting ---

std::optional<AssetBundlesError> Orvanta::AssetBundle_DiscardAssetBundleList() {
    if (const Refusal* refusal = CheckAssetBundlesFeatureCondition()) return refusal->error;
    if (!orvanta->persistence.DeleteByDomain(ASSETBUNDLES_LIST_STORED_DOMAIN)) {
        logError("failed to discard list data.");
        return AssetBundlesError::FailedToDiscardList;
    }
    orvanta->manifests.restore();
    orvanta->assetBundleFeatState = State::None;
    return std::nullopt;
}

}  // namespace game
