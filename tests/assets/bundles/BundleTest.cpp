/*
 * Drives the asset bundle client against a test server, from fetching the list to bundles, assets
 * and scenes. A test offers bundles, downloads the list, reads or preloads, and then judges by
 * what the server was asked for, what lies in client/cache/bundles and what was complained about.
 * asked() gives the names since its last call, so a bare call empties the record before the part
 * that counts. restart() begins a new run: memory is lost and the disk stays. offer() publishes by
 * itself, a list changed by hand needs publish(), and the client learns of either with the next
 * list download.
 */
#include <random>

#include "assets/AssetServer.h"
#include "assets/bundles/ClearAssetBundleDownloadCache.h"
#include "assets/loading/AssetManager.h"
#include "assets/loading/FilePathManager.h"
#include "base/addresses/Arrival.h"
#include "engine/io/Blocked.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// --- lists ---

TEST_F(AssetServer, GivesItsListOnce) {
    offer("a", {{"Assets/a.txt", "1"}});
    restart();
    EXPECT_EQ(Orvanta::Debug_AssetBundle_FeatureState(), AssetBundlesFeatureState::None);
    EXPECT_FALSE(Orvanta::AssetBundle_IsAssetExist("Assets/a.txt"));
    // Without a list, both questions are refused. An empty answer would look as if nothing were
    // cached.
    ASSERT_TRUE(Orvanta::AssetBundle_NotCachedBundleNames().refusal);
    EXPECT_EQ(Orvanta::AssetBundle_CachedBundleNames().refusal->error,
              AssetBundlesError::NeedToDownloadAssetBundleList);
    read("Assets/a.txt");
    EXPECT_EQ(failure.error, AssetBundleLoadError::AssetBundleListIsNotReady);

    auto first = start(bag, Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10));
    auto second = start(bag, Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10));
    // Read without waiting: the second call has to end at once while the first is still under way.
    EXPECT_EQ(second->result()->error, ListDownloadError::AlreadyDownloading);
    waitFor([&] { return first->isDone(); });
    ASSERT_TRUE(first->result()->isGood()) << first->result()->reason;
    EXPECT_EQ(first->result()->result, ListDownloadResult::ListDownloaded);
    EXPECT_TRUE(Orvanta::AssetBundle_IsAssetExist("Assets/a.txt"));
    // A name given twice counts once, and "b", which is not on the list, adds nothing.
    EXPECT_EQ(Orvanta::AssetBundle_GetAssetBundlesWeight({"a", "a", "b"}),
              list.assetBundles[0].size);

    asked();
    restart();
    // The list stored by the run before is enough, so all_asset.json is not fetched again.
    EXPECT_EQ(result(Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10)).result,
              ListDownloadResult::AlreadyDownloaded);
    EXPECT_THAT(asked(), testing::Not(testing::Contains("all_asset.json")));
}

// Nor does a full disk keep her from what is here.
TEST_F(AssetServer, GivesAListThatIsHereAlreadyToAFullDisk) {
    offer("a", {{"Assets/a.txt", "1"}});
    restart();
    ASSERT_TRUE(downloadList().isGood());
    // Holds until the end of the test. The same list needs no writing and succeeds; one with
    // another version has to be stored, and fails.
    FullDisk full;
    EXPECT_TRUE(downloadList().isGood());
    list.version = "1.0.1";
    spoil("list.php", [newer = writeJson(list)](auto& answer) { answer.body = newer; });
    EXPECT_EQ(downloadList().error, ListDownloadError::FailedToStoreDownloadedAssetBundleList);
}

