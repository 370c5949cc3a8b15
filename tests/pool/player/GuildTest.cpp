/*
 * Checks what the pool derives from the guild and chat parts of a reply: the player's role, the
 * order of recommended guilds, and which chat rooms are listed with which line, time and picture.
 * The guild tests need only replies and a few pool fields. The chat tests also connect a small
 * chat object that supplies the latest line and its time, while the time of last reading comes
 * from the local preferences.
 */
#include "base/settings/LocalPreferences.h"
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterData.h"
#include "records/replies/GuildRecords.h"

using namespace game;
using testing::ElementsAre;

namespace {

using Role = GuildQueries::GuildRole;

struct Guilds : PoolFixture {
    // The ids of those that are recommended; a star marks the one that the player wants to join.
    std::vector<std::string> recommended() {
        std::vector<std::string> ids;
        for (const auto& guild : pool.getRecommendedGuildList()) {
            ids.push_back(guild.GuildId + (guild.isRequested ? "*" : ""));
        }
        return ids;
    }
};

TEST_F(Guilds, GiveTheirMembersRoles) {
    EXPECT_EQ(pool.getMyGuildData_MyPosition(), Role::Member);
    EXPECT_FALSE(pool.getGuildJoined());
    struct {
        // The player's own entry among the members goes before the leader field: u1 is named as
        // leader, yet perm 1 makes a SubLeader. Without such an entry the leader field decides.
        // Without an org_id there is no guild, so even a matching leader stays a Member.
        const char* guild;
        Role role;
    } cases[] = {
        {R"("org_id": "7", "leader": "u1", "members": {"_": [{"uid": "u2", "perm": 2}, {"uid": "u1", "perm": 1}]})",
         Role::SubLeader},
        {R"("org_id": "7", "leader": "u1", "members": {"_": [{"uid": "u2", "perm": 2}]})",
         Role::Leader},
        {R"("org_id": "7", "leader": "u2")", Role::Member},
        {R"("leader": "u1")", Role::Member},
    };
    for (const auto& c : cases) {
        reply(R"({"pc": {"uid": "u1"}, "union": {"our": [{)" + std::string(c.guild) + "}]}}");
        EXPECT_EQ(pool.getMyGuildData_MyPosition(), c.role) << c.guild;
    }
    EXPECT_THAT(pool.getMemberShipIconTextureNameByID(Role::Leader),
                testing::EndsWith("Images/Union/role_2.png"));
    // The count is taken from the size of this list, so filling it with empty members is enough.
    pool.MyGuildMember.resize(3);
    EXPECT_EQ(pool.getMyGuildData_MenberCount_string(), "3/50");
    reply(R"({"pc": {"uid": "u2"}})");  // who has just logged in here
    // A reply with another uid drops the member list of the player before.
    EXPECT_EQ(pool.getMyGuildData_MenberCount_string(), "0/50");
}

TEST_F(Guilds, AreRecommendedByTheirActivity) {
    EXPECT_TRUE(recommended().empty());
    std::string suggested;
    // Activity is i / 2, so neighbours tie: 10 and 11 both have 5, 8 and 9 both have 4. Between
    // equals the higher id comes first.
    for (int i = 1; i <= 12; ++i) {
        suggested +=
            engine::text(i > 1 ? "," : "", R"({"org_id": ")", i, R"(", "acttime": )", i / 2, "}");
    }
    reply(
        R"({"union": {"suggest": [)" + suggested +
        R"(], "found": [{"org_id": "X", "name": "花", "rule": {"mode": 1}, "members": {"_": [{}, {}]}}]}})");
    // Only nine are shown, which leaves out 3, 2 and 1. X was found by a search and isn't
    // suggested, so it stays out as well.
    EXPECT_THAT(recommended(), ElementsAre("12", "11", "10", "9", "8", "7", "6", "5", "4"));
    pool.MyUnionEntryUnionId = "X";
    EXPECT_FALSE(pool.ExistApproachIdInSuggest());
    // A requested guild goes to the front even if it was merely found. The limit of nine still
    // holds, so 4 drops out.
    EXPECT_THAT(recommended(), ElementsAre("X*", "12", "11", "10", "9", "8", "7", "6", "5"));
    auto guild = pool.getRecommendedGuildList()[0];
    // The shown name carries the id in brackets, and the two empty member entries are enough for a
    // count of 2.
    EXPECT_EQ(guild.GuildName, "花 (X)");
    EXPECT_EQ(guild.MemberCountNow, 2);
    EXPECT_TRUE(guild.isAutoApproval);
    pool.MyUnionEntryUnionId = "2";
    EXPECT_TRUE(pool.ExistApproachIdInSuggest());
    // Guild 2 was too inactive for the nine, but being requested brings it to the front, again at
    // the cost of 4.
    EXPECT_THAT(recommended(), ElementsAre("2", "12", "11", "10", "9", "8", "7", "6", "5"));
    pool.MyUnionEntryUnionId = "Y";  // nothing is known of it
    EXPECT_THAT(recommended(), ElementsAre("12", "11", "10", "9", "8", "7", "6", "5", "4"));
}

// The three uids begin with one another, so comparing only a part of a uid would mix up u1, u12
// and u123. The text set here is the mark that ends a shortened line.
struct Chats : PoolFixture {
    Chats() {
        master(R"({"agent": [{"ID": 10002, "icon_asset_id": "I2"}]})");
        reply(R"({"friendship_info": [{"pc": {"uid": "u1", "name": "葵", "like_musume": "a10002"}},
                                      {"pc": {"uid": "u12", "name": "桜"}}, {"pc": {"uid": "u123"}}]})");
        TextManager::instance().SetTable("CHAT_PERSONAL_LIST_OMISSION_STR,…\n");
    }
    // A chat that knows one line. The real one would refuse a flower.
    struct OneLine : ChatManager {
        std::string GetLatestMessageAtRoomByWSLOG(const std::string&) const override {
            return line;
        }
        int64_t GetLatestTimeByRoomName(const std::string&) const override { return time; }
        std::string line;
        int64_t time = 0;
    } heardLast;
    // Sets what the chat answers for whichever room is asked about, and connects it. Call this
    // before asking the pool for its list.
    void hear(const std::string& line, int64_t time) {
        heardLast.line = line;
        heardLast.time = time;
        Connected<ChatClient>::connect(bag, heardLast);
    }
    std::vector<std::string> listed() {
        std::vector<std::string> rooms;
        // A room id is a star and the uid. u9 is in no friendship_info, so its room is expected in
        // none of the cases; the others keep the order asked for.
        for (const auto& chat : pool.getChatPersonalList({"*u123", "*u9", "*u1", "*u12"})) {
            rooms.push_back(chat.chatId);
        }
        return rooms;
    }
};

