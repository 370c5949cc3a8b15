#include "engine/platform/services/DesktopServices.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/io/Blocked.h"
#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "engine/records/JsonValue.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using Command = std::vector<std::string>;

struct ServicesTest : testing::Test {
    // The process id keeps test programs that run side by side out of each other's folder.
    std::string folder =
        std::filesystem::temp_directory_path() / ("services" + std::to_string(getpid()));
    LogListener quiet{[](LogLevel, const std::string&) {}};
    Engine engine;
    std::vector<Command> started;
    Bag bag;
    // Stays the last member, as launch() needs the folder, and what it builds writes to started.
    std::unique_ptr<DesktopServices> services = launch();

    ~ServicesTest() override { std::filesystem::remove_all(folder); }

    std::unique_ptr<DesktopServices> launch() {
        auto made = std::make_unique<DesktopServices>(folder);
        // Programs are noted down instead of run, and true says that they started.
        made->desktop.start = [this](const Command& command) {
            started.push_back(command);
            return true;
        };
        return made;
    }

    template <class T>
    T wait(Routine<T> routine) {
        auto run = start(bag, std::move(routine));
        // Gives up after 100 frames of 0.1 seconds, ten seconds of the engine's time.
        for (int frame = 0; frame < 100 && !run->isDone(); ++frame) engine.frame(0.1);
        return run->result().value();
    }
    template <class T>
    std::vector<T> frames(std::vector<T>& seen) {
        for (int frame = 0; frame < 3; ++frame) engine.frame(0.1);
        // Hands over what was seen and leaves the list empty, so the next call tells just what is
        // new.
        return std::exchange(seen, {});
    }
};

struct Seen {
    Bag bag;
    std::vector<StorePurchase> purchases;
    std::vector<std::pair<std::string, Outcome>> failures;
    // The handlers hold this, so a Seen must stay where it was made.
    explicit Seen(Store& store) {
        store.purchased.on(bag, [this](const StorePurchase& p) { purchases.push_back(p); });
        store.failed.on(bag,
                        [this](const std::string& id, Outcome o) { failures.emplace_back(id, o); });
    }
};

}  // namespace

TEST_F(ServicesTest, StoreDeliversUntilAPurchaseIsFinished) {
    services->store.sign = [](const std::string& purchase) {
        // Tells the length of what it was given, so the test can see that the very text in the
        // receipt was signed.
        return "seal of " + std::to_string(purchase.size());
    };
    Seen first(services->all.store);
    auto products = wait(services->all.store.connect({"gems", "pack"}));
    ASSERT_TRUE(products);
    EXPECT_EQ(products->at(1).id, "pack");

    services->all.store.buy("gems");
    EXPECT_THAT(first.purchases, IsEmpty()) << "never from within the call";
    services->all.store.buy("pack");
    auto bought = frames(first.purchases);
    ASSERT_EQ(bought.size(), 2u);
    EXPECT_EQ(bought[0].productId, "gems");
    JsonValue receipt, payload, purchase;
    // A receipt is JSON three deep: its Payload is a string of JSON, whose purchase is again a
    // string of JSON. The signature is for that innermost string, character by character.
    ASSERT_TRUE(parseJson(bought[0].receipt, receipt));
    ASSERT_TRUE(parseJson(std::get<std::string>(receipt["Payload"]), payload));
    auto sold = std::get<std::string>(payload["purchase"]);
    EXPECT_EQ(std::get<std::string>(payload["signature"]),
              "seal of " + std::to_string(sold.size()));
    ASSERT_TRUE(parseJson(sold, purchase));
    EXPECT_EQ(std::get<std::string>(purchase["productId"]), "gems");
    // Just the gems are finished; the pack is left open and has to come again after the restart.
    services->all.store.finish(bought[0].id);

    services = launch();
    Seen second(services->all.store);
    EXPECT_THAT(frames(second.purchases), IsEmpty()) << "not before there is contact";
    wait(services->all.store.connect({"gems"}));
    auto again = frames(second.purchases);
    ASSERT_EQ(again.size(), 1u);
    EXPECT_EQ(again[0].id, bought[1].id);
    // A second contact in the same run must not deliver the pack again, though it is still
    // unfinished.
    wait(services->all.store.connect({"gems"}));
    EXPECT_THAT(frames(second.purchases), IsEmpty()) << "once in a run";
    services->all.store.finish(again[0].id);

    services = launch();
    Seen third(services->all.store);
    wait(services->all.store.connect({"gems"}));
    EXPECT_THAT(frames(third.purchases), IsEmpty());
}

