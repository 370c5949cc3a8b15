/*
 * Drives the client from its first frame to the title and on home, against a sample server and
 * with a sample player who taps and waits. The fixture keeps one folder for a whole test, and
 * begin() ends the running game and builds the next on it, so a restart finds what was left on the
 * disk. Static values, such as the passed step, are set by hand where the next start should
 * differ. A trouble for the server is set after begin() and before the tap or return that sends
 * the request.
 */
#include <gmock/gmock.h>

#include <boost/algorithm/string/replace.hpp>
#include <filesystem>

#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetManager.h"
#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "base/device/MakeUUID.h"
#include "base/settings/LocalFolders.h"
#include "base/settings/LocalPreferences.h"
#include "base/settings/SettingSaveData.h"
#include "base/settings/TemporarilySaved.h"
#include "engine/core/Log.h"
#include "engine/io/Blocked.h"
#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/net/BlockingExchange.h"
#include "net/NetworkManager.h"
#include "net/Parrot.h"
#include "net/singleRPCrequest.h"
#include "play/SampleGame.h"
#include "pool/battles/BossResult.h"
#include "pool/DataPoolManager.h"
#include "server/hosts/SocialNetworks.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"
#include "startup/services/CrashSampling.h"
#include "startup/title/DialogDevelopmentSelectServer.h"
#include "startup/title/DialogWorldSelect.h"
#include "startup/title/ScreenInitialize.h"

using namespace game;
using testing::Contains;
using testing::Not;

namespace {

// The client from its first frame on, with the sample world. Each game goes on from the folders of
// the one before.
struct Startup : testing::Test {
    Startup() { begin(); }

    // Serves for the first start and for each restart. The old game is ended before the new one is
    // built, so two never work on one folder, and end() has set date by then, so the clock goes on
    // where it stopped.
    void begin() {
        end();
        game = std::make_unique<world::SampleGame>(world::SampleGame::Options{
            .folder = folder.path(), .width = 640, .height = 360, .steps = {.date = date}});
        world::readAllSpotPages();
        player = std::make_unique<world::SamplePlayer>(*game);
        // The hook belongs to the game's services, so each game needs it anew. It notes the
        // command, starts nothing and reports success. A restart doesn't clear what outside holds.
        game->client.services.desktop.start = [this](const std::vector<std::string>& command) {
            outside = command;
            return true;
        };
    }
    // Does nothing where no game is, as at the first begin(). The date is read while the game
    // still exists, and the player goes first because she was made for that game.
    void end() {
        if (game) date = game->lockstep->now();
        player.reset();
        game.reset();
    }
    // The same server, and a device that has never seen the game; but its downloads are there.
    void beginOnNewDevice() {
        end();
        localPreferences().clear();
        // A static value, which would carry the old device's identity into the next game.
        singleRPCrequest::hwuuid.clear();
        begin();
    }

    void waitFor(const char* name) { player->waitFor(name); }
    void tap(const char* name) { player->tap(name); }
    void agree() {
        tap("DialogWayToStartChoice/mButtonStart");
        tap("DialogRuleAgreement/mToggleAgree");
        tap("DialogRuleAgreement/mButtonYes");
    }
    void download() {
        tap("mButtonDownload");
        tap("DialogMultipurpose/button_Type2_Decide");
    }
    // The first download meets that trouble, and is done without.
    void expectPicturesInFirstStoryAfter(const char* trouble) {
        // Has to be settled before the town is begun, or she could come home without the story
        // whose pictures are looked for.
        game->server.skipTutorials(false);
        agree();
        waitFor("mButtonDownload");
        game->server.next(trouble, world::GameServer::kAnyDownload, 4);
        download();
        tap("DialogNetworkError/button_Type2_Close");
        // What is left of the four would otherwise meet the downloads that the story needs.
        game->server.callOffTroubles();
        player->play(5);  // she looks at the title
        tap("mButtonStart");
        waitFor("ScreenStoryPlayer/skip");
        player->play(5);
        EXPECT_THAT(game->server.downloaded(), Contains(testing::EndsWith("/girl_1001")));
    }
    // A device with a player and all downloads, at the title.
    void comeBack() {
        player->logIn();
        waitFor("ScreenCityHome/mVessamorImage");
        begin();
        player->reachTitle();
    }
    // To another phone, by her account in a social network.
    void moveTownAway() {
        std::string proof = world::SocialNetworks(folder / "server").issueToken("line", "1001");
        // Sent past the client, so that it doesn't learn of the move. The order counts: the first
        // call ties the account line:1001 to this device's town, and the second fetches that town
        // for the other device.
        for (auto [method, device] : {std::pair("city/snsjoin", MakeUUID::LoadUniqueID()),
                                      {"city/snslogin", "another phone"}}) {
            engine::exchangeBlocking(
                {.method = "POST",
                 .url = singleRPCrequest::url(),
                 .headers = {{"Authorization", "Bearer " + proof}},
                 .body = engine::text(R"({"method":")", method, R"(","uid":")", device,
                                      R"(","params":["line:1001"]})")});
        }
    }
    // Needs the title on the screen. The worlds are numbered 1 and 2, so callers get the other one
    // as 3 - world: 2 for 1, and 1 for 2.
    void chooseWorld(int world) {
        tap("mButtonWorld");
        waitFor("DialogWorldSelect");
        publish(DialogWorldSelectRefreshViewEvent{world});  // as a tapped row does
        tap("DialogWorldSelect/mButtonDecide");
        player->play(0.5);
    }
    // The button must be on the screen, since the result of find() is used at once. Callers wait
    // for the title first, or ask find() themselves where the button may be gone.
    std::string startLabel() {
        return player->find("mButtonStart")->get<Button>()->label()->text();
    }
    static std::string text(const char* id) { return TextManager::instance().Get(id); }
    // Holds the requests of the present game, not of those before it: the first test finds
    // city/create here after a new player's start, and no longer after a restart.
    auto asked() { return game->server.asked(); }

