/*
 * Paints into a hidden window or a target, reads the pixels back and compares them with colours
 * worked out by hand. A painter comes from the renderer's begin() with a view; what it paints is
 * gathered until finish(), so pixels may be read only after that. One unit of the usual view is
 * one pixel, with the origin in the lower left corner, whereas bitmaps count their rows from the
 * top. The tests go from blending, borders and clips to batches, materials and the places on the
 * atlas.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Sprites.h"
#include "engine/gfx/Window.h"

namespace engine {
namespace {

constexpr int kSide = 64;
// Centre, size in units and the pixels to fill: as the last two agree, a rectangle's coordinates
// are also those of its pixels.
constexpr View kView{{kSide / 2.f, kSide / 2.f}, {kSide, kSide}, {0, 0, kSide, kSide}};
constexpr Rect kAll{0, 0, kSide, kSide};
constexpr Color kRed{1, 0, 0}, kGreen{0, 1, 0}, kBlue{0, 0, 1}, kWhite, kBlack{0, 0, 0};

// The colour of a pixel counted from the lower left corner, as it is painted.
std::string hex(uint32_t pixel) {
    // Six digits and the closing zero fit. The lowest byte is red, so the text reads in the order
    // red, green, blue.
    char out[8];
    std::snprintf(out, sizeof out, "%02x%02x%02x", pixel & 255, pixel >> 8 & 255,
                  pixel >> 16 & 255);
    return out;
}
std::string at(const Bitmap& bitmap, int x, int y) {
    // Turns the row around: y = 0 is the last row of the bitmap, 63 in a screen of 64.
    return hex(bitmap.at(x, bitmap.height - 1 - y));
}

// Alike but for the rounding of the driver.
MATCHER_P(Near, wanted, "") {
    auto part = [](const std::string& text, size_t i) {
        return std::stoi(text.substr(i, 2), nullptr, 16);
    };
    for (size_t i : {0, 2, 4}) {
        // Each channel may be off by 2 of 255, so "7f" passes for "80", but a wrong blend doesn't.
        if (std::abs(part(arg, i) - part(wanted, i)) > 2) return false;
    }
    return true;
}

struct Drawing : testing::Test {
    Window window{"test", kSide, kSide, false};
    Renderer renderer;

    // A square of four colours, by rows from the top.
    SpritePtr quarters(int side, Color a, Color b, Color c, Color d) {
        // The side should be even, or the quarters differ in size. Row 0 is the top one, so a and
        // b are the upper colours.
        Bitmap bitmap(side, side);
        for (int y = 0; y < side; ++y) {
            for (int x = 0; x < side; ++x) {
                bitmap.at(x, y) = (y < side / 2   ? x < side / 2 ? a : b
                                   : x < side / 2 ? c
                                                  : d)
                                      .packed();
            }
        }
        return renderer.atlas().add(bitmap.pixels, side, side);
    }
    SpritePtr plain(Color color) { return quarters(8, color, color, color, color); }

    // Takes any callable that accepts a Painter, and hands it one for the whole screen, which is
    // cleared first.
    template <class Paint>
    Bitmap draw(Paint&& paint, Color clear = kBlack) {
        paint(renderer.begin(kView, nullptr, clear));
        renderer.finish();
        return renderer.readScreen(kSide, kSide);
    }
};

TEST_F(Drawing, MixesColoursAsStraightAlphaDoes) {
    Bitmap half(8, 8, 0x80000080);  // half-transparent red, multiplied
    auto glass = renderer.atlas().add(half.pixels, 8, 8);
    auto picture = quarters(8, kRed, kGreen, kBlue, kWhite);
    Bitmap shown = draw(
        [&](Painter& painter) {
            drawSprite(painter, *picture, {0, 32, 32, 32});
            // The tint also multiplies the picture's alpha, so half of the green background comes
            // through.
            drawSprite(painter, *picture, {32, 32, 32, 32}, {1, 0.5f, 0.25f, 0.5f});
            drawSprite(painter, *glass, {0, 0, 16, 32});
            // Multiplies the alpha of what follows: the blue rectangle, half-transparent itself,
            // covers only a quarter.
            painter.setAlpha(0.5f);
            drawRect(painter, {16, 0, 16, 32}, {0, 0, 1, 0.5f});
            drawSprite(painter, *glass, {32, 0, 16, 32});
            painter.setAlpha(1.1f);  // as an ease that overshoots has it
            drawRect(painter, {48, 0, 8, 32}, {1, 0.8f, 0.3f});
        },
        {0, 1, 0});
    EXPECT_EQ(at(shown, 4, 60), "ff0000");
    EXPECT_EQ(at(shown, 28, 60), "00ff00");
    EXPECT_EQ(at(shown, 4, 36), "0000ff");
    EXPECT_EQ(at(shown, 28, 36), "ffffff");
    EXPECT_THAT(at(shown, 36, 60), Near("808000"));  // red under a tint, half of it
    // Half of the tint (1, 0.5, 0.25) and half of green give 0.5, 0.75 and 0.125.
    EXPECT_THAT(at(shown, 60, 36), Near("80c020"));  // white
    EXPECT_THAT(at(shown, 8, 16), Near("807f00"));
    // A quarter of blue over three quarters of green, 0.25 * 255 being 0x40. The glass beside it
    // does the same with red.
    EXPECT_THAT(at(shown, 24, 16), Near("00bf40"));
    EXPECT_THAT(at(shown, 40, 16), Near("40bf00"));
    // An alpha above 1 counts as 1: the colour arrives as it was given, neither brightened nor
    // mixed with the green.
    EXPECT_THAT(at(shown, 52, 16), Near("ffcc4d"));
    // The first pixel right of the rectangle, which ends at 48 + 8.
    EXPECT_EQ(at(shown, 56, 16), "00ff00");
}

TEST_F(Drawing, KeepsTheBordersOfAStretchedSprite) {
    // A frame of red around a square of blue.
    Bitmap bitmap(16, 16, kRed.packed());
    for (int y = 4; y < 12; ++y) std::fill_n(&bitmap.at(4, y), 8, kBlue.packed());
    // A copy, so that the border can be set without touching the sprite that the atlas handed out.
    Sprite frame = *renderer.atlas().add(bitmap.pixels, 16, 16);
    frame.border = {4, 4, 4, 4};
    Bitmap shown = draw([&](Painter& painter) {
        drawSprite(painter, frame, {0, 0, 40, 64});
        drawSprite(painter, frame, {50, 0, 4, 64});  // no room for both borders
    });
    // Pixel 31, 55 tells borders from plain stretching. Stretched as a whole, the right border
    // would begin at 40 * 12 / 16 = 30 and the upper one at 48, and the pixel would be red. In the
    // narrow copy, 4 wide, the borders have to share the room, so its middle is red.
    for (auto [x, y, color] : {std::tuple{2, 32, "ff0000"},
                               {8, 32, "0000ff"},
                               {31, 55, "0000ff"},
                               {37, 32, "ff0000"},
                               {20, 62, "ff0000"},
                               {20, 2, "ff0000"},
                               {52, 32, "ff0000"},
                               {45, 32, "000000"}}) {
        EXPECT_EQ(at(shown, x, y), color) << x << ", " << y;
    }
}

TEST_F(Drawing, FillsByAnAmount) {
    auto white = plain(kWhite);
    auto clock = [&](float amount) {
        Bitmap shown = draw([&](Painter& painter) {
            drawFilled(painter, *white, kAll, FillDirection::Clockwise, amount);
        });
        std::string lit;
        // One point for each eighth of the circle, clockwise from the top, so the text shows how
        // far the fill has come: 0.125 lights the first, 0.5 the four on the right.
        for (auto [x, y] : {std::pair{40, 60},
                            {60, 40},
                            {60, 24},
                            {40, 4},
                            {24, 4},
                            {4, 24},
                            {4, 40},
                            {24, 60}}) {
            lit += at(shown, x, y) == "ffffff" ? '#' : '.';
        }
        return lit;
    };
    EXPECT_EQ(clock(0), "........");
    EXPECT_EQ(clock(0.125f), "#.......");
    EXPECT_EQ(clock(0.5f), "####....");
    EXPECT_EQ(clock(0.75f), "######..");
    EXPECT_EQ(clock(1), "########");

    Bitmap shown = draw([&](Painter& painter) {
        drawFilled(painter, *white, {0, 0, 64, 16}, FillDirection::LeftToRight, 0.25f);
        drawFilled(painter, *white, {32, 32, 16, 32}, FillDirection::BottomToTop, 0.5f);
    });
    // A quarter of 64 ends at 16: pixel 15 is the last one lit.
    EXPECT_EQ(at(shown, 15, 8) + at(shown, 16, 8), "ffffff000000");
    // Half of 32 counted from the bottom at 32 ends at 48.
    EXPECT_EQ(at(shown, 40, 47) + at(shown, 40, 48), "ffffff000000");
}

TEST_F(Drawing, CutsToAllClips) {
    auto picture = quarters(8, kRed, kGreen, kBlue, kWhite);
    Bitmap shown = draw([&](Painter& painter) {
        painter.pushClip({8, 8, 48, 48});
        // Clips narrow each other: together they leave 8 to 40 across and 8 to 56 upwards.
        painter.pushClip({0, 0, 40, 64});
        EXPECT_TRUE(painter.isVisible({0, 0, 20, 20}));
        // Within the outer clip but right of 40, where the inner one ends.
        EXPECT_FALSE(painter.isVisible({41, 0, 20, 64}));
        drawSprite(painter, *picture, kAll);
        painter.popClip();
        // With the inner clip gone the outer one holds again, so the bar reaches from 8 to 56 and
        // not to 64.
        drawRect(painter, {0, 16, 64, 4}, kGreen);
        painter.popClip();
        drawRect(painter, {0, 0, 64, 4}, kGreen);
    });
    for (auto [x, y, color] : {std::tuple{7, 40, "000000"},
                               {8, 40, "ff0000"},
                               {27, 40, "ff0000"},
                               {39, 40, "00ff00"},
                               {40, 40, "000000"},
                               {20, 55, "ff0000"},
                               {20, 56, "000000"},
                               {20, 24, "0000ff"},
                               {55, 18, "00ff00"},
                               {56, 18, "000000"},
                               {60, 2, "00ff00"}}) {
        EXPECT_EQ(at(shown, x, y), color) << x << ", " << y;
    }

    // A square on its corner, also when it's seen from behind.
    for (float flip : {1.f, -1.f}) {
        shown = draw([&](Painter& painter) {
            Matrix turned = Matrix::fromEuler({0, 0, 45});
            // Mirrors the square, so its corners run the other way round. The clip has to keep the
            // same side inside.
            turned.x = turned.x * flip;
            turned.origin = {32, 32};
            painter.setTransform(turned);
            painter.pushClip({-16, -16, 32, 32});
            // The clip keeps the transform it was pushed with; the picture after it is drawn
            // upright.
            painter.setTransform({});
            drawSprite(painter, *picture, kAll);
            painter.popClip();
        });
        EXPECT_EQ(at(shown, 24, 44), "ff0000");
        EXPECT_EQ(at(shown, 44, 24), "ffffff");
        // The turned square reaches 16 * 1.41 = 22.6 from its middle, but only along the axes.
        // This pixel lies in the box around it and outside the square itself, so clipping to the
        // box would not do.
        EXPECT_EQ(at(shown, 18, 52), "000000");
        EXPECT_EQ(at(shown, 50, 12), "000000");
    }
}

TEST_F(Drawing, KeepsTheOrderOfWhatOverlaps) {
    // Two pages' worth of textures, taking turns: what lies apart may share batches, no more.
    Bitmap bitmap(8, 8, kBlue.packed());
    // Has a texture of its own, so it can't share a draw with a sprite from the atlas.
    Sprite other{std::make_shared<Texture>(bitmap), {0, 0, 1, 1}, {8, 8}, {}};
    auto red = plain(kRed);
    Bitmap shown = draw([&](Painter& painter) {
        for (float x : {0.f, 16.f, 32.f, 48.f}) {
            drawSprite(painter, *red, {x, 0, 12, 64});
            drawSprite(painter, other, {x + 4, 16, 8, 32});
        }
        drawSprite(painter, *red, {0, 24, 64, 8});
        drawSprite(painter, other, {0, 28, 2, 2});
    });
    // The four red bars go in one draw and the four blue ones, each on top of its red bar, in a
    // second. The long red bar crosses the blue ones and needs a third, and the small blue square
    // on it a fourth.
    EXPECT_EQ(renderer.lastFrame().draws, 4);
    for (int x : {6, 22, 38, 54}) {
        EXPECT_EQ(at(shown, x, 20), "0000ff");
        // Here the long bar must cover the blue one. Had it joined the first red draw, this would
        // be blue.
        EXPECT_EQ(at(shown, x, 28), "ff0000");
        EXPECT_EQ(at(shown, x, 60), "ff0000");
    }
    EXPECT_EQ(at(shown, 1, 29), "0000ff");
}

TEST_F(Drawing, ColoursByMaterials) {
    auto picture = quarters(8, kRed, kGreen, kBlue, kWhite);
    Bitmap bitmap(8, 8);
    // Only the first four rows are filled; the lower half of the mask stays clear and hides what
    // it covers.
    for (int y = 0; y < 4; ++y)
        std::fill_n(&bitmap.at(0, y), 8, 0x80808080u);  // the upper half, half
    auto mask = renderer.atlas().add(bitmap.pixels, 8, 8);
    auto masked = Material::masked(*picture, *mask);
    Material own(R"(
uniform float strength;
uniform vec4 glow;
vec4 shade(vec2 uv, vec4 color) {
    return vec4(texture(picture, uv).bgr * strength + glow.rgb, 1.0);
})");

    Bitmap shown = draw(
        [&](Painter& painter) {
            painter.setMaterial(Material::gray().get());
            drawSprite(painter, *picture, {0, 0, 16, 16});
            // The sprite's pointer is gone after this statement, though the drawing happens later,
            // so the painter must hold on to what it needs.
            drawSprite(painter, *plain(kWhite), {48, 0, 16, 16}, {0, 1, 0, 1});  // as letters are
            painter.setMaterial(Material::additive().get());
            drawSprite(painter, *picture, {16, 0, 16, 16});
            painter.setMaterial(masked.get());
            drawSprite(painter, *picture, {32, 0, 16, 16});
            // A change holds from the next use on, not for what is painted already.
            own.set("strength", 1.f);
            painter.setMaterial(&own);
            drawSprite(painter, *picture, {0, 16, 16, 16});
            own.set("strength", 0.5f);
            own.set("glow", Color{0, 0.25f, 0, 1});
            // Set again although it is the same material, since that is what takes up the new
            // values.
            painter.setMaterial(&own);
            drawSprite(painter, *picture, {16, 16, 16, 16});
            painter.setMaterial(nullptr);
            drawSprite(painter, *picture, {32, 16, 16, 16});
        },
        kBlue);
    // Red counts 0.299 in the grey: 76, or 4c.
    EXPECT_THAT(at(shown, 3, 12), Near("4c4c4c"));
    // White tinted green becomes the grey of green, 0.587 * 255 = 150, so the tint is applied
    // before the grey.
    EXPECT_THAT(at(shown, 51, 12), Near("969696"));
    EXPECT_THAT(at(shown, 19, 12), Near("ff00ff"));
    // Half of red over half of the blue background.
    EXPECT_THAT(at(shown, 35, 12), Near("80007f"));
    EXPECT_THAT(at(shown, 43, 3), Near("0000ff"));
    EXPECT_THAT(at(shown, 3, 28), Near("0000ff"));
    // Swapping red and blue turns the red quarter blue; half of that and the glow of 0.25 green
    // give 00, 40 and 80.
    EXPECT_THAT(at(shown, 19, 28), Near("004080"));
    EXPECT_THAT(at(shown, 35, 28), Near("ff0000"));
}

TEST_F(Drawing, DrawsAFaultyMaterialAsUsual) {
    std::string heard;
    // Has to listen before the material is made, because the complaint comes from its constructor.
    LogListener listener([&](LogLevel, const std::string& line) { heard += line; });
    Material faulty("vec4 shade(vec2 uv, vec4 color) { return nonsense; }");
    EXPECT_TRUE(faulty.isFaulty());
    EXPECT_THAT(heard, testing::HasSubstr("nonsense"));
    Bitmap shown = draw([&](Painter& painter) {
        painter.setMaterial(&faulty);
        drawSprite(painter, *plain(kGreen), kAll);
    });
    EXPECT_EQ(at(shown, 32, 32), "00ff00");
}

TEST_F(Drawing, ShowsSeveralViewsAndTargets) {
    auto picture = quarters(8, kRed, kGreen, kBlue, kWhite);
    RenderTarget target(32, 32);
    constexpr View kPart{{0, 0}, {2, 2}, {0, 0, 16, 32}};
    // The view covers the left half of the target. The sprite takes the upper left quarter of the
    // view, pixels 0 to 8 across and 16 to 32 upwards.
    drawSprite(renderer.begin(kPart, &target, kGreen), *picture, {-1, 0, 1, 1});
    // Four pixels to a unit, with (100, 100) in the middle of the screen's right half, at pixel
    // 48, 32.
    View right{{100, 100}, {8, 16}, {32, 0, 32, 64}};
    Painter& painter = renderer.begin(kView, nullptr, kBlack);
    // Shows the target within the same frame, so the target's view is begun earlier.
    drawSprite(painter, {target.texture(), {0, 0, 1, 1}, {32, 32}, {}}, {0, 0, 32, 32});
    // Far wider than the view, which cuts it off at its edge. It is 4 units high, so 16 pixels,
    // from 32 to 48.
    drawRect(renderer.begin(right, nullptr, kBlue), {100, 100, 50, 4}, kWhite);
    EXPECT_EQ(right.toWorld(right.toPixel({103, 99})), (Vec2{103, 99}));
    renderer.finish();

    Bitmap drawn = target.read(), shown = renderer.readScreen(kSide, kSide);
    for (const Bitmap* bitmap :
         {&drawn, &shown}) {  // the target stands in the lower left of the screen
        EXPECT_EQ(at(*bitmap, 2, 30), "ff0000");
        EXPECT_EQ(at(*bitmap, 6, 18), "ffffff");
        EXPECT_EQ(at(*bitmap, 12, 30), "00ff00");
        // Outside the part that the view covers, so its green clearing must not reach here.
        EXPECT_EQ(at(*bitmap, 20, 4), "000000");
    }
    EXPECT_EQ(at(shown, 40, 31), "0000ff");
    EXPECT_EQ(at(shown, 47, 33), "0000ff");
    EXPECT_EQ(at(shown, 48, 33), "ffffff");
    EXPECT_EQ(at(shown, 48, 48), "0000ff");
}

TEST_F(Drawing, UsesFreedPlacesOfTheAtlasAgain) {
    Atlas& atlas = renderer.atlas();
    // Too wide for the atlas, and below nothing at all: either way there is no sprite, only null.
    EXPECT_EQ(atlas.add(std::vector<uint32_t>(600), 600, 1), nullptr);
    EXPECT_EQ(atlas.add({}, 0, 0), nullptr);

    Bitmap large(500, 500, kRed.packed());
    std::vector<Sprite> kept;
    auto fill = [&] {
        // Copies of the sprites are kept; the places stay taken as long as one holds the texture.
        for (int i = 0; i < 16; ++i) kept.push_back(*atlas.add(large.pixels, 500, 500));
    };
    fill();
    EXPECT_EQ(atlas.pages(), 1u);
    fill();
    // The first page takes all 16. If a later one takes 4, the second 16 need four more pages.
    EXPECT_EQ(atlas.pages(), 5u);  // later ones hold a quarter

    // What is painted keeps its pixels until it is drawn, even when nobody else holds it any more.
    Bitmap shown = draw([&](Painter& painter) {
        drawSprite(painter, kept[0], kAll);
        kept.clear();
        // If the place given up just before were handed out at once, the red sprite still waiting
        // to be drawn would come out green.
        kept.push_back(*atlas.add(Bitmap(500, 500, kGreen.packed()).pixels, 500, 500));
    });
    EXPECT_EQ(at(shown, 32, 32), "ff0000");
    kept.clear();
    renderer.finish();
    // Pages that have become empty are dropped once the frame is finished, down to the first.
    EXPECT_EQ(atlas.pages(), 1u);
    fill();
    // Fits only if all the places of the first page were really given back.
    EXPECT_EQ(atlas.pages(), 1u);
}

TEST_F(Drawing, NeverMixesNeighboursOnTheAtlas) {
    std::vector<SpritePtr> sprites;
    // Small squares of alternating colours, so that a pixel taken from a neighbour shows as the
    // wrong colour.
    for (int i = 0; i < 40; ++i) sprites.push_back(plain(i % 2 ? kRed : kGreen));
    Bitmap shown = draw([&](Painter& painter) {
        drawSprite(painter, *sprites[11], {0.3f, 0.7f, 31.1f, 62.2f});
        drawSprite(painter, *sprites[12], {32, 0, 32, 64});
    });
    for (int y = 2; y < 62; ++y) {
        // The red sprite ends at 31.4, so this column is covered only in part and its red is left
        // open. Green or blue in it would come from elsewhere.
        EXPECT_EQ(at(shown, 31, y).substr(2), "0000") << y;
        EXPECT_EQ(at(shown, 32, y), "00ff00") << y;
        EXPECT_EQ(at(shown, 63, y), "00ff00") << y;
    }
}

}  // namespace
}  // namespace engine
