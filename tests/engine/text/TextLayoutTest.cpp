/*
 * Lays out texts with the fixture's real fonts and checks line breaks, widths, mark-up, carets and
 * the fitting of long texts. Most expectations rest on one measure: at size 30 a kanji or kana is
 * 30 wide, so a width divided by 30 is the number of letters that fit. Offsets in lines, spans and
 * carets count bytes of UTF-8, three for a kana.
 */
#include <gmock/gmock.h>

#include "engine/text/FontSet.h"
#include "engine/text/Markup.h"
#include "engine/text/Shaper.h"
#include "TextFixture.h"

using namespace engine;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

struct TextLayoutTest : TextFixture {
    TextStyle style;  // of size 30, in which kanji and kana are 30 wide

    // Cuts the text at the bytes of each line; a line break belongs to neither line beside it.
    std::vector<std::string> linesOf(const TextLayout& layout) {
        std::vector<std::string> lines;
        for (const TextLine& line : layout.lines()) {
            lines.push_back(layout.text().substr(line.begin, line.end - line.begin));
        }
        return lines;
    }
};

}  // namespace

TEST_F(TextLayoutTest, BreaksLinesByTheRulesOfJapanese) {
    // The first two cases mark the edge: five letters fill 150 exactly, and one unit less sends
    // the last to the next line.
    struct {
        const char* text;
        float width;
        std::vector<std::string> lines;
    } cases[] = {
        {"今日は晴れ", 150, {"今日は晴れ"}},
        {"今日は晴れ", 149, {"今日は晴", "れ"}},
        {"いい天気。はい", 120, {"いい天", "気。はい"}},     // no full stop at the start
        {"彼は「はい」と", 90, {"彼は", "「は", "い」と"}},  // nor brackets on their own
        {"カードキャップ", 120, {"カード", "キャップ"}},     // nor small kana and long marks
        {"Lv up now", 75, {"Lv up ", "now"}},                // words stay whole
        {"Wonderful", 60, {"Wond", "erfu", "l"}},            // if they can
        {"一\n\n二", 300, {"一", "", "二"}},
        {"𠮷野家でいい天気。", 120, {"𠮷野家で", "いい天", "気。"}},  // Pango's own way, too
    };
    for (const auto& c : cases) {
        EXPECT_THAT(linesOf(TextLayout(c.text, style, c.width)), ElementsAreArray(c.lines))
            << c.text;
    }
}

TEST_F(TextLayoutTest, BreaksLinesWhereJapaneseReadsWell) {
    // These lines may end before they are full. In the first case ten letters would fit, but the
    // break comes after the sixth, behind the comma.
    struct {
        const char* text;
        float width;
        std::vector<std::string> lines;
    } cases[] = {
        {"花が咲くと、街がにぎわう", 300, {"花が咲くと、", "街がにぎわう"}},
        {"好きな花の話になると止まらない", 360, {"好きな花の話になると", "止まらない"}},
        {"建てたくて、この子ばかり", 270, {"建てたくて、", "この子ばかり"}},
        {"街の力が上がります", 210, {"街の力が", "上がります"}},
        {"ひとやすみ大歓迎です", 270, {"ひとやすみ大", "歓迎です"}},  // no rest of one letter
        {"朝、ひるごはんにパンを食べる",
         210,
         {"朝、ひるごはん", "にパンを食べる"}},  // nor another line
        {"無事に勝てましたね。おつかれさまでした。",
         245,
         {"無事に勝てました", "ね。おつかれさま", "でした。"}},
    };
    for (const auto& c : cases) {
        EXPECT_THAT(linesOf(TextLayout(c.text, style, c.width)), ElementsAreArray(c.lines))
            << c.text;
    }
}

// Texts of simple letters don't go through Pango, yet must look as if they did.
TEST_F(TextLayoutTest, SimpleTextsAreLaidOutAsPangoWould) {
    // Shapes each text directly as the measure, then asks the layout for a caret at the byte of
    // every glyph and compares the two places.
    FontSet set(kFiles);
    Shaper shaper(set);
    for (std::string text : {"お知らせ Lv.25 ♥ 100%", "♥ 髙島屋　é—“x”", "(´・ω・`)ゞ〜…①㌔ｶ"}) {
        TextData data;
        data.text = text;
        // An uneven size, so that rounding in one of the two ways would show; the style below must
        // have the same.
        data.spans = {{text.size(), 0, 30.3f, {}}};
        shaper.place(data, TextLayout::kUnlimited);
        style.size = 30.3f;
        TextLayout quick(text, style);
        EXPECT_NEAR(quick.size().x, data.lines[0].rect.w, 0.05f);
        for (const PlacedGlyph& glyph : data.glyphs) {
            EXPECT_NEAR(quick.caret(glyph.byte).x, glyph.x, 0.05f) << text << " at " << glyph.byte;
        }
    }
}

