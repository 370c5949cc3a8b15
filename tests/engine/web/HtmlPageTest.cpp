/*
 * Lays out HTML given as strings and checks that pages beyond the limits on size, nesting, style
 * sheets or time end in a PageError, while odd but modest ones pass. The fixture answers requests
 * for style sheets and pictures from memory. Refusals go through complaint(), which lays a page
 * out without painting it; the drawing tests call layOut() first, then paint() into a
 * LetterRecorder, and judge the result by the letters recorded.
 */
#include "engine/web/HtmlPage.h"

#include <gmock/gmock.h>

#include "engine/io/Files.h"
#include "engine/text/TextFixture.h"

using namespace engine;

namespace {

std::string times(int count, const std::string& text) {
    std::string all;
    for (int i = 0; i < count; ++i) all += text;
    return all;
}

struct Pages : TextFixture {
    std::string house = *files::read(SOURCE_DIR "/resources/page.css");
    SpritePtr tile = std::make_shared<Sprite>(Sprite{texture, {0, 0, 1, 1}, {10, 10}, {}});
    // Each sheet imports another one a folder deeper, so the addresses do not repeat and only a
    // limit on their number ends the loading.
    HtmlPage::Files files{[](const std::string& address) {
                              return HtmlPage::StyleSheet{"@import 'on/and_on.css';", address};
                          },
                          [this](const std::string&) { return tile; }};

    std::string complaint(const std::string& html) {
        try {
            HtmlPage(html, "http://localhost/", house, files).layOut({400, 300});
        } catch (const PageError& error) {
            return error.what();
        }
        return "none";
    }
};

}  // namespace

TEST_F(Pages, WithoutMeasureAreRefused) {
    for (auto [html, why] : std::initializer_list<std::pair<std::string, const char*>>{
             {"<style>@import 'a.css';</style>", "too many style sheets"},
             {times(100, "<span>"), "nested too deeply"},
             {times(20'000, "<span>"), "too"},
             {times(1'000'000, "<div>"), "too"},
             {"<table><td colspan=2147483647>", "spans too much"},
             {"<table><tr>" + times(900, "<td colspan=900>") + times(900, "<tr>"),
              "table is too large"},
             {"<style>" + times(20'000, "@media all{") + "</style>", "styles are nested"},
             {"<style>" + times(50'000, "a>") + "a{color:red}</style>", "styles are nested"},
             {"<p style='height:2000000000px'>", "too long"},
             {times(60, "<div style='float:left'>a b "), "takes too long"},
             {"<table><td colspan=-5 rowspan=0>a<td colspan=3>b", "none"},
             {times(300, "<h2>お知らせ</h2><table><tr><td rowspan=2>花の街<td>1<tr><td>2</table>"),
              "none"},
         }) {
        EXPECT_THAT(complaint(html), testing::HasSubstr(why)) << html.substr(0, 60);
    }
}

TEST_F(Pages, NumberTheItemsOfTheirLists) {
    LetterRecorder painter;
    HtmlPage page("<body style='background:none'><ol start=9> <li>a <li>b</ol>",
                  "http://localhost/", house, files);
    page.layOut({400, 300});
    page.paint(painter, {}, {0, 0, 400, 300});
    // Two letters for "9.", three for "10." and one for each item make 7; the spaces between the
    // items count for nothing.
    EXPECT_EQ(painter.letters.size(), std::string_view("9.a10.b").size());
}

TEST_F(Pages, DrawTinyTilesLarger) {
    LetterRecorder painter;
    HtmlPage page(
        "<body style='background:none'>" +
            times(20, "<div style='height:900px;background:url(a.png);background-size:1px 1px'>"),
        "http://localhost/", house, files);
    page.layOut({800, 400});
    page.paint(painter, {}, {0, 0, 800, 400});
    // At 1px a tile, one layer over 800 by 400 would take about 320,000 pictures, and the unclosed
    // divs stack twenty layers.
    EXPECT_THAT(painter.letters.size(), testing::AllOf(testing::Gt(20u), testing::Lt(20'000u)));
}

TEST_F(Pages, AreNotTheirOwnPicture) {
    // An empty src would resolve to the page's own address, so the picture callback must not be
    // asked at all.
    files.picture = [](const std::string& address) {
        ADD_FAILURE() << address;
        return nullptr;
    };
    EXPECT_EQ(complaint("<ul style='list-style:none'><li><img src=''>"), "none");
}

TEST_F(Pages, WalkOnlyTheTilesInView) {
    struct Counter : LetterRecorder {
        mutable int looks = 0;
        // Counts the look and, since the count is above zero by then, answers true.
        bool isVisible(const Rect&) const override { return ++looks; }
    } painter;
    HtmlPage page(
        "<body style='background:none;padding:0'>"
        "<div style='height:900000px;background:url(tile.png) 3px 3px'>",
        "http://localhost/", house, files);
    page.layOut({100, 100});
    page.paint(painter, {}, {0, 5000, 100, 100});
    EXPECT_LT(painter.looks, 400);
    // Tiles of 10 start at 3, so columns run from -7 to 93 and rows from 4993 to 5093, eleven each
    // way; tops are recorded with y pointing up.
    ASSERT_EQ(painter.letters.size(), 11u * 11u);
    EXPECT_EQ(painter.letters[0].left, -7);
    EXPECT_EQ(painter.letters[0].top, -4993);
}
