/*
 * Drives the web view as a player would, against an HTTP server that answers from a map of paths.
 * A test fills the map, loads an address, and then reads the view's state, the requests that
 * reached the server and the height of the laid-out sheet. That height is the main evidence that a
 * style was applied or a picture has come. Since the network takes real time while the pilot plays
 * the frames, the tests wait for conditions instead of fixed spans.
 */
#include "shell/web/WebView.h"

#include <gmock/gmock.h>

#include <thread>

#include "base/device/Services.h"
#include "engine/app/App.h"
#include "engine/gfx/Bitmap.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/net/HttpPeer.h"
#include "engine/pilot/Pilot.h"
#include "engine/platform/services/DesktopServices.h"
#include "engine/ui/Canvas.h"
#include "shell/ShellWidgets.h"
#include "shell/text/TextManager.h"

using namespace game;
using testing::HasSubstr;

namespace {

// The order of the members matters: the pilot takes the app's window, the services take the
// folder's path, and the server's answers look into the files, which therefore outlive it.
struct Web : testing::Test {
    TemporaryFolder folder;
    App app{{.title = "web",
             .width = 800,
             .height = 600,
             .isVisible = false,
             .texts = TextManager::forLayout}};
    Pilot pilot{app.window};
    DesktopServices services{folder.path()};
    Bag bag;
    std::map<std::string, std::string> files;  // of the server, by their paths
    HttpPeer server{[this](const std::string& request) -> HttpPeer::Answer {
        // From "GET /a/one HTTP/1.1" begin is 4 and the path is "/a/one". A query would belong to
        // the key.
        size_t begin = request.find(' ') + 1;
        auto file = files.find(request.substr(begin, request.find(' ', begin) - begin));
        // An entry that is already a whole response goes out as it is, which lets a test set
        // redirects and headers. Others are wrapped as a success, and an unknown path gets a 404.
        if (file != files.end() && file->second.starts_with("HTTP/")) return {file->second};
        return {file == files.end() ? "HTTP/1.1 404 Lost\r\nContent-Length: 4\r\n\r\nlost"
                                    : HttpPeer::ok(file->second)};
    }};
    std::vector<std::string> opened;  // outside the game
    WebView* view = nullptr;

    Web() {
        registerShellWidgets(app.layouts);
        Connected<PlatformServices>::connect(bag, services.all);
        // Notes the last argument of the command instead of starting a program, so a test can see
        // which address would have left the game.
        services.desktop.start = [this](const std::vector<std::string>& command) {
            opened.push_back(command.back());
            return true;
        };
        auto& camera = app.engine.root().add("camera").add<Camera>();
        Object& sheet = app.engine.root().add("sheet");
        auto& canvas = sheet.add<Canvas>();
        // As large as the window, so positions of taps and heights on the canvas share one unit.
        canvas.reference = {800, 600};
        canvas.camera = &camera;
        view = app.layouts.load("layouts/WebFrame.xml")->instantiate(sheet).get<WebView>();
        view->object().fillParent();
    }
    // Covers the page but not necessarily its pictures, which may come after isLoading() has
    // turned false. Whoever needs those waits for the height.
    void wait() {
        waitFor([&] { return !view->isLoading(); });
        pilot.play(0.1);
    }
    void waitFor(const std::function<bool()>& condition) {
        auto isSo = [&] {
            // Lets real time pass at each check, which the network needs however quickly the
            // frames are played.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return condition();
        };
        pilot.waitFor("the files of the page", isSo, 600);
    }
    std::string asked() { return server.requests().back().substr(4, 10); }
    // In canvas units, of which a page's pixel takes two: a picture of 900 pixels adds 1800.
    float height() { return pilot.find("sheet/scroll/sheet")->size().y; }
};

}  // namespace

