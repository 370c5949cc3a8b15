#include "engine/text/LineBreaker.h"

#include <pango/pango.h>
#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/core/Utf.h"

namespace engine {
namespace {

// Whether a line reads well that ends before the character at `next`: after a mark, or after a
// particle whose word is over.
bool isPause(std::string_view text, size_t next) {
    static constexpr std::u32string_view kMarks = U" \u3000、。！？…・♪）」』,.!?";
    static constexpr std::u32string_view kParticles = U"はがをにでともへの";
    static constexpr std::u32string_view kPointing = U"こそあど";
    size_t after = previousCodePoint(text, next), before = previousCodePoint(text, after);
    char32_t former = nextCodePoint(text, before), last = nextCodePoint(text, after);
    if (kMarks.find(last) != kMarks.npos) return true;
    char32_t following = nextCodePoint(text, next);
    bool isHiragana = following > 0x3040 && following < 0x30A0;
    bool isPointing = last == U'の' && kPointing.find(former) != kPointing.npos;  // この, その
    return kParticles.find(last) != kParticles.npos && !isHiragana && !isPointing;
}

// Places are numbers of glyphs.
class LineBreaker {
public:
    LineBreaker(TextData& data, float width);
    void breakAll();

private:
    float rightOf(uint32_t i) const { return i + 1 < mEnd ? mGlyphs[i + 1].x : mLine->rect.w; }
    uint32_t fullLine(uint32_t from) const;
    uint32_t goodLine(uint32_t from);
    int linesFrom(uint32_t from);
    void endLine(uint32_t stop);
    void endRuns(uint32_t stop);

    TextData& mData;
    const float mWidth;
    std::vector<PlacedGlyph>& mGlyphs = mData.glyphs;
    const std::vector<TextLine> mUnbroken = std::exchange(mData.lines, {});
    std::vector<GlyphRun> mRuns = std::exchange(mData.runs, {});
    std::vector<GlyphRun>::iterator mRun = mRuns.begin();  // the first that has no line yet
    // How many lines follow from a glyph, 0 while that isn't known; and the glyphs that ask. The
    // next text uses their memory.
    static inline std::vector<int> sLinesFrom;
    static inline std::vector<uint32_t> sAsking;
    // One a character, those at the lines' ends too, and one more.
    std::vector<PangoLogAttr> mBreaks;
    const PangoLogAttr* mCharacter = mBreaks.data();  // of the first glyph, on the present line

    const TextLine* mLine = nullptr;  // the present one, unbroken
    uint32_t mBegin = 0, mEnd = 0;    // what is left of it
};

LineBreaker::LineBreaker(TextData& data, float width)
    : mData(data), mWidth(width), mBreaks(mGlyphs.size() + mUnbroken.size()) {
    static PangoLanguage* const japanese = pango_language_from_string("ja");
    pango_get_log_attrs(data.text.data(), static_cast<int>(data.text.size()), -1, japanese,
                        mBreaks.data(), static_cast<int>(mBreaks.size()));
    sLinesFrom.assign(mGlyphs.size(), 0);
}

void LineBreaker::breakAll() {
    for (const TextLine& line : mUnbroken) {
        mLine = &line;
        while (mEnd < mGlyphs.size() && mGlyphs[mEnd].byte < line.end) ++mEnd;
        do {
            endLine(goodLine(mBegin));
        } while (mBegin < mEnd);
        ++mCharacter;
    }
}

// Where a line ends that begins there and takes all that it can.
uint32_t LineBreaker::fullLine(uint32_t from) const {
    float left = from < mEnd ? mGlyphs[from].x : 0;
    uint32_t lastBreak = from;
    for (uint32_t i = from + 1; i < mEnd; ++i) {
        if (mCharacter[i].is_line_break) lastBreak = i;
        if (!mCharacter[i].is_white && rightOf(i) - left > mWidth)
            return lastBreak > from ? lastBreak : i;
    }
    return mEnd;
}

// How many lines follow if each takes all that it can.
int LineBreaker::linesFrom(uint32_t from) {
    for (; from < mEnd && !sLinesFrom[from]; from = fullLine(from)) sAsking.push_back(from);
    int count = from < mEnd ? sLinesFrom[from] : 0;
    for (; !sAsking.empty(); sAsking.pop_back()) sLinesFrom[sAsking.back()] = ++count;
    return count;
}

// The same as fullLine, or earlier at a place that reads better, if that takes no more lines.
uint32_t LineBreaker::goodLine(uint32_t from) {
    constexpr uint32_t kFewest = 4;  // characters on the last line
    uint32_t full = fullLine(from), best = from;
    int below = linesFrom(full);
    if (!below) return full;
    for (uint32_t i = full; i > from; --i) {
        // A short line would only push the bad breaks down.
        bool isShort = mGlyphs[i].x - mGlyphs[from].x < mWidth / 2;
        if (below > 1 && isShort) break;
        if (!mCharacter[i].is_line_break || (below == 1 && mEnd - i < kFewest)) continue;
        bool isGood = isPause(mData.text, mGlyphs[i].byte);
        if (!isGood && (best > from || isShort)) continue;
        if (linesFrom(i) > below) break;
        best = i;
        if (isGood) break;
    }
    return best > from ? best : full;
}

void LineBreaker::endLine(uint32_t stop) {
    float left = mBegin < mEnd ? mGlyphs[mBegin].x : 0;
    // Spaces at a break hang over the edge.
    uint32_t shown = stop;
    while (stop < mEnd && shown > mBegin && mCharacter[shown - 1].is_white) --shown;
    float right = shown > mBegin ? rightOf(shown - 1) : left;

    mData.addLine(mBegin < mEnd ? mGlyphs[mBegin].byte : mLine->begin);
    mData.endLine(stop < mEnd ? mGlyphs[stop].byte : mLine->end, right - left);
    endRuns(stop);
    for (; mBegin < stop; ++mBegin) mGlyphs[mBegin].x -= left;
}

// Those that go on after the line are split there.
void LineBreaker::endRuns(uint32_t stop) {
    auto line = static_cast<uint32_t>(mData.lines.size() - 1);
    while (mRun != mRuns.end() && mRun->begin < stop) {
        mData.runs.push_back({mRun->begin, std::min(mRun->end, stop), line, mRun->span});
        mRun->begin = mData.runs.back().end;
        if (mRun->begin == mRun->end) ++mRun;
    }
}

}  // namespace

void breakLines(TextData& data, float width) {
    LineBreaker(data, width).breakAll();
}

}  // namespace engine
