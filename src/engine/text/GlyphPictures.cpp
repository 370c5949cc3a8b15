/*
 * Turns glyph outlines into pictures with FreeType and hands them to the store, with one set of
 * pictures for each look. A caller asks for the set of a look and has the glyphs drawn in it that
 * aren't yet. Drawing loads an outline or builds the box, emboldens it, strokes an edge around it
 * and fills both into one buffer of coverage. The start of a frame counts frames and drops sets
 * once the pictures take too many pixels, so a reference to a set must not be held across it.
 */
#include "engine/text/GlyphPictures.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/core/Log.h"
#include "engine/gfx/Atlas.h"
#include "engine/text/FontSet.h"

namespace engine {

namespace {

// Pictures may take this many pixels before unused ones go.
constexpr size_t kRoom = 6 << 20;
// How much wider the strokes of bold letters are, in sizes. Kanji have less room between lines.
constexpr Vec2 kBoldness{0.042f, 0.026f};

// FreeType measures in 64ths of a pixel: 1.5 pixels become 96.
FT_Pos toFt(float pixels) {
    return std::lround(pixels * 64);
}

// A drawing of lines and curves that is its own.
class Drawing {
public:
    Drawing(FT_Library library, int points, int contours) : mLibrary(library) {
        isValid = !FT_Outline_New(library, points, contours, &outline);
        // FT_Outline_New sets the counts to the full capacity. They go back to zero because both
        // addBox and the stroker's export append behind what is counted.
        outline.n_points = outline.n_contours = 0;
    }
    ~Drawing() {
        if (isValid) FT_Outline_Done(mLibrary, &outline);
    }
    // A copy would free the same arrays a second time.
    Drawing(const Drawing&) = delete;
    Drawing& operator=(const Drawing&) = delete;

