/*
 * Tests how a client learns of newer asset lists and what it does with them. Servers announce
 * versions in the resversion header of their answers; the client compares, asks a hook whether to
 * go on, downloads the list, and tells another hook when it is in use. The fixture prepares a
 * client that is logged in and has one bundle loaded, and settle() waits until no more requests
 * follow. The last tests cover the manifests that hold versions and addresses, and how lists are
 * sent and timed.
 */
#include "assets/AssetServer.h"
#include "engine/net/HttpPeer.h"

using namespace game;
using testing::ElementsAre;
using Condition = CurrentUsingBundleCondition;

namespace {

// A client that has its list, and the bundle "a" in memory.
struct Announcements : AssetServer {
    Announcements() {
        offer("a", {{"Assets/a.txt", "1"}});
        offer("b", {{"Assets/b.txt", "2"}});
        downloadList();
        // Reading loads the bundle, so a is in use while b is only listed. The hooks below are
        // told this difference.
        read("Assets/a.txt");
        waitFor(Orvanta::Auth_IsAuthenticated);
        asked();
    }
    // In every answer, the list's own too.
    void announce(std::string lists) {
        spoil("", [lists](auto& answer) { answer.headers.emplace_back("resversion", lists); });
    }
    void hear() { result(Orvanta::Http_Get({.url = http.address() + "/city/auth/news"})); }
    void settle() {
        int calm = 0;
        // A new request may start some frames after the last one ended, so a single quiet moment
        // proves nothing. Any traffic sets the count back to 0, and only the 31st quiet check in a
        // row ends the wait.
        waitFor([&] { return (calm = app.http.isBusy() ? 0 : calm + 1) > 30; });
    }
};

}  // namespace

TEST_F(Announcements, BringANewerList) {
    list.version = "1.0.1";
    offer("c", {{"Assets/c.txt", "3"}});
    // An entry without a version and one for an unknown list are passed over, and the third still
    // counts.
    announce("nonsense,other:3,all_asset:1.0.1");
    EXPECT_EQ(read("Assets/b.txt"), "2");
    waitFor([] { return Orvanta::AssetBundle_IsAssetExist("Assets/c.txt"); });
    settle();
    // The list's own answer announces 1.0.1 too, but by then that version is here, so it is
    // fetched only once.
    EXPECT_THAT(asked(), ElementsAre("b", "all_asset.json"));
    restart();
    EXPECT_EQ(Orvanta::Manifest_ResourceVersionDescription(), "all_asset:1.0.1");
}

TEST_F(Announcements, BringTheVersionThatIsHereOnce) {
    offer("c", {{"Assets/c.txt", "3"}});
    // The version is the one the client has, yet the list is fetched once more and brings c. The
    // same announcement on that answer doesn't start it again.
    announce("all_asset:1.0.0");
    hear();
    waitFor([] { return Orvanta::AssetBundle_IsAssetExist("Assets/c.txt"); });
    settle();
    EXPECT_THAT(asked(), ElementsAre("news", "all_asset.json"));

    // Also when they come with the list of the start.
    downloadList();
    settle();
    EXPECT_THAT(asked(), ElementsAre("latest_main_assetbundle_list.php", "all_asset.json"));
}

TEST_F(Announcements, WaitForTheirHooks) {
    std::vector<Condition> conditions;
    // The hooks only store their callbacks, so the test decides when an update goes on.
    std::function<void()> proceed, cancel, ready;
    Orvanta::Debug_SetOverridePoint_ShouldUpdateToNewAssetBundleList(
        [&](Condition condition, auto yes, auto no) {
            conditions.push_back(condition);
            proceed = yes;
            cancel = no;
        });
    Orvanta::Debug_SetOnOverridePoint_OnAssetBundleListUpdated([&](Condition condition, auto done) {
        conditions.push_back(condition);
        ready = done;
    });
    list.version = "2";
    // Only b has changed, which isn't loaded, so the first condition is NoUsingAssetsChanged.
    // Later a changes as well, which is in memory, and the second one becomes
    // UsingAssetsAreChanged.
    offer("b", {{"Assets/b.txt", "two"}});
    announce("all_asset:2");
    hear();
    waitFor([&] { return conditions.size() == 1; });
    // The first answer counts. The version stays at 1.0.0, and the next announcement asks again.
    cancel();
    proceed();  // too late
    settle();
    EXPECT_EQ(Orvanta::Manifest_ResourceVersionDescription(), "all_asset:1.0.0");
    EXPECT_EQ(Orvanta::AssetBundle_AssetBundleLists().at(0).version, "1.0.0");

    offer("a", {{"Assets/a.txt", "one"}});
    hear();
    waitFor([&] { return conditions.size() == 2; });
    proceed();
    waitFor([&] { return conditions.size() == 3; });
    EXPECT_THAT(conditions,
                ElementsAre(Condition::NoUsingAssetsChanged, Condition::UsingAssetsAreChanged,
                            Condition::AlreadyUpdated));
    asked();
    // The new list is in use already, so a comes with its new content while the second hook is
    // still holding up the end of the update.
    EXPECT_EQ(read("Assets/a.txt"), "one");
    settle();
    EXPECT_THAT(asked(), ElementsAre("a"));  // the update hasn't ended yet
    ready();
    settle();

    // This hook is asked before the list is requested, so a No leaves only the request that
    // brought the announcement.
    Orvanta::Debug_SetOverridePoint_ShouldRequestNewAssetBundleList(
        [](auto&, auto&) { return ShouldRequestOrNot::No(); });
    hear();
    settle();
    EXPECT_THAT(asked(), ElementsAre("news"));
}

