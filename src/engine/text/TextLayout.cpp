/*
 * Turns a styled string into lines, runs and glyph places, kept in a TextData that the copies of a
 * layout share by a count. The constructor reads mark-up into plain text and spans, tries
 * placeSimply(), and leaves other texts to the Shaper behind a cache; arrangeLines() then sets
 * heights and alignment. fitted() and shortened() make whole layouts and judge them by their size,
 * while caret() and byteAt() walk the placed glyphs through eachStop(). Buffers and counts are
 * shared without a lock, so layouts belong to one thread.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Utf.h"
#include "engine/text/Fonts.h"
#include "engine/text/FontSet.h"
#include "engine/text/LayoutCache.h"
#include "engine/text/LineBreaker.h"
#include "engine/text/Markup.h"
#include "engine/text/Shaper.h"

namespace engine {

namespace {

constexpr std::string_view kEllipsis = "…";

// Layouts given up. Their memory serves the next ones, for a scrolling list makes hundreds a frame.
std::vector<TextData*>& spareData() {
    static auto& spare = *new std::vector<TextData*>;  // outlives every text
    return spare;
}

// Hands out data with one reference. A used one still has its old text, style and size, which
// clear() leaves alone, so the constructor must write all three.
TextData* takeData() {
    std::vector<TextData*>& spare = spareData();
    if (spare.empty()) return new TextData;
    TextData* data = spare.back();
    spare.pop_back();
    data->references = 1;
    data->clear();
    return data;
}

void release(TextData* data) {
    if (!data || --data->references) return;
    if (data->text.capacity() < 1000 && spareData().size() < 4000) {
        spareData().push_back(data);
    } else {
        delete data;
    }
}

bool isContinuation(char byte) {
    return (byte & 0xC0) == 0x80;
}

// The text with each piece of broken bytes replaced, and each U+0000.
std::string repaired(std::string_view text) {
    std::string whole;
    for (size_t at = 0; at < text.size();) {
        size_t begin = at;
        char32_t c = nextCodePoint(text, at);
        if (c == 0 || c == 0xFFFD) {
            whole += "\uFFFD";
        } else {
            whole += text.substr(begin, at - begin);
        }
    }
    return whole;
}

// Places the letters of a text in which each stands for itself, just as Pango would but many times
// quicker. False for other texts. Lines end at line feeds only.
bool placeSimply(TextData& data, FontSet& fonts) {
    static std::vector<PlacedGlyph> placed;
    // Each glyph here takes at least one byte of text, so this is room enough and the loop below
    // writes without a check.
    if (placed.size() < data.text.size()) placed.resize(data.text.size() * 2);

    const char* text = data.text.data();  // ends with a zero, which continues nothing
    auto isNext = [&](size_t at, int count) {
        return isContinuation(text[at + 1]) && (count == 1 || isContinuation(text[at + 2]));
    };
    size_t at = 0;
    uint32_t count = 0, runBegin = 0;
    float x = 0;
    data.addLine(0);
    for (uint32_t span = 0; span < data.spans.size(); ++span) {
        // Closes the run at the end of a line or span, unless it is empty. Runs thus come sorted
        // by line, which arrangeLines() and eachStop() need.
        auto endRun = [&] {
            if (count == runBegin) return;
            data.runs.push_back(
                {runBegin, count, static_cast<uint32_t>(data.lines.size() - 1), span});
            runBegin = count;
        };
        float size = data.spans[span].size;
        while (at < data.spans[span].end) {
            auto lead = static_cast<uint8_t>(text[at]);
            size_t length;
            uint16_t character;
            if (lead == '\n') {
                // The run takes the number of the last line there is, so it must be closed before
                // the next line is added.
                endRun();
                data.endLine(at++, x);
                data.addLine(at);
                x = 0;
                continue;
            }
            if (lead >= 0xE0 && lead < 0xF0 && isNext(at, 2)) {
                // The cast to 16 bits drops the marker in the lead byte: あ is E3 81 82, E3 << 12
                // is E3000, of which 3000 stays, and the other two bytes make it 3042.
                character = static_cast<uint16_t>(lead << 12 | (text[at + 1] & 0x3F) << 6 |
                                                  (text[at + 2] & 0x3F));
                if (character < 0x800) return false;
                length = 3;
            } else if (lead < 0x80) {
                character = lead;
                length = 1;
            } else if (lead >= 0xC2 && lead < 0xE0 && isNext(at, 1)) {
                character = static_cast<uint16_t>((lead & 0x1F) << 6 | (text[at + 1] & 0x3F));
                length = 2;
            } else {
                return false;
            }
            FontSet::Letter letter = fonts.letter(character);
            // By now lines and runs may be half filled; the caller has to clear them before the
            // text is placed another way.
            if (letter.glyph == FontSet::kBox) return false;
            placed[count++] = {x, 0, static_cast<uint32_t>(at), letter.glyph};
            x += (letter.advance - narrowing(text + at)) * size;
            at += length;
        }
        endRun();
    }
    data.endLine(data.text.size(), x);
    data.glyphs.assign(placed.begin(), placed.begin() + count);
    return true;
}

// Of the room beside a line, what stands on its left.
float shareOf(TextStyle::Align align) {
    return static_cast<float>(align) / 2;
}

// The span a byte lies in. The search leaves out the last span and so falls back on it for a byte
// at the text's end; there must be at least one.
const TextSpan& spanAt(const TextData& data, size_t byte) {
    return *std::find_if(data.spans.begin(), data.spans.end() - 1,
                         [&](const TextSpan& span) { return span.end > byte; });
}

// Puts the lines below each other, all on the first font's baseline.
void arrangeLines(TextData& data, const FontSet& fonts) {
    const TextStyle& style = data.style;
    float height = fonts.ascent() + fonts.descent(), top = 0, width = 0;
    size_t run = 0;
    for (uint32_t i = 0; i < data.lines.size(); ++i) {
        TextLine& line = data.lines[i];
        float size = 0;
        for (; run < data.runs.size() && data.runs[run].line == i; ++run) {
            size = std::max(size, data.spans[data.runs[run].span].size);
        }
        if (!size) size = spanAt(data, line.begin).size;  // an empty line
        // Only the gap is taken here, the line's own height below. At size 30 and a spacing of 1.3
        // both together make 39 units, whatever the font's height.
        if (i) top -= (style.lineSpacing - height) * size;
        line.baseline = top - fonts.ascent() * size;
        top -= height * size;
        line.rect.y = top;
        line.rect.h = height * size;
        width = std::max(width, line.rect.w);
    }
    data.size = {width, -top};
    // Lines are aligned within the widest of them, not within the width asked for: beside a line
    // of 100, a centred one of 60 begins at 20.
    for (TextLine& line : data.lines) line.rect.x = (width - line.rect.w) * shareOf(style.align);
}

// The line that a byte's character stands in.
uint32_t lineAt(const TextData& data, size_t byte) {
    auto next =
        std::upper_bound(data.lines.begin() + 1, data.lines.end(), byte,
                         [](size_t byte, const TextLine& line) { return byte < line.begin; });
    return static_cast<uint32_t>(next - data.lines.begin() - 1);
}

// Calls with the byte and x of every place in a line where a caret may stand.
template <class Call>
void eachStop(const TextData& data, uint32_t number, Call call) {
    const TextLine& line = data.lines[number];
    auto run = std::lower_bound(data.runs.begin(), data.runs.end(), number,
                                [](const GlyphRun& run, uint32_t line) { return run.line < line; });
    uint32_t last = UINT32_MAX;
    for (; run != data.runs.end() && run->line == number; ++run) {
        for (uint32_t i = run->begin; i < run->end; ++i) {
            const PlacedGlyph& glyph = data.glyphs[i];
            if (glyph.byte != last) call(glyph.byte, line.rect.x + glyph.x);
            last = glyph.byte;
        }
    }
    // The end of a line that was broken is the start of the next.
    bool isBroken = number + 1 < data.lines.size() && data.lines[number + 1].begin == line.end;
    // After a line feed the next line begins one byte later, so there the end is a place of its
    // own.
    if (!isBroken) call(line.end, line.rect.right());
}

// Everything that decides how a text is laid out, as one key.
const std::string& cacheKey(std::string_view text, const TextStyle& style, float width,
                            float scale) {
    static std::string key;
    auto add = [](const auto& value) {
        key.append(reinterpret_cast<const char*>(&value), sizeof value);
    };
    // The text comes first and all after it has a fixed length, so different values can't run
    // together into the same key. The result holds until the next call.
    key = text;
    for (float length : {width, scale, style.size, style.outline, style.lineSpacing}) add(length);
    for (const Color& color : {style.color, style.outlineColor}) add(color);
    for (bool choice : {style.isBold, style.hasMarkup}) add(choice);
    add(style.align);
    return key;
}

}  // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width)
    : TextLayout(text, style, width, 1) {}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width,
                       float markupScale)
    : mData(takeData()) {
    Fonts& fonts = Fonts::get();
    auto read = [&](std::string_view source) {
        mData->clear();
        mData->style = style;
        if (style.hasMarkup) {
            readMarkup(source, style, markupScale, mData->text, mData->spans);
        } else {
            mData->text = source;
            mData->spans.push_back({source.size(), 0, style.size, style.color});
        }
    };
    read(text);
    width += 0.01f;  // a text fits into its own width, whatever the rounding
    if (placeSimply(*mData, *fonts.mSet)) {
        auto isLong = [&](const TextLine& line) { return line.rect.w > width; };
        bool isAnyLong = std::any_of(mData->lines.begin(), mData->lines.end(), isLong);
        if (isAnyLong) breakLines(*mData, width);
    } else {
        const std::string& key = cacheKey(text, style, width, markupScale);
        if (TextLayout known = fonts.mCache->find(key); known.mData) {
            *this = std::move(known);
            return;
        }
        // Starts over, for placeSimply() may have left half its work, and the Shaper is to get
        // whole characters only.
        read(repaired(text));
        fonts.mShaper->place(*mData, width);
        // Any copy kept there shares this data, so the arranging below reaches it too, and a
        // layout found above needs none.
        fonts.mCache->keep(key, *this);
    }
    arrangeLines(*mData, *fonts.mSet);
}

TextLayout TextLayout::fitted(std::string_view text, TextStyle style, Vec2 box, float smallest) {
    const float largest = style.size, outline = style.outline;
    // Outline and mark-up shrink along with the letters: at 15 instead of 30, a size of 40 in the
    // mark-up counts as 20.
    auto inSize = [&](float size, float width) {
        style.size = size;
        style.outline = outline * size / largest;
        return TextLayout(text, style, width, size / largest);
    };
    auto fits = [&](const TextLayout& layout) {
        return layout.size().x <= box.x + 0.01f && layout.size().y <= box.y + 0.01f;
    };
    TextLayout best = inSize(largest, kUnlimited);
    if (fits(best)) return best;

    // Whole sizes only: each has pictures of its own.
    float share = std::min(box.x / best.size().x, box.y / best.size().y);
    // A first guess from the unbroken text: 160 wide in a box of 100 gives a share of 0.625, which
    // makes 18.75 of size 30, so 18. Neither `smallest` nor 1 is undercut unless the style's own
    // size is smaller.
    float low = std::min(largest, std::max({smallest, 1.f, std::floor(largest * share)}));
    best = inSize(low, kUnlimited);
    if (std::isinf(box.y)) return best;
    if (fits(best)) {
        // Larger only in more lines, if the box is high enough for one.
        float height = (best.size().y / low + style.lineSpacing) * (low + 1);
        // This is the height of the next size with one line more. If the font is 1.2 sizes high, a
        // single line at 18 gives (1.2 + 1.3) * 19 = 47.5, too much for a box of 40.
        if (height > box.y) return best;
    } else {
        best = inSize(low, box.x);
        // Breaking the lines didn't help either, so the caller gets a text that leaves the box.
        if (!fits(best)) return best;
    }
    for (float high = largest + 1; high - low > 1;) {
        float middle = std::floor((low + high) / 2);
        TextLayout tried = inSize(middle, box.x);
        if (fits(tried)) {
            low = middle;
            best = std::move(tried);
        } else {
            high = middle;
        }
    }
    return best;
}

TextLayout TextLayout::shortened(std::string_view text, const TextStyle& style, Vec2 box) {
    bool isBroken = !std::isinf(box.y);
    float width = isBroken ? box.x : kUnlimited;
    TextLayout whole(text, style, width);
    std::span<const TextLine> lines = whole.lines();
    size_t last = lines.size() - 1;
    while (last && lines[last].rect.y < -box.y - 0.01f) --last;
    if (isBroken ? last + 1 == lines.size() : whole.size().x <= box.x + 0.01f) return whole;

    std::string source = repaired(text);
    TextLayout unbroken(source, style);
    const TextData& data = *unbroken.mData;
    // Leaves what there is room for in a line from `begin` on, and takes out the rest up to `end`.
    auto shorten = [&](size_t begin, size_t end) {
        TextStyle endStyle = style;
        endStyle.size = spanAt(data, begin).size;
        // The text must stop here for the mark to fit. If the cut line begins at 200 on the
        // unbroken one, the box is 100 wide and the mark 20, the edge is at 280.
        float edge = unbroken.caret(begin).x + box.x - TextLayout(kEllipsis, endStyle).size().x;
        size_t cut = begin;
        eachStop(data, lineAt(data, begin), [&](size_t byte, float x) {
            if (x <= edge) cut = std::max(cut, byte);
        });
        // Tags stay: what follows may need them.
        for (size_t i = data.spans.size(); i--;) {
            size_t from = std::max(cut, i ? data.spans[i - 1].end : 0);
            size_t to = std::min(end, data.spans[i].end);
            // A byte's place in `source` is its place in the plain text plus the tagBytes of its
            // span: behind a tag of 9 bytes, byte 1 stands at 10. Going from the last span to the
            // first keeps the places still to come valid.
            if (from < to) source.erase(from + data.spans[i].tagBytes, to - from);
        }
        source.insert(cut + spanAt(data, cut).tagBytes, kEllipsis);
    };
    if (isBroken) {
        shorten(lines[last].begin, data.text.size());
    } else {
        // From the last line to the first, because `data` goes on describing the uncut text and
        // each cut shifts what follows it in `source`.
        for (size_t i = data.lines.size(); i--;) {
            const TextLine& line = data.lines[i];
            if (line.rect.w > box.x + 0.01f) shorten(line.begin, line.end);
        }
    }
    return TextLayout(source, style, width);
}

TextLayout::TextLayout(const TextLayout& other) : mData(other.mData) {
    if (mData) ++mData->references;
}

// Taking the argument by value serves copies, moves and self-assignment alike; the old data is
// released with `other`.
TextLayout& TextLayout::operator=(TextLayout other) noexcept {
    std::swap(mData, other.mData);
    return *this;
}

TextLayout::~TextLayout() {
    release(mData);
}

Vec2 TextLayout::size() const {
    return mData ? mData->size : Vec2{};
}

std::span<const TextLine> TextLayout::lines() const {
    return mData ? std::span<const TextLine>(mData->lines) : std::span<const TextLine>();
}

const std::string& TextLayout::text() const {
    static const std::string none;
    return mData ? mData->text : none;
}

size_t TextLayout::characters() const {
    const std::string& text = this->text();
    // Counts the bytes that begin a character: é1 has 3 bytes, one of them a continuation, which
    // makes 2.
    return text.size() - std::count_if(text.begin(), text.end(), isContinuation);
}

Rect TextLayout::caret(size_t byte) const {
    if (!mData) return {};
    uint32_t line = lineAt(*mData, byte);
    Rect caret = mData->lines[line].rect;
    caret.w = 0;
    size_t best = 0;
    eachStop(*mData, line, [&](size_t stop, float x) {
        // The last stop not beyond the byte wins, in whatever order they come, so a byte inside a
        // character gives that character's start. Without one the line's left edge stays.
        if (stop > byte || stop < best) return;
        best = stop;
        caret.x = x;
    });
    return caret;
}

size_t TextLayout::byteAt(Vec2 point) const {
    if (!mData) return 0;
    uint32_t line = 0;
    while (line + 1 < mData->lines.size() && point.y < mData->lines[line].rect.y) ++line;
    // The loop above leaves a line once the point is below its lower edge, so the gap between two
    // lines counts to the lower one.
    size_t best = mData->lines[line].begin;
    float distance = kUnlimited;
    eachStop(*mData, line, [&](size_t stop, float x) {
        if (std::abs(x - point.x) >= distance) return;
        distance = std::abs(x - point.x);
        best = stop;
    });
    return best;
}

Vec2 TextLayout::placeIn(const Rect& rect, float down) const {
    if (!mData) return {rect.x, rect.top()};
    Vec2 room = rect.size() - mData->size;
    // The room may be negative: a centred text 20 wider than its rectangle begins 10 to the left
    // of it.
    return {rect.x + room.x * shareOf(mData->style.align), rect.top() - room.y * down};
}

}  // namespace engine