TEST_F(ServicesTest, StoreKnowsWhomAPurchaseIsForAndReceiptsDoNotTell) {
    // As it was kept before stores were told.
    files::write(folder + "/store.json",
                 R"({"unfinished":[{"id":"1","productId":"gems","time":7}]})");
    services = launch();
    Seen first(services->all.store);
    wait(services->all.store.connect({"gems"}));
    services->all.store.buy("gems", "town 2");
    auto bought = frames(first.purchases);
    ASSERT_EQ(bought.size(), 2u);
    // The kept purchase comes before the new one. It was written without a buyer, which reads as
    // an empty one.
    EXPECT_EQ(bought[0].buyer, "");
    // Compared as a whole text, so even the order of the fields has to stay. The signature is
    // empty because no sign was set.
    EXPECT_EQ(bought[0].receipt,
              R"({"Payload":"{\"purchase\":\"{\\\"id\\\":\\\"1\\\",)"
              R"(\\\"productId\\\":\\\"gems\\\",\\\"time\\\":7}\",\"signature\":\"\"}"})");

    services = launch();
    Seen second(services->all.store);
    wait(services->all.store.connect({"gems"}));
    auto again = frames(second.purchases);
    ASSERT_EQ(again.size(), 2u);
    // Both are unfinished and come back with the same buyer and, to the letter, the same receipt,
    // in which the buyer isn't named.
    for (size_t i : {0, 1}) {
        EXPECT_EQ(again[i].buyer, bought[i].buyer);
        EXPECT_EQ(again[i].receipt, bought[i].receipt);
        EXPECT_THAT(again[i].receipt, testing::Not(HasSubstr("town 2")));
    }
}

TEST_F(ServicesTest, StoreSaysHowAPurchaseFailed) {
    Seen seen(services->all.store);
    services->store.next = Outcome::Failed;
    EXPECT_FALSE(wait(services->all.store.connect({"gems"})));
    // The store couldn't be reached just before, so buying fails too.
    services->all.store.buy("gems");
    EXPECT_THAT(frames(seen.failures), ElementsAre(std::pair("gems", Outcome::Failed)));

    services->store.unavailable = {"pack"};
    // One unavailable product doesn't make the contact fail: it is listed and marked, and buying
    // it fails.
    EXPECT_FALSE(wait(services->all.store.connect({"gems", "pack"}))->at(1).isAvailable);
    services->all.store.buy("pack");
    services->store.next = Outcome::Cancelled;
    services->all.store.buy("gems");
    EXPECT_THAT(frames(seen.failures), ElementsAre(std::pair("pack", Outcome::Failed),
                                                   std::pair("gems", Outcome::Cancelled)));

    // A folder in the place of store.json makes writing it fail. It can be made because nothing
    // has been sold in this test, so the file isn't there yet.
    std::filesystem::create_directories(folder + "/store.json/in_the_way");
    services->all.store.buy("gems");
    EXPECT_THAT(frames(seen.failures), ElementsAre(std::pair("gems", Outcome::Failed)))
        << "what can't be written down isn't sold";
    EXPECT_THAT(seen.purchases, IsEmpty());
}

