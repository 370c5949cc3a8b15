/*
 * Gives the text tests real fonts without a graphics device: glyph pictures are counted rather
 * than drawn, and LetterRecorder turns painted quads into boxes that a test can compare.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <vector>

#include "engine/text/Fonts.h"
#include "engine/text/TextLayout.h"

namespace engine {

// The game's two fonts, with glyph pictures that are only counted.
struct TextFixture : testing::Test {
    // Both files must be installed at these paths.
    static inline const std::vector<std::string> kFiles{
        "/usr/share/fonts/truetype/motoya-l-maruberi/MTLmr3m.ttf",
        "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc"};

    int pictures = 0;  // made so far
    int widest = 0;    // of them
    // Only an address to pass around: no Texture is there, so nothing may read through it, and the
    // deleter does nothing because the fixture isn't owned by it.
    std::shared_ptr<Texture> texture{reinterpret_cast<Texture*>(this), [](Texture*) {}};
    // Declared last because the callback uses the counters and the texture above, which must exist
    // first.
    Fonts fonts{kFiles, [this](std::span<const uint32_t>, int width, int height) {
                    ++pictures;
                    widest = std::max(widest, width);
                    return std::make_shared<Sprite>(Sprite{
                        texture, {}, {static_cast<float>(width), static_cast<float>(height)}, {}});
                }};
};

// Takes down the letters that are painted, in the pixels of a screen.
struct LetterRecorder : Painter {
    struct Letter {
        float left, bottom, right, top;
        uint32_t color;
    };
    std::vector<Letter> letters;
    Matrix transform;

    void setTransform(const Matrix& toWorld) override { transform = toWorld; }
    Matrix toPixels() const override { return transform; }
    void quads(std::span<const Vertex> corners, const Texture*) override {
        // Four corners make a letter; the first and the third lie opposite each other and are
        // enough for its box.
        for (size_t i = 0; i < corners.size(); i += 4) {
            Vec2 low = transform.apply(Vec2{corners[i].x, corners[i].y});
            Vec2 high = transform.apply(Vec2{corners[i + 2].x, corners[i + 2].y});
            letters.push_back({low.x, low.y, high.x, high.y, corners[i].color});
        }
    }
    void setAlpha(float) override {}
    void setMaterial(const Material*) override {}
    void pushClip(const Rect&) override {}
    void popClip() override {}
    bool isVisible(const Rect&) const override { return true; }
};

}  // namespace engine