// Whatever comes in its place is refused, and start-up can go on.
TEST_F(AssetServer, MayNotWriteWhatItLikes) {
    offer("a", {{"Assets/a.txt", "1"}});
    restart();
    ASSERT_TRUE(downloadList().isGood());
    // The list is stored under its identity, which comes from the server. That is why the cases
    // below try identities that lead elsewhere.
    std::string stored = folder / "client/files/assetbundles/all_asset";
    auto good = engine::files::read(stored);
    // The body is published raw in place of the list, and "after" is the state the running client
    // is left in. Most cases leave None although the good file is still on the disk. The last has
    // to bring Ready back, since the case before it leaves None.
    struct Case {
        std::string body;
        ListDownloadError error;
        AssetBundlesFeatureState after;
    } cases[] = {
        {"<html>", ListDownloadError::FailedToDownload, AssetBundlesFeatureState::None},
        {"{}", ListDownloadError::FailedToDownload, AssetBundlesFeatureState::None},
        {R"({"identity":"../app/app.runtimemanifest"})",
         ListDownloadError::FailedToStoreDownloadedAssetBundleList, AssetBundlesFeatureState::None},
        {R"({"identity":")" + (folder / "own") + "\"}",
         ListDownloadError::FailedToStoreDownloadedAssetBundleList, AssetBundlesFeatureState::None},
        {R"({"identity":".hidden"})", ListDownloadError::FailedToStoreDownloadedAssetBundleList,
         AssetBundlesFeatureState::None},
        {R"({"identity":"all_asset"})", ListDownloadError::FailedToDownload,
         AssetBundlesFeatureState::None},
        {R"({"identity":"other","version":"1"})",
         ListDownloadError::NotCointainedInRuntimeManifestOrOther, AssetBundlesFeatureState::Ready},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.body);
        publish(one.body);
        ListDownload download = downloadList();
        EXPECT_EQ(download.error, one.error);
        // There was an answer, and its content was refused, so no HTTP code is reported.
        EXPECT_EQ(download.code, 0);
        EXPECT_FALSE(download.reason.empty());
        EXPECT_EQ(Orvanta::Debug_AssetBundle_FeatureState(), one.after);
    }
    // The refused bodies have neither changed the good list, byte for byte, nor left another file
    // beside it.
    EXPECT_EQ(engine::files::read(stored), good);
    EXPECT_THAT(engine::files::list(folder / "client/files/assetbundles"),
                ElementsAre("all_asset"));
    EXPECT_FALSE(engine::files::size(folder / "own"));
    list.target.clear();  // which nobody needs
    publish();
    EXPECT_TRUE(downloadList().isGood());
    // After this restart the state is Ready before any download, so it comes from the stored file
    // alone.
    restart();
    EXPECT_EQ(Orvanta::Debug_AssetBundle_FeatureState(), AssetBundlesFeatureState::Ready);

    // One that offers nothing, and was stored all the same, is as good as none.
    engine::files::write(stored, R"({"identity":"all_asset"})");
    restart();
    EXPECT_EQ(Orvanta::Debug_AssetBundle_FeatureState(), AssetBundlesFeatureState::None);
}

TEST_F(AssetServer, MayClaimAnySize) {
    for (const char* name : {"a", "b", "c"}) offer(name, {{text("Assets/", name), "1"}});
    // Two sizes of INT64_MAX - 1 would overflow when added, so the sum stops at INT64_MAX. The
    // negative size of "c" counts as 0, as the second check shows.
    list.assetBundles[0].size = list.assetBundles[1].size = INT64_MAX - 1;
    list.assetBundles[2].size = INT64_MIN;
    publish();
    downloadList();
    EXPECT_EQ(Orvanta::AssetBundle_GetAssetBundlesWeight({"a", "b", "c"}), INT64_MAX);
    EXPECT_EQ(Orvanta::AssetBundle_GetAssetBundlesWeight({"c"}), 0);
    // The claim for "c" is below zero, so the limit cannot be the claim alone: 2 MiB are refused,
    // while the real bundle, also larger than claimed, is taken after heal().
    spoil("/c", [](auto& answer) { answer.body.resize(2 << 20); });
    EXPECT_EQ(read("Assets/c"), "");  // which is no licence for any size
    EXPECT_THAT(failure.reason, HasSubstr("the answer is longer than"));
    heal();
    EXPECT_EQ(read("Assets/c"), "1");  // but a little more does no harm
}