TEST_F(ServicesTest, StoreNeverWritesOverPurchasesThatItCannotRead) {
    Seen seen(services->all.store);
    wait(services->all.store.connect({"gems"}));
    services->all.store.buy("gems");
    ASSERT_EQ(frames(seen.purchases).size(), 1u);
    const std::string file = folder + "/store.json", whole = *files::read(file);
    // Cut in half, overwritten with zeros at full length, and emptied. An empty file too must
    // count as damaged, not as a store without purchases.
    for (const std::string& damaged :
         {whole.substr(0, whole.size() / 2), std::string(whole.size(), '\0'), std::string()}) {
        files::write(file, damaged);
        EXPECT_THROW(launch(), UnusableFile) << damaged;
        // Refusing to start isn't enough: the damaged file must still be there as it was, since
        // its purchases may yet be rescued.
        EXPECT_EQ(files::read(file), damaged);
    }
    makeUnreadable(file);
    EXPECT_THROW(launch(), UnusableFile);
    // The path has become a link that can't be read; had the store written anew, a plain file
    // would be in its place.
    EXPECT_TRUE(std::filesystem::is_symlink(file));
}

TEST_F(ServicesTest, SocialLoginAsksOnce) {
    auto& login = services->all.socialLogin;
    services->socialLogin.next = Outcome::Cancelled;
    EXPECT_EQ(wait(login.logIn("a")).outcome, Outcome::Cancelled);
    services->socialLogin.next = Outcome::Failed;
    EXPECT_NE(wait(login.logIn("a")).error, "");
    // No outcome is set here, and the login succeeds: next counts for one question.
    auto first = wait(login.logIn("a"));
    EXPECT_EQ(first.userId, "1001");
    services->socialLogin.next = Outcome::Cancelled;
    // A known user isn't asked again, so the Cancelled just set isn't used up and meets the login
    // to "b" below. The token is a new one even so.
    auto second = wait(login.logIn("a"));
    EXPECT_EQ(second.outcome, Outcome::Done);
    EXPECT_NE(second.accessToken, first.accessToken);
    EXPECT_EQ(wait(login.logIn("b")).outcome, Outcome::Cancelled);
}

TEST_F(ServicesTest, GameServicesTakeReportsFromWhoIsSignedIn) {
    auto& games = services->all.games;
    EXPECT_FALSE(wait(games.reportScore("level", 5)));
    EXPECT_TRUE(wait(games.signIn()));
    EXPECT_TRUE(wait(games.reportScore("level", 5)));
    // The lower score is accepted, but the leaderboard still shows 5.
    EXPECT_TRUE(wait(games.reportScore("level", 3)));
    EXPECT_TRUE(wait(games.reportAchievement("first", 100)));
    games.showAchievements();
    games.showLeaderboards();
    ASSERT_EQ(started.size(), 2u);
    // The list is shown by starting a program, with the text as its last argument.
    EXPECT_EQ(started[0].back(), "first 100%\n");
    EXPECT_EQ(started[1].back(), "level 5\n");
    games.signOut();
    EXPECT_FALSE(wait(games.reportAchievement("second", 100)));
}

TEST_F(ServicesTest, RemindersShowWhenDueUnlessCancelled) {
    auto& notifications = services->all.notifications;
    // The text is a backslash and an n, not a line break. It is shown as markup, so < and & are
    // escaped and the backslash is doubled.
    notifications.schedule(10, "Soon", "a < b & \\n");
    notifications.schedule(20, "Later", "");
    engine.frame(9);
    EXPECT_THAT(started, IsEmpty());
    // 9 seconds and 1 make the 10 exactly at which the first is due.
    engine.frame(1);
    EXPECT_THAT(started, ElementsAre(Command{"notify-send", "--", "Soon", "a &lt; b &amp; \\\\n"}));
    // A reminder that was shown stays in the list.
    EXPECT_EQ(services->notifications.reminders.size(), 2u);
    notifications.cancelAll();
    engine.frame(20);
    EXPECT_EQ(started.size(), 1u);
}

