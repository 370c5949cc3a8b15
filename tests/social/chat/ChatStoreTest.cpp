/*
 * Hands lines straight to the chat's store and checks what its three channels then show. The
 * fixture's replies set who the player is, whom she blocks and which guild she is in, and the
 * store has to follow each of these. A line isn't in the view as soon as it is inserted, so the
 * tests read a channel through shown(), which lets frames pass first.
 */
#include "engine/core/Log.h"
#include "pool/core/PoolEvents.h"
#include "pool/PoolFixture.h"
#include "records/replies/GuildRecords.h"

namespace {

using namespace game;
using testing::ElementsAre;

// The chat without a connection, given its lines by hand.
struct ChatStore : PoolFixture {
    // She is u1, so a line from hear()'s default sender u2 is another's, and one given "u1" is her
    // own.
    ChatStore() { reply(R"({"pc": {"uid": "u1"}})"); }
    void hear(const std::string& room, int64_t time, const std::string& words,
              const std::string& uid = "u2") {
        // The room's name picks the channel: "world" goes to 0, "*u2" to 2 and a guild's "7" to 1.
        chat.InsertMessage({room, uid, "Ann", time, 0, words}, room == "world"  ? 0
                                                               : room[0] == '*' ? 2
                                                                                : 1);
    }
    std::vector<std::string> shown(int channel) {
        // Eleven frames of 0.1 make 1.1 s, time enough for the view to take up what was inserted.
        for (int i = 0; i < 11; ++i) engine.frame(0.1);
        std::vector<std::string> words;
        for (const auto& line : chat.currentMessageAllView()[channel])
            words.push_back(line->message);
        return words;
    }
    void joinGuild(const std::string& id) {
        reply(R"({"union": {"our": [{"org_id": ")" + id + R"("}]}})");
    }
};

TEST_F(ChatStore, KeepsLinesInTheOrderOfTheirTimesAndShowsTheNewest) {
    reply(R"({"chatentrys": [{"chatentry_id": 1, "blackuids": ["u9"]}]})");
    std::vector<std::string> log;
    // The check below wants exactly one log line from all five insertions, and that one must not
    // quote the words with the flower.
    engine::LogListener listener([&](auto, const std::string& line) { log.push_back(line); });
    hear("world", 20, "second");
    hear("world", 10, "first");
    hear("world", 20, "at the same time");
    hear("world", 30, "blocked", "u9");
    hear("world", 40, "secret🌸");
    EXPECT_THAT(chat.currentMessageAllView()[0], ElementsAre());
    EXPECT_THAT(shown(0), ElementsAre("first", "second"));
    EXPECT_EQ(chat.GetLatestMessageAtRoomByWSLOG("world"), "second");
    EXPECT_THAT(log, ElementsAre(testing::Not(testing::HasSubstr("secret"))));

    // 250 lines come in and 200 stay, so the oldest one shown is 350 - 200 + 1 = 151. The reset
    // then empties the view but keeps 350 as the room's latest time.
    for (int time = 101; time <= 350; ++time) hear("world", time, std::to_string(time));
    EXPECT_EQ(shown(0).size(), 200u);
    EXPECT_EQ(shown(0).front(), "151");
    chat.ResetMessageAll();
    EXPECT_THAT(shown(0), ElementsAre());
    EXPECT_EQ(chat.GetLatestTimeByRoomName("world"), 350);
}

TEST_F(ChatStore, ANumberIsAllDigitsAndFits) {
    // Empty text counts as 0, while text that isn't a number gives no value at all. The first
    // refused one is INT64_MAX + 1.
    EXPECT_EQ(ChatManager::ParseStringNumLong(""), 0);
    EXPECT_EQ(ChatManager::ParseStringNumLong("9223372036854775807"), INT64_MAX);
    for (const char* none : {"9223372036854775808", "-1", "+1", "1 ", "1e3"})
        EXPECT_EQ(ChatManager::ParseStringNumLong(none), std::nullopt) << none;
}

TEST_F(ChatStore, AnotherPartnersLineRaisesTheFlagAndLeavesTheOpenChat) {
    // A reference to the growing list of events: back() is the newest one, and size() tells
    // whether more have come.
    auto& badges = heard<FooterEvent>();
    chat.ChangeRoom(2, "*u2");
    chat.SetViewingChannel(true, 2);
    hear("*u2", 10, "mine");
    EXPECT_THAT(shown(2), ElementsAre("mine"));
    EXPECT_FALSE(chat.newMessage[2]);
    EXPECT_EQ(chat.LoadLatestTimeAtRoom("*u2"), 10);
    EXPECT_EQ(chat.LoadLatestMessageAtRoomByPPSave("*u2"), "mine");

    hear("*u3", 20, "other", "u3");
    EXPECT_THAT(shown(2), ElementsAre("mine"));
    EXPECT_TRUE(chat.newMessage[2]);
    EXPECT_EQ(badges.back().mode, FooterEvent::ON);

    // What a player's card does when it has blocked her.
    chat.SetViewingChannel(false, 2);
    reply(R"({"chatentrys": [{"chatentry_id": 1, "blackuids": ["u3"]}]})");
    chat.TestEnsureRoomAll();
    shown(2);
    EXPECT_FALSE(chat.newMessage[2]);
    EXPECT_EQ(badges.back().mode, FooterEvent::OFF);

    // Her own line is no news, but the list of partners shows it.
    size_t before = badges.size();
    hear("*u2", 40, "bye", "u1");
    shown(2);
    EXPECT_FALSE(chat.newMessage[2]);
    EXPECT_GT(badges.size(), before);
}

TEST_F(ChatStore, AGuildsLinesGoWithTheGuild) {
    joinGuild("7");
    hear("7", 10, "old");
    // A reply without "our" says nothing about her guild, so its lines stay; only the empty list
    // in the loop below clears them.
    pool.getPoolResult().union_->our.emplace();  // as before a search
    reply(R"({"union": {"found": []}})");
    EXPECT_THAT(shown(1), ElementsAre("old"));

    // The first round rejoins the same guild. Its new line has the time of "old", 10, and would be
    // dropped as a repeat if that time were still remembered.
    for (const char* next : {"7", "8"}) {
        chat.newMessage[1] = true;
        reply(R"({"union": {"our": []}})");
        EXPECT_FALSE(chat.newMessage[1]);
        EXPECT_THAT(shown(1), ElementsAre());
        joinGuild(next);
        hear(next, 10, next);
        EXPECT_THAT(shown(1), ElementsAre(next));
    }
    joinGuild("9");
    EXPECT_THAT(shown(1), ElementsAre());
}

TEST_F(ChatStore, AnotherPlayerFindsNothingOfTheOneBefore) {
    joinGuild("7");
    hear("7", 10, "guild");
    hear("*u2", 10, "personal");
    shown(2);
    // Without something unread here, the check for nothing new at the end would prove nothing.
    ASSERT_TRUE(chat.hasNewMessage());
    reply(R"({"pc": {"uid": "u5"}})");
    chat.ChangeRoom(2, "*u2");
    chat.SetViewingChannel(true, 2);
    EXPECT_THAT(shown(1), ElementsAre());
    EXPECT_THAT(shown(2), ElementsAre());
    EXPECT_FALSE(chat.hasNewMessage());
    EXPECT_EQ(chat.GetLatestMessageAtRoomByWSLOG("*u2"), "");
}

}  // namespace