TEST_F(Web, ShowsPagesAndFollowsTheirLinks) {
    std::string words;
    for (int i = 0; i < 40; ++i) words += "花ざかりの街で、";
    // Three kinds of address, seen from /a/one: "../look.css" is /look.css, "two" is /a/two, and
    // "/big.png" starts at the root.
    files["/a/one"] =
        "<link rel=stylesheet href='../look.css'><script>document.write('no')</script>"
        "<a href='two'>次へ</a><p>" +
        words + "</p><img src='/big.png'>";
    files["/look.css"] = "a { display: block; height: 100px }";
    files["/big.png"] = encodePng(Bitmap(50, 900));
    files["/a/two"] =
        "<a href='mailto:a@example.com'>手紙</a><p id=far style='margin-top:2000px'>end";
    view->load(server.url("/a/one"));
    wait();
    waitFor([&] { return height() > 1800; });
    // 320 characters of 16 pixels, in lines of less than 400
    EXPECT_GT(height(), 2 * (900 + 100 + 14 * 25));

    // Heights count from below. The link's 100 pixels fill about 200 units at the top of the 600,
    // so 560 lies within it.
    pilot.tapAt({60, 560});
    wait();
    EXPECT_THAT(server.requests().back(), testing::StartsWith("GET /a/two "));
    pilot.tapAt({60, 560});
    EXPECT_THAT(opened, testing::ElementsAre("mailto:a@example.com"));

    auto* scroll = pilot.find("scroll")->get<ScrollView>();
    // 1 is the top and 0 the end, so the new page starts at its top.
    EXPECT_EQ(scroll->position().y, 1);
    pilot.turnWheel("scroll", 3);
    pilot.play(1);
    // The position is a share of what can be scrolled, the height less the 600 in view. Multiplied
    // back, three notches of the wheel make 3 * 140 units.
    EXPECT_NEAR((1 - scroll->position().y) * (height() - 600), 3 * 140, 1);
    view->load(server.url("/a/two#far"));
    wait();
    EXPECT_LT(scroll->position().y, 0.2f);
}

TEST_F(Web, OffersToTryAgain) {
    // The path isn't in the map yet, so the server answers 404.
    view->load(server.url("/later"));
    wait();
    EXPECT_TRUE(view->hasFailed());
    files["/later"] = "<p>戻りました";
    pilot.tap("retry");
    wait();
    EXPECT_FALSE(view->hasFailed());

    // Of the game's own files, only the help is a page.
    for (std::string address : {"file:///android_asset/help/index.htm?first=1",
                                "file:///android_asset/help/../settings.json", "file:///etc/passwd",
                                "javascript:1", ""}) {
        view->load(address);
        wait();
        EXPECT_EQ(view->hasFailed(), !address.ends_with("first=1")) << address;
    }
    auto heightOf = [&](const std::string& page) {
        view->load("file:///android_asset/help/" + page);
        wait();
        return height();
    };
    for (std::string page : {"vip", "world_live"}) {
        // The index with these parameters has to show the named page itself. Equal heights are the
        // sign of it, and the plain index must differ, or the comparison would prove nothing.
        float height = heightOf("index.htm?first=help_" + page + "&second=tips_" + page);
        EXPECT_EQ(height, heightOf(page + ".htm"));
        EXPECT_NE(height, heightOf("index.htm"));
    }
}

TEST_F(Web, SeeksWhatAPageNamesWhereItWasRedirectedTo) {
    auto moved = [](const std::string& to) {
        return "HTTP/1.1 302 Moved\r\nLocation: " + to + "\r\nContent-Length: 0\r\n\r\n";
    };
    files["/old"] = moved("/new/page");
    // Relative addresses go by where the page was found, not by /old: look.css is sought in /new,
    // is moved to /styles, and its more.css is then sought there too.
    files["/new/page"] =
        "<link rel=stylesheet href=look.css><a href=next>次へ</a><img src=big.png><p id=end>.";
    files["/new/look.css"] = moved("/styles/look.css");
    files["/styles/look.css"] = "@import 'more.css';";
    files["/styles/more.css"] = "a { display: block; height: 1000px }";
    files["/new/big.png"] = encodePng(Bitmap(50, 900));
    view->load(server.url("/old"));
    // Needs both the link's 1000 pixels from the imported style and the picture's 900.
    waitFor([&] { return height() > 2 * 1900; });

    auto* scroll = pilot.find("scroll")->get<ScrollView>();
    // The part after # has to survive the redirect for the view to arrive at the end.
    view->load(server.url("/old#end"));
    waitFor([&] { return !view->isLoading(); });  // before its picture makes it longer
    EXPECT_LT(scroll->position().y, 0.1f);
    waitFor([&] { return height() > 2 * 1900; });
    scroll->toTop();
    pilot.tapAt({60, 560});
    wait();
    EXPECT_THAT(server.requests().back(), testing::StartsWith("GET /new/next "));
}

