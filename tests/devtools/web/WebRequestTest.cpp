/*
 * Checks the web requests of the development tools from both ends: what they put on the wire and
 * what they make of the answers. A local peer records each request and replies with a text that
 * the test can change between calls, while stalled and refused requests go to the game's test
 * server. The second fixture runs the issue tracker's trial as a component and collects the log
 * lines it writes. It also posts by hand to the server's desks, to see wrong requests turned away.
 */
#include "bundles/Zip.h"
#include "devtools/ToolSettings.h"
#include "devtools/ToolsWorld.h"
#include "devtools/web/ObservableWebRequest.h"
#include "devtools/web/RedmineAPI.h"
#include "engine/net/HttpPeer.h"
#include "server/development/IssueDesk.h"

using namespace game;
using namespace testing;
using Web = Lib::ObservableWebRequest;
using Desk = world::IssueDesk;

namespace {

struct WebRequests : ToolsWorld {
    // Runs the routine to its end and returns its error by value. An error of another type passes
    // through the catch and fails the test, as does a routine that succeeds.
    template <class T>
    Lib::HttpRequestErrorException failureOf(Routine<T> routine) {
        auto run = start(bag, std::move(routine));
        waitFor("a failure", [&] { return run->isDone(); });
        try {
            if (run->error()) std::rethrow_exception(run->error());
        } catch (const Lib::HttpRequestErrorException& error) {
            return error;
        }
        throw std::logic_error("it hasn't failed");
    }

    // Read anew at each request, so a test can change it between calls. An empty answer closes the
    // connection without a reply, which the client sees as status 0.
    std::string answer = HttpPeer::ok("fine");
    // Closing after an answer would race with the next post, which is never sent twice.
    HttpPeer peer{[this](const std::string&) {
        using enum HttpPeer::Then;
        return HttpPeer::Answer{answer, answer.empty() ? Close : KeepOpen};
    }};
};

struct Tracker : ToolsWorld {
    // What the trial writes.
    std::string run() {
        // Lines logged as exceptions are marked, so that a test can tell a failed trial by its
        // text.
        std::string lines;
        LogListener hears([&](LogLevel level, const std::string& line) {
            lines += text(level == LogLevel::Exception ? "FAILED " : "", line, "\n");
        });
        Engine::get().root().add("trial").add<RedmineAPI>();
        // The trial runs by itself once its component is added. The time has to be long enough for
        // an upload that is never answered to fail as well.
        pilot.play(31);
        // The key goes out with the requests but must not turn up in the log.
        EXPECT_THAT(lines, Not(HasSubstr(ToolSettings::load().trackerKey)));
        return lines;
    }
    // Posts through the plain client instead of the tracker's own code, so path, type and body can
    // each be wrong.
    int statusOf(const std::string& path, const std::string& type, const std::string& body) {
        auto sent = App::get().http.send({.method = "POST",
                                          .url = server->address() + path,
                                          .headers = {{"Content-Type", type}},
                                          .body = body});
        waitFor(path, [&] { return sent->isDone(); });
        return sent->status();
    }
};

}  // namespace

TEST_F(WebRequests, PutTextsBytesAndFormsOnTheWire) {
    std::vector<float> told;
    EXPECT_EQ(result(Web::Get(peer.url(), [&](float part) { told.push_back(part); })), "fine");
    EXPECT_EQ(std::pair(told.front(), told.back()), std::pair(0.f, 1.f));
    // Letters outside ASCII, spaces and ampersands are percent-encoded byte by byte: the first
    // character becomes %E3%81%82, the rest %20%26. The size of 4 is that of "fine".
    EXPECT_EQ(result(Web::PostBytes(peer.url(), "あ &", {{"X-One", "1"}}, {})).size(), 4u);
    // A content type given by the caller replaces the default one, even in lower case. The zero
    // byte shows that the body is sent by its length, not as a C string.
    result(Web::Post(peer.url(), Web::Data{'a', ' ', 0}, {{"content-type", "x/own"}}, {}));
    // The equals sign inside the value becomes %3D, so it can't be taken for the one after the
    // name.
    result(Web::PostWebRequest(peer.url(), Web::Form{{{"a", "1"}, {"b", "x=y"}}}, {}));
    auto has = [](const char* header, const std::string& body) {
        return AllOf(HasSubstr(header), EndsWith("\r\n\r\n" + body));
    };
    EXPECT_THAT(peer.requests(),
                ElementsAre(StartsWith("GET"), has("X-One: 1", "%E3%81%82%20%26"),
                            AllOf(has("x/own", std::string("a \0", 3)), Not(HasSubstr("octet"))),
                            has("application/x-www-form-urlencoded", "a=1&b=x%3Dy")));

    answer = HttpPeer::ok(encodePng(Bitmap(3, 2)));
    EXPECT_EQ(result(Web::GetTexture(peer.url(), {}))->size, (Vec2{3, 2}));
}

