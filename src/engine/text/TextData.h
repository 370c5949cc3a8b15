#pragma once

#include <string>
#include <vector>

#include "engine/text/TextLayout.h"

namespace engine {

// A part of a text that looks the same throughout.
struct TextSpan {
    size_t end;       // in bytes of the plain text; it begins where the one before ends
    size_t tagBytes;  // of mark-up that stood before its end
    float size;
    Color color;
};

struct PlacedGlyph {
    float x, y;      // from the line's left end and baseline
    uint32_t byte;   // where its character begins
    uint32_t glyph;  // FontSet's number
};

// Glyphs of one line and one span.
struct GlyphRun {
    uint32_t begin, end;
    uint32_t line, span;
};

// What the copies of a TextLayout share.
struct TextData {
    uint32_t references = 1;
    std::string text;
    TextStyle style;
    std::vector<TextSpan> spans;
    std::vector<TextLine> lines;
    std::vector<GlyphRun> runs;
    std::vector<PlacedGlyph> glyphs;
    Vec2 size;
    // Pixels a unit when it was last drawn, and of the pictures of its letters then: while a text
    // grows or shrinks, it goes on with the pictures it has.
    mutable float lastScale = 0, pictureScale = 0;

    void clear() {
        spans.clear();
        lines.clear();
        runs.clear();
        glyphs.clear();
        lastScale = pictureScale = 0;
    }
    // Begins a line there; its place follows when all are known.
    void addLine(size_t begin) { lines.push_back({begin, begin, {}, 0}); }
    void endLine(size_t end, float width) {
        lines.back().end = end;
        lines.back().rect.w = width;
    }
};

}  // namespace engine