// The version file makes the manifest new; what was downloaded is of use all the same.
TEST_F(AssetServer, IsntNeededForWhatIsHere) {
    offer("a", {{"Assets/a.txt", "1"}});
    restart();
    downloadList();
    EXPECT_EQ(read("Assets/a.txt"), "1");
    Orvanta::Debug_Manifest_RenewRuntimeManifest();
    spoil("", [](auto& answer) { answer.way = world::HttpAnswer::Way::Dropped; });
    // The list cannot be fetched, yet the next start reads the asset from the stored list and the
    // cached bundle.
    EXPECT_FALSE(downloadList().isGood());
    restart();
    EXPECT_EQ(read("Assets/a.txt"), "1");

    // Damaged files of its own are as good as none.
    heal();
    // Each file in turn is cut off in the middle of its JSON. The start has to get over it, fetch
    // a good one and still give the asset.
    for (const char* file : {"app/app.runtimemanifest", "assetbundles/all_asset"}) {
        engine::files::write(folder / ("client/files/" + std::string(file)),
                             "{\"resourceInfos\":[{");
        // A leftover with a hidden name lies beside the list and must not disturb the start
        // either.
        engine::files::write(folder / "client/files/assetbundles/.half", "{");
        restart();
        EXPECT_TRUE(result(Orvanta::AssetBundle_DownloadAssetBundleListsIfNeed(10)).isGood())
            << file;
        EXPECT_EQ(read("Assets/a.txt"), "1");
    }

    // Nor are the bundles lost when the manifest is, and with it the address they came from.
    engine::files::write(folder / "client/files/app/app.runtimemanifest", "{");
    // Only the restart sees the dead address. The real one is put back before the manifest is
    // renewed, so the client goes through a start in which it cannot know where its bundles came
    // from.
    std::string address = std::exchange(AppDefine::BASE_DLURL(), "http://127.0.0.1:1");
    restart();
    AppDefine::BASE_DLURL() = address;
    Orvanta::Debug_Manifest_RenewRuntimeManifest();
    asked();
    EXPECT_TRUE(downloadList().isGood());
    EXPECT_EQ(read("Assets/a.txt"), "1");
    // The list was fetched again, but the bundle was not: it was still in the cache and still
    // recognised.
    EXPECT_THAT(asked(), testing::Not(testing::Contains("a")));

    // Nor when one version file had no address for them.
    AppDefine::BASE_DLURL() = "";
    Orvanta::Debug_Manifest_RenewRuntimeManifest();
    restart();
    EXPECT_THAT(engine::files::list(folder / "client/cache/bundles"), testing::SizeIs(1));
}

// --- bundles ---

TEST_F(AssetServer, GivesEachBundleOnce) {
    offer("a", {{"Assets/a.txt", "1"}});
    // "unknown" is on no list. Such a dependency must not make the preload fail.
    offer("b", {{"Assets/b.txt", "2"}}, {"a", "unknown"});
    offer("c", {{"Assets/c.txt", "3"}});
    restart();
    downloadList();
    asked();
    // preload() puts the names it is about to fetch in here, replacing what was there: after the
    // restart it is empty, not still a, b, c.
    std::vector<std::string> fetched;
    EXPECT_TRUE(preload(&fetched).isGood());
    EXPECT_THAT(fetched, ElementsAre("a", "b", "c"));
    EXPECT_THAT(asked(), ElementsAre("a", "b", "c"));
    // One step for each finished bundle. The thirds are compared with a tolerance for rounding.
    EXPECT_THAT(progress, ElementsAre(testing::DoubleEq(1 / 3.0), testing::DoubleEq(2 / 3.0), 1));

    // A new one, and one that is another now.
    restart();
    EXPECT_TRUE(preload(&fetched).isGood());
    EXPECT_THAT(fetched, IsEmpty());
    EXPECT_EQ(read("Assets/a.txt"), "1");
    offer("a", {{"Assets/a.txt", "one"}});
    offer("d", {{"Assets/d.txt", "4"}});
    downloadList();
    EXPECT_TRUE(preload(&fetched).isGood());
    // "a" has new content and "d" is new. "b" is left alone although it depends on "a".
    EXPECT_THAT(fetched, UnorderedElementsAre("a", "d"));
    EXPECT_EQ(read("Assets/a.txt"), "one");
    EXPECT_EQ(read("Assets/b.txt"), "2");
    restart();
    EXPECT_EQ(engine::files::list(folder / "client/cache/bundles").size(),
              5u);  // the old one stays
    EXPECT_THAT(complaints, IsEmpty());
}

