#pragma once

#include <memory>

#include "engine/gfx/Texture.h"

namespace engine {

// A picture that is painted into, and can then be drawn like any other.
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

}  // namespace engine
