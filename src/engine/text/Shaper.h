#pragma once

#include <memory>

#include "engine/text/TextData.h"

namespace engine {

class FontSet;

// The font's comma and full stop are as wide as a digit, which would tear numbers apart. By this
// share of its size the character at `text` is narrower than the font says.
inline float narrowing(const char* text) {
    return (text[0] == ',' || text[0] == '.') && text[1] >= '0' && text[1] <= '9' ? 0.2f : 0;
}

// Has Pango place the glyphs of a text: for scripts that shape
// their letters, and all else that isn't simple.
class Shaper {
public:
    explicit Shaper(FontSet& fonts);
    ~Shaper();

    // Fills lines, runs and glyphs from the text and its spans. Lines get their width only.
    void place(TextData& data, float width);

private:
    struct Pango;
    FontSet& mFonts;
    std::unique_ptr<Pango> mPango;
};

}  // namespace engine