    FT_Outline outline;
    bool isValid;

private:
    FT_Library mLibrary;
};

// The frame that stands for a glyph no font has.
void addBox(FT_Outline& outline, float size) {
    float edge = std::max(1.f, size * 0.05f);
    auto add = [&](float left, float bottom, float right, float top) {
        for (auto [x, y] : {std::pair(left, bottom), {left, top}, {right, top}, {right, bottom}}) {
            outline.tags[outline.n_points] = FT_CURVE_TAG_ON;
            outline.points[outline.n_points++] = {toFt(x), toFt(y)};
        }
        // A contour is stored as the index of its last point: 3 for the first rectangle, 7 for the
        // second.
        outline.contours[outline.n_contours++] = outline.n_points - 1;
    };
    // At size 100 the frame spans 6 to 44 across and 0 to 72 up; with an edge of 5 the hole spans
    // 11 to 39 and 5 to 67.
    float left = size * 0.06f, right = size * 0.44f, top = size * 0.72f;
    add(left, 0, right, top);
    add(right - edge, edge, left + edge, top - edge);  // the other way round: a hole
}

// Fills a drawing into `coverage`, keeping what is denser there.
void fill(FT_Library library, FT_Outline& outline, const FT_BBox& box,
          std::vector<uint8_t>& coverage) {
    std::vector<uint8_t> drawn(coverage.size());
    FT_Bitmap bitmap{};
    bitmap.width = static_cast<unsigned>(box.xMax - box.xMin);
    bitmap.rows = static_cast<unsigned>(box.yMax - box.yMin);
    // A positive pitch puts the top row first in memory.
    bitmap.pitch = static_cast<int>(bitmap.width);
    bitmap.buffer = drawn.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    // Moves the lower left corner of the box to the bitmap's origin. The box is in whole pixels,
    // the outline in 64ths. The caller's points are changed, so a drawing can be filled only once
    // this way.
    FT_Outline_Translate(&outline, -box.xMin * 64, -box.yMin * 64);
    FT_Outline_Get_Bitmap(library, &outline, &bitmap);
    // The maximum can't overflow as a sum could: 200 and 90 give 200.
    for (size_t i = 0; i < coverage.size(); ++i) coverage[i] = std::max(coverage[i], drawn[i]);
}

}  // namespace

size_t GlyphPictures::Hash::operator()(const Look& look) const {
    auto part = [](float pixels) { return static_cast<size_t>(pixels * 64); };
    // Size 20, bold and without an outline gives 1280 * 2 + 1 = 2561. Looks less than a 64th apart
    // may share a hash, but equality still compares the exact floats.
    return part(look.pixels) * 2 + look.isBold + (part(look.outline) << 20);
}

GlyphPictures::GlyphPictures(const FontSet& fonts, Fonts::Store store)
    : mFonts(fonts), mStore(std::move(store)) {
    if (FT_Stroker_New(fonts.library(), &mStroker)) throw std::bad_alloc();
}

GlyphPictures::~GlyphPictures() {
    // The stroker uses the library's memory, so the library must still be open here. Fonts
    // declares its font set before the pictures and thus destroys it after them.
    FT_Stroker_Done(mStroker);
}

GlyphPictures::Set& GlyphPictures::set(const Look& look) {
    Set& set = mSets[look];
    set.look = look;
    set.lastFrame = mFrame;
    // Glyphs may have been numbered since the last call. New entries are zeroed, so they count as
    // not drawn, and the 64 spare ones save a resize for every newcomer. Ask for the set after the
    // glyphs to be shown have their numbers.
    if (set.pictures.size() < mFonts.glyphCount()) set.pictures.resize(mFonts.glyphCount() + 64);
    return set;
}

void GlyphPictures::startFrame() {
    ++mFrame;
    if (mPixels < kRoom) return;
    auto drop = [this](auto isUnused) {
        std::erase_if(mSets, [&](const auto& entry) { return isUnused(entry.second); });
        // Counted afresh from the sets that remain, as erasing doesn't subtract anything.
        mPixels = 0;
        for (const auto& [look, set] : mSets) {
            for (const SpritePtr& kept : set.kept) {
                mPixels += static_cast<size_t>(kept->size.x * kept->size.y);
            }
        }
    };
    // The frame number has just gone up, so a set used in the frame before has lastFrame + 1 ==
    // mFrame and stays.
    drop([this](const Set& set) { return set.lastFrame + 1 < mFrame; });
    // Still full of letters that were shown some time: those of now are soon drawn again.
    if (mPixels > kRoom * 3 / 4) drop([](const Set&) { return true; });
}

void GlyphPictures::draw(Set& set, uint32_t number) {
    Picture& picture = set.pictures[number];
    picture = {};
    // Set before anything can fail: a blank, broken or too large glyph counts as drawn, with a
    // null texture, and needn't be tried again.
    picture.isDrawn = true;
    const Look& look = set.look;
    const FontSet::Glyph& glyph = mFonts.glyph(number);
    FT_Library library = mFonts.library();

    FT_Outline outline;
    // Room for two rectangles. It lives as long as the function because `outline` borrows its
    // points.
    Drawing box(library, 8, 2);
    if (number == FontSet::kBlank) return;
    if (number == FontSet::kBox) {
        if (!box.isValid) return;
        addBox(box.outline, look.pixels);
        outline = box.outline;
    } else {
        // At 72 dots per inch a point is a pixel, and a width of 0 means the same as the height.
        FT_Set_Char_Size(glyph.face, 0, toFt(look.pixels), 72, 72);
        if (FT_Load_Glyph(glyph.face, glyph.index, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) ||
            glyph.face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
            logWarning("Glyph ", glyph.index, " of font ", glyph.face->family_name, " is broken");
            return;
        }
        // Copies only the pointers. The changes below therefore reach the face's glyph slot, which
        // the next load on that face fills again.
        outline = glyph.face->glyph->outline;
    }
    if (!outline.n_points) return;
    if (look.isBold) {
        // Emboldening grows the outline to the right and upwards, so half of it is taken back to
        // keep the letter centred. At 50 pixels, x is 134 and the shift 67, in 64ths.
        FT_Pos x = toFt(look.pixels * kBoldness.x), y = toFt(look.pixels * kBoldness.y);
        FT_Outline_EmboldenXY(&outline, x, y);
        FT_Outline_Translate(&outline, -x / 2, -y / 2);
    }

    // Both stay 0 without an outline, and `points` then tells the steps below that there is no
    // edge.
    FT_UInt points = 0, contours = 0;
    if (look.outline > 0) {
        FT_Stroker_Set(mStroker, toFt(look.outline), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Stroker_ParseOutline(mStroker, &outline, false);
        FT_Stroker_GetCounts(mStroker, &points, &contours);
    }
    Drawing edge(library, static_cast<int>(points), static_cast<int>(contours));
    if (points && edge.isValid) FT_Stroker_Export(mStroker, &edge.outline);

    FT_BBox edges;
    FT_Outline_Get_CBox(points ? &edge.outline : &outline, &edges);
    // Rounds outwards to whole pixels, so that no partly covered pixel is cut off: -70 becomes -2,
    // and 130 becomes 3.
    edges = {edges.xMin >> 6, edges.yMin >> 6, (edges.xMax + 63) >> 6, (edges.yMax + 63) >> 6};
    int width = static_cast<int>(edges.xMax - edges.xMin);
    int height = static_cast<int>(edges.yMax - edges.yMin);
    if (width > Atlas::kLargest || height > Atlas::kLargest) return;
    std::vector<uint8_t> coverage(static_cast<size_t>(width) * height);
    // A stroke covers only a band along the contour, so the letter itself is filled too.
    fill(library, outline, edges, coverage);
    if (points) fill(library, edge.outline, edges, coverage);

    std::vector<uint32_t> pixels(coverage.size());
    // Gives white multiplied by its alpha: 0x80 becomes 0x80808080. With four equal bytes their
    // order doesn't matter.
    std::transform(coverage.begin(), coverage.end(), pixels.begin(),
                   [](uint8_t alpha) { return alpha * 0x01010101u; });
    SpritePtr sprite = mStore(pixels, width, height);
    if (!sprite) return;
    picture.left = static_cast<float>(edges.xMin);
    picture.right = static_cast<float>(edges.xMax);
    picture.bottom = static_cast<float>(edges.yMin);
    picture.top = static_cast<float>(edges.yMax);
    picture.u0 = sprite->uv.x;
    picture.u1 = sprite->uv.right();
    picture.v0 = sprite->uv.y;
    picture.v1 = sprite->uv.top();
    picture.texture = sprite->texture.get();
    mPixels += pixels.size();
    set.kept.push_back(std::move(sprite));
}

}  // namespace engine
