/*
 * Tests the framework's own services against a local server: routines run on the main thread,
 * addresses handed to the app, login and its renewal, headers and hooks of requests, the gate that
 * judges answers, and files cached by address or key. Most tests log on first, then use spoil() to
 * change the server's next answers and asked() to see which requests really went out. asked() also
 * empties that record, so each check covers only what came since the one before. Time passes only
 * as frames are played, which makes timeouts and retries repeatable.
 */
#include "assets/AssetServer.h"
#include "assets/framework/OrvantaMainthreadDispatcher.h"
#include "engine/net/HttpPeer.h"

using namespace game;
using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;
using testing::StartsWith;

namespace {

struct Framework : AssetServer {
    void logOn() {
        waitFor(Orvanta::Auth_IsAuthenticated);
        // Drops the requests of the login from the record, so that tests count only their own.
        asked();
    }
    HttpAnswer get() { return result(Orvanta::Http_Get({.url = http.address() + "/city/auth/x"})); }
    void play(int frames) {
        // A frame is 0.01 seconds, so play(510) makes 5.1 seconds pass.
        for (int i = 0; i < frames; ++i) app.engine.frame(0.01);
    }
    // The routine holds a reference to the notes, which must therefore outlive it. The letter
    // tells the order in which routines finish.
    static Routine<> note(std::string& notes, char letter, int frameCount = 0) {
        co_await frames(frameCount);
        notes += letter;
    }
};

}  // namespace

TEST_F(Framework, RunsWhatIsCommittedUntilItIsShutDown) {
    client.reset();
    // A dispatcher that is already in the scene is taken over at the start; a second one would run
    // beside it.
    Object& own = app.engine.root().add("OrvantaMainthreadDispatcher");
    own.add<OrvantaMainthreadDispatcher>();
    restart();
    EXPECT_EQ(app.engine.root().findAll<OrvantaMainthreadDispatcher>().size(), 1u);

    std::string notes;
    // Routines in one list run one after the other, so b waits for the two frames of a though it
    // needs none itself. Those committed singly run beside them, which puts c first: "cab".
    std::vector<Routine<>> inTurn;
    inTurn.push_back(note(notes, 'a', 2));
    inTurn.push_back(note(notes, 'b'));
    app.engine.root().find<OrvantaMainthreadDispatcher>()->Commit(std::move(inTurn));
    Orvanta::Mainthread_Commit(note(notes, 'c'));
    Orvanta::Mainthread_Commit(note(notes, 'x', 10));
    // Committing alone runs nothing; the first letter needs a frame.
    EXPECT_EQ(notes, "");
    play(4);
    EXPECT_EQ(notes, "cab");

    // Here x has waited for only 4 of its 10 frames and is given up, and y is no longer accepted.
    // Twenty more frames would have been enough for both.
    Orvanta::Shutdown();
    Orvanta::Mainthread_Commit(note(notes, 'y'));
    play(20);
    EXPECT_EQ(notes, "cab");
    EXPECT_EQ(downloadList().error, ListDownloadError::OrvantaNotReady);
    EXPECT_EQ(get().reason, "Orvanta is null.");
}

TEST_F(Framework, HandsOverWhatTheAddressSaid) {
    client->notifications.Debug_WriteURLScheme("city://host?a=1&b=2");
    // The address waits in a file, with its ?, = and & percent-encoded, until somebody can receive
    // it. Setting the receiver hands it over and deletes the file, so it isn't told twice.
    std::string file = folder / "client/files/URLSchemeFile";
    EXPECT_EQ(engine::files::read(file), "city://host%3Fa%3D1%26b%3D2\n");
    std::vector<Notifications::Parameters> got;
    Orvanta::Notification_SetURLSchemeReceiver([&](const auto& said) { got.push_back(said); });
    EXPECT_FALSE(engine::files::size(file));
    // A second = ends the value, so c=3=4 gives "3", and d is dropped for having none. Of these
    // four events only two reach the receiver.
    for (const char* event : {"URLScheme:city://host?c=3=4&d", "URLScheme:city://host/page?a=1",
                              "Other:city://host?a=1", "URLScheme"}) {
        OrvantaMainthreadDispatcher::OnNativeEvent(event);
    }
    EXPECT_THAT(got, ElementsAre(ElementsAre(Pair("a", "1"), Pair("b", "2\n")),
                                 ElementsAre(Pair("c", "3")), IsEmpty()));
}

// --- the token ---

