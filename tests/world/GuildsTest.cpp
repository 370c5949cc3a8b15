/*
 * Checks the rules of guilds and of the raids their members share, by calling the server's methods
 * directly in the test's process. GuildServer holds accounts and societies over a temporary
 * folder; ask() runs one method for a named player inside a change of her society and turns a
 * refusal into its code. What the method answers stays in result until the next ask(). Time stands
 * still unless a test moves now, and restart() loads everything from the folder again, which shows
 * what was really written. SharedRaids adds ways to find, fight and close raids.
 */
#include <gmock/gmock.h>

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "battles/Mayor.h"
#include "engine/io/Files.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/ReadyPlayers.h"
#include "server/battles/Raids.h"
#include "server/battles/Rows.h"
#include "server/battles/Teams.h"
#include "server/GameServer.h"
#include "server/social/Guilds.h"
#include "server/social/Societies.h"

namespace {

using namespace world;
using Texts = std::vector<std::string>;
using testing::ElementsAre;

// Players of one server, whose methods are called without a wire.
struct GuildServer : testing::Test {
    GuildServer() { restart(); }
    // Builds both objects anew from the files, the accounts first because the societies are given
    // them. The listener belongs to the old object and has to be set again.
    void restart() {
        accounts.emplace(folder.path());
        societies.emplace(folder.path(), *accounts);
        societies->onJoined = [this](auto&, const Guild& guild, const std::string& uid) {
            joined.push_back(uid + " " + guild.id);
        };
    }
    // Creates the player at her first mention, so a test can use a name without preparing it. All
    // live on world 1 but the stranger, who is on world 2 and so in another society.
    Player& player(const std::string& name) {
        int world = name == "stranger" ? 2 : 1;
        if (!accounts->has(name, world)) {
            accounts->create(name, world, [&](Player& made) {
                begin(made, master(), world, now);
                // Whatever a new player starts with is taken away first, so that she has exactly
                // 9, a number the tests can count on.
                made.take(Player::kPrism, static_cast<int>(made.count(Player::kPrism)));
                made.give(Player::kPrism, 9, now);
            });
        }
        return accounts->player(name, world);
    }
    std::string uid(const std::string& name) { return player(name).uid(); }
    Society& society() { return societies->of(1); }

    // The code of the refusal; 0 without one.
    int ask(const std::string& name, const std::string& method, const Texts& arguments = {}) {
        // Emptied first, so no test reads the answer to an earlier call by mistake. This also ends
        // references into it.
        result.clear();
        Call made{master(), player(name), now,
                  random,   result,       {arguments.begin(), arguments.end()}};
        made.society = &societies->of(made.player);
        try {
            // The guild's news and the player's changes are written within the same change as the
            // method, and only if the method didn't throw. The refusal is caught outside, after it
            // has passed through change(); other exceptions go on to the test.
            made.society->change(made.player, [&] {
                methods.at(method)(made);
                followGuild(made);
                made.player.writeChanges(result);
            });
        } catch (const Refusal& refusal) {
            return refusal.code;
        }
        return 0;
    }
    // "10001", with a leader, a sub-leader, a member and a request.
    void foundGuild() {
        // The requests must be there before the leader can accept them. The applicant's is left
        // waiting on purpose. A failed ASSERT ends just this helper, and the test that called it
        // goes on.
        ASSERT_EQ(ask("leader", "unionadm/create", {"あさひ"}), 0);
        for (const char* name : {"member", "sub", "applicant"})
            ASSERT_EQ(ask(name, "union/approach", {kOwn}), 0);
        for (const char* name : {"member", "sub"})
            ASSERT_EQ(ask("leader", "unionadm/accept", {kOwn, uid(name)}), 0);
        ASSERT_EQ(ask("leader", "unionadm/promote_sub", {kOwn, uid("sub"), "1"}), 0);
    }
    // The guild at which her request waits, or an empty string without one.
    std::string requestOf(const std::string& name) {
        ask(name, "union/home");
        EXPECT_TRUE(result.contains("pc"));
        return result.at("unionentrys").at(0).at("union_id").as_string().c_str();
    }