TEST_F(WebRequests, FailForEveryStatusBut200) {
    // Even 204, a success in HTTP, counts as a failure here. The error still carries the status
    // and headers.
    answer = "HTTP/1.1 204 No Content\r\nX-Why: none\r\n\r\n";
    auto empty = failureOf(Web::Get(peer.url(), {}));
    EXPECT_EQ(std::pair(empty.StatusCode, empty.HasResponse), std::pair(204, false));
    EXPECT_THAT(empty.ResponseHeaders, ElementsAre(Pair("X-Why", "none")));

    answer = "HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone";
    EXPECT_EQ(failureOf(Web::Get(peer.url(), {})).ToString(), " gone");
    // For a bundle, a 404 gives a null result and no exception, whereas a connection closed
    // without an answer, as below, does throw.
    EXPECT_FALSE(result(Web::GetAssetBundle(peer.url(), {})));

    answer = "";
    EXPECT_EQ(failureOf(Web::GetAssetBundle(peer.url(), {})).Text, "responseCode : 0");
}

TEST_F(WebRequests, KeepABundleByItsVersionAndGiveUpAStalledOne) {
    world::Zip zip;
    zip.add("a.txt", "content", false);
    answer = HttpPeer::ok(zip.finish());
    EXPECT_EQ(result(Web::GetAssetBundle(peer.url(), {}))->read("a.txt"), "content");
    EXPECT_FALSE(result(Web::GetAssetBundle(peer.url(), 1, 12345, {}))) << "another CRC";
    // Version 1 is fetched once and then taken from the store, version 2 is fetched again. With
    // the plain request and the one of the wrong CRC that makes four; the bundle that failed its
    // CRC was not kept.
    for (uint32_t version : {1, 1, 2})
        EXPECT_TRUE(result(Web::GetAssetBundle(peer.url(), version, 0, {})));
    EXPECT_EQ(peer.requests().size(), 4u);

    server->next("never", "/stalled");
    int reports = 0;
    auto run =
        start(bag, Web::GetAssetBundle(server->address() + "/stalled", [&](float) { ++reports; }));
    waitFor("its end", [&] { return run->isDone(); }, 61);
    EXPECT_TRUE(run->error());
    // Progress is reported on and on while nothing arrives, so the exact count pins how long a
    // stalled download is borne.
    EXPECT_EQ(reports, 1801);
}

TEST_F(Tracker, GetsAnIssueWithItsUploadAndNoneAfterAFailedOne) {
    EXPECT_THAT(run(), AllOf(HasSubstr(R"("description":"詳細","uploads":[]}})"),
                             HasSubstr(R"([{"token":"upload.1","filename":"toriaezu.dat")"),
                             Not(HasSubstr("FAILED"))));
    for (const char* trouble : {"page", "garbage", "never"}) {
        server->next(trouble, Desk::kUploads);
        EXPECT_THAT(run(), HasSubstr("FAILED")) << trouble;
    }
    // Four runs, but one request for an issue: a failed upload ends the trial before it gets that
    // far.
    EXPECT_EQ(std::ranges::count(server->asked(), Desk::kIssues), 1);
}

TEST_F(Tracker, AndTheTicketDeskRefuseWhatIsWrong) {
    std::string key = "?key=" + ToolSettings::load().trackerKey;
    constexpr const char* kJson = "application/json";
    // The desk refuses step by step: a wrong key gives 401, a wrong content type for an upload
    // 406, an unknown upload token 422, and JSON that is no object 400.
    EXPECT_EQ(statusOf(text(Desk::kUploads, "?key=0"), "application/octet-stream", "x"), 401);
    EXPECT_EQ(statusOf(Desk::kUploads + key, kJson, "x"), 406);
    EXPECT_EQ(statusOf(Desk::kIssues + key, kJson, R"({"issue":{"uploads":[{"token":"x"}]}})"),
              422);
    EXPECT_EQ(statusOf(Desk::kIssues + key, kJson, "[]"), 400);
    // The ticket desk wants a multipart form. The second body names one but breaks off before its
    // closing boundary.
    EXPECT_EQ(statusOf(Desk::kTickets, "application/x-www-form-urlencoded", "subject=x"), 400);
    EXPECT_EQ(statusOf(Desk::kTickets, "multipart/form-data; boundary=b", "--b\r\nx"), 400);

    // Addresses are read from the current server at each call, so the requests below reach the new
    // one.
    startServer();  // one for players
    for (const char* path : {Desk::kTickets, Desk::kUploads, Desk::kIssues})
        EXPECT_EQ(statusOf(path + key, kJson, "{}"), 404);
    // Two mebibytes are refused for their size, although the path itself is unknown to this
    // server.
    EXPECT_EQ(statusOf(Desk::kTickets, kJson, std::string(2 << 20, ' ')), 413);
}