TEST_F(Framework, KeepsItsTokenAndRenewsARefusedOne) {
    logOn();
    std::string token = folder / "client/files/framework/token.orvanta";
    EXPECT_EQ(engine::files::read(token), "sample-token");
    // Whoever reads the token is logged in, so the file must be open to its owner alone.
    auto rights = std::filesystem::status(token).permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    restart();
    EXPECT_TRUE(Orvanta::Auth_IsAuthenticated());

    int logons = 0;
    Orvanta::Auth_SetOnAuthenticated([&] { ++logons; });
    // Passing null doesn't remove the callback. It is told at once, as the client is logged in
    // already, and again after the renewal, which makes the 2 below.
    Orvanta::Auth_SetOnAuthenticated(nullptr);
    spoil("/x", [](auto& answer) { answer.status = 401; });
    EXPECT_TRUE(get().status.isAuthFailed);
    // The refusal drops the login at once and the request itself isn't repeated. The renewal
    // follows by itself, as "refresh" shows.
    EXPECT_FALSE(Orvanta::Auth_IsAuthenticated());
    waitFor(Orvanta::Auth_IsAuthenticated);
    EXPECT_THAT(asked(), ElementsAre("x", "refresh"));
    EXPECT_EQ(logons, 2);

    EXPECT_EQ(Orvanta::Auth_Logout(), "");
    EXPECT_FALSE(engine::files::size(token));
    EXPECT_EQ(Orvanta::Auth_Logout(), "not logged in yet.");
    // Without a token the request is refused on this side with a code of its own, and the server
    // hears nothing of it.
    HttpAnswer refused = get();
    EXPECT_EQ(refused.code, 10401);
    EXPECT_TRUE(refused.status.isAuthFailed);
    EXPECT_THAT(asked(), IsEmpty());
}

TEST_F(Framework, GivesUpAfterFourTries) {
    std::vector<int> codes;
    auto failed = [&](int code, const std::string&) { codes.push_back(code); };
    // Only the first of these is taken back further down. The second stays on, so the renewal
    // fails later though the boot succeeds.
    Orvanta::forceFailFirstBoot = Orvanta::forceFailTokenRefresh = true;
    Orvanta::Auth_SetOnBootAuthFailed(failed);
    Orvanta::Auth_SetOnBootAuthFailed(nullptr);
    waitFor([&] { return codes.size() == 1; });
    EXPECT_THAT(asked(), ElementsAre("boot", "boot", "boot", "boot"));
    // Again null changes nothing. A callback set after the failure hears of it at once, but with
    // code 0, not the 499 of the failure itself.
    Orvanta::Auth_SetOnBootAuthFailed(nullptr);
    Orvanta::Auth_SetOnBootAuthFailed(failed);  // told at once
    Orvanta::forceFailFirstBoot = false;
    // Says whether a new attempt was started: true after the failure, false once logged in.
    EXPECT_TRUE(Orvanta::Auth_AttemptAuthenticationIfNeed());
    logOn();
    EXPECT_FALSE(Orvanta::Auth_AttemptAuthenticationIfNeed());

    Orvanta::Auth_SetOnRefreshAuthFailed(failed);
    Orvanta::Auth_SetOnRefreshAuthFailed(nullptr);
    // Reports a refusal without any request. It sets off the renewal, which also gives up after
    // four tries, with code 500.
    Orvanta::CheckAuthFailed(401);
    waitFor([&] { return codes.size() == 3; });
    Orvanta::Auth_SetOnRefreshAuthFailed(nullptr);
    EXPECT_THAT(codes, ElementsAre(499, 0, 500));
    EXPECT_THAT(asked(), testing::SizeIs(4));
}

// --- requests ---

