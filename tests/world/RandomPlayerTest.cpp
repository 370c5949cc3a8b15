/*
 * Checks the player who taps at random and the audit that watches her, mostly by causing the very
 * trouble that a check is there to find. The whole soak program is run for several seeds; most
 * other tests build a game with its server in this process, let it go on for some seconds with
 * play() and expect a Finding with certain words. Where a check that passes comes first, it shows
 * that the finding is due to the step after it.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "battle/BattleManager.h"
#include "engine/io/Files.h"
#include "engine/io/TemporaryFolder.h"
#include "net/Call.h"
#include "play/soak/FreshSelf.h"
#include "play/soak/RandomPlayer.h"
#include "pool/DataPoolManager.h"
#include "shell/dialogs/Ask.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace world;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

constexpr int kSeconds = 60;

// As `./test soak` plays it. What she finds is printed.
std::string trailOf(int seed, int seconds) {
    TemporaryFolder folder;
    std::string command = engine::text("'", engine::App::besideProgram("bin/soak"), "' '",
                                       folder.path(), "' -p ", seconds, " ", seed);
    EXPECT_EQ(std::system(command.c_str()), 0) << "./test soak " << seed;
    return engine::files::read(folder / engine::text(seed, ".txt")).value_or("");
}

struct Seeds : testing::TestWithParam<int> {};

struct RandomPlay : testing::Test {
    TemporaryFolder folder;
    RandomPlayer player{1, folder.path(), [](const std::string&) {}};
};

engine::Routine<> keepMasked() {
    // Set again in each frame, so that whatever lifts the mask in between doesn't free the player
    // for long.
    for (;; co_await engine::frames(1)) game::FadeManager::Instance().ScreenBaseMaskEnable(true);
}

// A player at home in her town, with an audit of what client and server do. `owed` is shared with
// the audit: a test that adds to it changes what the audit expects. The members stand in the order
// in which they need each other, and `calls` is destroyed first, while the game still stands.
struct Audited : testing::Test {
    Audited() {
        readAllSpotPages();
        city.server.play("shopper");
        player.logIn();
        player.comeHome();
    }
    ~Audited() override { SampleGame::forgetEarlierGames(); }
    static engine::Routine<> sellOne() {
        co_await game::call(game::NetworkManager::callItemSell, 30304, 1);
    }
    // Sells without a tap of hers, so a test decides itself how many taps lie between two sales.
    void sell() {
        engine::start(calls, sellOne());
        player.play(1);
    }
    void expectFinding(const char* words) {
        EXPECT_THAT([&] { audit.check(); }, ThrowsMessage<Finding>(HasSubstr(words)));
    }

    TemporaryFolder folder;
    SampleGame city{{.folder = folder.path(), .width = 640, .height = 360}};
    SamplePlayer player{city};
    Audit::Receipts owed;
    Audit audit{city, folder / "server", owed};
    engine::Bag calls;
};

}  // namespace

TEST_P(Seeds, FindNothing) {
    // A run may end well and still have done nothing, so a tap must be in its trail.
    EXPECT_THAT(trailOf(GetParam(), kSeconds), HasSubstr("] taps "));
}
INSTANTIATE_TEST_SUITE_P(RandomPlayer, Seeds, testing::Values(100, 101, 102, 103));

// Every change to the game changes what a seed does, so it takes the first that gets far enough.
TEST(RandomPlayer, GetsIntoTownAndRepeatsASeedFrameByFrame) {
    auto isEventful = testing::AllOf(HasSubstr("home/info"), HasSubstr("orders the trouble"));
    int seed = 0;
    std::string trail;
    // The empty trail doesn't match, so seed 1 is tried first, and 8 is the last.
    while (!testing::Value(trail, isEventful)) {
        ASSERT_LT(seed, 8) << "she doesn't get far";
        trail = trailOf(++seed, kSeconds);
    }
    EXPECT_EQ(trailOf(seed, kSeconds), trail);
    // Another seed must lead elsewhere within 5 seconds. An empty trail would fail here too, as
    // any text starts with it.
    EXPECT_FALSE(trail.starts_with(trailOf(seed + 1, 5)));
}

TEST_F(RandomPlay, FindsAnErrorThatNoTroubleExplains) {
    EXPECT_NO_THROW(player.play(1));
    for (const char* line :
         {"screen DialogRule can't be loaded: it throws", "a.png can't be had"}) {
        engine::logError(line);
        EXPECT_THAT([&] { player.play(1); }, ThrowsMessage<Finding>(HasSubstr(line)));
    }
}

TEST(Complaints, ATroubleExplainsOnlyWhatItCanCause) {
    Complaints complaints([](const std::string&) {});
    // Logs the line, then asks `complaints` as if the last trouble were that many seconds ago. A
    // 503 is explained after 5 seconds but not after 600; a file that no bundle contains isn't
    // explained even after 5.
    auto isExplained = [&](const char* line, int secondsSinceTrouble) {
        engine::logError(line);
        return !complaints.unexplained(secondsSinceTrouble);
    };
    EXPECT_TRUE(isExplained("a.png can't be had: HTTP status 503", 5));
    EXPECT_FALSE(isExplained("a.png can't be had: HTTP status 503", 600));
    EXPECT_FALSE(isExplained("a.png can't be had: a.png is not contained by any AssetBundles", 5));
    EXPECT_FALSE(isExplained("there is no text OK", 5));
}

TEST_F(RandomPlay, FindsADeadEnd) {
    player.pilot().play(20);
    engine::Bag stuck;
    engine::start(stuck, keepMasked());
    EXPECT_THAT([&] { player.play(20); }, ThrowsMessage<Finding>(HasSubstr("a dead end")));
}

TEST_F(Audited, FindsWhatIsPaidTwiceForOneTap) {
    sell();
    player.tapAt({1, 1});
    sell();
    EXPECT_NO_THROW(audit.check());
    // The answer to the next sale asks for a retry, and the tap on that button sends it again.
    city.server.next("retry", "depot/item_sell");
    sell();
    player.tap("button_Type2_Retry");  // which is no tap for another
    player.play(1);
    expectFinding("twice for one tap: depot/item_sell");
}

TEST_F(Audited, FindsAYesOnTheSpotThatSheWasTappingBeforeTheQuestion) {
    constexpr engine::Vec2 kSpot{320, 180}, kElsewhere{500, 80}, kTremble{3, 0};
    // Taps a spot, opens a question, and after `seconds` taps the same spot again, then sells.
    // After 0.6 seconds that counts as an answer, after 0.3 as haste. After 0.2 it passes when a
    // touch elsewhere follows, though the finger trembles by 3 units.
    auto answerAfter = [&](double seconds, bool isMoreSure = false) {
        player.tapAt(kSpot);
        engine::start(calls, game::ask("DIALOG_GUILDEXILE"));
        player.play(seconds);
        player.tapAt(kSpot);
        if (isMoreSure) player.dragFrom(kElsewhere, kTremble, 0);
        sell();  // as if that had been heard
        game::ScreenManager::Instance().RemoveScreen(game::ScreenName::DialogMultipurpose);
    };
    answerAfter(0.6);
    answerAfter(0.2, true);
    EXPECT_NO_THROW(audit.check());
    answerAfter(0.3);
    expectFinding("in haste has answered a question: depot/item_sell");
}

TEST_F(Audited, FindsAGameThatHasNoPatienceWithWhatIsOut) {
    const game::RpcMethod method = game::unasked(game::NetworkManager::callGachaCurrent);
    city.server.next("page", method.name, GameServer::kForGood);
    auto ask = [&] {
        engine::start(calls, method());
        player.play(1);
    };
    // Six times are borne; the seventh is found.
    for (int times = 0; times < 6; ++times) ask();
    EXPECT_NO_THROW(audit.check());
    ask();
    expectFinding("gacha/current is out, and is asked for 7 times");
}

TEST_F(Audited, FindsAFailureThatSheIsToldUnasked) {
    const game::RpcMethod method = game::NetworkManager::callGachaCurrent;
    city.server.next("page", method.name, GameServer::kForGood);
    engine::start(calls, game::call(method));  // she has tapped, and waits
    player.play(1);
    game::ScreenManager::Instance().RemoveScreen(game::ScreenName::DialogNetworkError);
    player.play(1);
    EXPECT_NO_THROW(audit.check());
    // Called without game::call, it is nothing she has asked for, and yet its failure is shown to
    // her.
    engine::start(calls, method());
    player.play(1);
    expectFinding("told that gacha/current is out, though she hasn't asked");
}

TEST_F(Audited, FindsLivesThatHaveStopped) {
    game::BattleManager::Instance().Stop();
    // 200 seconds without lives are allowed, 250 are not.
    player.play(200);
    EXPECT_NO_THROW(audit.check());
    player.play(50);
    expectFinding("the lives have stopped");
}

TEST_F(Audited, FindsAProductThatIsBoughtTwiceForOneTap) {
    engine::Store& store = city.client.services.store;
    store.buy("prisms");
    player.play(1);
    // This tap lies between the first two purchases; none lies before the third.
    player.tap("TestStoreSheet/mButtonCancel");
    player.play(1);
    store.buy("prisms");
    EXPECT_NO_THROW(audit.check());
    store.buy("prisms");
    expectFinding("the store is asked twice");
}

TEST_F(Audited, FindsAPoolThatDiffersFromTheServer) {
    // The server sells the item but its answer says nothing of it, so the client's pool keeps the
    // old count of 30304.
    city.server.rewrite("depot/item_sell", [](const auto&, const std::string&) { return "{}"; });
    sell();
    player.play(25);
    expectFinding("items 30304");
}

TEST_F(Audited, FindsLivesThatArePaidWithoutAWord) {
    city.lockstep->skip(std::chrono::hours(1));
    player.waitFor("DialogLeftedResult");
    game::ScreenManager::Instance().RemoveScreen(game::ScreenName::LeftedResult);
    player.play(2);
    EXPECT_NO_THROW(audit.check());
    city.client.pool.resetLeftedResult();
    player.play(2);
    expectFinding("unseen lives, but she was told of 0 lives");
}

TEST_F(Audited, FindsARankThatIsToldWrongly) {
    city.client.pool.setNeedPlayerLevelUpView(2);  // which she hasn't gained
    player.waitFor("ScreenLevelUp");
    player.play(1);
    city.client.pool.setNeedPlayerLevelUpView(0);
    game::ScreenManager::Instance().RemoveScreen(game::ScreenName::LevelUp);
    player.play(2);
    expectFinding("of her rank she knew of");
}

TEST_F(Audited, FindsAReceiptThatAShopDoesNotSend) {
    owed["one that the store has forgotten"] = 0;
    city.client.services.store.next = engine::Outcome::Failed;
    player.tap("Btn_Shop");  // whose store doesn't start
    player.play(5);
    player.tap("ScreenShop/mButtonBack");
    player.play(5);
    EXPECT_NO_THROW(audit.check());
    // At the first visit the store failed, which excused the receipt. Nothing makes it fail now,
    // so the receipt is missed.
    player.tap("Btn_Shop");
    player.play(5);
    expectFinding("a paid receipt hasn't arrived");
}

TEST_F(Audited, FindsAScreenThatHasNotHeardOfNews) {
    FreshSelf freshSelf{city, audit, player};
    game::ScreenManager::Instance().ChangeScreen(game::ScreenName::Etc);
    player.waitFor("ScreenEtc");
    player.play(1);
    // Nothing has happened since the screen opened; the sale below is news, which makes a
    // comparison due.
    EXPECT_FALSE(freshSelf.isDue());
    sell();
    EXPECT_TRUE(freshSelf.isDue());
    EXPECT_THAT(freshSelf.compare(), testing::IsEmpty());
    // Makes the screen differ from a fresh one, as if it had missed something.
    player.find("Btn_Help")->findAll<engine::Label>().front()->setText("昨日");
    EXPECT_THAT(freshSelf.compare(), testing::Contains(HasSubstr("shows \"昨日\"")));
    player.play(20);  // she doesn't do so all the time
    sell();
    EXPECT_TRUE(freshSelf.isDue());
    freshSelf.noteBackKey();  // which may have led her elsewhere within it
    EXPECT_FALSE(freshSelf.isDue());
}
