/*
 * Opens a list of font files with FreeType and finds, for a character, a glyph and its advance in
 * parts of the font size. The order of the files is their precedence. learn fills the table of
 * letters one character at a time, and numberOf gives each pair of file and glyph one number, its
 * index in mGlyphs.
 */
#include "engine/text/FontSet.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"

namespace engine {

namespace {

// Characters that neither join nor change with their neighbours, nor take part in a writing from
// right to left. Everything else is left to Pango.
bool isSimple(uint16_t c) {
    // The ranges must stay ascending and apart for the binary search. For 0x00AD it finds the
    // range from 0x00AE, which begins too late, so the answer is no.
    static constexpr struct {
        uint16_t first, last;
    } kRanges[] = {
        {0x0020, 0x007E}, {0x00A1, 0x00AC}, {0x00AE, 0x00FF}, {0x0391, 0x03C9}, {0x0410, 0x0451},
        {0x2010, 0x2026}, {0x2030, 0x205E}, {0x20A0, 0x20BF}, {0x2100, 0x23FF}, {0x2460, 0x261C},
        {0x261E, 0x26F8}, {0x26FA, 0x2709}, {0x270E, 0x27BF}, {0x2900, 0x2BFF}, {0x3000, 0x3029},
        {0x3036, 0x303E}, {0x3041, 0x3096}, {0x309B, 0x30FF}, {0x31F0, 0x4DBF}, {0x4E00, 0x9FFF},
        {0xF900, 0xFAFF}, {0xFF01, 0xFFEE},
    };
    auto found = std::lower_bound(std::begin(kRanges), std::end(kRanges), c,
                                  [](const auto& range, uint16_t c) { return range.last < c; });
    return found != std::end(kRanges) && c >= found->first;
}

}  // namespace

FontSet::FontSet(const std::vector<std::string>& files) : mLetters(0x10000, Letter{0, kBox}) {
    if (FT_Init_FreeType(&mLibrary)) throw std::runtime_error("FreeType can't start");
    for (const std::string& file : files) {
        FT_Face face;
        if (FT_New_Face(mLibrary, file.c_str(), 0, &face)) {
            logError("Font file ", file, " can't be opened");
        } else if (!FT_IS_SCALABLE(face)) {
            logError("Font file ", file, " has no outlines");
            FT_Done_Face(face);
        } else {
            // Both lists grow together, so an index means the same file in each; a file that fails
            // takes no index.
            mFiles.push_back(file);
            mFaces.push_back(face);
        }
    }
    if (mFaces.empty()) {
        // The destructor doesn't run when a constructor throws.
        FT_Done_FreeType(mLibrary);
        throw std::runtime_error("No font file can be opened");
    }
    float unit = 1.f / mFaces[0]->units_per_EM;
    mAscent = mFaces[0]->ascender * unit;
    // FreeType counts the descender as negative below the baseline.
    mDescent = -mFaces[0]->descender * unit;
    mGlyphs = {{mFaces[0], 0}, {mFaces[0], 0}};  // kBox and kBlank
}

FontSet::~FontSet() {
    // This also frees the faces that are still open.
    FT_Done_FreeType(mLibrary);
}

uint32_t FontSet::numberOf(size_t file, uint32_t index) {
    // The number is the place that the glyph will take, so it holds just if a new entry is
    // followed by the push.
    auto [place, isNew] = mNumbers.try_emplace(static_cast<uint32_t>(file) << 16 | index,
                                               static_cast<uint32_t>(mGlyphs.size()));
    if (isNew) mGlyphs.push_back({mFaces[file], index});
    return place->second;
}

FontSet::Letter FontSet::learn(uint16_t character) {
    Letter& letter = mLetters[character];
    letter.advance = 1;  // known now, if only as one for Pango
    if (!isSimple(character)) return letter;
    for (size_t file = 0; file < mFaces.size(); ++file) {
        FT_UInt index = FT_Get_Char_Index(mFaces[file], character);
        FT_Fixed advance;
        // A file without the character, or without an advance for it, passes it on to the next; if
        // none has it, the box stays, one unit wide.
        if (!index || FT_Get_Advance(mFaces[file], index, FT_LOAD_NO_SCALE, &advance)) continue;
        // Unscaled advances are in font units: 1024 of 2048 make 0.5.
        letter = {static_cast<float>(advance) / mFaces[file]->units_per_EM, numberOf(file, index)};
        break;
    }
    return letter;
}

}  // namespace engine