TEST_F(TextLayoutTest, NumbersHoldTogetherAtTheirMarks) {
    auto width = [&](const char* text) { return TextLayout(text, style).size().x; };
    // A mark between digits takes less room than the same mark at the end. Between letters it
    // doesn't, as the last line shows.
    EXPECT_LT(width("1,500"), width("1500,") - 3);
    EXPECT_LT(width("Lv.25"), width("Lv25.") - 3);
    EXPECT_FLOAT_EQ(width("a,b"), width("ab,"));
}

TEST_F(TextLayoutTest, LettersOfOtherFontsDontMoveTheLine) {
    TextLayout plain("あ\nあ", style), mixed("♥𠮷\nあ", style);
    ASSERT_EQ(mixed.lines().size(), 2u);
    // The first line of mixed holds letters from another font, whose own height must not push the
    // baseline down.
    for (int i : {0, 1}) EXPECT_EQ(mixed.lines()[i].baseline, plain.lines()[i].baseline);
    EXPECT_EQ(mixed.size().y, plain.size().y);
}

TEST_F(TextLayoutTest, ShowsEscapedNamesAsTheyAre) {
    style.hasMarkup = true;
    for (std::string name :
         {"<size=999>大", "</color>", "size=99", "/color", "<|>", "|", "a<", "花子"}) {
        // The name stands between a real < and >, so "size=99" would turn into a tag if the escape
        // covered only the brackets within the name.
        TextLayout line("<color=#ff0000><" + escapeMarkup(name) + ">size=9></color>", style);
        EXPECT_EQ(line.text(), "<" + name + ">size=9>");
    }
    // Shortening counts the letters shown and doesn't cut through an escape.
    EXPECT_EQ(TextLayout::shortened(escapeMarkup("い<size=9>ろ"), style, {90, 30}).text(), "い<s…");
}

TEST_F(TextLayoutTest, ReadsMarkup) {
    style.color = {0, 0, 0, 1};
    // Each span is given by the byte where it ends, counted without the tags. The colour is packed
    // as alpha, blue, green, red, so #00ff0080 becomes 8000ff00. Tags needn't nest: in the fourth
    // case </size> ends the size while the blue opened after it goes on. A null text means that
    // the source comes out unchanged, as faulty tags are plain text.
    struct {
        const char *source, *text;
        std::vector<std::string> spans;  // as "end size colour"
    } cases[] = {
        {"plain", "plain", {"5 30 ff000000"}},
        {"<Color=#FF0000>red</COLOR>!", "red!", {"3 30 ff0000ff", "4 30 ff000000"}},
        {"<color=\"#00ff0080\">g</color>", "g", {"1 30 8000ff00"}},
        {"<color=#ff0000>a<size=34>b<color=#0000ff>c</size>d</color>e</color>",
         "abcde",
         {"1 30 ff0000ff", "2 34 ff0000ff", "3 34 ffff0000", "4 30 ffff0000", "5 30 ff0000ff"}},
        {"<color=#ff0000>open", "open", {"4 30 ff0000ff"}},
        {"x</size></color>", "x", {"1 30 ff000000"}},
        {"1<2 <b> <color=red> <color=#12> <size=x> <size=-1> <", nullptr, {"52 30 ff000000"}},
        {"<color=#ff0000></color>", "", {"0 30 ff000000"}},
    };
    for (const auto& c : cases) {
        std::string text;
        std::vector<TextSpan> spans;
        readMarkup(c.source, style, 1, text, spans);
        EXPECT_EQ(text, c.text ? c.text : c.source);
        std::vector<std::string> found;
        for (const TextSpan& span : spans) {
            char line[40];
            snprintf(line, sizeof line, "%zu %g %08x", span.end, span.size, span.color.packed());
            found.push_back(line);
        }
        EXPECT_THAT(found, ElementsAreArray(c.spans)) << c.source;
    }
    std::string typed = "<color=#ff0000>player</color>";
    EXPECT_EQ(TextLayout(typed, style).text(), typed) << "mark-up is off unless asked for";
}