// Its version is part of their addresses, so no bundle outlives its list. What another start still
// needs stays, whether this one asks for it or not.
TEST_F(AssetServer, LeavesOneSetOfBundles) {
    auto files = [&] { return engine::files::list(folder / "client/cache/bundles"); };
    // Removes the stored bundles that are not on the current list, and runs frames until that is
    // done.
    auto clean = [&] {
        auto run = start(bag, Orvanta::AssetBundle_DeleteUnlistedStorageCache());
        waitFor([&] { return run->isDone(); });
    };
    // Plays the start of the program: restart, list, cleaning. It cleans even if the list could
    // not be had, which the last part of this test relies on.
    auto begin = [&] {
        restart();
        bool isGood = downloadList().isGood();
        clean();
        return isGood;
    };
    offer("b", {{"Assets/b.txt", "2"}});
    // With version "2", the first begin() removes both files of "1", also that of "b", whose
    // content is the same. The preload brings two new ones, and the second begin(), with an
    // unchanged list, keeps them.
    for (std::string version : {"1", "2", "3", "4"}) {
        list.version = version;
        offer("a", {{"Assets/a.txt", version}});
        ASSERT_TRUE(begin());
        EXPECT_THAT(files(), IsEmpty());
        preload();
        EXPECT_THAT(files(), testing::SizeIs(2));
        EXPECT_EQ(read("Assets/a.txt"), version);
        ASSERT_TRUE(begin());
        EXPECT_THAT(files(), testing::SizeIs(2));
    }
    // In the same run, what is in memory gives its room on the disk back, too.
    read("Assets/a.txt");
    list.version = "5";
    publish();
    downloadList();
    // A new list alone deletes nothing; that is left to clean().
    EXPECT_THAT(files(), testing::SizeIs(2));
    clean();
    EXPECT_THAT(files(), IsEmpty());
    EXPECT_THAT(client->loader().OnMemoryBundleNames(), IsEmpty());

    // When there is no room for the next list itself, they make it.
    preload();
    list.version = "6";
    publish();
    {
        // The list cannot be stored, and the two bundles of version "5" are given up for it. The
        // attempt itself still fails; the next one, with the disk free again, succeeds.
        FullDisk full;
        EXPECT_FALSE(downloadList().isGood());
    }
    EXPECT_THAT(files(), IsEmpty());
    EXPECT_TRUE(downloadList().isGood());

    // Without a list, nobody knows what is needed.
    preload();
    spoil("list.php", [](auto& answer) { answer.status = 404; });
    EXPECT_FALSE(begin());
    // begin() has cleaned here, too, but with the list refused by a 404 both bundles stay.
    EXPECT_THAT(files(), testing::SizeIs(2));
}

// The program may be newer than what she has downloaded.
TEST_F(AssetServer, GivesLayoutsThatHaveWhatTheProgramLooksFor) {
    // The program's own layout for both names: it looks for "a" and "b", and for alpha on "b". The
    // bundle's Older lacks that alpha, so the program's own is taken. Newer has everything, though
    // nested differently, with another value and with more besides, so the bundle's is taken.
    // Other has no counterpart in the program.
    const std::string wanted = "<Box><Label id='a'/><Label id='b' alpha='0'/></Box>";
    for (const char* name : {"Older", "Newer"}) {
        engine::files::write(folder / text("inside/layouts/", name, ".xml"), wanted);
    }
    app.resources.addFolder(folder / "inside");
    offer("a", {{"Assets/Older.prefab", "<Box><Label id='a'/><Label id='b'/></Box>"},
                {"Assets/Newer.prefab",
                 "<Box><Label id='b' alpha='1'/><Image id='c'/>"
                 "<Box><Label id='a' pos='9 9'/></Box></Box>"},
                {"Assets/Other.prefab", "<Box/>"}});
    downloadList();
    // Tells which of the two was given by where it was read from: "layouts/" for the program's
    // own, "bundles/" for a downloaded one.
    auto placeOf = [&](const char* path) {
        auto request = AssetManager::Asset_LoadAssetAsync<TemplatePtr>(path);
        waitFor([&] { return request->isDone; });
        return request->asset ? request->asset->place() : "";
    };
    EXPECT_THAT(placeOf("Assets/Older.prefab"), testing::StartsWith("layouts/Older.xml"));
    EXPECT_THAT(placeOf("Assets/Newer.prefab"), testing::StartsWith("bundles/"));
    EXPECT_THAT(placeOf("Assets/Other.prefab"), testing::StartsWith("bundles/"));

    // Nobody waits long for a newer one, but it comes.
    offer("a", {{"Assets/Newer.prefab", wanted}});
    downloadList();
    spoil("/a", [](auto& answer) { answer.delay = std::chrono::milliseconds(200); });
    auto request = AssetManager::Asset_LoadAssetAsync<TemplatePtr>("Assets/Newer.prefab");
    // One long frame ends the wait while the server still holds its answer back for 200 ms of real
    // time, so the program's own layout is given.
    app.engine.frame(3);
    ASSERT_TRUE(request->isDone);
    EXPECT_THAT(request->asset->place(), testing::StartsWith("layouts/"));
    // The download goes on after the request was answered, and the next request gets its result.
    waitFor([] { return !AssetManager::isStillToCome("Assets/Newer.prefab"); });
    EXPECT_THAT(placeOf("Assets/Newer.prefab"), testing::StartsWith("bundles/"));
    EXPECT_THAT(complaints, IsEmpty());
}

