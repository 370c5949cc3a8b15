/*
 * Starts the game server on a port of its own and talks to it over real sockets, without the
 * client of the game. A caller creates a player by its device, logs in and goes by its session
 * from then on. Commands such as /play, /speak, /each and /calm are posted beside the JSON-RPC
 * calls and change what the server answers to them. The server's threads run in this same process,
 * so its log can be counted and its limits set from here.
 */
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <atomic>
#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>
#include <thread>

#include "engine/core/Log.h"
#include "engine/io/Blocked.h"
#include "engine/io/Files.h"
#include "engine/io/FileWriter.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/net/BlockingExchange.h"
#include "engine/net/Url.h"
#include "engine/net/WebSocket.h"
#include "server/core/PortTaken.h"
#include "server/GameServer.h"

namespace {

using namespace std::chrono_literals;
namespace json = boost::json;
using engine::HttpHeaders;

// The game server as a whole, and callers without a client.
struct Server : testing::Test {
    // `device` is enough to log in; logIn fills in the rest. A Caller made from a device alone
    // stands for one that has to log in anew.
    struct Caller {
        std::string device, session = {}, uid = {};
    };
    int post(const std::string& path, HttpHeaders headers = {}) {
        return engine::exchangeBlocking(
                   {.method = "POST", .url = server->address() + path, .headers = headers})
            ->status();
    }
    json::object ask(const Caller& caller, const std::string& method,
                     std::vector<std::string> arguments = {}, const std::string& key = "") {
        const std::string& sender = caller.session.empty() ? caller.device : caller.session;
        json::object call{{"method", method},
                          {"params", json::array(arguments.begin(), arguments.end())},
                          {"uid", sender},
                          {"ssid", caller.session}};
        auto answer =
            engine::exchangeBlocking({.method = "POST",
                                      .url = server->address() + "/city/server/docroot/jsonrpc.php",
                                      .headers = {{"Idempotency-Key", key}},
                                      .body = json::serialize(call)});
        return json::parse(answer->body()).as_object();
    }
    Caller logIn(const std::string& device) {
        Caller caller{device};
        ask(caller, "city/create", {"1"});
        json::object reply = ask(caller, "city/login", {"1"}).at("result").as_object();
        caller.session = reply.at("ssid").as_string();
        caller.uid = reply.at("pc").at("uid").as_string();
        return caller;
    }
    static std::string wordsOf(const json::object& reply) {
        return reply.contains("error") ? std::string(reply.at("error").at("message").as_string())
                                       : "";
    }

