/*
 * Runs the earlier client over real HTTP. A protocol call returns before its answer, which arrives
 * while outcome() plays frames and is mapped into the static root; the synchronous request maps
 * before it returns. EarlierClient talks to a peer with scripted answers and inspects what was
 * sent, while EarlierServer turns the same client to a GameServer that keeps players and sessions
 * between calls.
 */
#include "devtools/earlier/CONSTPARAM.h"
#include "devtools/earlier/EarlierWorld.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/net/BlockingExchange.h"
#include "server/GameServer.h"

namespace game::earlier {
namespace {

using CONSTPARAM::DEF_RESULT_CODE;
using testing::ElementsAre;
using testing::EndsWith;
using EarlierClient = EarlierWorld;

TEST_F(EarlierClient, ARetryRepeatsTheRequestWithItsStep) {
    root.uid = "7";
    root.dataver = "3";
    jsonrpc_client::tutorialstep(3);
    // Read before the call, because the next request is expected to carry the number that follows
    // each of these.
    std::int32_t id = jsonrpc_client::nextnumber() + 1;
    std::int32_t sequence = protocol::request_0::nextnumber() + 1;
    protocol::arena::getInfo(caller);
    EXPECT_EQ(outcome(), kReply);
    EXPECT_EQ(root.message, "hello");
    for (int i = 0; i < 2; ++i) {
        protocol::request_0::retryInvoke();
        outcome();
    }
    protocol::arena::ranking(caller);
    outcome();

    auto all = sent();
    ASSERT_EQ(all.size(), 4u);
    EXPECT_EQ(all[0].contentType, "application/x-json");
    EXPECT_EQ(all[0].body, engine::text(R"({"id":)", id, R"(,"method":"Arena/getInfo","step":3,)",
                                        R"("params":["7",null,null,"A3",)", sequence, "]}"));
    // A retry sends the very same body and uses up no number, so the ranking call after two
    // retries is only one further on. It also lacks the step, which went out with the first call.
    EXPECT_EQ(all[2].body, all[0].body);
    EXPECT_EQ(all[3].body, engine::text(R"({"id":)", id + 1, R"(,"method":"Arena/ranking",)",
                                        R"("params":["7",null,null,"A3",)", sequence + 1, "]}"));
    // The counter rises with each retry and starts again with a new call: 0, 1, 2, 0.
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(all[i].target, engine::text("/jsonrpc_gz.php?retry=", i % 3));
}

TEST_F(EarlierClient, TheSynchronousFormMapsAtOnceAndLeavesTheStep) {
    jsonrpc_client::jsonrpc_url = peer.address() + "/other.php?a=1";
    jsonrpc_client::tutorialstep(3);
    // Without a method nothing is sent, which is why only one request is counted below.
    jsonrpc_client::request("", JsonList());
    jsonrpc_client::request("Top/index", JsonList());
    EXPECT_EQ(root.message, "hello");
    ASSERT_EQ(sent().size(), 1u);
    EXPECT_THAT(sent()[0].target, testing::StartsWith("/other.php?a=1?retry="));
    // This form sends -1 in place of the waiting step, and the 3 is still there for a later call.
    EXPECT_THAT(sent()[0].body, EndsWith(R"("method":"Top/index","step":-1,"params":[]})"));
    EXPECT_EQ(jsonrpc_client::tutorialstep(), 3);

    for (const std::string& body : {engine::gzip(kReply), engine::gzip(engine::gzip(kReply))}) {
        // Cleared so that the "hello" of the round before cannot pass for this one. The body may
        // be packed once or twice under the same header.
        root.message.reset();
        answerWith({.body = body, .headers = {{"Content-Encoding", "gzip"}}});
        jsonrpc_client::request("Top/index", JsonList());
        EXPECT_EQ(root.message, "hello");
    }
    answerWith({.body = engine::gzip("<html>")});
    EXPECT_THROW(jsonrpc_client::request("Top/index", JsonList()), std::runtime_error);
}

TEST_F(EarlierClient, EveryFailureIsTold) {
    std::string whole = engine::gzip(kReply);
    struct Case {
        world::HttpAnswer answer;
        size_t lines;
    };
    // Only answers that unpack to some text but cannot be used add a line to the log: the page
    // that is no JSON and the result that is a list. A bad status, a plain body, a gzip without
    // its last 4 bytes and an empty text end in the error alone.
    for (const auto& [answer, lines] :
         std::vector<Case>{{{.status = 500, .body = whole}, 0},
                           {{.body = kReply}, 0},
                           {{.body = whole.substr(0, whole.size() - 4)}, 0},
                           {{.body = engine::gzip("")}, 0},
                           {{.body = engine::gzip("<html>")}, 1},
                           {{.body = engine::gzip(R"({"result":[]})")}, 1}}) {
        answerWith(answer);
        protocol::present::getList(caller);
        EXPECT_EQ(outcome(), "error");
        EXPECT_EQ(std::exchange(logged, {}).size(), lines);
    }
    // One request for each case, so a failure is not repeated by itself.
    EXPECT_EQ(sent().size(), 6u);
    EXPECT_FALSE(root.message);

    jsonrpc_client::jsonrpc_url = "file:///etc/passwd";
    protocol::present::getList(caller);
    EXPECT_EQ(outcome(), "error");
    EXPECT_EQ(logged.size(), 1u);

    jsonrpc_client::jsonrpc_url.reset();
    protocol::present::getList(caller);
    // With no address the error is there before getList returns, so no frame is played here.
    EXPECT_THAT(caller->outcomes, ElementsAre("error"));
    EXPECT_THROW(protocol::present::getList(nullptr), std::runtime_error);
}

TEST_F(EarlierClient, TheWholeObjectHearsUnlessTheCallbackIsGone) {
    Caller& neighbour = caller->object().add<Caller>();
    protocol::present::getList(caller);
    outcome();
    // The neighbour passed no callback of its own but sits on the same object, so it hears the
    // reply too.
    EXPECT_EQ(neighbour.outcomes.size(), 1u);

    root.message.reset();
    protocol::present::getList(caller);
    caller->destroy();
    // outcome() would read the destroyed caller, so the wait watches the pool instead. The reply
    // is still mapped, but nobody on the object is told.
    playUntil([this] { return root.message.has_value(); });
    EXPECT_EQ(neighbour.outcomes.size(), 1u);
}

TEST_F(EarlierClient, QuittingDoesNotWaitForAnAnswer) {
    answerWith({.way = world::HttpAnswer::Way::NeverSent});
    protocol::present::getList(caller);
    // The request has to have reached the peer, or quitting would have nothing to cut short.
    playUntil([this] { return !sent().empty(); });
    auto start = std::chrono::steady_clock::now();
    game.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(20));  // of its 30
    EXPECT_THAT(logged, testing::IsEmpty());
}

TEST(Gzip, RefusesWhatUnpacksBeyondTheLimit) {
    std::string large(100'000, 'a');
    // The limit is inclusive: 100,000 bytes pass at 100,000 and are refused at 99,999.
    EXPECT_EQ(engine::gunzip(engine::gzip(large), large.size()), large);
    EXPECT_FALSE(engine::gunzip(engine::gzip(large), large.size() - 1));
}

// The same against the sample world.
class EarlierServer : public EarlierWorld {
protected:
    EarlierServer() { jsonrpc_client::jsonrpc_url = server.address() + "/jsonrpc.php"; }
    // The code comes from the pool, so it has to be read before a later reply is mapped over it.
    std::string resultCode() { return outcome() == "error" ? "error" : root.result_code.value(); }

    // Declared before the server, which is built on its path and is destroyed first.
    TemporaryFolder folder;
    world::GameServer server{folder.path(), 0};
};

TEST_F(EarlierServer, APresentIsGivenOnceThoughItsAnswerWasLost) {
    server.serveDevelopment();
    protocol::user::createEmptyUser("device", "ルカ", "", 1, caller);
    ASSERT_EQ(resultCode(), DEF_RESULT_CODE::RC_NORMAL);
    protocol::user::getUserData(caller);
    // Creating a user opens no session; the same call succeeds after the login.
    EXPECT_EQ(resultCode(), DEF_RESULT_CODE::RC_SESSION_BROKEN);
    protocol::user::login("device", caller);
    outcome();
    protocol::user::getUserData(caller);
    ASSERT_EQ(resultCode(), DEF_RESULT_CODE::RC_NORMAL);
    EXPECT_EQ(root.deck->at(0)->friend_, 4);
    protocol::staticdata::enumerate(protocol::Texts{"sd_weapon", "item"}, caller);
    outcome();
    EXPECT_EQ(root.sd_item->Length(), 2);
    EXPECT_EQ(root.sd_weapon->at(1)->evolution->at(0)->weapon_id, 2);
    protocol::present::getList(caller);
    outcome();
    ASSERT_EQ(root.present->size(), 2u);

    std::int64_t present = root.present->front()->id;
    // The server handles the accept but its answer gets lost, so the client still counts 1000
    // coins. The retry is answered as normal, while a new call for the same present finds it
    // deleted. The 1500 at the end shows that 500 was given once and not twice.
    server.next("lost", "Present/accept");
    protocol::present::getPresent(present, caller);
    EXPECT_EQ(resultCode(), "error");
    EXPECT_EQ(root.pc->coin, 1000);
    protocol::request_0::retryInvoke();
    EXPECT_EQ(resultCode(), DEF_RESULT_CODE::RC_NORMAL);
    protocol::present::getPresent(present, caller);
    EXPECT_EQ(resultCode(), DEF_RESULT_CODE::RC_PRESENT_DELETED);
    EXPECT_EQ(root.pc->coin, 1500);
    EXPECT_EQ(root.pc->name, "ルカ");

    protocol::present::getPresent(root.present->at(0)->id, caller);
    outcome();
    protocol::chara::setFavoite(2, 1, caller);
    outcome();
    EXPECT_EQ(root.chara->at(1)->fav, 0);
    EXPECT_EQ(root.chara->at(2)->fav, 1);
    protocol::town::Index(caller);
    EXPECT_EQ(resultCode(), DEF_RESULT_CODE::RC_DEFAULT_NETWORK_ERROR);
}

TEST_F(EarlierServer, ARepeatedLoginKeepsItsSessionAndANewOneEndsIt) {
    server.serveDevelopment();
    protocol::user::createEmptyUser("device", "ルカ", "", 1, caller);
    outcome();
    protocol::user::login("device", caller);
    std::string first = outcome();
    // Copied now, because the second login replaces it in the pool.
    Text sid = root.sid;
    protocol::request_0::retryInvoke();
    // The repeated request gets the same reply to the letter, not a second session.
    EXPECT_EQ(outcome(), first);

    protocol::user::login("device", caller);
    outcome();
    root.sid = sid;
    protocol::user::getUserData(caller);
    EXPECT_EQ(resultCode(), DEF_RESULT_CODE::RC_SESSION_BROKEN);
}

TEST_F(EarlierServer, AnswersOnlyProperCallsAndOnlyForDevelopment) {
    auto post = [this](const char* path, const char* type, const char* body) {
        return engine::exchangeBlocking({.method = "POST",
                                         .url = server.address() + path,
                                         .headers = {{"Content-Type", type}},
                                         .body = body});
    };
    const char* type = "application/x-json";
    const char* call = R"({"id":1,"method":"Top/index","params":[null,null,null,"A",1]})";
    // Until serveDevelopment is called these paths do not exist, even for a proper call.
    for (const char* path : {"/rpcjson.php", "/jsonrpc_gz.php?retry=0", "/city/rpcjson.php"}) {
        EXPECT_EQ(post(path, type, call)->status(), 404);
    }
    server.serveDevelopment();
    auto answer = post("/rpcjson.php", type, call);
    EXPECT_TRUE(engine::gunzip(answer->body(), 1000));
    // The body is gzip without a header that says so, so HTTP code will not unpack it and the
    // client must.
    EXPECT_FALSE(answer->header("Content-Encoding"));
    EXPECT_EQ(post("/rpcjson.php", "application/json", call)->status(), 415);
    // An empty body, a list in place of a call, and one parameter where a proper call has five.
    for (const char* broken : {"", "[]", R"({"id":1,"method":"Top/index","params":[1]})"}) {
        EXPECT_EQ(post("/rpcjson.php", type, broken)->status(), 400);
    }
}

}  // namespace
}  // namespace game::earlier