TEST_F(Framework, SendsItsHeadersWithEveryKindOfRequest) {
    offer("a", {{"Assets/a.txt", "1"}});
    downloadList();
    logOn();
    // A zero byte and one that isn't valid UTF-8 show that bodies pass unchanged both ways. The
    // length is given because the literal would otherwise end at the zero.
    const std::string bytes("\0\xff", 2);
    HttpPeer peer([&](const std::string&) -> HttpPeer::Answer {
        return {HttpPeer::ok(bytes, "Connection: close\r\n")};  // or a call might go into its end
    });
    // The errand names a header that the framework sets too. The request has to carry the
    // framework's 1.0.0 for it, while "own" passes through.
    HttpErrand errand{.url = peer.url("/"), .headers = {{"appversion", "mine"}, {"own", "1"}}};
    auto check = [&](auto request, const char* method, const std::string& body) {
        auto answer = result(std::move(request));
        EXPECT_EQ(std::string(answer.body.begin(), answer.body.end()), bytes);
        EXPECT_EQ(answer.connectionId.size(), 36u);
        // The \r after a value makes sure that it ends there. The Authorization is "sample-token"
        // in Base64, and the blank line right before the body shows that nothing else is sent,
        // such as the "not sent" of the last call.
        EXPECT_THAT(
            peer.requests().back(),
            AllOf(StartsWith(method), HasSubstr("appversion: 1.0.0\r"), HasSubstr("own: 1"),
                  HasSubstr("resversion: all_asset:1.0.0\r"),
                  HasSubstr("Authorization: c2FtcGxlLXRva2Vu"), EndsWith("\r\n\r\n" + body)));
    };
    check(Orvanta::Http_Get(errand), "GET", "");
    check(Orvanta::Http_Post(errand, "市長"), "POST", "市長");
    check(Orvanta::Http_Put(errand, "市長"), "PUT", "市長");
    check(Orvanta::Http_Delete(errand), "DELETE", "");
    check(Orvanta::Http_GetByBytes(errand), "GET", "");
    check(Orvanta::Http_Post(errand, toBytes(bytes)), "POST", bytes);
    check(Orvanta::Http_Put(errand, toBytes(bytes)), "PUT", bytes);
    check(Orvanta::Http_DeleteByBytes(errand, "not sent"), "DELETE", "");

    // An id given by the caller is kept; the others above were made up, with 36 characters each.
    errand.connectionId = "mine";
    client->OnValidateHttpResponse = [](auto&, auto&, auto&, std::string& reason) {
        reason = "forged";
        return false;
    };
    HttpAnswer answer = result(Orvanta::Http_Get(errand));
    EXPECT_EQ(answer.connectionId + " " + answer.reason, "mine forged");
}

TEST_F(Framework, AsksTheHooksOfEachKindOfDownload) {
    offer("a", {{"Assets/a.txt", "1"}});
    // The preload list names the bundle a, so one preload makes two requests: one for this file
    // and one for the bundle.
    engine::files::write(folder / "server/first.json", R"({"bundleNames":["a"]})");
    logOn();
    HttpPeer peer([&](const std::string& request) -> HttpPeer::Answer {
        auto file = downloads.answer(
            {.method = "GET", .target = request.substr(4, request.find(' ', 4) - 4)});
        return {HttpPeer::ok(file ? file->body : "")};
    });
    // Leads downloads to the peer, which keeps the raw requests with their headers. The manifest
    // has to be renewed, as it holds addresses made from the old base.
    AppDefine::BASE_DLURL() = peer.url(world::Downloads::kPath);
    Orvanta::Debug_Manifest_RenewRuntimeManifest();
    auto marking = [](std::string kind) {
        return [kind](auto&, HeaderMap) { return HeaderMap{{"kind", kind}}; };
    };
    client->assetBundleListGetRequestHeaderDelegate = marking("list");
    client->assetBundlePreloadListGetRequestHeaderDelegate = marking("preload");
    client->assetBundleGetRequestHeaderDelegate = marking("bundle");
    std::vector<std::string> ids;
    // One handler sees the answers of all three kinds, and the start of the id tells them apart.
    client->httpResponseHandlingDelegate = [&](auto& answer) {
        ids.push_back(answer.connectionId);
    };
    downloadList();
    result(Orvanta::AssetBundle_Preload(
        Orvanta::OnAssetBundleDownloadUrlRequired("all_asset") + "first.json",
        [](const auto&) { return yes(); }, [](double) {}, 1, 10));
    EXPECT_THAT(peer.requests(), ElementsAre(HasSubstr("kind: list"), HasSubstr("kind: preload"),
                                             HasSubstr("kind: bundle")));
    EXPECT_THAT(ids, ElementsAre(StartsWith("assetbundlelist_"), StartsWith("preloadlist_"),
                                 StartsWith("assetbundle_")));
}

