/*
 * Fetches the lists of bundles, checks them, stores them on the device and gives them to the
 * loader, and keeps the state that tells whether bundles can be used. At the start the stored
 * lists are taken up; later each download goes through downloadLists, which runs one downloadList
 * for each address, and that calls fetchList and then takeOver. The state is ListDownoading
 * meanwhile and ends as Ready only if the loader has a list for each identity in the manifest.
 * Taking a list over also notes its version in the manifest, from which the addresses are built.
 */
#include "assets/lists/OrvantaLists.h"

#include <algorithm>
#include <stdexcept>

#include "assets/framework/Orvanta.h"
#include "engine/core/Log.h"

namespace game {
namespace {

using State = AssetBundlesFeatureState;
using AssetBundlesSettings::ASSETBUNDLES_LIST_STORED_DOMAIN;

ListDownload failure(ListDownloadError error, std::string reason) {
    return {error, 0, std::move(reason), {}};
}

ListDownload notReady() {
    return failure(ListDownloadError::OrvantaNotReady, "Orvanta not ready.");
}

ListDownload notStored(const std::string& identity) {
    return failure(
        ListDownloadError::FailedToStoreDownloadedAssetBundleList,
        "failed to store assetBundleList info to device. downloaded list identity:" + identity);
}

// It becomes the name of a file.
bool isPlainName(const std::string& identity) {
    // Refusing a leading dot also refuses "." and "..". The length 3 is given because the set ends
    // in a null character, at which a plain literal would be cut short.
    return !identity.empty() && !identity.starts_with('.') &&
           identity.find_first_of(std::string_view("/\\\0", 3)) == identity.npos;
}

// Nothing reads its target.
bool isUsable(const AssetBundleList& list) {
    return !list.identity.empty() && !list.version.empty() && !list.assetBundles.empty();
}

// Why a list that has arrived must not take the place of the one that is here; good if it may.
ListDownload objectionTo(const AssetBundleList& list, const std::string& url) {
    // The order decides which error is told. A list that is both unknown to the manifest and empty
    // counts as unknown, which downloadLists takes more lightly than a failed download.
    if (!isPlainName(list.identity)) return notStored(list.identity);
    // The entry itself isn't needed: the call is made for its exception, whose text becomes the
    // reason.
    try {
        Orvanta::manifestEntry(list.identity);
    } catch (const std::out_of_range& unknown) {
        return failure(ListDownloadError::NotCointainedInRuntimeManifestOrOther, unknown.what());
    }
    if (isUsable(list)) return {};
    return failure(ListDownloadError::FailedToDownload, "it offers nothing url:" + url);
}

bool hasAllLists() {
    // A manifest that names no lists has them all, so the state can become Ready without a
    // download.
    return std::ranges::all_of(
        Orvanta::LoadAppUsingAssetBundleListIdentities(), [](const std::string& identity) {
            return Orvanta::get().loader().GetAssetBundleListByIdentity(identity);
        });
}

}  // namespace

// The delegate is declared before mDownloader, so it exists by the time the hooks are made from
// it.
OrvantaLists::OrvantaLists()
    : mDownloader(OrvantaHttp::hooksWith(assetBundleListGetRequestHeaderDelegate)) {}

void OrvantaLists::InitializeAssetBundleFeature() {
    for (AssetBundleList& list : LoadAssetBundleListsFromStorage()) {
        // A stored list that the manifest no longer names is left where it is and not used.
        if (!Orvanta::Manifest_LoadRuntimeManifest().find(list.identity)) continue;
        // The manifest may have been renewed for a list that never came.
        OnUpdateToNewAssetBundleList(list.identity, list.version);
        // This comes last because the list is moved away, and the note in the manifest needs its
        // identity and version.
        Orvanta::get().ReadyLoaderAndPreloader(std::move(list));
    }
    // If one is missing the state stays None, and AssetBundle_DownloadAssetBundleListsIfNeed then
    // fetches all of them.
    if (hasAllLists()) assetBundleFeatState = State::Ready;
}

// --- whether they are here ---

AssetBundlesFeatureState OrvantaLists::Debug_AssetBundle_FeatureState() {
    return Orvanta::orvanta ? Orvanta::orvanta->assetBundleFeatState : State::None;
}

bool OrvantaLists::AssetBundle_IsAssetBundleFeatureReady() {
    return !CheckAssetBundlesFeatureCondition();
}

const AssetBundlesRefusal* OrvantaLists::CheckAssetBundlesFeatureCondition() {
    // They are static, so the pointer that is returned stays valid and nobody has to free it.
    static constexpr AssetBundlesRefusal kNone{AssetBundlesError::OrvantaNotReady,
                                               "OrvantaNotReady", "Orvanta not ready."},
        kNoLists{AssetBundlesError::NeedToDownloadAssetBundleList, "NeedToDownloadAssetBundleList",
                 "need to download AssetBundleList first. use "
                 "AssetBundle_DownloadAssetBundleListIfNeed()."},
        kLoading{AssetBundlesError::ListLoading, "ListLoading",
                 "AssetBundleList is loading. please wait end."};
    if (!Orvanta::running()) return &kNone;
    State state = Debug_AssetBundle_FeatureState();
    if (state == State::Ready) return nullptr;
    return state == State::None ? &kNoLists : &kLoading;
}

// --- addresses ---

std::string OrvantaLists::OnAssetBundleListDownloadUrlRequired(const std::string& listIdentity) {
    const AssetBundleListInfo& info = Orvanta::manifestEntry(listIdentity);
    return info.listUrl(info.listVersion);
}

// The folder is that of the version noted in the manifest. A list in use whose version wasn't
// noted there would have its bundles looked for in another version's folder.
std::string OrvantaLists::OnAssetBundleDownloadUrlRequired(const std::string& listIdentity) {
    const AssetBundleListInfo& info = Orvanta::manifestEntry(listIdentity);
    return info.folderUrl(info.listVersion);
}

std::vector<std::string> OrvantaLists::OnAssetBundleListUrlsRequired() {
    std::vector<std::string> urls;
    for (const std::string& identity : LoadAppUsingAssetBundleListIdentities()) {
        urls.push_back(OnAssetBundleListDownloadUrlRequired(identity));
    }
    return urls;
}

// --- downloading ---

Routine<ListDownload> OrvantaLists::AssetBundle_DownloadAssetBundleListsIfNeed(double timeoutSec) {
    if (!Orvanta::running()) co_return notReady();
    State state = Debug_AssetBundle_FeatureState();
    if (state == State::Ready)
        co_return ListDownload{.result = ListDownloadResult::AlreadyDownloaded};
    if (state == State::ListDownoading) {
        co_return failure(ListDownloadError::AlreadyDownloading, "already downloading.");
    }
    co_return co_await Internal_AssetBundle_DownloadAssetBundleListFromUrl(
        OnAssetBundleListUrlsRequired(), timeoutSec);
}

// Unlike AssetBundle_DownloadAssetBundleListsIfNeed, this goes on when the state is Ready; only a
// download that is under way stops it.
Routine<ListDownload> OrvantaLists::AssetBundle_DownloadAssetBundleListFromUrlManually(
    std::string listUrl, double timeoutSec) {
    if (Debug_AssetBundle_FeatureState() == State::ListDownoading) {
        co_return failure(
            ListDownloadError::AlreadyDownloading,
            "already downloading another AssetBundleList. please wait finish downloading.");
    }
    co_return co_await Internal_AssetBundle_DownloadAssetBundleListFromUrl({listUrl}, timeoutSec);
}

Routine<ListDownload> OrvantaLists::Internal_AssetBundle_DownloadAssetBundleListFromUrl(
    std::vector<std::string> listUrls, double timeoutSec) {
    Orvanta* framework = Orvanta::running();
    if (!framework) co_return notReady();
    co_return co_await carriedOn(framework->work,
                                 framework->downloadLists(std::move(listUrls), timeoutSec));
}

// The addresses are taken by value, as a coroutine may outlive what its caller passed by
// reference.
Routine<ListDownload> OrvantaLists::downloadLists(std::vector<std::string> urls,
                                                  double timeoutSec) {
    // This holds even if the state was Ready, so CheckAssetBundlesFeatureCondition refuses bundles
    // until the download has ended.
    assetBundleFeatState = State::ListDownoading;
    Bag bag;
    std::vector<std::shared_ptr<Running<ListDownload>>> runs;
    for (const std::string& url : urls) runs.push_back(start(bag, downloadList(url, timeoutSec)));
    ListDownload result;
    // Waits for all of them, even after a failure, so the state below is judged when nothing is
    // still arriving. The failure that is kept is the first in the order of the addresses, not of
    // time: good, FailedToDownload, FailedToStoreDownloadedAssetBundleList gives FailedToDownload.
    for (const auto& run : runs) {
        co_await until([&] { return run->isDone(); });
        if (!result.isGood()) continue;
        result = run->result().value_or(
            failure(ListDownloadError::FailedToDownload, "a hook of the download has failed."));
    }
    // A list that isn't ours changes nothing of what is here.
    bool isUsable =
        result.isGood() || result.error == ListDownloadError::NotCointainedInRuntimeManifestOrOther;
    // A good result alone isn't enough: if the manifest names a and b and only a was fetched and
    // is here, the state is None. After any other failure it is None too, even with older lists in
    // the loader, so the next request downloads again.
    assetBundleFeatState = isUsable && hasAllLists() ? State::Ready : State::None;
    // Must come after the state is set, since follow drops an announcement unless the feature is
    // ready.
    Orvanta::get().followHeldAnnouncement();
    co_return result;
}

Routine<ListDownload> OrvantaLists::downloadList(std::string url, double timeoutSec) {
    auto [list, result] = co_await fetchList(url, timeoutSec);
    if (!list) co_return result;
    std::string identity = list->identity;
    if (co_await takeOver(list)) co_return ListDownload();
    // Her disk may be full of the bundles that it replaces.
    use(*list);
    // The new list is in use by now, so the bundles that only the older one named count as
    // unlisted and can go. If storing fails again the caller gets an error, though the new list
    // stays in use.
    co_await Orvanta::get().loader().CleanUnlistedAssetBundles();
    co_return co_await takeOver(list) ? ListDownload() : notStored(identity);
}

Routine<std::pair<std::shared_ptr<AssetBundleList>, ListDownload>> OrvantaLists::fetchList(
    std::string url, double timeoutSec) {
    Downloaded<AssetBundleList> got = co_await mDownloader.DownloadAssetBundleList(url, timeoutSec);
    ListDownload result = got.record ? objectionTo(*got.record, url)
                                     : ListDownload{ListDownloadError::FailedToDownload, got.code,
                                                    got.reason + " url:" + url, got.status};
    // Keeps the pair consistent: the list is null exactly when the result isn't good, so callers
    // need to test only one of them.
    if (!result.isGood()) {
        logWarning("a list of bundles can't be had: ", result.reason);
        got.record = nullptr;
    }
    co_return std::pair(got.record, result);
}

Routine<bool> OrvantaLists::takeOver(std::shared_ptr<AssetBundleList> list) {
    // Storing goes first, so a failure leaves the manifest and the loader as they were.
    if (!co_await StoreAssetBundleListToStorage(list)) co_return false;
    use(*list);
    co_return true;
}

void OrvantaLists::use(const AssetBundleList& list) {
    // The manifest goes first: an address asked for while the loader takes up the list is then
    // already that of the new version.
    OnUpdateToNewAssetBundleList(list.identity, list.version);
    Orvanta::get().ReadyLoaderAndPreloader(list);
}

// --- on this device ---

Routine<bool> OrvantaLists::StoreAssetBundleListToStorage(
    std::shared_ptr<const AssetBundleList> list) {
    // The work holds its own share of the list and its own copy of the persistence, so it needs
    // nothing of the caller while it runs. The name is checked here too, as this can be called
    // without objectionTo.
    return aside([list, files = Orvanta::get().persistence] {
        return isPlainName(list->identity) &&
               files.Update(ASSETBUNDLES_LIST_STORED_DOMAIN, list->identity, writeJson(*list));
    });
}

std::vector<AssetBundleList> OrvantaLists::AssetBundle_AssetBundleLists() {
    if (!Orvanta::orvanta) return {};
    return LoadAssetBundleListsFromStorage();
}

std::vector<AssetBundleList> OrvantaLists::LoadAssetBundleListsFromStorage() {
    std::vector<AssetBundleList> lists;
    const FilePersistence& files = Orvanta::get().persistence;
    for (const std::string& file : files.FileNamesInDomain(ASSETBUNDLES_LIST_STORED_DOMAIN)) {
        // Remains the reason for a file that parses well but that isUsable turns down.
        std::string problem = "it offers nothing";
        AssetBundleList list;
        if (parseJson(files.Load(ASSETBUNDLES_LIST_STORED_DOMAIN, file), list, &problem) &&
            isUsable(list)) {
            lists.push_back(std::move(list));
        } else {
            // One damaged file doesn't stop the others from loading. Its list is then missing from
            // the loader, so the state stays None and it is downloaded again.
            logError("the stored list ", file, " is damaged: ", problem);
        }
    }
    return lists;
}

bool OrvantaLists::DeleteAssetBundleListsFromStorage() {
    return Orvanta::Persist_DeleteByDomain(ASSETBUNDLES_LIST_STORED_DOMAIN);
}

std::vector<std::string> OrvantaLists::LoadAppUsingAssetBundleListIdentities() {
    std::vector<std::string> identities;
    for (const AssetBundleListInfo& info : Orvanta::Manifest_LoadRuntimeManifest().resourceInfos) {
        identities.push_back(info.listIdentity);
    }
    return identities;
}

void OrvantaLists::OnUpdateToNewAssetBundleList(const std::string& identity,
                                                const std::string& newVersion) {
    RuntimeManifestObject& manifest = Orvanta::Manifest_LoadRuntimeManifest();
    // Points into the manifest in use, so the new version holds at once; the update below is what
    // stores it.
    AssetBundleListInfo* info = manifest.find(identity);
    if (!info) return;
    info->listVersion = newVersion;  // what is here is here, stored or not
    Orvanta::Manifest_UpdateRuntimeManifest(manifest);
}

std::optional<AssetBundlesError> OrvantaLists::AssetBundle_DiscardAssetBundleList() {
    if (const auto* refusal = CheckAssetBundlesFeatureCondition()) return refusal->error;
    // If the files can't be deleted, the manifest and the state stay as they were, and the feature
    // remains ready.
    if (!DeleteAssetBundleListsFromStorage()) {
        logError("failed to discard list data.");
        return AssetBundlesError::FailedToDiscardList;
    }
    Orvanta::OnRestoreRuntimeManifest();
    Orvanta::get().assetBundleFeatState = State::None;
    return std::nullopt;
}

}  // namespace game