    // Declared before the game and the player, and so destroyed after them.
    TemporaryFolder folder;
    world::Lockstep::Time date = world::Lockstep::kNoon;  // at which the next game begins
    std::vector<std::string> outside;                     // what was opened last beside the game
    std::unique_ptr<world::SampleGame> game;
    std::unique_ptr<world::SamplePlayer> player;
};

}  // namespace

TEST_F(Startup, LeadsEveryPlayerToTheTitleAndHome) {
    // A new one, who hesitates at first
    ScreenInitialize::gPassedStep = ScreenInitialize::INITSOUND;
    waitFor("mLogo0");
    player->play(1);
    // The Escape key. The question that it raises is left open for fifteen seconds before she says
    // No.
    player->press('\033');
    player->play(15);
    tap("DialogMultipurpose/button_Type4_No");
    tap("DialogWayToStartChoice/mButtonStart");
    tap("DialogRuleAgreement/mButtonNo");
    agree();
    tap("mButtonDownload");
    // Declining the download leads back to the choice, as refusing the agreement did. No ID has
    // been made by then; it is there once the title is reached.
    tap("DialogMultipurpose/button_Type2_Back");
    EXPECT_TRUE(MakeUUID::LoadUniqueID().empty());
    EXPECT_TRUE(AssetManager::getForceResource());
    tap("DialogWayToStartChoice/mButtonStart");
    download();
    waitFor("mTitleButtons");
    EXPECT_FALSE(AssetManager::getForceResource());
    EXPECT_FALSE(MakeUUID::LoadUniqueID().empty());
    EXPECT_EQ(startLabel(), text("GAMESTART_NEWGAME"));
    tap("mButtonWorld");
    waitFor("DialogWorldSelect/mSelected");
    tap("DialogWorldSelect/mButtonCancel");
    tap("mButtonStart");
    player->comeHome();
    waitFor("ScreenCityHome/RotationBannerBase");
    EXPECT_THAT(asked(), Contains("city/create"));
    std::string playerId = game->client.pool.getPlayerID();

    // Back again: what the tutorial didn't need is still to come.
    std::string unlisted = LocalFolders::cache() + "/bundles/unlisted";
    // No list of bundles names this file. A start that downloads clears it away, while one that
    // has everything leaves it, as the next two starts show.
    engine::files::write(unlisted, "replaced");
    begin();
    download();
    waitFor("mTitleButtons");
    EXPECT_FALSE(engine::files::size(unlisted));
    engine::files::write(unlisted, "of a list that may come back");
    begin();  // now with everything here
    waitFor("mTitleButtons");
    // remove() gives true where there was a file, so this tests and tidies in one step. Left
    // there, the file would be the newest in the folder and be taken for the bundle to lose below.
    EXPECT_TRUE(std::filesystem::remove(unlisted));
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
    tap("mButtonStart");
    waitFor("ScreenCityHome/mVessamorImage");
    EXPECT_THAT(asked(), Not(Contains("city/create")));
    EXPECT_EQ(game->client.pool.getPlayerID(), playerId);

    // A bundle has gone, and can't be had: the game goes on with what it has.
    std::vector<std::filesystem::path> bundles;
    for (const auto& file :
         std::filesystem::directory_iterator(LocalFolders::cache() + "/bundles")) {
        bundles.push_back(file.path());
    }
    // The paths were listed before this start, and last_write_time() throws for one that is gone,
    // so the start mustn't remove a bundle.
    begin();
    waitFor("mTitleButtons");
    end();
    // The newest, for the first start's may have come from another port.
    std::filesystem::remove(std::ranges::max(
        bundles, {}, [](const auto& path) { return std::filesystem::last_write_time(path); }));
    begin();
    tap("mButtonDownload");
    // Set between the two taps, for the second one starts the download. One damaged answer is
    // enough, since one bundle is missing.
    game->server.next("damaged");
    tap("DialogMultipurpose/button_Type2_Decide");
    tap("DialogNetworkError/button_Type2_Close");
    waitFor("mTitleButtons");
    // She has done without the bundle, but it is still missing, so the next start offers the
    // download again.
    begin();
    download();
    waitFor("mTitleButtons");
}

