#pragma once

#include <cstdint>
#include <span>

#include "engine/core/Math.h"
#include "engine/gfx/Bitmap.h"

namespace engine {

// A picture on the graphics card. Belongs to the main thread, and needs a Renderer. Small pictures
// are better kept in the Atlas, where they share one.
class Texture {
public:
    enum class Filter { Smooth, Sharp };  // Sharp shows the pixels of an enlarged picture

    Texture(int width, int height, Filter filter = Filter::Smooth);  // to be filled by update()
    explicit Texture(const Bitmap& bitmap, Filter filter = Filter::Smooth);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // Replaces a part, counted from the upper left corner; rows from the top, as in a Bitmap. What
    // has been painted in this frame already shows the new pixels too.
    void update(int x, int y, int width, int height, std::span<const uint32_t> pixels);

    int width() const { return mWidth; }
    int height() const { return mHeight; }
    Vec2 size() const { return {static_cast<float>(mWidth), static_cast<float>(mHeight)}; }
    unsigned name() const { return mName; }  // of OpenGL
    bool isOpaque() const { return mIsOpaque; }
    void setOpaque() { mIsOpaque = true; }  // for a target: nothing shows through what it gets

private:
    int mWidth, mHeight;
    bool mIsOpaque = false;
    unsigned mName = 0;
};

}  // namespace engine
