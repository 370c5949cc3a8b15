/*
 * Talks to the chat server in raw frames, through visitors who each have an account and a
 * connection, and checks who hears what. say() gives what the speaker hears back, hear() what has
 * reached a listener. Calls to the game's other server methods change guilds and sessions in
 * between, since the chat has to follow those at once. The later tests restart the server to see
 * what it keeps.
 */
#include "engine/io/Blocked.h"
#include "engine/io/Files.h"
#include "social/chat/Visitor.h"

namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

struct ChatServer : SampleWorld {
    ChatServer() : SampleWorld(320, 180) {
        for (Visitor* one : {&ann, &bea, &far}) one->connect();
    }
    // Whatever name was sent, the account's comes with it.
    static auto line(const std::string& room, const std::string& author, const std::string& rest) {
        // The time in the middle of the frame is left unchecked. For "A,1,all" from ann, the frame
        // starts with "world|" and ends with her uid and "|市長,1,all", so the "A" she sent is gone.
        return AllOf(StartsWith(room + "|"), EndsWith("|" + author + "|市長" + rest));
    }
    Visitor ann{*this, "ann"}, bea{*this, "bea"}, far{*this, "far", 1};
};

TEST_F(ChatServer, ALineReachesOnlyItsRoom) {
    EXPECT_THAT(ann.say("send|world|A,1,all"), ElementsAre(line("world", ann.uid, ",1,all")));
    EXPECT_THAT(bea.hear(), ElementsAre(line("world", ann.uid, ",1,all")));
    EXPECT_THAT(ann.say("send|*" + bea.uid + "|A,1,you"),
                ElementsAre(line("*" + bea.uid, ann.uid, ",1,you")));
    // A personal room is named after the other one: ann hears her line in bea's room, bea hears it
    // in ann's.
    EXPECT_THAT(bea.hear(), ElementsAre(line("*" + ann.uid, ann.uid, ",1,you")));

    for (std::string broken :
         Visitor::Frames{"", "|", "send", "send|world", "send|world|A,1", "shout|world|A,1,x",
                         "send|world|A,1,x|y", "send|*u7|A,1,x", "send|3001|A,1,x", "enter|3001|",
                         "send|*" + far.uid + "|A,1,x"})
        EXPECT_THAT(ann.say(broken), IsEmpty()) << broken;
    // A uid put in front by the sender herself must not pass as the author. Like the broken frames
    // above, this gets no answer and leaves the connection open.
    EXPECT_THAT(ann.sayRaw("|" + bea.uid + "|send|world|B,1,forged"), IsEmpty());
    EXPECT_THAT(far.hear(), IsEmpty());
    EXPECT_FALSE(ann.isClosed());
}

TEST_F(ChatServer, AGuildsRoomIsForWhoIsAMemberNow) {
    ASSERT_TRUE(ann.call("union/approach", "3003"));
    EXPECT_THAT(ann.say("enter|3003|"), Contains(HasSubstr("|u200009|")));
    ASSERT_TRUE(bea.call("union/approach", "3003"));
    EXPECT_THAT(ann.hear(), ElementsAre(HasSubstr("|s|-,0,")));
    bea.say("enter|3003|");
    bea.say("send|3003|B,1,hello");
    EXPECT_THAT(ann.hear(), ElementsAre(line("3003", bea.uid, ",1,hello")));
    ASSERT_TRUE(ann.call("union/leave", "3003"));
    // ann has left the guild without a word to the chat, and her connection is still open. So
    // membership has to count when a line is passed on, not just on entering.
    bea.say("send|3003|B,1,secret");
    EXPECT_THAT(ann.hear(), IsEmpty());
    EXPECT_THAT(ann.say("enter|3003|"), IsEmpty());
}

TEST_F(ChatServer, OnlyHerOwnSessionOpensAPlayersLines) {
    // No session, an invented one and somebody else's. Lines before the hello go unanswered, and
    // the hello itself ends the connection.
    for (const std::string& session : {std::string(), std::string("made up"), bea.session}) {
        ann.open(session);
        EXPECT_THAT(ann.say("send|world|A,1,before the hello"), IsEmpty());
        EXPECT_THAT(ann.say("helo|2"), IsEmpty());
        EXPECT_TRUE(ann.isClosed());
    }
    ann.connect();
    // A new login replaces her session, so the connection opened with the old one gets no more
    // lines and is closed.
    ann.logIn();  // elsewhere
    bea.say("send|*" + ann.uid + "|B,1,secret");
    EXPECT_THAT(ann.hear(), IsEmpty());
    EXPECT_TRUE(ann.isClosed());
}

TEST_F(ChatServer, RecountsTheNewestFiftyWithTheirOwnTimesAlsoAfterARestart) {
    for (int i = 0; i < 51; ++i) ann.say("send|world|A,1," + std::to_string(i));
    Visitor::Frames talk = ann.say("send|*u200001|A,1,hello");
    EXPECT_THAT(talk, ElementsAre(HasSubstr(ann.uid), HasSubstr("|u200001|みずたまり,10005,")));
    auto lines = [](Visitor::Frames frames) {
        // Two frames of the recount aren't lines and are taken out, which leaves what can be
        // compared before and after the restart.
        EXPECT_EQ(std::erase_if(frames, [](auto& frame) { return frame.ends_with("|+|"); }), 2u);
        return frames;
    };
    Visitor::Frames before = lines(ann.say("helo|2"));
    // Of the 51 lines from 0 to 50, the newest 50 remain, so the first is "1". The two of the
    // personal talk make it 52.
    ASSERT_EQ(before.size(), 52u);
    EXPECT_THAT(before[0], EndsWith("市長,1,1"));
    std::set<std::string> times;
    // Cuts before the uid, leaving room and time. As many different values as lines means that no
    // two lines in a room share a time.
    for (const std::string& frame : before) times.insert(frame.substr(0, frame.find("|u")));
    EXPECT_EQ(times.size(), before.size());

    startServer();
    ann.logIn();
    EXPECT_EQ(lines(ann.connect()), before);
}

TEST_F(ChatServer, TalksOnWithoutAFileThatCannotBeUsed) {
    std::string file = players / "chat/2.json";
    for (bool isReadable : {true, false}) {
        stopServer();
        // The first round leaves JSON that breaks off, the second a file that can't be read at
        // all. Both times the server must start and pass on lines.
        isReadable ? void(engine::files::write(file, "{\"rooms\":")) : makeUnreadable(file);
        startServer();
        ann.logIn();
        EXPECT_THAT(ann.connect(), Contains(HasSubstr("|u200001|")));
        EXPECT_THAT(ann.say("send|world|A,1,new"), ElementsAre(line("world", ann.uid, ",1,new")));
    }
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    // The broken content was put aside under another name, and the second round hasn't replaced
    // it.
    EXPECT_EQ(engine::files::read(file + ".damaged"), "{\"rooms\":");
}

TEST_F(ChatServer, AReadyMadePlayerCanBeAimedAtOne) {
    server->play("member", bea.uid);
    // Aiming at bea ends her session and leaves ann's valid, so just one of the two calls succeeds
    // until both log in again.
    EXPECT_TRUE(ann.call("misc/chat_now", "0"));
    EXPECT_FALSE(bea.call("misc/chat_now", "0"));
    for (Visitor* one : {&ann, &bea}) one->logIn(), one->connect();
    EXPECT_THAT(ann.say("enter|3001|"), IsEmpty());
    EXPECT_THAT(bea.say("enter|3001|"), Not(IsEmpty()));
}

}  // namespace