TEST_F(Startup, GoesOnWhateverFails) {
    comeBack();
    constexpr const char *kVersion = "/city/ver/1.1a/version.json", *kMaster = "/city/master.json",
                         *kList =
                             "/city/asset/AssetBundles/Manage/Android/"
                             "latest_main_assetbundle_list.php";
    constexpr const char *kRetry = "button_Type2_Retry", *kClose = "button_Type2_Close";
    struct Case {
        const char *what, *where, *button;
    };
    // One row is a trouble, the request that it meets and the button that she answers with. They
    // are met one after another in a single game, so each also has to leave the client fit for the
    // next.
    for (const Case& failing : std::initializer_list<Case>{
             {"page", kVersion, kRetry},
             {"garbage", kVersion, kClose},
             {"page", kList, kRetry},
             {"garbage", kList, kClose},
             {"page", kMaster, kRetry},
             {"garbage", kMaster, kClose},
             {"dropped", "city/world", "button_Type4_Retry"},
             {"maintenance", "city/world", "button_Type3_ToTitle"},
             {"version", "city/world", "button_Type5_Update"},
         }) {
        SCOPED_TRACE(std::string(failing.what) + " " + failing.where);
        // Who tries a download again isn't asked anew at once; but that is over when the next one
        // fails.
        player->play(NetworkManager::kTrying);
        // Compares pointers, which works because the rows hold kRetry itself. The rows with kRetry
        // get 3 failures and the others 1, even the dropped one, whose button_Type4_Retry is
        // another string.
        game->server.next(failing.what, failing.where, failing.button == kRetry ? 3 : 1);
        SceneManager::Instance().ReturnToTitle();
        tap((std::string("DialogNetworkError/") + failing.button).c_str());
        waitFor("mTitleButtons");
    }
    EXPECT_THAT(outside, Contains(testing::HasSubstr("/store/")));  // for the new version

    // The player accepts that there are no worlds: a tap asks for them again.
    game->server.next("ok", "city/world");
    SceneManager::Instance().ReturnToTitle();
    tap("DialogNetworkError/button_Type1_OK");
    tap("mButtonDownload");
    waitFor("mTitleButtons");

    // Without the newest list of bundles, the one that she has will do, and so will the bundles,
    // though the version file names another place for them, and she has left at the first question.
    std::string version = engine::exchangeBlocking({.url = singleRPCrequest::versionurl})->body();
    boost::replace_all(version, "AssetBundles", "Moved");
    for (int starts = 0; starts < 3; ++starts) {
        begin();
        Parrot moved(BuildSettings::get().versionServer, {.body = version});
        waitFor("DialogNetworkError/button_Type2_Close");
        // The first start is left with its question open, and continue ends its Parrot, too. The
        // two starts after it must still ask, and reach the title once the question is closed.
        if (starts == 0) continue;
        tap("DialogNetworkError/button_Type2_Close");
        waitFor("mTitleButtons");
    }

    // A login that fails leaves the title as it was.
    game->server.next("ok", "city/login");
    tap("mButtonStart");
    tap("DialogNetworkError/button_Type1_OK");
    tap("mButtonStart");
    waitFor("ScreenCityHome/mVessamorImage");
}

// A silent server may cost the player one long wait. If the missing bundles were waited for again
// on the way home, the 30 seconds could run out.
TEST_F(Startup, WaitsOnceForDownloadsThatNeverCome) {
    agree();
    game->server.next("never", world::GameServer::kAnyDownload, 1000);
    download();
    tap("DialogNetworkError/button_Type2_Close");
    // Taken after she has closed the question, so the wait that led to it doesn't count.
    const double answered = Engine::get().unscaledTime();
    tap("mButtonStart");
    waitFor("ScreenCityHome");
    EXPECT_LT(Engine::get().unscaledTime() - answered, 30);
}

TEST_F(Startup, BeginsWithAStoryAndItsPicturesThoughTheLineWasLostForAMoment) {
    expectPicturesInFirstStoryAfter("dropped");
}

TEST_F(Startup, BeginsWithAStoryAndItsPicturesThoughTheLineWasSilentForAMinute) {
    expectPicturesInFirstStoryAfter("never");
}

TEST_F(Startup, IsNotAskedAgainAtHomeAboutDownloadsThatSheHasDoneWithout) {
    agree();
    game->server.next("page", world::GameServer::kAnyDownload, world::GameServer::kForGood);
    download();
    tap("DialogNetworkError/button_Type2_Close");
    tap("mButtonStart");
    waitFor("ScreenCityHome");
    // Time for a new question to come up, for the server goes on failing while she is at home.
    player->play(20);
    EXPECT_TRUE(ScreenManager::Instance().CheckDisable(ScreenName::DialogNetworkError));
}

