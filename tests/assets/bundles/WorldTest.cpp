/*
 * Runs the asset loading, the information page and the network error dialog against a sample
 * server whose bundle list each test has from its start. The fixture downloads that list in its
 * constructor, and its load() drives a request until it is done and hands back the asset, which is
 * null if it failed. The tests then take something away, be it the list, the bundles in memory or
 * the server itself, and check what can still be loaded and what the player is told.
 */
#include "assets/framework/Information.h"
#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetManager.h"
#include "engine/layout/Template.h"
#include "engine/net/HttpPeer.h"
#include "net/SampleWorld.h"
#include "shell/dialogs/DialogNetworkError.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/web/WebView.h"

using namespace game;

namespace {

struct World : SampleWorld {
    World() {
        auto url = AppDefine::LATEST_ABLIST_DLURL();
        ListDownload lists =
            result(Orvanta::AssetBundle_DownloadAssetBundleListFromUrlManually(url, 10));
        EXPECT_TRUE(lists.isGood()) << lists.reason;
    }
    template <class T>
    T load(const std::string& path) {
        // The request has to be held until it is done, as its asset is read from it afterwards.
        auto request = AssetManager::Asset_LoadAssetAsyncCheckInResource<T>(path);
        waitFor(path, [&] { return request->isDone; });
        return request->asset;
    }
    static Routine<bool> yes() { co_return true; }
};

}  // namespace

TEST_F(World, HasAllThatItLists) {
    auto all = PreloadList::of("all", Orvanta::AssetBundle_AssetBundleLists());
    auto ask = [](const std::vector<std::string>&) { return yes(); };
    Preload preload = result(Orvanta::AssetBundle_PreloadByList(all, ask, [](double) {}, 3));
    EXPECT_TRUE(preload.isGood());
    EXPECT_TRUE(Orvanta::AssetBundle_NotCachedBundleNames().names.empty());

    EXPECT_TRUE(load<SpritePtr>(AppDefine::GetResourceURL_VessamorIconByAssetID("10_0001_0401")));
    // Once everything is here, layouts come from the bundles, but for those that must never fail.
    auto placeOf = [&](const char* id) {
        return load<TemplatePtr>(AppDefine::GetResourceURL_ScreenAsset(id))->place();
    };
    EXPECT_THAT(placeOf(ScreenName::DialogNotice), testing::StartsWith("layouts/"));
    // This call is what moves layouts over to the bundles: the same DialogNotice came from
    // layouts/ just before it. DialogNetworkError stays with layouts/ even then, since it has to
    // show when bundles can't be had.
    AssetManager::SaveINResourceVersion();
    EXPECT_THAT(placeOf(ScreenName::DialogNotice), testing::StartsWith("bundles/"));
    EXPECT_THAT(placeOf(ScreenName::DialogNetworkError), testing::StartsWith("layouts/"));

    // The flag is a wish that AssetInitialize fulfils and takes back. Afterwards loading is back
    // to the resources inside, and the bundles aren't ready until a list is downloaded again.
    AssetManager::CacheClearFlag = true;
    AssetManager::AssetInitialize();
    EXPECT_FALSE(AssetManager::CacheClearFlag);
    EXPECT_TRUE(AssetManager::getForceResource());
    EXPECT_FALSE(Orvanta::AssetBundle_IsAssetBundleFeatureReady());
}

TEST_F(World, LetsReadsEndWhoseBundleIsUnloadedMeanwhile) {
    std::string path = AppDefine::GetResourceSoundFilePath("16_0013_0050.wav");
    // Proves that the sound can be had, so a null further down can only come from the unloading.
    ASSERT_TRUE(load<SoundClipPtr>(path));
    std::vector<ResourceRequest<SoundClipPtr>> requests;
    for (int i = 0; i < 20; ++i)
        requests.push_back(AssetManager::Asset_LoadAssetAsync<SoundClipPtr>(path));
    // No frame is played between the requests and this call, so it meets them while they are under
    // way. Each must still end, and with its sound.
    AssetManager::AssetInitialize();
    for (const auto& request : requests) {
        waitFor("a sound", [&] { return request->isDone; });
        EXPECT_TRUE(request->asset);
    }
}