TEST_F(ServicesTest, BrowserOpensPagesAndMailsOnly) {
    auto& browser = services->all.browser;
    std::vector<std::string> failed;
    browser.failed.on(bag, [&](const std::string& address) { failed.push_back(address); });
    // The scheme is recognised in capitals too, and the %20 isn't escaped a second time.
    browser.open("HTTPS://example.com/a?b=1&c=%20#d");
    // What an address can't hold is written as its UTF-8 bytes: 機 becomes %E6%A9%9F, the quote %22
    // and the line break %0A.
    browser.open("mailto:help@example.com?body=機種 \"x\"\n");
    EXPECT_THAT(started, ElementsAre(Command{"xdg-open", "HTTPS://example.com/a?b=1&c=%20#d"},
                                     Command{"xdg-open",
                                             "mailto:help@example.com?body=%E6%A9%9F"
                                             "%E7%A8%AE%20%22x%22%0A"}));
    for (const char* address :
         {"", "http", "file:///etc/passwd", "--help", "/bin/sh", "javascript:1"}) {
        browser.open(address);
        // Each refusal is told through failed, and the count below shows that no program was
        // started for it.
        EXPECT_THAT(frames(failed), ElementsAre(address));
    }
    EXPECT_EQ(started.size(), 2u);

    // Nothing is there to look for a browser, or that finds none.
    for (const char* program : {"no-such-program", "false"}) {
        // The first program can't be started at all; the second starts and ends with an error,
        // which is known only later. Hence the loop waits in real time, about four seconds at
        // most.
        services->desktop.start = [&](const Command&) { return startProgram({program}); };
        browser.open("http://a.jp/");
        for (int tries = 0; failed.empty() && tries < 4000; ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            engine.frame(0.001);
        }
        EXPECT_THAT(frames(failed), ElementsAre("http://a.jp/")) << program;
    }
}

TEST_F(ServicesTest, ProgramsGetTheirArgumentsUntouchedAndNoneOfOurFiles) {
    // A space, a semicolon, a command in $() and both quotes: a shell on the way would take this
    // name apart.
    std::string file = folder + "/a b;$(id)'\"";
    std::filesystem::create_directories(folder);
    EXPECT_TRUE(startProgram({"touch", "--", file}));
    while (!files::size(file)) std::this_thread::yield();
    EXPECT_FALSE(startProgram({"no-such-program"}));

    // A descriptor from dup() stays open in started programs unless something closes it.
    int port = dup(STDOUT_FILENO);
    std::string inherited = text("/proc/self/fd/", port), result = folder + "/result";
    // The shell gets the descriptor's path as $0 and the result's as $1. It writes to a second
    // name and then moves it, so the loop below can't see a half-written file.
    startProgram({"sh", "-c", "test -e $0; echo $? > $1.new; mv $1.new $1", inherited, result});
    while (!files::size(result)) std::this_thread::yield();
    // 1 is what test says when the path isn't there: the descriptor wasn't passed on.
    EXPECT_EQ(files::read(result), "1\n");
    close(port);
}

TEST_F(ServicesTest, ACrashLeavesAReportAndStillEndsTheProgram) {
    // The block runs in a child process, which must die of the signal itself even though a report
    // is written. The report lies in the shared folder, where this process reads it.
    EXPECT_EXIT(
        {
            services->all.crashes.start();
            std::abort();
        },
        testing::KilledBySignal(SIGABRT), "");
    auto reports = files::list(folder + "/crashes");
    ASSERT_EQ(reports.size(), 1u);
    auto report = files::read(folder + "/crashes/" + reports[0]).value();
    EXPECT_THAT(report, HasSubstr("SIGABRT\n"));
    EXPECT_THAT(report, HasSubstr("test_engine_platform_services"));
}