TEST_F(Startup, AnUpdateBringsWhatItsOlderVersionRefusedAndGirlsWhoHadNoFigure) {
    agree();
    waitFor("mButtonDownload");
    AssetBundleLoader& loader = Orvanta::get().loader();
    // A copy, so that the loader's own list stays as it is. With 0.9 in place of 1.0.0, the
    // server's list is the newer one.
    auto older =
        std::make_shared<AssetBundleList>(*loader.GetAssetBundleListByIdentity("all_asset"));
    older->version = "0.9";
    Bag bag;
    start(bag, Orvanta::takeOver(older));
    // Null stands for a girl who was looked for and had no figure. After the update it mustn't
    // keep her from being loaded.
    DataLoader::Add("0001", nullptr);
    player->play(1);

    game->server.next("page", world::GameServer::kAnyDownload, world::GameServer::kForGood);
    download();
    waitFor("DialogNetworkError/button_Type2_Retry");
    // Called off before Retry, or the new attempt would be refused as well. Retry leads back to
    // the question about the download, which has to be confirmed again.
    game->server.callOffTroubles();
    tap("DialogNetworkError/button_Type2_Retry");
    tap("DialogMultipurpose/button_Type2_Decide");
    waitFor("mTitleButtons");
    EXPECT_EQ(Orvanta::Manifest_ResourceVersionDescription(), "all_asset:1.0.0");
    auto figure =
        start(bag, DataLoader::Load(AppDefine::getResourcePath_SkeltonData("0001"), "0001"));
    player->waitFor("her figure", [&] { return figure->isDone(); });
    EXPECT_TRUE(*figure->result());
}

TEST_F(Startup, BeginsAgainOnlyOnceWhenItsQuestionIsTakenAway) {
    tap("DialogWayToStartChoice/mButtonTakeOver");
    game->server.next("title", "city/snslogin");
    tap("DialogSNSRenkeiTakeOver/button_Twitter");
    tap("DialogNetworkError/button_Type3_ToTitle");
    // Time for a second restart to show. A start asks for the version file once, so two requests
    // are the first start and the one that the button set off; a third would be one too many.
    player->play(10);
    EXPECT_THAT(asked(), Contains("/city/ver/1.1a/version.json").Times(2));
    agree();
}

TEST_F(Startup, BringsATownToAnotherDevice) {
    comeBack();
    tap("mButtonMenu");
    tap("DialogKidouMenu/mButtonAccountRenkei");
    auto link = [&](const char* button, const char* mark) {
        tap(button);
        tap("DialogMultipurpose/button_Type4_Yes");
        tap("DialogMultipurpose/button_Type1_OK");
        waitFor(mark);
    };
    // Each round links Line and takes it off again, so it ends as it began. In the first round the
    // server's answers tell what is linked; in the second they are emptied to {}, and the marks
    // have to be right all the same.
    for (bool isTold : {true, false}) {  // which accounts are linked by now
        for (const char* method : {"city/snsjoin", "city/snsdisjoin"}) {
            // Captured by value, since the server keeps the function after the loop's variables
            // have gone.
            game->server.rewrite(method, [=](const auto&, const std::string& result) {
                return isTold ? result : "{}";
            });
        }
        link("DialogSNSRenkei/button_Line", "image_Joined_Line");
        tap("DialogSNSRenkei/button_Line");
        tap("DialogMultipurpose/button_Type5_Yes");
        tap("DialogMultipurpose/button_Type1_OK");
        waitFor("image_NoJoin_Line");
    }
    // The link that stays: by it the town is fetched below, while Line leads to none.
    link("DialogSNSRenkei/button_Twitter", "image_Joined_Twitter");
    std::string device = MakeUUID::LoadUniqueID();

    beginOnNewDevice();
    tap("DialogWayToStartChoice/mButtonTakeOver");
    // The disk is full from here until reset().
    std::optional<FullDisk> full(std::in_place);
    tap("DialogSNSRenkeiTakeOver/button_Line");
    tap("DialogMultipurpose/button_Type1_OK");
    // The lack of space is found before the server is asked, for a town fetched now could not be
    // remembered here.
    EXPECT_THAT(asked(), Not(Contains("city/snslogin")));
    full.reset();
    tap("DialogSNSRenkeiTakeOver/button_OK");

    auto& login = game->client.services.socialLogin;
    // From here on the login hands out a token that the server has to refuse. The first attempt
    // doesn't get that far, for the network itself fails; the second one sends the token.
    auto honest = std::exchange(login.issueToken, [](auto&&...) { return "made up"; });
    login.next = Outcome::Failed;
    tap("DialogWayToStartChoice/mButtonTakeOver");
    tap("DialogSNSRenkeiTakeOver/button_Twitter");
    tap("DialogMultipurpose/button_Type1_OK");  // the network says no
    EXPECT_THAT(asked(), Not(Contains("city/snslogin")));
    tap("DialogSNSRenkeiTakeOver/button_Twitter");
    tap("DialogNetworkError/button_Type1_OK");  // the server doesn't believe it
    // Honest again, so that the refusal for Line comes from the missing link and not from the
    // token.
    login.issueToken = honest;
    tap("DialogSNSRenkeiTakeOver/button_Line");
    tap("DialogNetworkError/button_Type1_OK");  // no town is linked there any more
    EXPECT_TRUE(MakeUUID::LoadUniqueID().empty());

    // It has come, but nobody here knows of it, and the game is ended.
    game->server.next("lost", "city/snslogin");
    tap("DialogSNSRenkeiTakeOver/button_Twitter");
    waitFor("DialogNetworkError/button_Type4_Retry");
    // Static, and so not lost with the game as it would be with a real process.
    singleRPCrequest::hwuuid.clear();
    begin();
    tap("DialogWayToStartChoice/mButtonTakeOver");
    // The server has already moved the town once. Asking again by the same account has to bring it
    // all the same.
    tap("DialogSNSRenkeiTakeOver/button_Twitter");
    tap("DialogMultipurpose/button_Type1_OK");
    waitFor("mTitleButtons");
    EXPECT_NE(MakeUUID::LoadUniqueID(), device);
    // No agreement was tapped on this device: taking over the town has settled it.
    EXPECT_TRUE(SettingSaveData::LoadRuleAgreement());
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
}