// The header names the page's encoding and @charset that of the style. The class and the selector
// are different bytes for the same character, so the 900 pixels appear only if both are decoded.
TEST_F(Web, ReadsPagesAndStylesInTheEncodingsThatTheyName) {
    // <p class=花>花ざかりの街, and its style
    files["/page"] = HttpPeer::ok(
        "<link rel=stylesheet href=look.css>"
        "<p class=\x89\xD4>\x89\xD4\x82\xB4\x82\xA9\x82\xE8\x82\xCC\x8A\x58",
        "Content-Type: text/html; charset=Shift_JIS\r\n");
    files["/look.css"] = "@charset \"euc-jp\"; .\xB2\xD6 { height: 900px }";
    view->load(server.url("/page"));
    waitFor([&] { return height() > 1800; });
}

// One page has a cell spanning as many columns as a 32-bit int can hold, the other a style that
// imports itself. Both must end as a failure rather than keep the view busy.
TEST_F(Web, SaysThatItCantShowAPageWithoutMeasure) {
    files["/self.css"] = "@import 'self.css';";
    files["/wide"] = "<table><td colspan=2147483647>";
    files["/circle"] = "<link rel=stylesheet href=self.css>";
    for (const char* page : {"/wide", "/circle"}) {
        view->load(server.url(page));
        waitFor([&] { return view->hasFailed(); });
    }
    // Trying again has to fetch the style anew, since the page itself hasn't changed. Its 2000
    // pixels are 4000 units.
    files["/self.css"] = "html { height: 2000px }";
    pilot.tap("retry");
    waitFor([&] { return height() >= 4000; });
    EXPECT_FALSE(view->hasFailed());
}

TEST_F(Web, ShowsTheNextPageAlthoughATapOnTheOldOneFails) {
    files["/endless"] =
        "<style>a { display: block; height: 200px }"
        "a:hover { --c: var(--c); color: var(--c) }</style><a href=other>次へ</a>";
    view->load(server.url("/endless"));
    wait();
    HttpPeer late{
        [](const std::string&) -> HttpPeer::Answer { return {"", HttpPeer::Then::FallSilent}; }};
    // The tap takes its time, and on a busy machine so long that the view would give the page up.
    view->hooks.onRequest = [](HttpRequest& request) { request.silenceLimit = 0; };
    view->load(late.url());
    // The next page must be under way before the tap, which then meets the old page while it still
    // shows.
    waitFor([&] { return !late.requests().empty(); });
    pilot.tapAt({60, 560});
    // The old page's failure belongs to that page: it must neither stop the load nor mark the view
    // as failed.
    EXPECT_TRUE(view->isLoading());
    EXPECT_FALSE(view->hasFailed());
    late.add(HttpPeer::ok("<p style='height:2000px'>"));
    wait();
    EXPECT_FALSE(view->hasFailed());
    EXPECT_GE(height(), 4000);
}

// The pictures that never come stand first in the page. If they held up those behind them, the
// twelve of 100 pixels, each in a paragraph of its own, wouldn't reach 2 * 12 * 100 units.
TEST_F(Web, ShowsItsPicturesThoughThoseOfAnotherServerNeverCome) {
    HttpPeer silent{
        [](const std::string&) -> HttpPeer::Answer { return {"", HttpPeer::Then::FallSilent}; }};
    view->hooks.onRequest = [](HttpRequest& request) { request.silenceLimit = 0; };
    for (int i = 0; i < 12; ++i) files["/news"] += "<img src='" + silent.url(text("/", i)) + "'>";
    for (int i = 0; i < 12; ++i) {
        files["/news"] += text("<p><img src='/", i, "'>");
        files[text("/", i)] = encodePng(Bitmap(50, 100));
    }
    view->load(server.url("/news"));
    waitFor([&] { return height() > 2 * 12 * 100; });
}

TEST_F(Web, LeavesOutPicturesWithoutEndAndForgetsAPageThatFailed) {
    // Pictures of the help that aren't there count like any others, and need no server.
    for (int i = 0; i < 300; ++i) {
        files["/many"] += "<img src='file:///android_asset/help/" + std::to_string(i) + ".png'>";
    }
    files["/many"] += "<img src=big.png>";
    files["/one"] = "<img src=big.png>";
    files["/big.png"] = encodePng(Bitmap(50, 900));
    view->load(server.url("/many"));
    wait();
    view->load(server.url("/one"));
    waitFor([&] { return height() > 1800; });
    // The picture is asked for once, and after /one: behind the 300 others in /many it was left
    // out.
    EXPECT_THAT(server.requests(),
                testing::ElementsAre(HasSubstr("GET /many"), HasSubstr("GET /one"),
                                     HasSubstr("GET /big.png")));

    view->load(server.url("/none"));
    wait();
    // No taller than the window, so nothing of the long page before it is left.
    EXPECT_LE(height(), 600);
}