// A hash is a name: one bundle's may be another's, too, and nothing has to follow from it.
TEST_F(AssetServer, CallsWhatIsInABundleAsItLikes) {
    // Gives every bundle on the list the same hash of 32 equal characters, then has the client
    // fetch that list.
    auto rename = [&](char hash) {
        for (auto& bundle : list.assetBundles) bundle.hash = std::string(32, hash);
        publish();
        downloadList();
    };
    offer("a", {{"Assets/a.txt", "1"}});
    offer("b", {{"Assets/b.txt", "2"}});
    restart();
    for (char hash : {'0', 'f'}) {
        rename(hash);
        asked();
        for (int start = 0; start < 2; ++start) {
            EXPECT_EQ(read("Assets/a.txt") + read("Assets/b.txt") + read("Assets/a.txt"), "121");
            // The first start fetches two bundles for three reads. The second fetches none, so
            // both were stored side by side under the same hash without one taking the place of
            // the other.
            EXPECT_EQ(asked().size(), start == 0 ? 2u : 0u);
            restart();
        }
    }
    EXPECT_THAT(complaints, IsEmpty());
}

// The one that is under way is kept, and the others are left for another time.
TEST_F(AssetServer, IsAskedForNoMoreWhenThePreloadIsLeft) {
    for (const char* name : {"a", "b", "c"}) {
        offer(name, {{"Assets/" + std::string(name) + ".txt", std::string(300'000, *name)}});
    }
    restart();
    downloadList();
    asked();
    auto ask = [](const std::vector<std::string>&) { return yes(); };
    auto all = PreloadList::of("all", Orvanta::AssetBundle_AssetBundleLists());
    // Optional, so that the Bag can be dropped early: what was started in it ends with it.
    std::optional<Bag> leaving(std::in_place);
    // With one download at a time, only "a" is under way when the Bag is dropped.
    start(*leaving, Orvanta::AssetBundle_PreloadByList(
                        all, ask, [this](double f) { progress.push_back(f); }, 1));
    leaving.reset();
    // The download that had begun is still finished and stored.
    waitFor([] { return Orvanta::AssetBundle_CachedBundleNames().names.size() == 1; });
    // A few more frames give "b" and "c" the chance to be asked for, which must not happen.
    for (int i = 0; i < 5; ++i) app.engine.frame(0.01);
    EXPECT_THAT(asked(), ElementsAre("a"));
    EXPECT_THAT(progress, IsEmpty());
}

// Something that doesn't get smaller: a bundle with it is looked through on another thread.
std::string noise() {
    // 256 KiB from a generator with its default seed: the bytes are the same on each call, so a
    // test can compare what it read with a second noise().
    std::string bytes(1 << 18, '\0');
    std::generate(bytes.begin(), bytes.end(), std::minstd_rand());
    return bytes;
}

TEST_F(AssetServer, IsAskedAgainForWhatIsDamaged) {
    offer("a", {{"Assets/a.txt", "1"}});
    offer("b", {{"Assets/b.txt", noise()}});
    restart();
    downloadList();
    preload();
    asked();
    for (const std::string& file : engine::files::list(folder / "client/cache/bundles")) {
        std::string path = folder / ("client/cache/bundles/" + file);
        std::string bytes = *engine::files::read(path);
        // One flipped bit in the middle keeps the length, so only a look at the content can find
        // the damage.
        bytes[bytes.size() / 2] ^= 1;
        engine::files::write(path, bytes);
    }
    // Without the restart, the bundles could still come from memory and the damaged files would
    // not be read.
    restart();
    EXPECT_EQ(read("Assets/a.txt"), "1");
    // Between them, the small bundle and the noisy one cover both ways of looking through a file:
    // at once, and on another thread.
    EXPECT_EQ(read("Assets/b.txt"), noise());
    EXPECT_THAT(asked(), ElementsAre("a", "b"));
}

// What she clears away while it is looked through was whole.
TEST_F(AssetServer, IsAskedAgainForWhatIsClearedMeanwhile) {
    offer("a", {{"Assets/a.txt", "1"}, {"Assets/noise", noise()}});
    restart();
    downloadList();
    preload();
    restart();
    asked();
    std::promise<void> cleared;
    // Shared, because two jobs wait for the same signal and each holds a copy.
    std::shared_future<void> clearing = cleared.get_future();
    // These jobs come before the bundle's own and block until the signal, which holds back the
    // look through its file until the cache has been cleared.
    for (int helper = 0; helper < 2; ++helper) workAside([clearing] { clearing.wait(); });
    auto load = start(bag, Orvanta::AssetBundle_LoadAsset<TextAsset>("Assets/a.txt"));
    // One frame lets the load get under way before the files are taken from it.
    app.engine.frame(0.01);
    Orvanta::AssetBundle_DeleteAllStorageCache();
    cleared.set_value();
    waitFor([&] { return load->isDone(); });
    EXPECT_EQ(*load->result()->asset, "1");
    // The bundle is fetched again without a complaint: a file that was cleared away is not treated
    // as a damaged one.
    EXPECT_THAT(asked(), ElementsAre("a"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(AssetServer, CannotFillTheMemoryWithLittle) {
    // 64 MiB and one byte of spaces, which pack into less than 1 MiB. The size of the download
    // says nothing about what it unpacks to, so that needs a limit of its own.
    offer("a", {{"Assets/long.txt", std::string((64 << 20) + 1, ' ')}});
    EXPECT_LT(list.assetBundles[0].size, 1 << 20);
    downloadList();
    EXPECT_EQ(read("Assets/long.txt"), "");
    EXPECT_THAT(complaints, testing::Contains(HasSubstr("Assets/long.txt")));

    // One byte more than may be held in memory, this time as the list itself.
    spoil("list.php", [](auto& answer) { answer.body = std::string(kLongestInMemory + 1, ' '); });
    EXPECT_THAT(downloadList().reason, HasSubstr("the answer is longer than"));
}

TEST_F(AssetServer, FailsInManyWays) {
    offer("a", {{"Assets/a.txt", "1"}});
    offer("b", {{"Assets/b.txt", "2"}}, {"a"});
    restart();
    downloadList();
    // "reason" only has to occur somewhere in the message, so an empty one accepts whatever is
    // said.
    struct Case {
        AssetServer::Spoil how;
        AssetBundleLoadError error;
        const char* reason;
    } cases[] = {
        {[](auto& answer) { answer.body[40] ^= 1; }, AssetBundleLoadError::CrcMismatched,
         "failed to load assetBundle. downloaded bundle:a, requested crc was not matched."},
        {[](auto& answer) { answer.body.pop_back(); }, AssetBundleLoadError::CrcMismatched, ""},
        {[](auto& answer) { answer.status = 404; }, AssetBundleLoadError::DownloadFailed,
         "failed to download AssetBundle. code:404 reason:failed to load assetBundle. downloaded "
         "bundle:a was not downloaded."},
        {[](auto& answer) { answer.way = world::HttpAnswer::Way::Dropped; },
         AssetBundleLoadError::DownloadFailed, ""},
        {[](auto& answer) { answer.body.resize(2 << 20); }, AssetBundleLoadError::DownloadFailed,
         "code:200 reason:the answer is longer than"},
        {[](auto& answer) {
             // An error answer may be longer than the bundle would be: 1 MiB with a 503 is still
             // reported by its code, not as too long.
             answer.status = 503;
             answer.body.resize(1 << 20);
         },
         AssetBundleLoadError::DownloadFailed, "code:503 reason:failed to load assetBundle."},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.reason);
        spoil("/a", one.how);
        EXPECT_EQ(read("Assets/a.txt"), "");
        EXPECT_EQ(failure.error, one.error);
        EXPECT_THAT(failure.reason, HasSubstr(one.reason));
        Preload all = preload();
        // "b" depends on "a" but is fetched on its own, so only "a" counts as failed and one file
        // is stored.
        EXPECT_EQ(all.failures.size(), 1u);  // the others are there
        EXPECT_TRUE(all.failures.contains("a"));
        EXPECT_THAT(engine::files::list(folder / "client/cache/bundles"), testing::SizeIs(1));
    }
    // What depends on it says so, once.
    EXPECT_EQ(read("Assets/b.txt"), "");
    EXPECT_EQ(failure.error, AssetBundleLoadError::FailedToLoadDependentBundles);
    EXPECT_THAT(failure.reason, HasSubstr("bundleName:a error:DownloadFailed reason:"));
    EXPECT_EQ(read("Assets/b.txt"), "2");

    heal();
    EXPECT_EQ(read("Assets/a.txt"), "1");
    read("Assets/c.txt");
    EXPECT_EQ(failure.error, AssetBundleLoadError::NotContained);
    // The asset is there, but it is text and not a picture: that is another error than a path no
    // bundle contains.
    auto picture = result(Orvanta::AssetBundle_LoadAsset<SpritePtr>("Assets/a.txt"));
    EXPECT_EQ(picture.failure.error, AssetBundleLoadError::NullAssetFound);
}

// Else a girl whose figure is loaded once would stay away until the next start.
TEST_F(AssetServer, GivesWhatItHasThoughAnotherBundleIsMissing) {
    offer("a", {{"Assets/a.txt", "1"}});
    offer("b", {{"Assets/b.txt", "2"}}, {"a"});
    downloadList();
    spoil("/a", [](auto& answer) { answer.status = 404; });
    auto request = AssetManager::Asset_LoadAssetAsync<TextAsset>("Assets/b.txt");
    waitFor([&] { return request->isDone; });
    // Through AssetManager, the very first request brings the asset, although "a" cannot be had.
    ASSERT_TRUE(request->asset);
    EXPECT_EQ(*request->asset, "2");
}

// On a dead line each could take half a minute to fail.
TEST_F(AssetServer, IsGivenUpAfterTwoInARowThatBreakOff) {
    for (const char* name : {"a", "b", "c", "d", "e", "f"}) {
        offer(name, {{text("Assets/", name), "1"}});
    }
    downloadList();
    auto drop = [](auto& answer) { answer.way = world::HttpAnswer::Way::Dropped; };
    // The connection breaks for "a", "c" and "e", with a 404 for "b" and a damaged "d" between
    // them. There are no two breaks in a row, so the preload goes on to "f".
    for (const char* path : {"/a", "/c", "/e"}) spoil(path, drop);
    spoil("/b", [](auto& answer) { answer.status = 404; });
    spoil("/d", [](auto& answer) { answer.body[40] ^= 1; });
    EXPECT_EQ(preload().failures.size(), 5u);
    EXPECT_THAT(Orvanta::AssetBundle_CachedBundleNames().names, ElementsAre("f"));

    spoil("/b", drop);
    asked();
    // Now "a" and "b" both break off, and it stops. "c", "d" and "e" are not asked for but count
    // as failed, which makes five again; "f" is already cached.
    EXPECT_EQ(preload().failures.size(), 5u);
    EXPECT_THAT(asked(), testing::Each(testing::AnyOf("a", "b")));
}

// Two that want the same wait for one download; who no longer waits takes nothing from the other.
TEST_F(AssetServer, IsAskedOnceByMany) {
    offer("a", {{"Assets/a.txt", "1"}, {"Assets/b.txt", "2"}});
    restart();
    downloadList();
    asked();
    // Both loads need bundle "a". The first is dropped with its Bag while the second still waits
    // for the same download.
    std::optional<Bag> leaving(std::in_place);
    start(*leaving, Orvanta::AssetBundle_LoadAsset<TextAsset>("Assets/a.txt"));
    auto staying = start(bag, Orvanta::AssetBundle_LoadAsset<TextAsset>("Assets/b.txt"));
    leaving.reset();
    waitFor([&] { return staying->isDone(); });
    EXPECT_EQ(*staying->result()->asset, "2");
    EXPECT_THAT(asked(), ElementsAre("a"));
    // In memory, it comes at once.
    EXPECT_TRUE(start(bag, Orvanta::AssetBundle_LoadAsset<TextAsset>("Assets/a.txt"))->isDone());
    // But not if its file is gone, which the next start would miss.
    engine::files::remove(folder / "client/cache/bundles");
    EXPECT_EQ(read("Assets/a.txt"), "1");
    EXPECT_THAT(asked(), ElementsAre("a"));

    // No value means that the reset worked. It leaves no list and no files, and a second one
    // straight after it gives an error.
    EXPECT_FALSE(Orvanta::AssetBundle_FactoryReset());
    EXPECT_FALSE(Orvanta::AssetBundle_IsAssetBundleFeatureReady());
    EXPECT_THAT(engine::files::list(folder / "client/cache/bundles"), IsEmpty());
    EXPECT_EQ(Orvanta::AssetBundle_FactoryReset().value().error,
              FactoryResetError::UnloadAssetBundles_Failed);
}

TEST_F(AssetServer, NamesWhatToPreload) {
    // Preloads what a file on the server names, instead of the whole list.
    auto preloadBy = [&](const char* file, int parallel = 1) {
        std::string url = AppDefine::BASE_DLURL() + "/all_asset/Android/1/" + file;
        return result(Orvanta::AssetBundle_Preload(
            url, [](const auto&) { return yes(); }, [](double) {}, parallel, 10));
    };
    EXPECT_EQ(preloadBy("first.json").code, -1);  // there are no lists yet
    EXPECT_EQ(preload().code, 1);

    offer("a", {{"Assets/a.txt", "1"}});
    offer("b", {{"Assets/b.txt", "2"}});
    engine::files::write(folder / "server/first.json", R"({"bundleNames":["b"]})");
    downloadList();
    // -1 stands for a call refused without an HTTP answer, here because nothing may run in
    // parallel. A file that is missing on the server gives the server's own 404.
    EXPECT_EQ(preloadBy("first.json", 0).code, -1);
    EXPECT_EQ(preloadBy("none.json").code, 404);
    spoil("first.json", [](auto& answer) { answer.status = 599; });
    EXPECT_TRUE(preloadBy("first.json").status.inMaintenance);
    heal();
    EXPECT_TRUE(preloadBy("first.json").isGood());
    // Only what first.json names was fetched, although "a" is on the list as well.
    EXPECT_THAT(Orvanta::AssetBundle_CachedBundleNames().names, ElementsAre("b"));
}

TEST_F(AssetServer, HasItsBundlesKnownWhereverTheyAre) {
    offer("a", {{"Assets/a.txt", "1"}});
    // Two assets whose names differ in more than case only by what stands before "Assets/", one of
    // them with a backslash. Both have to stay apart.
    offer("b", {{"Assets/b.txt", "2"}, {"Source\\Assets/B.txt", "2b"}}, {"a"});
    offer("c", {{"Assets/c.txt", "3"}});
    offer("more of/d", {{"Assets/more: d.txt", "4"}});
    downloadList();
    // Needs the downloaded list: the shorter path below is found from the names in it.
    FilePathManager::CreateFileList();
    EXPECT_EQ(FilePathManager::GetFilePath("Assets/B.txt"), "Source\\Assets/B.txt");
    AssetBundleLoader& loader = client->loader();
    // No value means no failure. "a" is stored along with "b", which depends on it, and neither
    // stays in memory.
    EXPECT_FALSE(result(loader.LoadAssetBundleThenNotUse("b", true)));
    EXPECT_THAT(Orvanta::AssetBundle_CachedBundleNames().names, ElementsAre("a", "b"));
    EXPECT_THAT(loader.OnMemoryBundleNames(), IsEmpty());
    read("Assets/a.txt");
    read("Assets/c.txt");
    Orvanta::AssetBundle_UnloadOnMemoryAsset("Assets/a.txt");
    // Only the asset that was unloaded is gone; that of the other bundle stays.
    EXPECT_THAT(loader.OnMemoryAssetNames(), ElementsAre("Assets/c.txt"));
    EXPECT_EQ(read("Source\\Assets/B.txt"), "2b");
    EXPECT_EQ(read("Assets/more: d.txt"), "4");

    // Nothing is waited for: once the component has been added and its object destroyed, both
    // memory and disk have to be empty.
    app.engine.root().add("wiper").add<ClearAssetBundleDownloadCache>().object().destroy();
    EXPECT_THAT(loader.OnMemoryBundleNames(), IsEmpty());
    EXPECT_THAT(Orvanta::AssetBundle_CachedBundleNames().names, IsEmpty());
}

TEST_F(AssetServer, HasScenes) {
    offer("a", {{"Assets/a.xml", "<Box><Box id='stage'/></Box>"}, {"Assets/b.xml", "<Nonsense/>"}});
    downloadList();
    auto load = [&](const char* path, LoadSceneMode mode) {
        return result(Orvanta::AssetBundle_LoadScene(path, mode));
    };
    // A Ref turns empty when its object is destroyed, which is how the checks below see what a
    // scene has replaced.
    Ref<Object> old = &app.engine.root().add("old");
    // This scene cannot be built. Although Single would replace what is there, "old" has to
    // survive the failure, as the check after the next load shows.
    EXPECT_TRUE(load("Assets/b.xml", LoadSceneMode::Single).failure);
    Ref<Object> beside = load("Assets/a.xml", LoadSceneMode::Additive).asset;
    ASSERT_TRUE(beside && old);
    EXPECT_TRUE(beside->findByName("stage")->isActive());

    // A scene that does load with Single removes both the older object and the scene added beside
    // it.
    Ref<Object> alone = load("Assets/a.xml", LoadSceneMode::Single).asset;
    ASSERT_TRUE(alone);
    EXPECT_TRUE(alone->isActive() && alone->isWithin(*app.engine.scene()));
    EXPECT_FALSE(beside || old);
}