// --- what lies on the disk ---

TEST_F(Startup, BeginsNoTownThatItWouldNotFindAgain) {
    agree();
    download();
    // The disk is filled no sooner than the master data is asked for, so the requests before it
    // aren't hindered.
    player->waitFor("the master data", [&] {
        auto all = asked();
        return std::ranges::count(all, "/city/master.json") > 0;
    });
    std::optional<FullDisk> full(std::in_place);
    // In round 0 the disk stays full, so the repeated download ends in the same dialog. In round 1
    // it is freed before OK, and the next download gets through to the title.
    for (int tries = 0; tries < 2; ++tries) {
        waitFor("DialogMultipurpose/button_Type1_OK");
        EXPECT_THAT(asked(), Not(Contains("city/world")));
        if (tries == 1) full.reset();
        tap("DialogMultipurpose/button_Type1_OK");
        tap("mButtonDownload");
    }
    // The server's disk, too: a town that it can't keep isn't there.
    waitFor("mTitleButtons");
    full.emplace();
    tap("mButtonStart");
    waitFor("DialogNetworkError/button_Type4_Retry");
    full.reset();
    tap("DialogNetworkError/button_Type4_Retry");
    player->comeHome();
    std::string town = game->client.pool.getPlayerID();

    // Who has all that she needs is let in by a full one.
    begin();
    // This start still has room, and can complete what the next one will need on a full disk.
    player->reachTitle();
    full.emplace();
    begin();
    waitFor("mTitleButtons");
    full.reset();
    tap("mButtonStart");
    player->comeHome();
    EXPECT_EQ(game->client.pool.getPlayerID(), town);
}

TEST_F(Startup, FindsItsTownWithDamagedPreferences) {
    comeBack();
    const std::string file = LocalFolders::preferences(), copy = file + ".copy";
    // The start goes straight to the agreement, which is asked for again, and doesn't offer the
    // choice of a way to start. The label shows that her town is still known.
    auto expectTown = [&] {
        tap("DialogRuleAgreement/mToggleAgree");
        tap("DialogRuleAgreement/mButtonYes");
        waitFor("mTitleButtons");
        EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
    };
    end();
    // Cut while no game runs that could write it again. The copy has to serve in its place.
    std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
    begin();
    expectTown();

    // Where they can't be read, nothing is begun in their place.
    end();
    // Kept in memory, because makeUnreadable() leaves a link in the file's place. That the link is
    // still there after the failed start shows that nothing was written over it.
    const std::string whole = files::read(file).value();
    makeUnreadable(file);
    EXPECT_THROW(begin(), UnusableFile);
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    std::filesystem::remove(file);
    files::write(file, whole);
    begin();
    waitFor("mTitleButtons");

    // Without the copy she is told, at the next start if not at this one.
    end();
    for (const std::string& damaged : {file, copy}) std::filesystem::resize_file(damaged, 0);
    begin();
    waitFor("DialogMultipurpose");
    // She left without confirming, so the message has to come again. Once she has tapped OK, the
    // third start no longer shows it.
    begin();
    tap("DialogMultipurpose/button_Type1_OK");
    waitFor("DialogWayToStartChoice");
    begin();
    waitFor("DialogWayToStartChoice");
    player->play(1);
    EXPECT_FALSE(player->find("DialogMultipurpose"));
}

TEST_F(Startup, ADamagedTownClosesOnlyItself) {
    comeBack();
    std::string town = folder / ("server/players/" + files::list(folder / "server/players")[0]);
    end();
    // A lone brace isn't valid JSON. It is written after end(), when no server is there to
    // overwrite it.
    files::write(town, "{");
    begin();
    // The second round shows that a failed login changes nothing: the label still offers the
    // login, and that fails in the same way.
    for (int tries = 0; tries < 2; ++tries) {
        waitFor("mTitleButtons");
        EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
        tap("mButtonStart");
        tap("DialogNetworkError/button_Type1_OK");
    }
    chooseWorld(3 - game->client.pool.getWorldID());
    tap("mButtonStart");
    player->comeHome();
    // The damaged file is left as it was, not replaced by a new town.
    EXPECT_EQ(files::read(town), "{");
}