    TemporaryFolder folder;
    // Port 0 lets the system choose a free one, which address() then tells. An optional, so that a
    // test can stop the server and start another in the same folder.
    std::optional<world::GameServer> server{std::in_place, folder.path(), uint16_t{0}};
    std::atomic<int> complaints = 0;  // the server's threads write them
    // Destroyed first, as it is declared last: the counter is still there for each report, and the
    // server may log while it stops.
    engine::LogListener listener{[this](auto, auto&) { ++complaints; }};
};

TEST_F(Server, ObeysNoPageInABrowser) {
    std::string port = engine::parseUrl(server->address())->port;
    struct Case {
        HttpHeaders headers;
        int status;
    } cases[] = {
        {{}, 200},
        {{{"Host", "localhost"}}, 200},
        {{{"Host", "LOCALHOST:" + port}}, 200},
        {{{"Host", "[::1]:" + port}}, 200},
        {{{"Origin", "https://example.com"}}, 403},
        {{{"Origin", "null"}}, 403},
        {{{"Origin", server->address()}}, 403},
        {{{"Host", "example.com:" + port}}, 403},
        {{{"Host", "127.0.0.1.example.com"}}, 403},
        {{{"Host", ""}}, 403},
    };
    for (const auto& [headers, status] : cases) {
        SCOPED_TRACE(headers.empty() ? "none" : headers[0].first + " " + headers[0].second);
        EXPECT_EQ(post("/play/beginner", headers), status);
    }

    for (bool isPage : {false, true}) {
        engine::WebSocket::Secrets headers{{"X-Ssid", "any"}};
        if (isPage) headers.emplace_back("Origin", "https://example.com");
        engine::WebSocket socket(server->chatAddress(), "", headers);
        while (socket.state() == engine::WebSocket::State::Connecting) std::this_thread::yield();
        // The loop has waited until the handshake was answered, so a refused socket has left
        // Connecting without becoming Open.
        EXPECT_EQ(socket.state() == engine::WebSocket::State::Open, !isPage);
    }
}

TEST_F(Server, GoesOnAfterItsFilesHaveRunOut) {
#if __has_feature(undefined_behavior_sanitizer)
    GTEST_SKIP() << "the sanitizer opens files for its own checks";
#endif
    for (const std::string& address : {server->address(), server->chatAddress()}) {
        SCOPED_TRACE(address);
        complaints = 0;
        // dup takes the lowest free number, so each number below `next` is in use. With the limit
        // set to `next`, say 12, files 0 to 11 stay open and no other can be opened, neither here
        // nor by the server's threads. The hard limit is kept, so the old one can be set again.
        int one = socket(AF_INET, SOCK_STREAM, 0), next = dup(one);
        close(next);
        rlimit before{};
        getrlimit(RLIMIT_NOFILE, &before);
        rlimit none{static_cast<rlim_t>(next), before.rlim_max};
        setrlimit(RLIMIT_NOFILE, &none);
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(static_cast<uint16_t>(std::stoi(engine::parseUrl(address)->port)));
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        timeval patience{.tv_sec = 10, .tv_usec = 0};
        setsockopt(one, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        // The system completes the connection in the listening queue, even while the server can't
        // accept it.
        EXPECT_EQ(connect(one, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
        int tries = 0;  // on a busy machine the server may take longer
        do std::this_thread::sleep_for(100ms);
        while (complaints == 0 && ++tries < 100);
        // From here the server can accept the connection that has been waiting, and must answer
        // it.
        setrlimit(RLIMIT_NOFILE, &before);
        // Twelve characters hold `HTTP/1.1 ` and the three digits of the status; MSG_WAITALL waits
        // for that many.
        std::string request = "GET / HTTP/1.1\r\nHost: localhost\r\nConnection: close\r\n\r\n",
                    answer(12, ' ');
        EXPECT_GT(send(one, request.data(), request.size(), 0), 0);
        EXPECT_GT(recv(one, answer.data(), answer.size(), MSG_WAITALL), 0);
        EXPECT_THAT(answer, testing::StartsWith("HTTP/1.1 "));
        // The other server may only begin to listen just then.
        EXPECT_THAT(complaints.load(), testing::AnyOf(1, 2));
        // Until the server has closed it, too: its file would come free in the next round.
        while (recv(one, answer.data(), answer.size(), 0) > 0) continue;
        close(one);
    }
}

TEST_F(Server, RemovesWhatWasLeftUnfinishedOnceItsPortIsItsOwn) {
    std::string left = folder / "players/.unfinished-abc";
    engine::files::write(left, "half");
    auto port = static_cast<uint16_t>(std::stoi(engine::parseUrl(server->address())->port));
    // A second server must fail on the port before it tidies the folder, for the file may be one
    // that the first is still writing.
    EXPECT_THAT([&] { world::GameServer(folder.path(), port); },
                testing::Throws<world::PortTaken>(testing::Field(&world::PortTaken::port, port)));
    EXPECT_TRUE(engine::files::size(left));
    server.reset();
    server.emplace(folder.path(), port);
    EXPECT_FALSE(engine::files::size(left));
}

TEST_F(Server, MakesEachPlayerTheOneOrderedForHer) {
    std::string leader = logIn("leader").uid, member = logIn("member").uid;
    for (const std::string& order : {"drawer/" + leader, "guild/" + leader, "member/" + member})
        EXPECT_EQ(post("/play/" + order), 200);
    // Logged in by device, without the earlier session, each gets the player ordered for her uid.
    for (auto [device, name] : {std::pair("member", "なかよし市長"), {"leader", "まとめ役市長"}}) {
        json::object reply = ask({device}, "city/login", {"1"});
        EXPECT_EQ(reply.at("result").at("pc").at("name"), name);
    }
}

TEST_F(Server, RemembersEachCallersLatestResultWhateverOthersDo) {
    Caller her = logIn("her"), other = logIn("other");
    json::object first = ask(her, "shop/get_all_list", {"0"}, "key");
    // A hundred results of another caller, each with its own key, must not push hers out.
    for (int i = 0; i < 100; ++i) ask(other, "misc/chat_now", {"0"}, std::to_string(i));
    // Suspended from here on, the method can't give this result anew, so an answer equal to
    // `first` was remembered. The same key from the other caller finds nothing: a result belongs
    // to caller and key together.
    server->suspend("shop/get_all_list");
    EXPECT_EQ(ask(her, "shop/get_all_list", {"0"}, "key"), first);
    EXPECT_NE(ask(other, "shop/get_all_list", {"0"}, "key"), first);
}

TEST_F(Server, WritesWhatItIsToldAsOthersWouldIfAsked) {
    Caller her = logIn("her");
    // A suspended method has no result to give, and the dialects differ in how they write that.
    server->suspend("nothing");
    ask(her, "nothing");
    for (auto [dialect, result] : {std::pair("brackets", R"("result":[])"),
                                   {"nulls", R"("result":null)"},
                                   {"terse", R"("id":null})"},
                                   {"forgetful", R"("result":{})"}}) {
        EXPECT_EQ(post(std::string("/speak/") + dialect), 200);
        EXPECT_THAT(json::serialize(ask(her, "nothing")), testing::HasSubstr(result)) << dialect;
    }
    EXPECT_EQ(post("/speak/loudly"), 404);
    // `forgetful` was the last dialect set and still holds: unlike in the test above, the same key
    // is not answered from memory.
    json::object first = ask(her, "shop/get_all_list", {"0"}, "key");
    server->suspend("shop/get_all_list");
    EXPECT_NE(ask(her, "shop/get_all_list", {"0"}, "key"), first);
}

TEST_F(Server, KeepsWhatIsOutForGoodSoUntilToldOtherwise) {
    Caller her = logIn("her");
    auto isOut = [&](const char* method) { return wordsOf(ask(her, method, {"0"})) != ""; };
    // Holds for the methods under depot/ each time, not just the next, which is why three rounds
    // are asked; the chat goes on.
    EXPECT_EQ(post("/each/retry/depot/*"), 200);
    for (int times = 0; times < 3; ++times) {
        EXPECT_TRUE(isOut("depot/item_list"));
        EXPECT_TRUE(isOut("depot/equip_list"));
        EXPECT_FALSE(isOut("misc/chat_now"));
    }
    EXPECT_EQ(post("/calm"), 200);
    EXPECT_FALSE(isOut("depot/item_list"));
}

TEST_F(Server, SaysWhenItsDiskIsFull) {
    Caller her = logIn("her");
    server->shiftClock(1h);  // or she would have been here just now
    struct Case {
        Caller caller;
        const char *method, *argument;
    } cases[] = {{her, "misc/name_change", "みどり"},
                 {{"her"}, "city/login", "1"},
                 {{"new"}, "city/create", "1"}};
    for (const auto& [caller, method, argument] : cases) {
        SCOPED_TRACE(method);
        // An optional, so that the disk has room again within the round. The same request must
        // then succeed, which shows that the failed one has left nothing in its way.
        std::optional<FullDisk> full(std::in_place);
        EXPECT_THAT(wordsOf(ask(caller, method, {argument})), testing::HasSubstr("空き容量"));
        full.reset();
        EXPECT_EQ(wordsOf(ask(caller, method, {argument})), "");
    }
}

TEST_F(Server, TakesNamesOfOneLineWithSomethingToSee) {
    Caller her = logIn("her");
    struct Case {
        const char *name, *words;
    } cases[] = {
        {"", "正しく伝わりません"},
        {"あ\nい", "正しく伝わりません"},
        {"あ\r", "正しく伝わりません"},
        {"\xE2\x80\xA8あ", "正しく伝わりません"},
        {"　 \xE2\x80\x8B", "空白だけの名前"},
        {"あ い", ""},
    };
    for (const auto& [name, words] : cases) {
        for (const char* method : {"misc/input_check", "misc/name_change", "unionadm/create"}) {
            std::string answer = wordsOf(ask(her, method, {name}));
            EXPECT_THAT(answer, testing::HasSubstr(words)) << method << " " << name;
            // HasSubstr holds for any answer when `words` is empty, so this line is what shows
            // that the good name was taken.
            EXPECT_EQ(answer.empty(), !*words) << method << " " << name;
        }
    }
    // The introduction, unlike a name, may have two lines.
    EXPECT_EQ(wordsOf(ask(her, "misc/introduce_change", {"一行目\n二行目"})), "");
}

}  // namespace