TEST_F(World, IsntNeededForWhatMustShipInside) {
    AssetManager::SaveINResourceVersion();
    Orvanta::AssetBundle_DiscardAssetBundleList();
    stopServer();
    // With neither list nor server left, every row has to come from inside. The ending of the path
    // picks the type to load: .wav is a sound, .prefab a layout and the rest is text.
    for (const auto& row : AssetManager::AssetBandleInResourceList()) {
        const std::string& path = row.assetpath;
        if (path.ends_with(".wav")) {
            EXPECT_TRUE(load<SoundClipPtr>(path)) << path;
        } else if (!path.ends_with(".prefab")) {
            EXPECT_TRUE(load<TextAsset>(path)) << path;
        } else {
            EXPECT_TRUE(load<TemplatePtr>(path)) << path;
        }
    }
}

TEST_F(World, ShowsAPageWithTheTokenForItsOwnServerOnly) {
    struct Listener : InformationListener {
        std::vector<int> codes;
        void OnLoadFailed(const std::string&, int code, const std::string&) override {
            codes.push_back(code);
        }
    };
    // Stands for a foreign server that the page takes its picture from. It is declared before the
    // host, whose answer contains its address.
    HttpPeer stranger([](const std::string&) -> HttpPeer::Answer { return {HttpPeer::ok("")}; });
    HttpPeer host([&](const std::string&) -> HttpPeer::Answer {
        return {HttpPeer::ok("<p>街の便り</p><img src='" + stranger.url("/a.png") + "'>")};
    });
    Orvanta::Persist_Update("framework", "token.orvanta", "secret");
    Object& scroll = Engine::get().root().add("scroll");
    scroll.setSize({800, 500});
    auto show = [&] { Orvanta::Info_Show(scroll, host.url("/news"), "news"); };
    // Info_Show needs both a listener on the scroll object and a child called Content. With
    // neither, and then with only the listener, it throws instead of showing half a page.
    EXPECT_THROW(show(), std::invalid_argument);
    auto& listener = scroll.add<Listener>();
    EXPECT_THROW(show(), std::invalid_argument);
    Object& content = scroll.add("Content");
    show();
    waitFor("its picture", [&] { return !stranger.requests().empty(); });
    EXPECT_EQ(content.findByName("news")->size(), (Vec2{800, 500}));
    EXPECT_FALSE(content.find<WebView>()->hasFailed());
    // This is "secret", the token stored above, in Base64.
    EXPECT_THAT(host.requests().front(), testing::HasSubstr("Authorization: c2VjcmV0"));
    EXPECT_THAT(stranger.requests().front(), testing::Not(testing::HasSubstr("Authorization")));

    // What the gate refuses isn't shown.
    content.destroyChildren();
    // The host would still answer well, so the failure and its code come from the gate alone.
    Orvanta::forceMaintenance = true;
    show();
    waitFor("the failure", [&] { return !listener.codes.empty(); });
    Orvanta::ResetAllForceSetting();
    EXPECT_TRUE(content.find<WebView>()->hasFailed());
}

TEST_F(World, AsksOnceWhenNothingCanBeHad) {
    stopServer();
    std::vector<ResourceRequest<SpritePtr>> requests;
    for (int girl = 1; girl <= 20; ++girl) {
        // Adding 10000 and cutting the first digit pads with zeros: girl 7 gives "10007", then
        // "0007", and so "10_0007_0101".
        std::string path = AppDefine::GetResourceURL_VessamorStandByAssetID(
            "10_" + std::to_string(10000 + girl).substr(1) + "_0101");
        requests.push_back(AssetManager::Asset_LoadAssetAsync<SpritePtr>(path));
    }
    ScreenManager& screens = ScreenManager::Instance();
    auto isAsked = [&] {
        return screens.CurrentFrontmostScreenId() == ScreenName::DialogNetworkError;
    };
    waitFor("the question", isAsked);
    // By the time the question is shown, all twenty requests have ended without a picture. None is
    // left waiting for the answer.
    for (const auto& request : requests) EXPECT_TRUE(request->isDone && !request->asset);
    screens.RemoveScreen(ScreenName::DialogNetworkError);
    // Had each failed request asked for itself, the next dialog would be in front by now.
    pilot.play(1);
    EXPECT_FALSE(isAsked());
}