TEST_F(Startup, OffersANewTownOnceTheOldOneHasMovedOn) {
    comeBack();
    moveTownAway();
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
    tap("mButtonStart");
    tap("DialogNetworkError/button_Type3_ToTitle");
    // While the title is built again the button may be missing, so find() is asked before
    // startLabel() uses it.
    player->waitFor("the new list", [&] {
        return player->find("mButtonStart") && startLabel() == text("GAMESTART_NEWGAME");
    });
}

TEST_F(Startup, ATownThatHasMovedOnCanBeTakenBack) {
    auto beginNewRun = [&] {
        // A static flag, which the fixture's begin() leaves alone. Cleared, it makes the next game
        // count as a new run of the program.
        ScreenInitialize::gHasChosenWay = false;
        begin();
    };
    agree();
    download();
    waitFor("mTitleButtons");
    beginNewRun();  // she never had a town, and goes on
    download();
    waitFor("mTitleButtons");
    comeBack();
    const int world = game->client.pool.getWorldID();
    moveTownAway();
    // She leaves the title at a world where she has no town, so the take-over at the end has to
    // lead her back to the right one by itself.
    chooseWorld(3 - world);

    beginNewRun();
    // With the town gone, a new run offers the choice again. She picks a new game, and the plain
    // begin() after it mustn't ask a second time.
    tap("DialogWayToStartChoice/mButtonStart");
    waitFor("mTitleButtons");
    EXPECT_EQ(startLabel(), text("GAMESTART_NEWGAME"));
    begin();
    waitFor("mTitleButtons");

    beginNewRun();
    tap("DialogWayToStartChoice/mButtonTakeOver");
    tap("DialogSNSRenkeiTakeOver/button_Line");
    tap("DialogMultipurpose/button_Type1_OK");
    waitFor("mTitleButtons");
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
    EXPECT_EQ(game->client.pool.getWorldID(), world);
}

TEST_F(Startup, HowALiveEndedBeforeTheTitleIsToldBeforeTheDaysBonus) {
    comeBack();
    tap("mButtonStart");
    player->comeHome();
    // Put up and left at once, so the result is still unseen when the title comes. A day later the
    // bonus is due as well, and the two compete for the first place.
    BossResult{60101, false, {}}.show();
    SceneManager::Instance().ReturnToTitle();
    player->reachTitle();
    game->lockstep->skip(std::chrono::hours(24));
    tap("mButtonStart");
    waitFor("DialogResultBossChallenge/okButton");
    player->play(1);
    EXPECT_FALSE(player->find("buttonOutView")) << "of the bonus";
    tap("DialogResultBossChallenge/okButton");
    player->comeHome();
}

// The game is ended again and again, each time a little further on, and has to come that far again
// from what it has left on the disk.
TEST_F(Startup, EndsAtAnyMoment) {
    // Plays on until the moment, which is either a name on the screen or a request that the server
    // has got, and answers the questions on the way as a player would.
    auto playUntil = [&](const std::string& moment) {
        auto isThere = [&] {
            auto all = asked();
            return player->find(moment) || std::ranges::find(all, moment) != all.end();
        };
        while (!isThere()) {
            const char* next = nullptr;
            player->waitFor(moment, [&] {
                // The first name in this order that is on the screen wins: the agreement before
                // the choice, and Decide before the button that opened its dialog.
                for (const char* name :
                     {"DialogRuleAgreement", "DialogWayToStartChoice/mButtonStart",
                      "DialogMultipurpose/button_Type2_Decide", "mButtonDownload",
                      "mTitleButtons/mButtonStart"}) {
                    if (!next && player->find(name)) next = name;
                }
                return next || isThere();
            });
            // Nothing may be tapped once the moment has come, or the game would be ended further
            // on than meant. Past this line next is set, because the wait ended for one of these
            // two reasons.
            if (isThere()) break;
            // Compares the text, not the pointer. This dialog needs two taps, the toggle and then
            // Yes, and next is changed to the button whose going is waited for below.
            if (next == std::string_view("DialogRuleAgreement")) {
                tap("DialogRuleAgreement/mToggleAgree");
                next = "DialogRuleAgreement/mButtonYes";
            }
            tap(next);
            // Without this wait the next round could find the same button still closing and tap it
            // twice.
            player->waitFor(moment, [&] { return !player->find(next) || isThere(); });
        }
    };
    ScreenInitialize::gPassedStep = ScreenInitialize::INITSOUND;
    for (const char* moment :
         {"mLogo0", "mAttention", "/city/ver/1.1a/version.json", "DialogWayToStartChoice",
          "DialogRuleAgreement", "DialogMultipurpose", "mLoadingGauge", "/city/master.json",
          "city/world", "mTitleButtons", "city/create", "city/login", "ScreenFooter", "home/info",
          "battle/pass", "ScreenCityHome/RotationBannerBase"}) {
        SCOPED_TRACE(moment);
        // Where it is a call, the server does it, and the answer is still on its way.
        game->server.next("late", moment);
        playUntil(moment);
        begin();
    }
    playUntil("ScreenCityHome/mVessamorImage");
    // The game was also ended while the answer to city/create was late, when the server had the
    // town but the device hadn't been told. One file in the folder proves that no later start made
    // a second one.
    EXPECT_THAT(asked(), Not(Contains("city/create")));
    EXPECT_THAT(files::list(folder / "server/players"),
                testing::ElementsAre(game->client.pool.getPlayerID() + ".json"));
}

