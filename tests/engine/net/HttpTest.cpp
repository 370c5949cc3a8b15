/*
 * Drives the HTTP client against a peer on the same device that answers with exactly the bytes a
 * test gives it. Requests are sent and moved along by polling until the exchange is done; then the
 * test looks at the exchange and at the requests the peer noted. Much of it is about connections
 * that are kept open: an order must reach the server at most once, even when a resting connection
 * turns out dead.
 */
#include "engine/net/Http.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Gzip.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/net/HttpPeer.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Optional;
using testing::StartsWith;
using Then = HttpPeer::Then;

namespace {

template <class Condition>
void pollUntil(Http& http, Condition condition) {
    // Looks at the condition before the first poll, so one already met costs nothing. There is no
    // time limit here; a request that could wait for ever needs its own.
    while (!condition()) {
        http.poll();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

std::shared_ptr<HttpExchange> fetch(Http& http, HttpRequest request) {
    auto exchange = http.send(std::move(request));
    pollUntil(http, [&] { return exchange->isDone(); });
    return exchange;
}

HttpRequest get(std::string url) {
    HttpRequest request;
    request.url = std::move(url);
    return request;
}

HttpRequest post(std::string url, std::string body) {
    HttpRequest request = get(std::move(url));
    request.method = "POST";
    request.body = std::move(body);
    return request;
}

bool isEmpty(const TemporaryFolder& folder) {
    return std::filesystem::is_empty(folder.path());
}

}  // namespace

TEST(Http, SendsARequestAndGivesTheAnswerWhateverItsStatus) {
    HttpPeer peer([](const std::string&) {
        return HttpPeer::Answer{
            "HTTP/1.1 500 Oh\r\nX-Code:  7 \r\nx-code: 8\r\nX-None:\r\n"
            "Content-Length: 8\r\n\r\n{\"a\": 1}"};
    });
    Http http;
    HttpRequest request = post(peer.url("/a?b=c"), std::string("x\0y", 3));
    request.headers = {{"X-Token", "secret"}, {"X-Empty", ""}, {"Content-Type", "text/plain"}};
    auto answer = fetch(http, request);
    EXPECT_EQ(answer->error(), "");
    EXPECT_EQ(answer->status(), 500);
    EXPECT_EQ(answer->body(), "{\"a\": 1}");
    // header ignores case and gives the first match, 7 without the blanks around it. exactHeader
    // wants the very spelling and so passes over X-Code to the 8 of x-code. X-Cod shows that the
    // beginning of a name is no match.
    ASSERT_TRUE(answer->header("x-code") && answer->exactHeader("x-code") &&
                answer->header("X-NONE"));
    EXPECT_EQ(*answer->header("x-code"), "7");
    EXPECT_EQ(*answer->exactHeader("x-code"), "8");
    EXPECT_EQ(*answer->header("X-NONE"), "");
    EXPECT_EQ(answer->exactHeader("X-CODE"), nullptr);
    EXPECT_EQ(answer->header("X-Cod"), nullptr);

    std::string seen = peer.requests().at(0);
    EXPECT_THAT(seen, StartsWith("POST /a?b=c HTTP/1.1\r\n"));
    EXPECT_THAT(seen, HasSubstr("\r\nX-Token: secret\r\n"));
    EXPECT_THAT(seen, HasSubstr("\r\nX-Empty:\r\n"));
    EXPECT_THAT(seen, testing::EndsWith(std::string("\r\n\r\nx\0y", 7)));
}

TEST(Http, FollowsRedirectsButNotToAnotherScheme) {
    HttpPeer peer([](const std::string& request) {
        auto redirect = [](const std::string& status, const std::string& to) {
            // The old body and X-Old are there to be noticed if anything of a redirect were left
            // in the final answer.
            return HttpPeer::Answer{"HTTP/1.1 " + status + " Moved\r\nX-Old: 1\r\nLocation: " + to +
                                        "\r\nContent-Length: 3\r\n\r\nold",
                                    Then::KeepOpen};
        };
        if (request.starts_with("GET /found")) return redirect("302", "/new");
        // Takes the status out of the path: "POST /moved/" has 12 characters, so /moved/307 gives
        // 307.
        if (request.starts_with("POST /moved/")) return redirect(request.substr(12, 3), "/new");
        if (request.starts_with("GET /file")) return redirect("302", "file:///etc/hostname");
        if (request.starts_with("GET /round")) return redirect("302", "/round");
        return HttpPeer::Answer{HttpPeer::ok("new"), Then::KeepOpen};
    });
    Http http;
    auto found = fetch(http, get(peer.url("/found")));
    EXPECT_EQ(found->status(), 200);
    EXPECT_EQ(found->body(), "new");
    EXPECT_EQ(found->header("X-Old"), nullptr);

    for (std::string status : {"301", "302", "307", "308"}) {
        auto moved = fetch(http, post(peer.url("/moved/" + status), "body"));
        EXPECT_EQ(moved->error(), "");
        EXPECT_EQ(moved->body(), "new");
        EXPECT_THAT(peer.requests().back(),
                    testing::AllOf(StartsWith("POST /new"), HasSubstr("\r\n\r\nbody")));
    }
    fetch(http, post(peer.url("/moved/303"), "body"));
    EXPECT_THAT(peer.requests().back(), StartsWith("GET /new"));

    // The first leads to a file and the second to itself without end; the others are refused as
    // they stand. The body stays empty, though the peer does send one with its redirects.
    for (std::string url :
         {peer.url("/file"), peer.url("/round"), std::string("file:///etc/hostname"),
          std::string("ftp://127.0.0.1/x"), std::string("no address")}) {
        auto refused = fetch(http, get(url));
        EXPECT_TRUE(refused->hasFailed()) << url;
        EXPECT_EQ(refused->body(), "") << url;
    }
}

TEST(Http, AFileAppearsOnlyWhenItIsWhole) {
    std::string large(2'000'000, 'x');
    HttpPeer peer([&](const std::string& request) -> HttpPeer::Answer {
        if (request.starts_with("GET /cut")) return {HttpPeer::ok(large).substr(0, 1'000'000)};
        if (request.starts_with("GET /stuck")) {
            return {HttpPeer::ok(large).substr(0, 1'000'000), Then::FallSilent};
        }
        if (request.starts_with("GET /none")) {
            return {"HTTP/1.1 404 None\r\nContent-Length: 4\r\n\r\nnone"};
        }
        return {HttpPeer::ok(request.starts_with("GET /empty") ? "" : large)};
    });
    Http http;
    TemporaryFolder folder;
    auto request = [&](const std::string& path) {
        HttpRequest request = get(peer.url(path));
        request.file = folder / "file";
        return request;
    };

    auto cut = fetch(http, request("/cut"));
    EXPECT_TRUE(cut->hasFailed());
    EXPECT_TRUE(isEmpty(folder));

    auto none = fetch(http, request("/none"));
    EXPECT_EQ(none->status(), 404);
    EXPECT_EQ(none->body(), "none");
    EXPECT_TRUE(isEmpty(folder));

    HttpRequest limited = request("/large");
    limited.sizeLimit = 1'999'999;
    EXPECT_THAT(fetch(http, limited)->error(), HasSubstr("1999999"));
    EXPECT_TRUE(isEmpty(folder));

    // Given up half-way, by a call and by nobody holding it any more.
    for (bool byCall : {true, false}) {
        auto stuck = http.send(request("/stuck"));
        // The peer sends a little under 1,000,000 bytes of body and then falls silent, so 900,000
        // is reached and the whole never is. By then something lies in the folder. It has to be
        // gone at once after abort, and also when the test drops its pointer, so Http may not keep
        // the exchange alive.
        pollUntil(http, [&] { return stuck->received() > 900'000; });
        EXPECT_EQ(stuck->expected(), large.size());
        EXPECT_FALSE(isEmpty(folder));
        if (byCall) {
            stuck->abort();
            EXPECT_TRUE(stuck->isDone() && stuck->hasFailed());
        } else {
            stuck = nullptr;
        }
        EXPECT_TRUE(isEmpty(folder));
    }

    auto whole = fetch(http, request("/large"));
    EXPECT_EQ(whole->error(), "");
    EXPECT_EQ(whole->body(), "");
    EXPECT_THAT(files::read(folder / "file"), Optional(large));
    // An empty answer is a whole one too: it replaces the 2,000,000 bytes that lie there.
    fetch(http, request("/empty"));
    EXPECT_THAT(files::read(folder / "file"), Optional(std::string()));

    HttpRequest unwritable = request("/large");
    // "file" is a file by now, left by the requests before, so nothing can be created below it.
    unwritable.file = folder / "file/below a file";
    LogListener quiet([](LogLevel, const std::string&) {});
    EXPECT_THAT(fetch(http, unwritable)->error(), HasSubstr("cannot write"));
}

TEST(Http, UnpacksWhatItHoldsInMemoryAsFarAsTheLimitGoes) {
    constexpr size_t kLimit = 100'000;
    // The page has exactly the length allowed and must pass. The bomb is 64 << 20 = 67,108,864
    // blanks, small when packed, so only the unpacked length can give it away.
    std::string page(kLimit, 'x'), packed = gzip(page), bomb = gzip(std::string(64 << 20, ' '));
    HttpPeer peer([&](const std::string& request) {
        const std::string& body = request.starts_with("GET /bomb") ? bomb : packed;
        std::string answer = HttpPeer::ok(body, "Content-Encoding: gzip\r\n");
        // Gzip ends with four bytes of checksum and four of length, so the sixth from the end
        // belongs to the checksum: the text unpacks as before and only the check can tell.
        if (request.starts_with("GET /damaged")) answer[answer.size() - 6] ^= 1;
        return HttpPeer::Answer{answer};
    });
    Http http;
    auto request = [&](const std::string& path) {
        HttpRequest request = get(peer.url(path));
        request.sizeLimit = kLimit;
        return request;
    };
    auto whole = fetch(http, request("/page"));
    EXPECT_EQ(whole->error(), "");
    EXPECT_EQ(whole->body(), page);
    EXPECT_EQ(whole->expected(), 0u);  // its length is that of the packed one

    auto stopped = fetch(http, request("/bomb"));
    EXPECT_THAT(stopped->error(), HasSubstr("longer than 100000"));
    EXPECT_LT(stopped->received(), 2 * kLimit);
    EXPECT_TRUE(fetch(http, request("/damaged"))->hasFailed());

    TemporaryFolder folder;
    // A file gets the bytes as they were sent, so no packing is asked for; this peer packs anyway,
    // and the file stays packed.
    HttpRequest asFile = request("/page");
    asFile.file = folder / "file";
    fetch(http, asFile);
    EXPECT_THAT(files::read(asFile.file), Optional(packed));
    EXPECT_THAT(peer.requests().front(), HasSubstr("Accept-Encoding: gzip\r\n"));
    EXPECT_THAT(peer.requests().back(), testing::Not(HasSubstr("Accept-Encoding")));
}

TEST(Http, GivesUpOnASilentServerAndAfterTheTimeLimit) {
    HttpPeer peer([](const std::string&) { return HttpPeer::Answer{"", Then::FallSilent}; });
    Http http;
    HttpRequest silence = get(peer.url()), whole = get(peer.url());
    silence.silenceLimit = whole.timeLimit = 0.05;
    EXPECT_THAT(fetch(http, silence)->error(), HasSubstr("0.05 seconds"));
    EXPECT_TRUE(fetch(http, whole)->hasFailed());
}

TEST(Http, AfterALateAnswerNoOlderConnectionIsUsed) {
    std::string whole = HttpPeer::ok("whole");
    // Each connection dies after its first answer, though it seems open.
    HttpPeer peer([&](const std::string& request) {
        bool isSlow = request.starts_with("GET /slow");
        return HttpPeer::Answer{isSlow ? whole.substr(0, whole.size() - 2) : whole,
                                Then::FallSilent};
    });
    HttpRequest lateInAll = get(peer.url()), silent = lateInAll, next = lateInAll;
    lateInAll.timeLimit = silent.silenceLimit = 0.05;
    next.timeLimit = 10;
    // Three ways to be late: the limit for the whole, the one for silence, and a call of
    // abortAsLate for the request with neither.
    for (const HttpRequest& request : {lateInAll, silent, get(peer.url())}) {
        Http http;
        // All three are sent before any poll, so that each gets a connection of its own. first and
        // second leave two that look open but are dead. late takes one and gets no answer; next
        // must not try the other but make a new one, where a first answer still comes. Its 10
        // seconds turn a wrong choice into a failure instead of endless waiting.
        auto first = http.send(get(peer.url())), second = http.send(get(peer.url()));
        auto slow = http.send(get(peer.url("/slow")));
        pollUntil(http, [&] { return first->isDone() && second->isDone() && slow->received(); });
        auto late = http.send(request);
        if (request.timeLimit == 0 && request.silenceLimit == 0) late->abortAsLate();
        pollUntil(http, [&] { return late->isDone(); });
        EXPECT_TRUE(late->hasFailed());

        peer.add("le");  // what is on its way goes on where it is
        pollUntil(http, [&] { return slow->isDone(); });
        EXPECT_EQ(slow->body(), "whole");
        EXPECT_EQ(fetch(http, next)->error(), "");
    }
}

TEST(Http, NeverSendsAnOrderTwiceByItself) {
    // Keeps the connection open after the first answer and drops it on the next request.
    HttpPeer peer([](const std::string& request) {
        bool isFirst = request.find(" /first ") != std::string::npos;
        // The second Answer has no bytes and closes: the peer has noted the order and hangs up, so
        // the client cannot know whether it was carried out.
        return isFirst ? HttpPeer::Answer{HttpPeer::ok("1"), Then::KeepOpen} : HttpPeer::Answer{};
    });
    Http http;
    for (std::string body : {"buy", ""}) {
        fetch(http, get(peer.url("/first")));
        size_t before = peer.requests().size();
        auto order = fetch(http, post(peer.url("/order"), body));
        EXPECT_THAT(order->error(), HasSubstr("without an answer"));
        EXPECT_TRUE(order->mayHaveLeft());
        EXPECT_EQ(peer.requests().size(), before + 1);
    }
    // Port 1 is taken to have no listener, so connecting already fails and no byte of the order
    // can have left.
    EXPECT_FALSE(fetch(http, post("http://127.0.0.1:1/order", "buy"))->mayHaveLeft());
}

TEST(Http, AnOrderReachesAServerThatHasClosedARestingConnection) {
    HttpPeer peer([](const std::string& request) {
        bool isDropped = request.starts_with("POST /dropped");
        return isDropped ? HttpPeer::Answer{} : HttpPeer::Answer{HttpPeer::ok(""), Then::KeepOpen};
    });
    Http http;
    for (std::string path : {"/order", "/dropped"}) {
        fetch(http, get(peer.url()));
        peer.add("H");  // unread bytes hide the end from some versions of the transport
        peer.hangUp();
        size_t before = peer.requests().size();
        // The connection has ended by now, so the order has to go over a new one. /order gets its
        // answer there; /dropped is cut off after the peer has noted it and may not be repeated,
        // hence one more request either way.
        auto order = fetch(http, post(peer.url(path), "buy"));
        EXPECT_EQ(order->hasFailed(), path == "/dropped") << order->error();
        EXPECT_TRUE(order->mayHaveLeft());
        EXPECT_EQ(peer.requests().size(), before + 1);
    }
}

TEST(Http, OfSeveralDeadConnectionsOneCostsAnAnswer) {
    HttpPeer peer([](const std::string&) {
        thread_local bool isDead = false;  // each connection has a thread
        bool isFirst = !std::exchange(isDead, true);
        return isFirst ? HttpPeer::Answer{HttpPeer::ok(""), Then::KeepOpen} : HttpPeer::Answer{};
    });
    Http http;
    std::vector<std::shared_ptr<HttpExchange>> together;
    // Sent together, they leave up to eight resting connections, each of which hangs up at its
    // next request. The first order falls for one; after that the others must not be tried, or the
    // second order would fail as well.
    for (int i = 0; i < 8; ++i) together.push_back(http.send(get(peer.url())));
    for (auto& exchange : together) pollUntil(http, [&] { return exchange->isDone(); });
    EXPECT_TRUE(fetch(http, post(peer.url(), "buy"))->hasFailed());
    EXPECT_EQ(fetch(http, post(peer.url(), "buy"))->error(), "");
}

TEST(Http, RefusesAHeaderThatWouldBeTwo) {
    HttpPeer peer([](const std::string&) { return HttpPeer::Answer{HttpPeer::ok("")}; });
    Http http;
    HttpRequest request = get(peer.url());
    // Sent as it stands, the value would end its line and make X-Admin a header of its own. The
    // request has to be refused before it reaches the peer, which therefore has noted nothing.
    request.headers = {{"X-Name", "a\r\nX-Admin: 1"}};
    EXPECT_TRUE(fetch(http, request)->hasFailed());
    EXPECT_THAT(peer.requests(), ElementsAre());
}

TEST(Http, TellsOfEachEndInTheirOrder) {
    HttpPeer peer([](const std::string& request) {
        bool isStuck = request.starts_with("GET /stuck");
        return HttpPeer::Answer{isStuck ? "" : HttpPeer::ok(""),
                                isStuck ? Then::FallSilent : Then::Close};
    });
    Bag bag;
    std::vector<std::string> ended;
    // Declared outside the block so that they outlive http and can be asked after its end.
    std::shared_ptr<HttpExchange> first, second, third, aborted, stuck;
    {
        Http http;
        stuck = http.send(get(peer.url("/stuck")));
        aborted = http.send(get(peer.url("/stuck")));
        aborted->onDone(bag, [&] { ended.push_back("aborted"); });
        first = http.send(get(peer.url()));
        // From within its own callback the test lets go of the exchange, aborts another and sends
        // a new one. An exchange ended by abort does not call back, so "aborted" is missing from
        // the list.
        first->onDone(bag, [&] {
            ended.push_back("first");
            first = nullptr;
            aborted->abort();
            second = http.send(get(peer.url()));
            second->onDone(bag, [&] { ended.push_back("second"); });
        });
        pollUntil(http, [&] { return ended.size() == 2; });
        EXPECT_FALSE(stuck->isDone());
    }
    EXPECT_THAT(ended, ElementsAre("first", "second"));
    EXPECT_TRUE(stuck->isDone() && stuck->hasFailed());
}

TEST(Http, PostsAFormWhoseFileNameCannotBreakIt) {
    HttpPeer peer([](auto&) { return HttpPeer::Answer{HttpPeer::ok("", "B: 1\r\nA: 2\r\n")}; });
    Http http;
    HttpRequest request = post(peer.url(), "");
    // A quote would close the file name and a line end would begin a new header, so they are sent
    // as %22, %0D and %0A. The zero byte in the content goes out unchanged.
    request.parts = {{"said", "あ"}, {"file", std::string("a\0b", 3), "x\"\r\nY: z", "image/png"}};
    auto exchange = fetch(http, request);
    EXPECT_THAT(peer.requests().at(0),
                testing::AllOf(HasSubstr("multipart/form-data; boundary="),
                               HasSubstr("name=\"said\"\r\n\r\nあ\r\n"),
                               HasSubstr("filename=\"x%22%0D%0AY: z\""),
                               HasSubstr(std::string("image/png\r\n\r\na\0b\r\n", 18))));
    EXPECT_EQ(exchange->headers(), (HttpHeaders{{"B", "1"}, {"A", "2"}, {"Content-Length", "0"}}));
}
