#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/text/Fonts.h"

struct FT_StrokerRec_;

namespace engine {

class FontSet;

// The pictures of glyphs, each drawn when it is first shown.
class GlyphPictures {
public:
    struct Look {
        float pixels;       // size of the letters
        float outline = 0;  // pixels around them; 0: the letters themselves
        bool isBold = false;
        bool operator==(const Look&) const = default;
    };
    // One glyph in one look: its edges in pixels from where it stands on the baseline.
    struct Picture {
        float left, bottom, right, top;
        float u0, v0, u1, v1;
        const Texture* texture;  // null: shows nothing
        bool isDrawn;
    };
    struct Set {
        Look look;
        uint64_t lastFrame;
        std::vector<Picture> pictures;  // by the number of the glyph
        std::vector<SpritePtr> kept;    // what holds their places
    };

    GlyphPictures(const FontSet& fonts, Fonts::Store store);
    ~GlyphPictures();

    // All pictures of one look, those not drawn yet too. Stays until the frame ends.
    Set& set(const Look& look);
    void draw(Set& set, uint32_t glyph);

    void startFrame();

private:
    struct Hash {
        size_t operator()(const Look& look) const;
    };

    const FontSet& mFonts;
    Fonts::Store mStore;
    FT_StrokerRec_* mStroker = nullptr;
    std::unordered_map<Look, Set, Hash> mSets;
    size_t mPixels = 0;  // of all pictures
    uint64_t mFrame = 0;
};

}  // namespace engine