TEST_F(Startup, TakesNoOtherAnswerForTheAgreement) {
    tap("DialogWayToStartChoice/mButtonStart");
    waitFor("DialogRuleAgreement/mToggleAgree");
    // Lies over the agreement and has a Yes of its own, which mustn't be taken for the answer to
    // what lies beneath.
    ScreenManager::Instance().AddDialog("DialogMultipurpose",
                                        DialogMultipurposeParam("DIALOG_SUPPORT"));
    tap("DialogMultipurpose/button_Type4_Yes");
    player->play(1);
    EXPECT_TRUE(ScreenInitialize::isNeedRuleAgreeMent());
    tap("DialogRuleAgreement/mToggleAgree");
    tap("DialogRuleAgreement/mButtonYes");
    waitFor("mButtonDownload");
    EXPECT_FALSE(ScreenInitialize::isNeedRuleAgreeMent());
}

TEST_F(Startup, AsksItsOwnServerWhateverTheListSays) {
    auto servers = DialogDevelopmentSelectServer::getServerParams("Debug/serverlist").Items;
    // Stops here when the list is empty, because servers[0] is read below.
    ASSERT_THAT(servers, Not(testing::IsEmpty()));
    EXPECT_THAT(DialogDevelopmentSelectServer::getServerParams("Debug/none").Items,
                testing::IsEmpty());
    waitFor("DialogWayToStartChoice");
    EXPECT_THAT(singleRPCrequest::versionurl,
                testing::AllOf(testing::StartsWith(game->server.address()),
                               Not(servers[0].versionjsonurl)));
}

TEST_F(Startup, RemindsOnlyWhoHasLoggedIn) {
    auto& notifications = game->client.services.notifications;
    Platform& platform = game->client.app.platform;
    waitFor("DialogWayToStartChoice");
    // Raised by hand, as when the game goes into the background. The session ID is then set
    // directly, so the test needs no login.
    platform.paused.raise();
    EXPECT_TRUE(notifications.reminders.empty());

    singleRPCrequest::session_id = "logged in";
    platform.paused.raise();
    ASSERT_EQ(notifications.reminders.size(), 1u);
    // A day: 24 * 60 * 60 seconds.
    EXPECT_EQ(notifications.reminders[0].seconds, 86400);
    EXPECT_EQ(notifications.reminders[0].title, text("LOCALNOTIFICATION_OFFLINE_TITLE"));
    platform.resumed.raise();
    EXPECT_TRUE(notifications.reminders.empty());
}

TEST_F(Startup, KeepsTheRemindersThatThePlayerDecidesOn) {
    waitFor("DialogWayToStartChoice");
    auto isOn = [] { return SettingSaveData::LoadLocalNotificationFlag(0) == 1; };
    // Flips the first setting and leaves by the given button: Back drops the change, Decide keeps
    // it. It waits for the dialog to close because the second call opens the same one.
    auto change = [&](const char* end) {
        ScreenManager::Instance().AddDialog("DialogNotificationSetting");
        waitFor("DialogNotificationSetting");
        player->play(0.5);
        tap("DialogNotificationSetting/mButtonSelect");  // the first one's
        tap(end);
        player->waitFor("it to close", [] {
            return ScreenManager::Instance().CheckDisable("DialogNotificationSetting");
        });
    };
    ASSERT_TRUE(isOn());
    change("DialogNotificationSetting/mButtonBack");
    EXPECT_TRUE(isOn());
    change("DialogNotificationSetting/mButtonDecide");
    EXPECT_FALSE(isOn());
}

TEST_F(Startup, AsksOnceForTheRightToRemind) {
    game->client.services.notifications.permitted = false;
    waitFor("DialogWayToStartChoice");
    EXPECT_THAT(outside, Contains("notifications"));
    for (const LocalNotificationSetting& setting : SettingSaveData::localNotificationSettingList) {
        EXPECT_EQ(SettingSaveData::LoadLocalNotificationFlag(setting.ID), 0) << setting.ID;
    }
    // begin() keeps the old commands, which would hide whether a new one came.
    outside.clear();
    begin();
    // The new game has services of its own, so the refusal has to be set again.
    game->client.services.notifications.permitted = false;
    waitFor("DialogWayToStartChoice");
    EXPECT_THAT(outside, testing::IsEmpty());
}

