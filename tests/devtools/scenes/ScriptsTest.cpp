/*
 * Plays the chat, echo, call and page scenes against the test server and reads the results from
 * their labels. A test enters a scene, taps a button or arranges a trouble on the server, and then
 * waits for words in the log, since answers arrive some frames later. A trouble has to be arranged
 * before the step that is to meet it. The last test turns to the players' server, which must
 * refuse what these scenes ask for.
 */
#include "devtools/earlier/DATAPOOL.h"
#include "devtools/earlier/jsonrpc_client.h"
#include "devtools/scenes/ScenesWorld.h"
#include "devtools/scripts/WebSocketClient.h"

using namespace game;
using namespace std::string_literals;
using testing::HasSubstr, testing::Not, testing::StartsWith;

namespace {

struct Scripts : ScenesWorld {
    std::string log() const { return textOf("TxtLog"); }
    void waitForLog(const std::string& words) {
        waitFor(words, [&] { return log().find(words) != std::string::npos; }, 40);
    }
};

}  // namespace

TEST_F(Scripts, TheOlderChatShowsTheLastLinesOfOneRoom) {
    enter("WebSocketScene");
    waitForLog("guest1さんがroom35に入りました");
    EXPECT_THAT(log(), StartsWith("system ")) << "the room's first line empties it";

    WebSocket neighbour(AppDefine::CHAT_WEBSOCKET_URL()), stranger(AppDefine::CHAT_WEBSOCKET_URL());
    // The s suffix keeps the text whole: it begins with a zero byte, which would otherwise end it
    // at once.
    neighbour.send("\0room\0room35"s);
    pilot.play(0.3);
    stranger.send("\0room\0other"s);
    stranger.send("elsewhere");
    // Neither an empty message nor this one with a leading zero byte adds a line, as the count of
    // three below confirms.
    for (const std::string& unseen : {""s, "\0hidden"s}) neighbour.send(unseen);
    // The tag comes back as plain text and the space as a wide one.
    neighbour.send("<b>a b");
    waitForLog("<b>a　b\n");
    EXPECT_EQ(std::ranges::count(log(), '\n'), 3) << log();

    auto& client = the<WebSocketClient>();
    // Fifty lines are kept, so the 51st pushes out the first. The full stop tells "line1." from
    // "line10.".
    for (int i = 1; i <= 51; ++i) client.Send(text("line", i, "."));
    waitForLog("line51.");
    EXPECT_EQ(std::ranges::count(log(), '\n'), 50);
    EXPECT_THAT(log(), Not(HasSubstr("line1.")));
    EXPECT_NEAR(the<ScrollView>().position().y, 0, 0.001);

    client.useRoomName = "other";
    pilot.tap("ButtonOpen");
    waitForLog("guest1さんがotherに");
    EXPECT_EQ(std::ranges::count(log(), '\n'), 1);

    server->next("chat_dropped");
    waitForLog("Error:");
    EXPECT_FALSE(the<Button>("ButtonSend").isInteractable());
    // The disabled button can't be tapped, so its method is called directly: after the socket's
    // failure it must still return quietly.
    client.SendButton();

    server->next("chat_refused");
    enter("WebSocketScene");
    waitForLog("Error:");
    EXPECT_THAT(log(), Not(HasSubstr("Connect!")));

    AppDefine::CHAT_WEBSOCKET_URL() = "";
    enter("WebSocketScene");
    EXPECT_THAT(log(), StartsWith("WebSocket Init Start\nWebSocket Init Error:"));
}

TEST_F(Scripts, TheEchoCountsOnUntilItsSocketFails) {
    enter("EchoTestScene");
    waitForLog("Hi there1\n");
    EXPECT_THAT(log(), HasSubstr("Received: Hi there\nReceived: Hi there0\nReceived: Hi there1\n"));
    server->next("chat_dropped");
    waitForLog("Error: ");
    pilot.play(1);
    // The extra second would bring out a repeated error, but there is exactly one complaint.
    EXPECT_THAT(complaints, testing::ElementsAre(StartsWith("Error: ")));
}

TEST_F(Scripts, TheCallShowsHerIdOrLeavesTheTextAlone) {
    enter("RpcTestScene");
    server->next("garbage", "sample/create", 3);
    pilot.tap("ButtonStartRPC");
    waitForLog("sample/create");
    // Clears whatever is left of the three garbage answers, so that the next call meets silence
    // instead.
    server->callOffTroubles();
    server->next("never", "sample/create");
    pilot.tap("ButtonStartRPC");
    waitForLog("no answer in time");
    EXPECT_EQ(textOf("TextAnimate"), "—");

    server->callOffTroubles();
    const std::string uid = pool.getPlayerID(), name = pool.getPlayerName();
    pilot.tap("ButtonStartRPC");
    waitFor("her id", [&] { return textOf("TextAnimate") == uid; });
    EXPECT_EQ(pool.getPlayerName(), name);
}

TEST_F(Scripts, FramesGoOnWhileThePageIsNotAnswered) {
    server->next("never", "/test/source.htm");
    enter("LoadAndTextScene");
    pilot.tapAt({900, 500});
    EXPECT_EQ(earlier::jsonrpc_client::jsonrpc_url, server->address() + "/rpcjson.php");
    EXPECT_EQ(earlier::DATAPOOL::root.dataver, "1");
    EXPECT_EQ(textOf("textAppver"), "1");
    waitFor("it to give up", [&] { return !complaints.empty(); }, 40);
    // The root is static and would carry this test's values into later ones.
    earlier::DATAPOOL::root = {};
}

using PlayersServer = HomeWorld;

TEST_F(PlayersServer, HasNothingForTheTestScenes) {
    WebSocket echo(AppDefine::CHAT_WEBSOCKET_URL() + "echo"),
        older(AppDefine::CHAT_WEBSOCKET_URL());
    older.send("\0room\0room35"s);
    auto banner = App::get().http.send({.url = server->address() + "/test/dummybanner01.png"});
    waitFor("three refusals", [&] {
        return echo.state() == WebSocket::State::Closed &&
               older.state() == WebSocket::State::Closed && banner->isDone();
    });
    // Nothing was received before the close, so the request for a room went unanswered.
    EXPECT_FALSE(older.take());
    EXPECT_EQ(banner->status(), 404);
}
