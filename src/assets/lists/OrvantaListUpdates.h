#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "assets/connection/HTTPConnection.h"
#include "assets/lists/AssetBundleList.h"

namespace game {

// Whether to fetch a list that a server told of, and from where.
struct ShouldRequestOrNot {
    bool doOrNot = false;
    std::string url;
    static ShouldRequestOrNot Yes(std::string url) { return {true, std::move(url)}; }
    static ShouldRequestOrNot No() { return {}; }
};

// What a new list means for the bundles in memory.
enum class CurrentUsingBundleCondition {
    UsingAssetsAreChanged,
    NoUsingAssetsChanged,
    AlreadyUpdated
};

// Orvanta's way to the lists that servers announce in their answers while the game runs. Unless a
// hook says otherwise, each is fetched and taken over at once.
class OrvantaListUpdates {
public:
    using Action = std::function<void()>;  // may be called in any later frame
    using ShouldRequest =
        std::function<ShouldRequestOrNot(const std::string& identity, const std::string& version)>;
    using ShouldUpdate =
        std::function<void(CurrentUsingBundleCondition, Action proceed, Action cancel)>;
    using Updated = std::function<void(CurrentUsingBundleCondition, Action ready)>;

    // A null one is ignored.
    static void Debug_SetOverridePoint_ShouldRequestNewAssetBundleList(ShouldRequest debugAct);
    static void Debug_SetOverridePoint_ShouldUpdateToNewAssetBundleList(ShouldUpdate debugAct);
    static void Debug_SetOnOverridePoint_OnAssetBundleListUpdated(Updated debugAct);

    // Of "identity:version,identity:version"; what has no colon is left out.
    static std::vector<std::pair<std::string, std::string>>
    GetListIdentityAndNewVersionDescriptions(const std::string& source);
    // Dropped while an update is under way, or the list's own answer would start the next.
    static void DownloadNewAssetBundleList(std::vector<std::string> urls);
    static CurrentUsingBundleCondition GetCurrentAssetBundleUsingCondition(
        const AssetBundleList& newList);

    // Follows what a good answer announces. What comes with a list that the bundles still wait for
    // is held until that has been taken over.
    void hearOfLists(const HttpOutcome& answer);
    void followHeldAnnouncement() { follow(std::exchange(mHeld, "")); }

protected:
    OrvantaListUpdates();

private:
    enum class NewListDownloaderState { Ready, Downloading };
    void follow(const std::string& announcement);
    Routine<> RunAllUpdateTask(std::vector<std::string> urls);
    Routine<> CustomEndCor(std::string url);
    Routine<> OnUpdatingListReceived(std::shared_ptr<AssetBundleList> newList);
    static void OnNewAssetBundleListStoreFailed(const std::string& reason);

    ShouldRequest OnRequestNewAssetBundleList;
    ShouldUpdate ShouldUpdateToNewAssetBundleList;
    Updated OnAssetBundleListUpdated;
    NewListDownloaderState newListDownloaderState = NewListDownloaderState::Ready;
    std::string mHeld;
};

}  // namespace game
