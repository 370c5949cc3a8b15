/*
 * Turns the list versions that a server announces in an answer's header into lists that are
 * fetched, stored and in use. hearOfLists reads the header, follow keeps the identities that the
 * manifest names and asks a hook for each address, and DownloadNewAssetBundleList starts a single
 * update with one coroutine for each address. Such a coroutine fetches its list, asks a second
 * hook whether to go on, takes the list over and waits for a third hook's answer.
 * newListDownloaderState lets one update run at a time, and mHeld keeps an announcement that comes
 * too early to be followed.
 */
#include "assets/lists/OrvantaListUpdates.h"

#include <algorithm>
#include <optional>
#include <unordered_map>

#include "assets/framework/Orvanta.h"
#include "assets/framework/Pieces.h"
#include "engine/core/Log.h"

namespace game {
namespace {

using Condition = CurrentUsingBundleCondition;

// What a hook answers, now or later. The first answer counts.
class Decision {
public:
    // The callback shares ownership of the answer, so a hook may keep it and call it after the
    // Decision is gone. If proceed has stored true, a later cancel works out value_or(false),
    // which is still true.
    std::function<void()> saying(bool isYes) const {
        return [answer = mAnswer, isYes] { *answer = answer->value_or(isYes); };
    }
    // A hook has to call one of its actions in the end. Until it does, this goes on waiting, the
    // update's bag isn't empty, and DownloadNewAssetBundleList drops what it is given.
    Routine<bool> wait() const {
        co_await until([&] { return mAnswer->has_value(); });
        co_return **mAnswer;
    }

private:
    std::shared_ptr<std::optional<bool>> mAnswer = std::make_shared<std::optional<bool>>();
};

}  // namespace

// --- hooks ---

OrvantaListUpdates::OrvantaListUpdates()
    : OnRequestNewAssetBundleList([](const std::string& identity, const std::string& version) {
          return ShouldRequestOrNot::Yes(Orvanta::manifestEntry(identity).listUrl(version));
      }),
      ShouldUpdateToNewAssetBundleList([](Condition, Action proceed, Action) { proceed(); }),
      OnAssetBundleListUpdated([](Condition, Action ready) { ready(); }) {}

void OrvantaListUpdates::Debug_SetOverridePoint_ShouldRequestNewAssetBundleList(
    ShouldRequest debugAct) {
    if (debugAct) Orvanta::get().OnRequestNewAssetBundleList = std::move(debugAct);
}

void OrvantaListUpdates::Debug_SetOverridePoint_ShouldUpdateToNewAssetBundleList(
    ShouldUpdate debugAct) {
    if (debugAct) Orvanta::get().ShouldUpdateToNewAssetBundleList = std::move(debugAct);
}

void OrvantaListUpdates::Debug_SetOnOverridePoint_OnAssetBundleListUpdated(Updated debugAct) {
    if (debugAct) Orvanta::get().OnAssetBundleListUpdated = std::move(debugAct);
}

// --- announcements ---

std::vector<std::pair<std::string, std::string>>
OrvantaListUpdates::GetListIdentityAndNewVersionDescriptions(const std::string& source) {
    std::vector<std::pair<std::string, std::string>> lists;
    for (const std::string& piece : piecesOf(source, ',')) {
        std::vector<std::string> parts = piecesOf(piece, ':');
        // "a:1,b,c:2" gives (a, 1) and (c, 2). Parts after the second are ignored.
        if (parts.size() > 1) lists.emplace_back(parts[0], parts[1]);
    }
    return lists;
}

void OrvantaListUpdates::hearOfLists(const HttpOutcome& answer) {
    std::string announcement = answer.header(AuthSettings::AUTH_RESPONSEHEADER_RESVERSION);
    if (announcement.empty()) return;
    bool isAwaited =
        Orvanta::Debug_AssetBundle_FeatureState() == AssetBundlesFeatureState::ListDownoading &&
        answer.connectionId.starts_with(AssetBundlesSettings::ASSETBUNDLES_ASSETBUNDLELIST_PREFIX);
    if (isAwaited) {
        // The feature isn't ready yet, so follow would drop it. downloadLists follows it once the
        // state is settled; a later announcement replaces one that is still held.
        mHeld = announcement;
    } else {
        follow(announcement);
    }
}

void OrvantaListUpdates::follow(const std::string& announcement) {
    if (!Orvanta::AssetBundle_IsAssetBundleFeatureReady()) return;
    std::vector<std::string> urls;
    for (const auto& [identity, version] : GetListIdentityAndNewVersionDescriptions(announcement)) {
        logInfo("YYYYYYYYYYY identity:", identity, " newVersion:", version);
        auto isAnnounced = [&](const std::string& used) {
            logInfo("UUUUUUUUUUUUU identity:", used, " identity:", identity);
            return used == identity;
        };
        // The hook that is set at first looks the identity up with manifestEntry, which throws for
        // one that the manifest doesn't name, so those are passed over before it is asked.
        if (std::ranges::none_of(Orvanta::LoadAppUsingAssetBundleListIdentities(), isAnnounced))
            continue;
        ShouldRequestOrNot wish = OnRequestNewAssetBundleList(identity, version);
        logInfo("VVVVVVVVV identity:", wish.doOrNot ? "True" : "False", " identity:", wish.url);
        if (wish.doOrNot) urls.push_back(std::move(wish.url));
    }
    DownloadNewAssetBundleList(std::move(urls));
}

// --- updating ---

void OrvantaListUpdates::DownloadNewAssetBundleList(std::vector<std::string> urls) {
    Orvanta* framework = Orvanta::running();
    if (!framework || urls.empty()) return;
    // Decided here and now: by the next frame the update that is under way may have ended.
    auto& state = framework->newListDownloaderState;
    if (state == NewListDownloaderState::Downloading) return;
    state = NewListDownloaderState::Downloading;
    Orvanta::Mainthread_Commit(framework->RunAllUpdateTask(std::move(urls)));
}

Routine<> OrvantaListUpdates::RunAllUpdateTask(std::vector<std::string> urls) {
    Bag bag;
    for (const std::string& url : urls) start(bag, CustomEndCor(url));
    // The state goes back to Ready only when each list has been taken over or given up and its
    // hooks have answered.
    co_await until([&] { return bag.isEmpty(); });
    newListDownloaderState = NewListDownloaderState::Ready;
}

Routine<> OrvantaListUpdates::CustomEndCor(std::string url) {
    auto [list, result] = co_await Orvanta::get().fetchList(std::move(url), 0);
    // For a null list fetchList has already logged why, and the list in use stays.
    if (list) co_await OnUpdatingListReceived(list);
}

Routine<> OrvantaListUpdates::OnUpdatingListReceived(std::shared_ptr<AssetBundleList> newList) {
    Decision isWanted, isReady;
    // The condition is worked out before the takeover, while the loader still has the list that is
    // to be replaced.
    ShouldUpdateToNewAssetBundleList(GetCurrentAssetBundleUsingCondition(*newList),
                                     isWanted.saying(true), isWanted.saying(false));
    if (!co_await isWanted.wait()) co_return;
    // takeOver stores before it uses, so after a failure here the older list simply goes on.
    if (!co_await Orvanta::takeOver(newList)) {
        OnNewAssetBundleListStoreFailed(
            "failed to store new AssetBundleList to storage. maybe shortage of storage size.");
        co_return;
    }
    OnAssetBundleListUpdated(GetCurrentAssetBundleUsingCondition(*newList), isReady.saying(true));
    co_await isReady.wait();
}

void OrvantaListUpdates::OnNewAssetBundleListStoreFailed(const std::string& reason) {
    logWarning(reason);
}

// Compares checksums, but only of bundles that are in memory now. Say the held list has a (crc 5)
// in memory and b (crc 6) not: a new version with a at 5 and b at 7 gives NoUsingAssetsChanged,
// one with a at 8 gives UsingAssetsAreChanged. A bundle that the new list leaves out doesn't count
// as a change.
Condition OrvantaListUpdates::GetCurrentAssetBundleUsingCondition(const AssetBundleList& newList) {
    const AssetBundleLoader& loader = Orvanta::get().loader();
    const AssetBundleList* held = loader.GetAssetBundleListByIdentity(newList.identity);
    if (!held) return Condition::NoUsingAssetsChanged;
    if (held->version == newList.version) return Condition::AlreadyUpdated;
    // The keys point at names in the held list, so the map must not outlive it.
    std::unordered_map<std::string_view, uint32_t> inUse;
    for (const AssetBundleInfo& bundle : held->assetBundles) {
        if (loader.IsAssetBundleCachedOnMemory(bundle.bundleName)) {
            inUse.emplace(bundle.bundleName, bundle.crc);
        }
    }
    bool isChanged = std::ranges::any_of(newList.assetBundles, [&](const AssetBundleInfo& bundle) {
        auto old = inUse.find(bundle.bundleName);
        return old != inUse.end() && old->second != bundle.crc;
    });
    return isChanged ? Condition::UsingAssetsAreChanged : Condition::NoUsingAssetsChanged;
}

}  // namespace game
