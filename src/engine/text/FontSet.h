#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace engine {

// The opened font files, and numbers for their glyphs: given in the order in which texts first need
// them, so that tables by number stay short.
class FontSet {
public:
    static constexpr uint32_t kBox = 0;    // stands for what no font has
    static constexpr uint32_t kBlank = 1;  // shows nothing

    struct Glyph {
        FT_FaceRec_* face;
        uint32_t index;  // in its file
    };
    // A character that looks the same whatever stands beside it. Lengths are in sizes.
    struct Letter {
        float advance;
        uint32_t glyph;  // kBox: not a simple one, or one that no font has
    };

    explicit FontSet(const std::vector<std::string>& files);
    ~FontSet();
    FontSet(const FontSet&) = delete;
    FontSet& operator=(const FontSet&) = delete;

    Letter letter(uint16_t character) {
        const Letter& known = mLetters[character];
        return known.advance ? known : learn(character);
    }

    const Glyph& glyph(uint32_t number) const { return mGlyphs[number]; }
    size_t glyphCount() const { return mGlyphs.size(); }
    uint32_t numberOf(size_t file, uint32_t index);

    const std::vector<std::string>& files() const { return mFiles; }
    FT_LibraryRec_* library() const { return mLibrary; }
    // Of the first font, whose baseline all lines have.
    float ascent() const { return mAscent; }
    float descent() const { return mDescent; }

private:
    Letter learn(uint16_t character);

    FT_LibraryRec_* mLibrary = nullptr;
    std::vector<std::string> mFiles;
    std::vector<FT_FaceRec_*> mFaces;
    std::vector<Glyph> mGlyphs;
    std::unordered_map<uint32_t, uint32_t> mNumbers;  // by file and index in it
    std::vector<Letter> mLetters;                     // by character
    float mAscent = 0, mDescent = 0;
};

}  // namespace engine
