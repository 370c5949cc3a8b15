#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/gfx/Painter.h"

namespace engine {

// Keeps small pictures and letters together on a few large textures, so that a screen full of them
// is drawn at one go. Each keeps its place as long as a sprite, or a copy of it, holds its texture.
class Atlas {
public:
    static constexpr int kPageSize = 2048;
    static constexpr int kLargest = 512;  // a side; larger pictures get a texture of their own

    Atlas();
    ~Atlas();

    // Rows from the top, pixels as in a Bitmap. Null when there is nothing to keep, or it is larger
    // than kLargest.
    SpritePtr add(std::span<const uint32_t> pixels, int width, int height);

    size_t pages() const { return mPages.size(); }
    // Lets places that have been given up be taken again. The Renderer calls it once a frame, when
    // what was painted with them has been drawn.
    void recycle();

private:
    struct Page;
    struct Place;
    std::vector<std::shared_ptr<Page>> mPages;
    std::vector<uint32_t> mPixels;  // of the picture being added, with its border
};

}  // namespace engine