TEST_F(Framework, RefusesAnswersAtItsGate) {
    std::string notes, version;
    Orvanta::Maintenance_SetOnMaintenance([&] { return note(notes, 'm'); });
    Orvanta::Debug_SetOverridePoint_OnNewAppRequested([&](auto& told) { version += told; });
    const char* kBoth = "good status code but under maintenance or failed to auth or both.";
    // Each row gives what the server sends, which failure is forced, and what must come out of it.
    // A failing code is followed by the answer's body in the reason; 599 counts as maintenance
    // while 404 is just an error.
    const struct {
        int sent;
        bool* force;
        int code;
        std::string reason;
        OrvantaStatus status;
    } cases[] = {
        {200, nullptr, 200, "", {}},
        {404, nullptr, 404, "httpResponseCodeError:sample-token", {}},
        {599, nullptr, 599, "httpResponseCodeError:sample-token", {true, false}},
        {200, &Orvanta::forceMaintenance, 200, kBoth, {true, false}},
        {200, &Orvanta::forceFailHttp, 200, "intentional http failure.", {}},
        {200, &Orvanta::forceFailAuthentication, 200, kBoth, {false, true}},
        {200,
         &Orvanta::forceSetHttpCodeAsUnauthorized,
         401,
         "httpResponseCodeError:",
         {false, true}},
    };
    for (const auto& one : cases) {
        // Rows that end as a failed login drop the token, so every round has to start logged in.
        logOn();
        spoil("/x", [&](auto& answer) {
            answer.status = one.sent;
            answer.headers.emplace_back("AppVersion", "2.0");
        });
        if (one.force) *one.force = true;
        HttpAnswer answer = get();
        // Has to come before the next round's login, which a failure still forced would hit as
        // well.
        Orvanta::ResetAllForceSetting();
        EXPECT_EQ(answer.code, one.code);
        EXPECT_EQ(answer.reason, one.reason);
        EXPECT_EQ(answer.status.ToString(), one.status.ToString()) << one.reason;
    }
    // Maintenance was met twice, by the 599 and by the forced one, and each time its routine ran.
    EXPECT_EQ(notes, "mm");
    EXPECT_EQ(version, "2.0");  // of the good one only

    logOn();
    spoil("/x", [](auto& answer) { answer.way = world::HttpAnswer::Way::NeverSent; });
    auto late = start(bag, Orvanta::Http_Get({.url = http.address() + "/city/auth/x"}));
    // 510 frames are 5.1 seconds, just past the limit of 5. An answer that never comes then ends
    // as a 408.
    play(510);
    ASSERT_TRUE(late->result());
    EXPECT_EQ(text(late->result()->code, " ", late->result()->reason), "408 timeout. sec:5");
}

// --- files by their addresses ---

TEST_F(Framework, KeepsFilesByTheirAddresses) {
    logOn();
    spoil("?v=2", [](auto& answer) { answer.body = "newer"; });
    std::string url = http.address() + "/city/auth/file";
    auto load = [&](const char* query) {
        return Orvanta::Persist_URLCaching_Load<std::string>("kept", url + query, toText);
    };
    auto first = start(bag, load("?v=1"));
    auto second = result(load("?v=1"));
    EXPECT_EQ(*second.object, "sample-token");
    // Two loads of one address at the same time share a single request and even the object made
    // from it.
    EXPECT_EQ(first->result()->object, second.object);
    restart();
    EXPECT_EQ(*result(load("?v=1")).object, "sample-token");
    // The path stays the same but the query has changed, so the stored file is out of date and is
    // fetched anew.
    EXPECT_EQ(*result(load("?v=2")).object, "newer");
    EXPECT_THAT(asked(), ElementsAre("file?v=1", "file?v=2"));

    // Purging goes by the address without its query: v=7 was never stored, yet the file of v=2 is
    // gone.
    Orvanta::Persist_URLCaching_Purge("kept", url + "?v=7");
    result(load("?v=2"));
    Orvanta::Persist_URLCaching_PurgeByDomain("kept");
    result(load("?v=2"));
    EXPECT_THAT(asked(), testing::SizeIs(2));

    // Whoever has such a file has no say in the framework's login.
    spoil("?v=3", [](auto& answer) { answer.status = 401; });
    EXPECT_EQ(result(load("?v=3")).code, 401);
    EXPECT_TRUE(Orvanta::Auth_IsAuthenticated());
}

TEST_F(Framework, KeepsFilesByAnyKeys) {
    auto load = [&](const std::string& key, const std::string& content,
                    URLCache::Converter<std::string> convert = toText) {
        spoil("/file", [content](auto& answer) { answer.body = content; });
        auto run = start(bag, Orvanta::Persist_URLCaching_Load<std::string>(
                                  "kept", key, http.address() + "/city/auth/file", convert));
        waitFor([&] { return run->isDone(); });
        // A routine that threw leaves no result, which is told apart here from any content.
        return run->result() ? *run->result()->object : "thrown";
    };
    // Each key has itself as content, so two keys that ended up in one file would give each other
    // away. The pairs differ only after a space or a #, where an address might be cut.
    for (const char* key : {"girl one", "girl two", "girl#1", "girl#2", "0010", "8"}) {
        EXPECT_EQ(load(key, key), key);
    }
    // The scheme isn't part of the key, so this finds the file of "girl one" and leaves the new
    // content alone.
    EXPECT_EQ(load("https://girl one", "not fetched"), "girl one");

    // What one converter can't read is still there for the next.
    auto refuse = [](const Bytes&) -> std::string { throw std::runtime_error("unreadable"); };
    // The bytes are stored though the converter throws, so the second load reads them from there
    // and needs no request.
    EXPECT_EQ(load("other", "kept", refuse), "thrown");
    EXPECT_EQ(load("other", "not fetched"), "kept");
}