    // The id that the first guild founded in a fresh folder gets.
    static constexpr const char* kOwn = "10001";
    TemporaryFolder folder;
    std::optional<Accounts> accounts;
    std::optional<Societies> societies;
    // A copy for this fixture, so SharedRaids can add methods of its own.
    Methods methods = allMethods();
    // In seconds; a test moves it by hand to let an hour pass.
    std::int64_t now = 1746846000;
    std::mt19937 random{1};
    json::object result;
    Texts joined;
};

TEST_F(GuildServer, ChecksGuildRoleAndTarget) {
    foundGuild();
    ASSERT_EQ(ask("rich", "union/home"), 0);
    // Leaves her 4 of 9, one less than the 5 that founding a guild takes.
    player("poor").change([&] { player("poor").take(Player::kPrism, 5); });
    // A copy, to be compared after all the refusals.
    const auto before = society().guilds();
    struct Case {
        const char *who, *method;
        Texts arguments;
        int code;
    };
    // The same code comes back for the same reason: 1000 for a guild that her world doesn't have,
    // be it unknown or on another world, or a request she never made; 1005 for who already has a
    // guild or a request waiting; 1004 for who lacks the role, or names somebody who isn't there
    // to be acted on. The leader has codes of her own: 1002 when a sub-leader would kick her, 1001
    // and 1003 when she would kick or demote herself.
    for (const Case& c : std::vector<Case>{
             {"rich", "union/approach", {"77"}, 1000},
             {"stranger", "union/approach", {kOwn}, 1000},
             {"rich", "union/approach", {"3002"}, 1006},
             {"member", "union/approach", {"3003"}, 1005},
             {"applicant", "union/approach", {"3003"}, 1005},
             {"applicant", "union/backdown", {"3001"}, 1000},
             {"member", "union/backdown", {kOwn}, 1005},
             {"member", "unionadm/create", {"ふたつめ"}, 1005},
             {"rich", "unionadm/create", {"運営の会"}, 20001},
             {"poor", "unionadm/create", {"からっぽ"}, 19005},
             {"applicant", "union/leave", {kOwn}, 1004},
             {"leader", "unionadm/members", {"3001"}, 1004},
             {"member", "unionadm/requests", {kOwn}, 1004},
             {"member", "unionadm/accept", {kOwn, uid("applicant")}, 1004},
             {"member", "unionadm/reject", {kOwn, uid("applicant")}, 1004},
             {"sub", "unionadm/accept", {kOwn, uid("rich")}, 1004},
             {"sub", "unionadm/reject", {kOwn, "u200006"}, 1004},  // who waits at another
             {"sub", "unionadm/kick", {kOwn, uid("member")}, 1004},
             {"sub", "unionadm/kick", {kOwn, uid("leader")}, 1002},
             {"leader", "unionadm/kick", {kOwn, uid("leader")}, 1001},
             {"leader", "unionadm/kick", {kOwn, "u200002"}, 1004},
             {"leader", "unionadm/promote_sub", {kOwn, uid("leader"), "0"}, 1003},
             {"sub", "unionadm/promote_sub", {kOwn, uid("member"), "1"}, 1004},
             {"sub", "unionadm/set_rule", {kOwn, "0", "1"}, 1004},
             {"sub", "unionadm/set_introduction", {kOwn, "やあ"}, 1004},
             {"leader", "unionadm/set_introduction", {kOwn, "GMです"}, 20001},
         }) {
        EXPECT_EQ(ask(c.who, c.method, c.arguments), c.code) << c.who << " " << c.method;
    }
    // BadRequest isn't a Refusal, so ask() lets it through: such arguments get no code at all.
    EXPECT_THROW(ask("leader", "unionadm/promote_sub", {kOwn, uid("sub"), "2"}), BadRequest);
    EXPECT_THROW(ask("rich", "unionadm/create", {"1234567890"}), BadRequest);
    EXPECT_TRUE(society().guilds() == before);
    // The refused founding has cost nothing, while the leader has paid 5 of 9 for hers.
    EXPECT_EQ(player("rich").count(Player::kPrism), 9);
    EXPECT_EQ(player("leader").count(Player::kPrism), 4);
}

TEST_F(GuildServer, PassesTheLeadOnAndEndsWithTheLast) {
    foundGuild();
    // The roles and the request have to come back from the files.
    restart();
    // Only who may answer requests is told of them: the sub-leader, not the plain member.
    EXPECT_TRUE(society().hasRequestsFor(uid("sub")));
    EXPECT_FALSE(society().hasRequestsFor(uid("member")));
    // First the sub-leader follows the leader, then the last member follows her, though she has no
    // rank.
    for (auto [goes, follows] : {std::pair("leader", "sub"), {"sub", "member"}}) {
        ASSERT_EQ(ask(goes, "union/leave", {kOwn}), 0);
        EXPECT_EQ(result.at("union").at("our"), json::array());
        EXPECT_EQ(society().guild(kOwn)->seatOf(uid(follows))->role, Guild::Leader);
    }
    // The request outlives two leaders but not the guild itself, as the lines below show.
    EXPECT_EQ(requestOf("applicant"), kOwn);
    ASSERT_EQ(ask("member", "union/leave", {kOwn}), 0);
    EXPECT_EQ(society().guild(kOwn), nullptr);
    EXPECT_EQ(requestOf("applicant"), "");

    // Who has left must wait an hour: at 3599 seconds both joining and founding are refused, at
    // 3600 founding works.
    now += 3599;
    EXPECT_EQ(ask("member", "union/approach", {"3003"}), 30000);
    EXPECT_EQ(ask("member", "unionadm/create", {"ふたたび"}), 30000);
    ++now;
    EXPECT_EQ(ask("member", "unionadm/create", {"ふたたび"}), 0);
    EXPECT_NE(society().guildOf(uid("member"))->id, kOwn) << "its chat would be the old one's";
}

TEST_F(GuildServer, EndsRequestsThatCanNoLongerBeWithdrawn) {
    foundGuild();
    ASSERT_EQ(ask("founder", "union/approach", {kOwn}), 0);
    // Founding a guild of her own ends the request she had elsewhere, so only the applicant's is
    // left.
    ASSERT_EQ(ask("founder", "unionadm/create", {"じぶんで"}), 0);
    EXPECT_THAT(society().guild(kOwn)->requests, ElementsAre(uid("applicant")));
    ASSERT_EQ(ask("leader", "unionadm/set_rule", {kOwn, "0", "1"}), 0);
    EXPECT_EQ(requestOf("applicant"), "");
    // Her game may not know yet that the request has ended, so withdrawing it once more is no
    // refusal.
    EXPECT_EQ(ask("applicant", "union/backdown", {kOwn}), 0);
}

TEST_F(GuildServer, HasFiftyMembersAtMost) {
    // This guild has one place left and takes her at once, without a leader's yes; the next one
    // finds it full.
    EXPECT_EQ(ask("first", "union/approach", {"3005"}), 0);
    EXPECT_EQ(ask("second", "union/approach", {"3005"}), 1006);
    EXPECT_THAT(joined, ElementsAre(uid("first") + " 3005"));
    // Set up by hand, because approach would refuse the request of a full guild. The last of the
    // members is the one who has just joined. It shows that accepting checks the limit as well.
    society().change(player("first"), [&] {
        Guild& guild = society().edit("3005");
        guild.members.back().role = Guild::SubLeader;
        guild.requests.push_back(uid("second"));
    });
    EXPECT_EQ(ask("first", "unionadm/accept", {"3005", uid("second")}), 1006);
}

// Puts a folder where one of the two files should be, so that writing it fails, and does so for
// each of them in turn. A founding that fails halfway must leave neither a guild without its price
// paid nor a price paid without a guild.
TEST_F(GuildServer, ChangesNothingUnlessBothFilesAreWritten) {
    for (std::string file : {std::string("guilds/1"), "players/" + uid("leader")}) {
        std::string path = folder.path() + "/" + file + ".json";
        ask("leader", "union/home");  // both have been read
        // May be empty, as the guilds' file need not exist yet; then nothing is put back below.
        auto content = engine::files::read(path);
        engine::files::remove(path);
        engine::files::makeFolder(path + "/in the way");
        EXPECT_THROW(ask("leader", "unionadm/create", {"あさひ"}), std::runtime_error);
        EXPECT_THROW(ask("leader", "union/approach", {"3003"}), std::runtime_error);
        engine::files::remove(path);
        if (content) engine::files::write(path, *content);
        // Looks twice: first at what is in memory after the failure, then, after a restart, at
        // what is in the files.
        for (int start = 0; start < 2; ++start, restart()) {
            EXPECT_EQ(society().guildOf(uid("leader")), nullptr) << file;
            EXPECT_EQ(player("leader").count(Player::kPrism), 9) << file;
        }
    }
    EXPECT_THAT(joined, testing::IsEmpty());
}

TEST_F(GuildServer, TellsOnlyWhatIsPublicOfWhomSheMayKnow) {
    foundGuild();
    // Of six ids three are answered: the leader, the applicant and u200001. The one that isn't an
    // id of a player, the one from another world and the unknown one are left out without an
    // error.
    ask("member", "city/friendship_info",
        {uid("leader"), "../devices", uid("stranger"), "u9", uid("applicant"), "u200001"});
    const json::array told = result.at("friendship_info").as_array();
    ASSERT_EQ(told.size(), 3);
    EXPECT_EQ(told[0].at("union").at("name"), "あさひ");
    EXPECT_TRUE(told[1].at("union").is_null());
    EXPECT_EQ(told[2].at("pc").at("name"), "みずたまり");
    ask("applicant", "union/detail", {kOwn});
    const json::object& detail = result.at("union").as_object();
    // The applicant isn't a member, so she gets the guild's public side without the part for its
    // own.
    EXPECT_FALSE(detail.contains("our"));
    for (const json::value& pc :
         {told[0].at("pc"), detail.at("leader"), detail.at("members").at(1)})
        EXPECT_FALSE(pc.as_object().contains("coin_s") || pc.as_object().contains("flags"));
}

// Else her request would keep the badge on, over an empty list.
TEST_F(GuildServer, StillListsWhomATakeOverHasLeftBehind) {
    foundGuild();
    // Kept before the take-over, after which the name leads to the member's account and uid()
    // would give another id.
    std::string former = uid("applicant");
    accounts->link("member", "twitter:1");
    ASSERT_TRUE(accounts->takeOver("applicant", "twitter:1"));
    restart();
    ask("leader", "unionadm/requests", {kOwn});
    EXPECT_EQ(result.at("union").at("members").at(0).at("uid"), former.c_str());
}

// Her own data still carries a guild in an older form, with herself as its leader. The first login
// turns this into the leader's seat in the society; the second, after she has left, must not seat
// her again.
TEST_F(GuildServer, SeatsWhoHadACopyOfHerGuildOnce) {
    Player& old = player("old");
    old.change([&] {
        old.own()["guild"] =
            json::parse(R"({"org":{"org_id":"3001","members":{"_":[{"perm":2}]}}})");
    });
    auto logIn = [&] { society().change(old, [&] { adoptOwnGuild(old, society()); }); };
    logIn();
    EXPECT_EQ(society().guild("3001")->leader(), old.uid());
    ASSERT_EQ(ask("old", "union/leave", {"3001"}), 0);
    logIn();
    EXPECT_EQ(society().guildOf(old.uid()), nullptr);
}

// The second try of each must change nothing, yet still answer with the list. Removing comes after
// adding, as it needs the entry made there.
TEST_F(GuildServer, BlocksAndUnblocksTwiceAsOnce) {
    for (auto [method, count] :
         {std::pair("chat/blacklist_add", 1), {"chat/blacklist_remove", 0}}) {
        for (int i = 0; i < 2; ++i) EXPECT_EQ(ask("her", method, {"u200010"}), 0);
        EXPECT_EQ(result.at("chatentrys_modified").at(0).at("blackuids").as_array().size(), count);
    }
}

TEST_F(GuildServer, CountsForMissionsWhoWasAcceptedWhileAway) {
    foundGuild();
    // The leader accepted her without a call of her own, so it is counted when she next comes
    // home. The second visit must not count it again.
    for (int i = 0; i < 2; ++i) ask("member", "home/info");
    EXPECT_EQ(player("member").own().at("missions").at("2032"), 1);
}

// Adds two methods that exist only here, so finding and closing raids goes through ask() with the
// same change and the same answer as the rest.
struct SharedRaids : GuildServer {
    SharedRaids() {
        methods["find"] = [](Call& call) { findRaid(call, 201); };
        methods["close"] = closeRaids;
    }
    std::string find(const std::string& name) {
        EXPECT_EQ(ask(name, "find"), 0);
        return textAt(result.at("marshaling").at("raid").as_object(), "raid_id");
    }
    json::array seenBy(const std::string& name) {
        EXPECT_EQ(ask(name, "raid/info_all"), 0);
        return result.at("info_all").at("info").as_array();
    }
    // Forms a team with one dancer in the middle of five places first, so that she has somebody to
    // fight with.
    void start(const std::string& name, const std::string& raid) {
        player(name).change([&] { formTeam(player(name), 2, {"", "", "a10001", "", ""}); });
        EXPECT_EQ(ask(name, "battle/raid_start", {raid}), 0);
    }
    void dance(const std::string& name, const std::string& raid) {
        start(name, raid);
        EXPECT_EQ(ask(name, "battle/raid_end", {raid}), 0);
    }
};

// A raid whose boss the data no longer knows must vanish for all who could see it, whoever calls
// first. The member is still in battle then, and ending it must not be refused.
TEST_F(SharedRaids, EndForAllWhenTheirBossIsGone) {
    foundGuild();
    const std::string raid = find("leader");
    ASSERT_EQ(ask("leader", "raid/assist", {raid, "1"}), 0);
    start("member", raid);
    society().change(player("leader"), [&] {
        // A copy is changed and handed back by keepRaid(), which puts it in place of the kept one.
        Raid lost = society().raids().at(raid);
        lost.boss = 999;
        society().keepRaid(lost);
    });
    for (const char* name : {"sub", "leader", "member"}) {
        ASSERT_EQ(ask(name, "close"), 0);
        EXPECT_TRUE(seenBy(name).empty());
        EXPECT_TRUE(society().raids().empty());
    }
    EXPECT_EQ(ask("member", "battle/raid_end", {raid}), 0);
}

TEST_F(SharedRaids, AreFoughtTogetherAndRewardWhoHasDanced) {
    foundGuild();
    const std::string raid = find("leader");
    // Until the finder asks for help, the others of her guild don't see it; afterwards they do,
    // but nobody outside.
    EXPECT_TRUE(seenBy("member").empty());
    ASSERT_EQ(ask("leader", "raid/assist", {raid, "1"}), 0);
    EXPECT_TRUE(seenBy("rich").empty());
    EXPECT_EQ(seenBy("sub").size(), 1);
    ASSERT_EQ(seenBy("member").at(0).at("owner_uid"), uid("leader").c_str());

    dance("member", raid);
    // The damage has to be read back from the files.
    restart();
    const auto damage = seenBy("leader").at(0).at("raid").at("damage").to_number<int>();
    EXPECT_GT(damage, 0);

    society().change(player("member"), [&] {
        Raid beaten = society().raids().at(raid);
        // Strikes exactly what is left: with 1000 at most and 300 dealt, the blow is 700. The
        // member thus has all the damage.
        beaten.hit(uid("member"), beaten.most - damage);
        society().keepRaid(beaten);
    });
    EXPECT_TRUE(seenBy("sub").empty());
    // Says which of the three kinds of reward weren't empty. They are read before seenBy(), which
    // empties the result that receipt refers to.
    auto given = [&](const char* name) {
        EXPECT_EQ(ask(name, "raid/reward_receipt", {raid}), 0);
        const json::object& receipt = result.at("reward_receipt").as_object();
        std::vector<bool> kinds;
        for (const char* kind : {"discover_items", "felled_items", "ranking_items"})
            kinds.push_back(!receipt.at(kind).as_array().empty());
        EXPECT_TRUE(seenBy(name).empty());
        return kinds;
    };
    // The leader found it but didn't dance, so she gets the finder's reward alone; the member gets
    // the other two. Once both have been paid, the raid is gone.
    EXPECT_THAT(given("leader"), ElementsAre(true, false, false));
    EXPECT_THAT(given("member"), ElementsAre(false, true, true));
    EXPECT_TRUE(society().raids().empty());
}

TEST_F(SharedRaids, PayOnceAndOutlastTheirFindersTown) {
    ReadyPlayers ready(GameServer::dataFolder() + "/players.json");
    // Gives the player a prepared town in place of her own, within a change of her society, since
    // her raids are touched too.
    auto beginAnew = [&](const std::string& name) {
        ready.order("raids", uid(name));
        society().change(player(name),
                         [&] { ready.deliver(player(name), master(), now, &society()); });
    };
    beginAnew("leader");
    const std::string raid =
        textAt(seenBy("leader").back().at("raid").as_object(), "raid_id");  // her own
    ASSERT_EQ(ask("leader", "raid/assist", {raid, "2"}), 0);
    for (const char* name : {"member", "sub"}) dance(name, raid);
    now += 3 * 3600;
    EXPECT_EQ(ask("member", "raid/reward_receipt", {raid}), 0);
    // Three hours forward and all but one second back leaves the clock one second after the start.
    // The raid would be running again, but who has been paid must not see it.
    now -= 3 * 3600 - 1;
    EXPECT_TRUE(seenBy("member").empty()) << "she would be paid again";

    beginAnew("leader");
    // The new town brings a raid that isn't shared. The old one stays for the sub-leader, who has
    // danced and not yet been paid, and goes when she begins anew as well.
    EXPECT_EQ(seenBy("leader").back().at("share_with"), 0) << "another one";
    EXPECT_EQ(seenBy("sub").size(), 1);
    beginAnew("sub");
    EXPECT_TRUE(society().raids().empty());
}

// Rebuilds a folder in its older form, with the devices in a file of their own and ids without
// their letter, and checks that a restart reads it as the same player.
TEST_F(GuildServer, LoadsAFolderWithBareNumbers) {
    ASSERT_EQ(uid("old"), "u100001");
    std::string accountsFile = folder.path() + "/accounts.json";  // its parts had a file each
    auto whole = json::parse(*engine::files::read(accountsFile));
    engine::files::write(folder.path() + "/devices.json", json::serialize(whole.at("devices")));
    engine::files::remove(accountsFile);
    for (std::string file : {"/devices.json", "/players/u100001.json"}) {
        std::string text = *engine::files::read(folder.path() + file);
        engine::files::remove(folder.path() + file);
        for (std::string* with : {&text, &file}) {
            // Takes the u from each u100001, both in the text and in the file's name, so
            // players/u100001.json becomes players/100001.json. It ends because each round leaves
            // one match less.
            for (size_t at; (at = with->find("u100001")) != with->npos;) with->erase(at, 1);
        }
        engine::files::write(folder.path() + file, text);
    }
    restart();
    EXPECT_EQ(player("old").pc().at("uid"), "u100001");
    EXPECT_EQ(player("old").all("shopstates").at(0).at("uid"), "u100001");
    EXPECT_EQ(player("old").count(Player::kPrism), 9);
    // The count of ids goes on behind the converted one instead of giving it out again.
    EXPECT_EQ(uid("new"), "u100002");
}

}  // namespace
