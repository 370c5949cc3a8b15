#include <algorithm>
#include <cmath>

#include "engine/text/Fonts.h"
#include "engine/text/FontSet.h"
#include "engine/text/GlyphPictures.h"
#include "engine/text/TextData.h"

namespace engine {

namespace {

// Larger letters are drawn at this size and enlarged.
constexpr float kLargestPixels = 256;
// No outline is wider than this, nor than its letters are large.
constexpr float kWidestOutline = 64;

// The nearest whole number; for all that is near the screen, much quicker than std::round.
float toWhole(float v) {
    if (!(std::abs(v) < 65536)) return std::round(v);
    return static_cast<float>(static_cast<int>(v + 65536.5f)) - 65536;
}

float toStep(float pixels, float step) {
    return std::max(step, std::round(pixels / step) * step);
}

// Pixels a unit to draw the letters' pictures in. A text that is growing or shrinking goes on with
// those it has until it comes to rest; otherwise each size on the way would be drawn.
float pictureScale(const TextData& data, float scale) {
    bool isSteady = !data.lastScale || std::abs(scale - data.lastScale) < scale * 0.001f;
    float change = scale / data.pictureScale;
    if (isSteady || change < 0.6f || change > 1.5f) data.pictureScale = scale;
    data.lastScale = scale;
    return data.pictureScale;
}

// Gathers the corners of letters and hands them to the painter by the dozen.
class LetterPainter {
public:
    LetterPainter(Painter& painter, GlyphPictures& pictures)
        : mPainter(painter), mPictures(pictures) {}
    ~LetterPainter() { flush(); }

    // Glyphs from their line's start; `scale` is pixels of the pictures a unit. On whole pixels the
    // start must be on one, too.
    template <bool isOnPixels>
    void paint(std::span<const PlacedGlyph> glyphs, size_t fromByte, size_t toByte, Vec2 start,
               float scale, const GlyphPictures::Look& look, uint32_t color) {
        GlyphPictures::Set& set = mPictures.set(look);
        const float unit = 1 / scale;
        for (const PlacedGlyph& glyph : glyphs) {
            if (glyph.byte < fromByte || glyph.byte >= toByte) continue;
            GlyphPictures::Picture& picture = set.pictures[glyph.glyph];
            if (!picture.isDrawn) mPictures.draw(set, glyph.glyph);
            if (!picture.texture) continue;
            if (picture.texture != mTexture || mEnd == std::end(mCorners)) flush();
            mTexture = picture.texture;

            float x = glyph.x * scale, y = glyph.y * scale;
            if (isOnPixels) x = toWhole(x), y = toWhole(y);
            float left = start.x + (x + picture.left) * unit;
            float right = start.x + (x + picture.right) * unit;
            float bottom = start.y + (y + picture.bottom) * unit;
            float top = start.y + (y + picture.top) * unit;
            mEnd[0] = {left, bottom, picture.u0, picture.v0, color};
            mEnd[1] = {right, bottom, picture.u1, picture.v0, color};
            mEnd[2] = {right, top, picture.u1, picture.v1, color};
            mEnd[3] = {left, top, picture.u0, picture.v1, color};
            mEnd += 4;
        }
    }

private:
    void flush() {
        if (mEnd != mCorners) mPainter.quads({mCorners, mEnd}, mTexture);
        mEnd = mCorners;
    }

    Painter& mPainter;
    GlyphPictures& mPictures;
    const Texture* mTexture = nullptr;
    Vertex mCorners[4 * 64];
    Vertex* mEnd = mCorners;
};

// Where the character of this number begins.
size_t byteOf(const std::string& text, size_t character) {
    if (character >= text.size()) return text.size();
    size_t byte = 0;
    for (; byte < text.size(); ++byte) {
        if ((text[byte] & 0xC0) != 0x80 && !character--) break;
    }
    return byte;
}

}  // namespace

void TextLayout::paint(Painter& painter, Vec2 upperLeft, Color tint, size_t from, size_t to) const {
    if (!mData || mData->glyphs.empty()) return;
    const TextData& data = *mData;
    const TextStyle& style = data.style;
    // Letters of other fonts may reach out of their line a little.
    float reach = style.outline + style.size * 0.3f;
    if (!painter.isVisible({upperLeft.x - reach, upperLeft.y - data.size.y - reach,
                            data.size.x + 2 * reach, data.size.y + 2 * reach})) {
        return;
    }

    Matrix toPixels = painter.toPixels();
    Vec2 right = toPixels.x.xy(), up = toPixels.y.xy();
    float scale = std::sqrt(std::abs(right.x * up.y - right.y * up.x));
    if (!(scale > 0.001f)) return;
    float inPictures = pictureScale(data, scale);
    float slack = scale * 0.001f;
    bool isOnPixels = inPictures == scale && std::abs(right.x - scale) < slack &&
                      std::abs(up.y - scale) < slack && std::abs(right.y) < slack &&
                      std::abs(up.x) < slack;

    size_t fromByte = from ? byteOf(data.text, from) : 0;
    size_t toByte = to == kAll ? kAll : byteOf(data.text, to);
    LetterPainter letters(painter, *Fonts::get().mPictures);
    auto paintAll = [&](bool isOutline) {
        for (const GlyphRun& run : data.runs) {
            const TextSpan& span = data.spans[run.span];
            if (!(span.size > 0)) continue;
            const TextLine& line = data.lines[run.line];
            std::span glyphs(data.glyphs.data() + run.begin, run.end - run.begin);
            Vec2 start = upperLeft + Vec2{line.rect.x, line.baseline};
            Color color = isOutline
                              ? style.outlineColor.withAlpha(style.outlineColor.a * span.color.a)
                              : span.color;
            uint32_t packed = (color * tint).packed();

            float wanted = span.size * inPictures;
            GlyphPictures::Look look{std::min(toStep(wanted, 0.5f), kLargestPixels), 0,
                                     style.isBold};
            if (isOutline) {
                float width = style.outline * look.pixels / span.size;
                look.outline = toStep(std::min({width, look.pixels, kWidestOutline}), 0.25f);
            }
            if (isOnPixels && wanted < kLargestPixels) {
                Vec2 pixel = toPixels.apply(start);
                start = {(toWhole(pixel.x) - toPixels.origin.x) / scale,
                         (toWhole(pixel.y) - toPixels.origin.y) / scale};
                letters.paint<true>(glyphs, fromByte, toByte, start, scale, look, packed);
            } else {
                letters.paint<false>(glyphs, fromByte, toByte, start, look.pixels / span.size, look,
                                     packed);
            }
        }
    };
    if (style.outline > 0) paintAll(true);
    paintAll(false);
}

}  // namespace engine