TEST_F(AssetServer, IsKnownByTheManifests) {
    EXPECT_THAT(Orvanta::Manifest_GetAppManifest(),
                ElementsAre(testing::Key("engineVersion"), testing::Key("resourceInfos")));
    RuntimeManifestObject two;
    two.resourceInfos = {{"a", "http://a", "1"}, {"b", "http://b", "2"}};
    // Stored on disk, as it is still there after the restart below.
    EXPECT_TRUE(Orvanta::Manifest_UpdateRuntimeManifest(two));
    engine::files::write(folder / "inside/BuildManifest.json", R"({"appVersion":"3.1"})");
    app.resources.addFolder(folder / "inside");
    restart();
    EXPECT_EQ(Orvanta::Manifest_GetAppManifest().at("appVersion"), "3.1");
    EXPECT_EQ(Orvanta::Manifest_ResourceVersionDescription(), "a:1,b:2");
    // An address is made of the list's base, its name, the platform, the version and the name
    // again.
    EXPECT_THAT(Orvanta::OnAssetBundleListUrlsRequired(),
                ElementsAre("http://a/a/Android/1/a.json", "http://b/b/Android/2/b.json"));

    // One that can't be stored isn't used.
    Orvanta::Persist_DeleteByDomain("app");
    // A plain file now stands where the folder "app" would have to be made, so storing fails. The
    // manifest in use must stay as it was, though its stored copy has been deleted.
    engine::files::write(folder / "client/files/app", "in the way");
    EXPECT_FALSE(Orvanta::Manifest_UpdateRuntimeManifest({}));
    EXPECT_EQ(Orvanta::Manifest_LoadRuntimeManifest().ToString(),
              "AssetBundleListInfos:listIdentity:a listDownloadUrl:http://a listVersion:1,\n"
              "listIdentity:b listDownloadUrl:http://b listVersion:2");
}

TEST_F(AssetServer, PacksWhatIsNoFile) {
    // A long run of one character makes the list large and easy to pack. Only an answer kept in
    // memory is packed; one that goes to a file comes plain, and both have to give the same text.
    list.version = std::string(5000, '1');
    publish();
    for (const std::string& file : {std::string(), folder / "list"}) {
        auto answer = app.http.send({.url = latestList(), .file = file, .sizeLimit = 1 << 20});
        waitFor([&] { return answer->isDone(); });
        EXPECT_EQ(answer->header("Content-Encoding") != nullptr, file.empty());
        EXPECT_EQ(file.empty() ? answer->body() : engine::files::read(file), writeJson(list));
    }
}

TEST_F(AssetServer, MayTakeItsTimeOverAListButNotFallSilent) {
    HttpPeer slow(
        [](const std::string&) { return HttpPeer::Answer{"", HttpPeer::Then::FallSilent}; });
    auto play = [&](double seconds) {
        for (; seconds > 0; seconds -= 0.1) app.engine.frame(0.1);
    };
    std::string answer = HttpPeer::ok(writeJson(list), "Connection: close\r\n");
    AssetBundleListDownloader downloader;
    // A quarter comes every 6 seconds and the limit is 10. Four pieces take over 20 seconds in all
    // but are never silent for too long, so they succeed. After the third of three, 6 and 6
    // seconds of silence pass the limit, and it ends as a 408.
    for (size_t pieces : {4, 3}) {
        // The peer still counts the request of the first round, so the second has to wait for one
        // more.
        size_t before = slow.requests().size();
        auto load = start(bag, downloader.DownloadAssetBundleList(slow.url(), 10));
        waitFor([&] { return slow.requests().size() > before; });
        for (size_t i = 0, size = answer.size() / 4 + 1; i < pieces; ++i) {
            slow.add(answer.substr(i * size, size));
            play(6);
        }
        play(6);
        waitFor([&] { return load->isDone(); });
        EXPECT_EQ(load->result()->record != nullptr, pieces == 4);
        EXPECT_EQ(load->result()->code, pieces == 4 ? 200 : 408);
    }
}