TEST_F(Chats, LeaveOutBlockedPlayersOnly) {
    EXPECT_FALSE(pool.getChatBlackListUser("u1"));
    EXPECT_TRUE(pool.getChatBlockList().empty());
    // Only the list of chatentry_id 1 counts: entry 2 blocks all three friends, and still their
    // rooms are shown. An empty uid or a lone star blocks nobody. A profile is given only for a
    // known friend, so u8, u1 and u123 yield 2.
    struct {
        const char* blocked;
        std::vector<std::string> rooms;
        size_t profiles;
    } cases[] = {
        {R"("u12")", {"*u123", "*u1"}, 1},
        {R"("", "*")", {"*u123", "*u1", "*u12"}, 0},
        {R"("u8", "u1", "u123")", {"*u12"}, 2},
    };
    for (const auto& c : cases) {
        reply(R"({"chatentrys": [{"chatentry_id": 1, "blackuids": [)" + std::string(c.blocked) +
              R"(]}, {"chatentry_id": 2, "blackuids": ["u1", "u12", "u123"]}]})");
        EXPECT_EQ(listed(), c.rooms) << c.blocked;
        EXPECT_EQ(pool.getChatBlockList().size(), c.profiles) << c.blocked;
        EXPECT_FALSE(pool.getChatBlackListUser("")) << c.blocked;
    }
    // The uid is also recognised with the star of its room id.
    EXPECT_TRUE(pool.getChatBlackListUser("*u1"));
}

TEST_F(Chats, ShowTheirLatestLine) {
    // Sixteen UTF-16 units fit. Anything longer keeps fifteen and gets the mark. The flower takes
    // two units, so the last line has 14 + 2 + 1 = 17; a cut after fifteen would split the flower,
    // and therefore only fourteen remain.
    struct {
        const char *line, *shown;
    } cases[] = {{"1234567890123456", "1234567890123456"},
                 {"12345678901234567", "123456789012345…"},
                 {"きょうもライブ、たのしかったですね！", "きょうもライブ、たのしかったで…"},
                 {"12345678901234🌸7", "12345678901234…"}};  // never half a flower
    for (const auto& c : cases) {
        hear(c.line, 2000);
        EXPECT_EQ(pool.getChatPersonalList({"*u1"})[0].LatestMessage, c.shown);
    }
}

TEST_F(Chats, AreNewUntilTheyAreRead) {
    // A room is new if its latest time is beyond the one last seen; equal times count as read.
    // With a latest time of 0 the seen time is shown instead. With no seen time anything heard is
    // new.
    struct {
        int64_t latest;
        const char* seen;
        bool isNew;
        int64_t shown;
    } cases[] = {{1714532400001, "1714532400000", true, 1714532400001},
                 {1714532400000, "1714532400000", false, 1714532400000},
                 {0, "1714532400000", false, 1714532400000},
                 {5, "", true, 5}};
    for (const auto& c : cases) {
        localPreferences().setText("CHAT_TIME_*u1", c.seen);
        hear("", c.latest);
        auto room = pool.getChatPersonalList({"*u1"}).at(0);
        EXPECT_EQ(room.isNew, c.isNew) << c.seen;
        EXPECT_EQ(room.timestamp, c.shown) << c.seen;
    }
}

TEST_F(Chats, ShowTheFavouriteOfThePlayer) {
    // The agent's id follows a leading letter. Whatever leads to no agent row gets the same
    // default picture: an empty text, 0, the unknown 10009, letters without a number, or no
    // profile.
    std::pair<const char*, const char*> cases[] = {{"a10002", "I2"},
                                                   {"", "10_0001_0401"},
                                                   {"x0", "10_0001_0401"},
                                                   {"x10009", "10_0001_0401"},
                                                   {"xy", "10_0001_0401"}};
    for (auto [favourite, icon] : cases) {
        data::friendship_info_t profile;
        profile.pc.like_musume = favourite;
        EXPECT_EQ(pool.getInteractUserFavoriteVessamorIconAssetID(&profile), icon) << favourite;
    }
    EXPECT_EQ(pool.getInteractUserFavoriteVessamorIconAssetID(nullptr), "10_0001_0401");
}

}  // namespace
