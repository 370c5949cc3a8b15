#pragma once

#include <memory>
#include <stdexcept>

#include "engine/gfx/Texture.h"

namespace engine {

// The graphics driver gives no memory, or has lost all that it had.
struct DriverRefusal : std::runtime_error {
    using runtime_error::runtime_error;
};

// A picture that is painted into, and can then be drawn like any other. Throws DriverRefusal.
class RenderTarget {
public:
    RenderTarget(int width, int height, Texture::Filter filter = Texture::Filter::Smooth);
    ~RenderTarget();
    RenderTarget(const RenderTarget&) = delete;
    RenderTarget& operator=(const RenderTarget&) = delete;

    const std::shared_ptr<Texture>& texture() const { return mTexture; }
    // Waits for the picture as of the last Renderer::finish().
    Bitmap read() const;
    unsigned name() const { return mName; }  // of OpenGL's frame buffer

private:
    std::shared_ptr<Texture> mTexture;
    unsigned mName = 0;
};

// A target for what can do without. It is always of the size that was asked for last.
class SpareTarget {
public:
    // Null when the driver refuses it, which the log tells. After that it is only asked again for
    // another size, or once in a while.
    RenderTarget* of(Vec2 size, Texture::Filter filter = Texture::Filter::Smooth);
    RenderTarget* last() const { return mTarget.get(); }

private:
    std::unique_ptr<RenderTarget> mTarget;
    Vec2 mSize;
    int mRefused = 0;  // so many calls have been turned away
};

}  // namespace engine