TEST_F(TextLayoutTest, CaretsNeverStandInsideACharacter) {
    // か with a mark of its own, é in two parts, a family joined of three.
    std::string text = "あか\u3099e\u0301👨\u200D👩\u200D👧う";
    std::vector<size_t> stops;
    TextLayout layout(text, style);
    // Goes along the line in steps of one unit and some way past its end, so the stop behind the
    // last letter is found too.
    for (float x = 0; x < layout.size().x + 20; ++x) {
        size_t stop = layout.byteAt({x, -10});
        if (stops.empty() || stop != stops.back()) stops.push_back(stop);
    }
    // か with its mark takes 3 + 3 bytes, é takes 1 + 2, and the family 4 + 3 + 4 + 3 + 4, which
    // leads from 3 to 9, 12 and 30.
    EXPECT_THAT(stops, ElementsAre(0, 3, 9, 12, 30, 33));
    for (size_t byte = 9; byte < 12; ++byte) {
        EXPECT_EQ(layout.caret(byte).x, layout.caret(9).x) << "byte " << byte;
    }

    TextLayout broken("いろは\nに", style, 60);  // いろ, は, に
    // Byte 6 is both the end of the first line and the start of the second; the caret goes to the
    // second.
    EXPECT_EQ(broken.caret(6).x, 0);
    EXPECT_LT(broken.caret(6).top(), broken.caret(3).y) << "after ろ the next line begins";
    // Byte 9 is the line break itself, so the caret stands behind は.
    EXPECT_EQ(broken.caret(9).x, 30);
    EXPECT_EQ(broken.byteAt({500, -500}), broken.text().size());
    EXPECT_GT(TextLayout("", style).caret(0).h, 0) << "an empty field has a caret, too";
}

TEST_F(TextLayoutTest, BrokenTextShowsAsBoxes) {
    using namespace std::string_view_literals;
    // Cut, stray, overlong and surrogate bytes, and a zero byte. The sv suffix keeps the length,
    // without which that text would end after the a.
    for (std::string_view text :
         {"a\xE3\x81"sv, "a\xFF"sv, "a\0"sv, "a\xC0\x80\x80"sv, "a\xED\xA0\x80"sv}) {
        TextLayout layout(text, style);
        // One byte for the a and three for U+FFFD.
        EXPECT_EQ(layout.text().substr(0, 4), "a\uFFFD");
        LetterRecorder painter;
        layout.paint(painter, {});
        EXPECT_GE(painter.letters.size(), 2u);
    }
}

TEST_F(TextLayoutTest, TabsOfAnyWidthComeToAnEnd) {
    style.hasMarkup = true;
    // Two hundred tabs at this size must be laid out in full: more than a million units, so over
    // 5000 for each.
    EXPECT_GT(TextLayout("<size=8192>" + std::string(200, '\t'), style).size().x, 1e6f);
}

TEST_F(TextLayoutTest, LongTextsAreFittedOrShortened) {
    TextLayout line = TextLayout::fitted("いろはにほへと", style, {140, 35}, 10);
    // Seven letters in 140 leave 20 for each.
    EXPECT_FLOAT_EQ(line.size().x, 140) << "in size 20";
    TextLayout broken = TextLayout::fitted("いろはにほへと", style, {140, 70}, 10);
    EXPECT_EQ(broken.lines().size(), 2u) << "two lines allow for larger letters";
    EXPECT_LE(broken.size().x, 140);
    EXPECT_LE(broken.size().y, 70);
    // A text that fits keeps its size of 30 and isn't enlarged to fill the box.
    EXPECT_EQ(TextLayout::fitted("いろは", style, {140, 35}, 10).size(), (Vec2{90, 30}));

    // The dots take the room of a letter, so three places show two letters and the dots. A height
    // of 70 allows two lines, and the cut comes at the end of the second. Without a limit in
    // height each paragraph is cut on its own.
    struct {
        const char* text;
        Vec2 box;
        const char* shown;
    } cases[] = {
        {"いろは", {90, 30}, "いろは"},
        {"いろはに", {90, 30}, "いろ…"},
        {"いろはにほへと", {90, 70}, "いろはにほ…"},
        {"いろはに\nほへと", {90, TextLayout::kUnlimited}, "いろ…\nほへと"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(TextLayout::shortened(c.text, style, c.box).text(), c.shown);
    }
    style.hasMarkup = true;
    // The cut falls inside the coloured part; tags take no room and don't show.
    TextLayout marked = TextLayout::shortened("い<color=#ff0000>ろはに</color>ほ", style, {90, 30});
    EXPECT_EQ(marked.text(), "いろ…");
}