TEST_F(Startup, HasATownInEachWorld) {
    comeBack();
    auto worldName = [&] { return player->find("mTextWorld")->get<Label>()->text(); };
    int first = game->client.pool.getWorldID(), second = 3 - first;
    std::string firstName = worldName();
    chooseWorld(second);
    EXPECT_NE(worldName(), firstName);
    EXPECT_EQ(startLabel(), text("GAMESTART_NEWGAME"));
    tap("mButtonStart");
    player->comeHome();
    std::string playerThere = game->client.pool.getPlayerID();

    // Without choosing again, she finds the title at the world where she has just played.
    SceneManager::Instance().ReturnToTitle();
    waitFor("mTitleButtons");
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
    chooseWorld(first);
    EXPECT_EQ(worldName(), firstName);
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
    tap("mButtonStart");
    player->comeHome();
    EXPECT_NE(game->client.pool.getPlayerID(), playerThere);
}

TEST_F(Startup, LeadsToHerOtherTownWhileAWorldIsClosed) {
    constexpr int kClosed = 1, kOpen = 2;
    comeBack();  // to the newer one, which is open
    ASSERT_EQ(game->client.pool.getWorldID(), kOpen);
    std::string town = game->client.pool.getWorldName();
    // Playing here makes world 1 the last one played, which the title would choose if it were
    // open.
    chooseWorld(kClosed);
    tap("mButtonStart");
    player->comeHome();
    // Takes the number of the world to close; 0 closes none and so opens the other again.
    auto returnWhileClosed = [&](int world) {
        game->server.closeWorld(world);
        SceneManager::Instance().ReturnToTitle();
        // The title that is being left may still show its buttons, and the wait would be over at
        // once.
        player->play(1);
        waitFor("mTitleButtons");
    };
    auto worldName = [&] { return player->find("mTextWorld")->get<Label>()->text(); };
    returnWhileClosed(kClosed);
    EXPECT_EQ(worldName(), town);
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));
    // World 1 is open again and was the last one played, so the title goes back to it. After the
    // login in world 2 below, the same call leaves the title at world 2.
    returnWhileClosed(0);
    EXPECT_NE(worldName(), town) << "it is back";
    returnWhileClosed(kClosed);
    tap("mButtonStart");
    player->comeHome();
    returnWhileClosed(0);
    EXPECT_EQ(worldName(), town) << "where she has played since";
}

TEST_F(Startup, FetchesItsDataAnewWhenThePlayerIsSure) {
    comeBack();
    tap("mButtonMenu");
    tap("DialogKidouMenu/mButtonCacheClear");
    tap("DialogMultipurpose/button_Type4_No");
    tap("DialogKidouMenu/mButtonCacheClear");
    // Asking alone changes nothing; the flag turns with Yes.
    EXPECT_FALSE(AssetManager::getForceResource());
    tap("DialogMultipurpose/button_Type4_Yes");
    waitFor("mButtonDownload");
    EXPECT_TRUE(AssetManager::getForceResource());
    game->server.next("damaged");  // one bundle, without which she goes on
    download();
    tap("DialogNetworkError/button_Type2_Close");
    waitFor("mTitleButtons");
    EXPECT_FALSE(AssetManager::getForceResource());
    EXPECT_EQ(startLabel(), text("GAMESTART_LOGIN"));

    // As after an update, even the first sounds have to come: she sees that it waits for them.
    end();
    std::filesystem::remove_all(LocalFolders::cache() + "/bundles");
    ScreenInitialize::gPassedStep = ScreenInitialize::INITSOUND;
    begin();
    // Set after begin(), whose server is new, and before the wait in which the sounds are asked
    // for. The step mustn't pass while they are on their way.
    game->server.next("late", world::GameServer::kAnyDownload);
    waitFor("mTitleLoading");
    EXPECT_EQ(ScreenInitialize::gPassedStep, ScreenInitialize::INITSOUND);
    waitFor("mLogo0");
    EXPECT_FALSE(player->find("mTitleLoading"));
}

TEST_F(Startup, ReportsCrashesFromItsShareOfTheDevices) {
    waitFor("DialogWayToStartChoice");
    EXPECT_TRUE(TemporarilySaved::smartbeatCreated);  // the sample world asks everybody
    EXPECT_THAT(SettingSaveData::LoadSmartBeat(),
                testing::AllOf(testing::Ge(1), testing::Le(100000)));

    // The flag is static and the start has already set it, so it is cleared before the share is
    // tried. What comes back is due to this share and this device number alone.
    auto isStarted = [](const char* share, int device) {
        SettingSaveData::SaveSmartBeat(device);
        TemporarilySaved::smartbeatCreated = false;
        singleRPCrequest::smartbeat = share;
        startCrashReportsIfSampled();
        return TemporarilySaved::smartbeatCreated;
    };
    // An empty share, a word, zero and a negative number start nothing. Device 0 is a multiple of
    // any number, so it is the share itself that has to be turned down.
    for (const char* none : {"", "many", "0", "-1"}) {
        EXPECT_FALSE(isStarted(none, 0)) << none;
        EXPECT_EQ(SettingSaveData::LoadSmartBeat(), 0) << none;
    }
    // The same device 6 is passed over with a share of 4, which leaves a remainder of 2, and
    // reports with a share of 3, which leaves none.
    EXPECT_FALSE(isStarted("4", 6));
    EXPECT_TRUE(isStarted("3", 6));
}
