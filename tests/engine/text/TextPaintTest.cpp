/*
 * Checks how laid out text is painted, by painting it into a recorder and comparing the recorded
 * letters with expected colours, edges and counts. The fixture's counters tell how many pictures
 * were drawn for the letters and how wide the widest was. Most tests go through paint(), which
 * empties the recorder first; those that call layout.paint() themselves must clear it.
 */
#include <cmath>

#include "TextFixture.h"

using namespace engine;

namespace {

struct TextPaintTest : TextFixture {
    TextStyle style;
    LetterRecorder painter;

    // Returns the recorder's own list, so the next call overwrites what an earlier one returned.
    const std::vector<LetterRecorder::Letter>& paint(const TextLayout& layout, float scale,
                                                     Vec2 place = {}) {
        painter.transform.x = {scale, 0};
        painter.transform.y = {0, scale};
        painter.letters.clear();
        layout.paint(painter, place);
        return painter.letters;
    }
};

}  // namespace

TEST_F(TextPaintTest, OutlinesLieAroundAndBelowAllLetters) {
    style.outline = 3;
    style.outlineColor = {1, 0, 0, 1};
    auto& letters = paint(TextLayout("日本", style), 1);
    // Two characters give four letters: both outlines first, then both fills, so letters[i + 2] is
    // the fill that belongs to outline i.
    ASSERT_EQ(letters.size(), 4u);
    for (int i : {0, 1}) {
        const auto &outline = letters[i], &letter = letters[i + 2];
        EXPECT_EQ(outline.color, style.outlineColor.packed());
        EXPECT_EQ(letter.color, style.color.packed());
        for (float reach : {letter.left - outline.left, letter.bottom - outline.bottom,
                            outline.right - letter.right, outline.top - letter.top}) {
            EXPECT_NEAR(reach, 3, 1);
        }
    }
}

TEST_F(TextPaintTest, LettersStandOnWholePixels) {
    for (float scale : {1.f, 1.5f, 0.71f}) {
        for (const auto& letter : paint(TextLayout("お知らせ Lv.3", style), scale, {10.3f, 7.7f})) {
            for (float edge : {letter.left, letter.bottom, letter.right, letter.top}) {
                EXPECT_NEAR(edge, std::round(edge), 0.01f) << "at scale " << scale;
            }
        }
    }
}

// A web page can put one there.
TEST_F(TextPaintTest, ATextFarAwayKeepsItsPlace) {
    // 3e9 is beyond the largest 32-bit int, 2147483647, so snapping to whole pixels must not go
    // through such an integer.
    EXPECT_FLOAT_EQ(paint(TextLayout("遠", style), 1, {3e9f, 0}).at(0).left, 3e9f);
}

TEST_F(TextPaintTest, AGrowingTextDoesntDrawEverySize) {
    TextLayout layout("大", style);
    for (float scale = 0.8f; scale < 1; scale += 0.01f) paint(layout, scale);
    EXPECT_EQ(pictures, 1);
    float height = paint(layout, 1)[0].top - painter.letters[0].bottom;
    paint(layout, 1);
    EXPECT_EQ(pictures, 2) << "at rest it is drawn in its own size";
    EXPECT_NEAR(painter.letters[0].top - painter.letters[0].bottom, height, 2);
}

TEST_F(TextPaintTest, ShowsSomeCharactersOnly) {
    style.hasMarkup = true;
    TextLayout layout("い<color=#ff0000>ろ\nは</color>に", style);
    EXPECT_EQ(layout.characters(), 5u);
    // Indexed by the number of characters shown. The line break is the third character but has no
    // letter, so 2 and 3 both give two letters; 6 is past the end and shows all four.
    size_t expected[] = {0, 1, 2, 2, 3, 4, 4};
    for (size_t shown = 0; shown < std::size(expected); ++shown) {
        painter.letters.clear();
        layout.paint(painter, {}, {}, 0, shown);
        EXPECT_EQ(painter.letters.size(), expected[shown]) << shown << " characters";
    }
}

TEST_F(TextPaintTest, PicturesOfPastSizesMakeRoom) {
    std::weak_ptr<Texture> held = texture;
    // One use is the fixture's own pointer; the rest are held for letter pictures.
    auto sprites = [&] { return held.use_count() - 1; };
    for (int size = 100; size < 250; ++size) {
        fonts.onFrameStart({});
        style.size = static_cast<float>(size);
        paint(TextLayout("鬱麗警察", style), 1);
        EXPECT_EQ(painter.letters.size(), 4u);
    }
    EXPECT_LT(sprites(), pictures / 2);
}

TEST_F(TextPaintTest, NoOutlineMakesAHugePicture) {
    style.hasMarkup = true;
    // In both cases the outline is huge beside the letter: 4 / 0.0001 is 40,000 times the text
    // size.
    for (auto [text, outline] : {std::pair("<size=0.0001>鬱", 4.f), {"鬱", 100'000.f}}) {
        style.outline = outline;
        EXPECT_EQ(paint(TextLayout(text, style), 1).size(), 2u) << text;
    }
    // A dash three letters wide has no room in the atlas.
    style.outline = 0;
    // At full size the dash would be about 3 * 256 = 768 pixels wide, over the limit of 512.
    paint(TextLayout("<size=256>\u2E3B", style), 1);
    EXPECT_LE(widest, 512);
}
