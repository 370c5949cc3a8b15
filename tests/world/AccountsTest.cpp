/*
 * Checks that the server's files keep every town through damage, an earlier layout, take-overs and
 * sudden kills. Accounts works on a temporary folder, and start() builds it anew from the files,
 * as a starting server does. The tests spoil or rewrite files between two starts, or let a child
 * process change them until it is killed, and then look at what the next start finds. Guilds are
 * kept by Societies, which refers to the accounts and has to be built after them.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <boost/json/parse.hpp>
#include <csignal>
#include <random>
#include <thread>

#include "battles/Mayor.h"
#include "engine/core/Log.h"
#include "engine/io/Blocked.h"
#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "server/accounts/Accounts.h"
#include "server/social/Societies.h"

namespace {

using namespace world;
using engine::UnusableFile;
using Linked = Accounts::Linked;

// The server's folder, and what a start finds in it.
struct AccountFiles : testing::Test {
    // If the constructor throws on an unusable list, the optional stays empty, and accounts may
    // not be touched before another start() succeeds.
    void start() {
        accounts.reset();
        accounts.emplace(folder.path());
    }
    std::string create(const std::string& device, int world = 1) {
        accounts->create(device, world,
                         [&](Player& player) { begin(player, master(), world, 1746846000); });
        return uidOf(device, world);
    }
    // Gives an empty string for a phone without a town. Tests can thus join the ids of two phones:
    // the sum equals one id only if exactly one of them holds that town.
    std::string uidOf(const std::string& device, int world = 1) {
        return accounts->has(device, world) ? accounts->player(device, world).uid() : "";
    }

    TemporaryFolder folder;
    std::optional<Accounts> accounts{folder.path()};
    engine::LogListener quiet{[](auto, auto&) {}};
};

// A way to spoil a file. The name labels the failure and also serves as the device of a newcomer.
struct Damage {
    const char* name;
    void (*make)(const std::string& file);
};
constexpr Damage kDamages[] = {
    {"cut",
     [](auto& file) { std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2); }},
    {"emptied", [](auto& file) { std::filesystem::resize_file(file, 0); }},
    {"zeroed",
     [](auto& file) {
         // The size is read before the file is emptied; growing it again fills it with zero bytes,
         // so only the content is lost, not the length.
         auto size = std::filesystem::file_size(file);
         std::filesystem::resize_file(file, 0);
         std::filesystem::resize_file(file, size);
     }},
    {"unreadable", makeUnreadable},
};

TEST_F(AccountFiles, ThatCannotBeUsedStayAndStopNobodyElse) {
    // The same phone has a town in each of two worlds; damage to the first must not touch the
    // second.
    std::string her = create("phone"), there = create("phone", 2), other = create("other");
    const std::string players = folder / "players/", hers = players + her + ".json",
                      list = folder / "accounts.json";
    auto keep = [&](const std::string& file) { return *engine::files::read(file); };
    const std::string town = keep(hers), devices = keep(list);
    for (const Damage& damage : kDamages) {
        SCOPED_TRACE(damage.name);
        damage.make(hers);
        // Empty when the file cannot be read, which is the case only for the last kind of damage,
        // where a symbolic link takes its place.
        auto before = engine::files::read(hers);
        start();
        EXPECT_THROW(accounts->player("phone", 1), UnusableFile);
        EXPECT_EQ(accounts->withId(her), nullptr);
        EXPECT_EQ(uidOf("phone", 2), there);
        int counted = 0;
        // The condition is never true, so the search runs through the players and has to get past
        // the damaged one without throwing.
        EXPECT_FALSE(accounts->anybody([&](Player&) { return ++counted < 0; }));
        std::string newcomer = create(damage.name);
        EXPECT_NE(newcomer, her);
        // The damaged file must stay byte for byte as it was, neither repaired nor overwritten, so
        // that it can still be restored by hand.
        EXPECT_EQ(engine::files::read(hers), before);
        EXPECT_EQ(std::filesystem::is_symlink(hers), !before);
        // Removed before it is written again, because in the unreadable case a link stands here
        // and not a file.
        std::filesystem::remove(hers);
        engine::files::write(hers, town);

        // Read anew in each round, since the newcomer has just been added to the list.
        const std::string whole = keep(list);
        damage.make(list);
        before = engine::files::read(list);
        // Without the list no phone can be matched to its town, so the whole start fails, and the
        // message names the file.
        EXPECT_THAT([&] { start(); },
                    testing::ThrowsMessage<UnusableFile>(testing::HasSubstr(list)));
        EXPECT_EQ(engine::files::read(list), before);
        EXPECT_EQ(std::filesystem::is_symlink(list), !before);
        std::filesystem::remove(list);
        engine::files::write(list, whole);
    }
    start();
    EXPECT_EQ(uidOf("phone") + uidOf("other"), her + other);
}

TEST_F(AccountFiles, DamagedGuildsBeginAfresh) {
    std::string her = create("phone"), file = folder / "guilds/1.json";
    for (const Damage& damage : kDamages) {
        SCOPED_TRACE(damage.name);
        std::optional<Societies> societies(std::in_place, folder.path(), *accounts);
        Player& player = accounts->player("phone", 1);
        // Works in every round, because the damage of the round before has left no guild behind.
        societies->of(1).change(player, [&] { societies->of(1).found("会", her); });
        damage.make(file);
        // The unreadable file cannot be set aside like the others, so asking for the guilds throws
        // instead of beginning afresh.
        bool isReadable = !std::filesystem::is_symlink(file);
        societies.emplace(folder.path(), *accounts);
        if (isReadable) {
            EXPECT_EQ(societies->of(1).guildOf(her), nullptr);
        } else {
            EXPECT_THROW(societies->of(1), UnusableFile);
        }
    }
    // The cut, the emptied and the zeroed file were each set aside under a new name; the
    // unreadable one stays in its place as 1.json.
    EXPECT_THAT(
        engine::files::list(folder / "guilds"),
        testing::ElementsAre("1.json", "1.json.damaged", "1.json.damaged2", "1.json.damaged3"));
}

TEST_F(AccountFiles, OfEarlierVersionsAreReadUntilThereIsTheNewOne) {
    std::string her = create("phone");
    ASSERT_EQ(accounts->link("phone", "line:1"), Linked::Yes);
    // Rebuilds the earlier layout from the present one: the two parts go into files of their own,
    // and accounts.json is removed.
    auto whole = boost::json::parse(*engine::files::read(folder / "accounts.json"));
    engine::files::remove(folder / "accounts.json");
    whole.at("links").as_object()["line:2"] = "a phone whose town has moved on";
    for (std::string part : {"devices", "links"})
        engine::files::write(folder / (part + ".json"), boost::json::serialize(whole.at(part)));
    start();
    EXPECT_EQ(uidOf("phone"), her);
    // This link leads to a phone that has no town, so nothing can be taken over by it, but it is
    // free to be linked anew.
    EXPECT_FALSE(accounts->takeOver("new phone", "line:2"));
    EXPECT_EQ(accounts->link("phone", "line:2"), Linked::Yes);
    EXPECT_TRUE(accounts->takeOver("new phone", "line:1"));
    start();
    EXPECT_EQ(uidOf("phone") + uidOf("new phone"), her);
}

// --- take-overs ---

TEST_F(AccountFiles, ATakeOverLosesNoTown) {
    std::string first = create("a"), second = create("b"), unlinked = create("c");
    accounts->link("a", "line:1");
    accounts->link("a", "twitter:1");
    accounts->link("b", "line:2");
    EXPECT_FALSE(accounts->takeOver("phone", "line:3"));
    // The answer to one was lost, and she tries again, or takes another account.
    for (const char* account : {"line:1", "line:1", "line:2", "line:2"})
        EXPECT_TRUE(accounts->takeOver("phone", account));
    // The phone now holds the town of "b". The one it held before is not lost: "tablet" fetches it
    // by its other link, and both its links come along.
    EXPECT_EQ(uidOf("phone"), second);
    EXPECT_THAT(accounts->linksOf("phone"), testing::ElementsAre("line:2"));
    EXPECT_TRUE(accounts->takeOver("tablet", "twitter:1"));
    EXPECT_EQ(uidOf("tablet"), first);
    EXPECT_THAT(accounts->linksOf("tablet"), testing::UnorderedElementsAre("line:1", "twitter:1"));
    // The first two phones are left without a town, while the third, which had no link, keeps its
    // own.
    EXPECT_EQ(uidOf("a") + uidOf("b") + uidOf("c"), unlinked);
}

// Does something over and over in a process of its own, which is killed in the middle.
void doUntilKilled(const std::function<void()>& deed, std::mt19937& random) {
    // The child reports through this pipe after each finished deed. The parent waits for the first
    // report and up to 2 milliseconds more, so the kill falls somewhere in a later deed. The child
    // never leaves its loop, so it runs nothing of the test that follows. What it changed is only
    // on disk, and the caller has to start() again to see it.
    int begun[2];
    ASSERT_EQ(pipe(begun), 0);
    pid_t child = fork();
    if (child == 0) {
        for (;; write(begun[1], "", 1)) deed();
    }
    // With the parent's writing end closed, a child that dies early makes the read return 0
    // instead of waiting forever.
    close(begun[1]);
    char done;
    EXPECT_EQ(read(begun[0], &done, 1), 1);
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 2000));
    ::kill(child, SIGKILL);
    // Waits until the child is really gone, so it cannot write any more while the next start reads
    // the files.
    waitpid(child, nullptr, 0);
    close(begun[0]);
}

TEST_F(AccountFiles, AKilledTakeOverOrSaveLeavesTheTownWholeToOnePhone) {
    std::string her = create("a");
    accounts->link("a", "line:1");
    std::mt19937 random(4);
    for (int kill = 0; kill < 30; ++kill) {
        const char* phone = "a";
        auto takeOver = [&] {
            // Moves the town back and forth between the two phones. The child changes its own copy
            // of the variable, so each round begins with a move to "b".
            phone = *phone == 'a' ? "b" : "a";
            accounts->takeOver(phone, "line:1");
            Player& player = accounts->player(phone, 1);
            // Saves the town right after its move, so that a kill can also fall into the writing
            // of the player's file.
            player.change([&] { player.give(Player::kGold, 1, 0); });
        };
        doUntilKilled(takeOver, random);
        start();
        // Joined, the two ids equal hers only if one phone has the town and the other none; lost
        // or doubled, it would fail.
        ASSERT_EQ(uidOf("a") + uidOf("b"), her);
        // Brings the town back to "a", where the next round expects it.
        ASSERT_TRUE(accounts->takeOver("a", "line:1"));
        ASSERT_EQ(uidOf("a"), her);
    }
}

TEST_F(AccountFiles, AKilledServerHasSavedBothAGuildAndItsPriceOrNeither) {
    std::string her = create("a");
    std::mt19937 random(4);
    std::optional<Societies> societies(std::in_place, folder.path(), *accounts);
    auto owned = [&] { return accounts->player("a", 1).count(Player::kGold); };
    auto guilds = [&] { return std::ssize(societies->of(1).guilds()); };
    // Each deed turns one piece of gold into one guild, so the sum never changes: with 100 and 0
    // at the start, 97 pieces must go with 3 guilds.
    const std::int64_t before = owned() + guilds();
    for (int kill = 0; kill < 30; ++kill) {
        auto found = [&] {
            Player& player = accounts->player("a", 1);
            // Both changes are made inside a single change(), which is what has to bring them to
            // disk together.
            societies->of(1).change(player, [&] {
                player.give(Player::kGold, -1, 0);
                societies->of(1).found("会", her);
            });
        };
        doUntilKilled(found, random);
        start();
        // Built again after the accounts, because it refers to them and its own memory knows
        // nothing of what the child has saved.
        societies.emplace(folder.path(), *accounts);
        ASSERT_EQ(owned() + guilds(), before);
    }
}

}  // namespace
