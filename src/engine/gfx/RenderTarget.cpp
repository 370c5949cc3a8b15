/*
 * Makes a texture that can be painted into, by putting it on a framebuffer. The constructor and
 * read() bind that framebuffer for a moment and put back the one that was bound, so they may be
 * called between other drawing. SpareTarget wraps this for effects that can be left out: it turns
 * a refusal into null.
 */
#include "engine/gfx/RenderTarget.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/gfx/Gl.h"

namespace engine {

RenderTarget::RenderTarget(int width, int height, Texture::Filter filter)
    : mTexture(std::make_shared<Texture>(width, height, filter)) {
    GLint bound = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &bound);
    glGenFramebuffers(1, &mName);
    glBindFramebuffer(GL_FRAMEBUFFER, mName);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, mTexture->name(),
                           0);
    GLenum state = glCheckFramebufferStatus(GL_FRAMEBUFFER);
    if (state == GL_FRAMEBUFFER_COMPLETE) {
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(bound));
    if (state != GL_FRAMEBUFFER_COMPLETE) {
        // The destructor doesn't run when the constructor throws, so the name has to go here.
        glDeleteFramebuffers(1, &mName);
        throw DriverRefusal("no target of " + std::to_string(width) + " x " +
                            std::to_string(height) + " pixels can be drawn into");
    }
}

RenderTarget::~RenderTarget() {
    if (gl::device) gl::device->oldFramebuffers.push_back(mName);
}

Bitmap RenderTarget::read() const {
    Bitmap bitmap(mTexture->width(), mTexture->height());
    GLint bound = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &bound);
    glBindFramebuffer(GL_FRAMEBUFFER, mName);
    // The Renderer paints targets upside down, so the top row comes first and nothing needs
    // turning, unlike in Renderer::readScreen().
    glReadPixels(0, 0, bitmap.width, bitmap.height, GL_RGBA, GL_UNSIGNED_BYTE,
                 bitmap.pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(bound));
    return bitmap;
}

RenderTarget* SpareTarget::of(Vec2 size, Texture::Filter filter) {
    constexpr int kPatience = 300;
    // After a refusal, 299 calls for the same size get null and the 300th tries again. Another
    // filter alone doesn't make a new target.
    if (size == mSize && (mTarget || ++mRefused < kPatience)) return mTarget.get();
    const bool isFirstTry = std::exchange(mSize, size) != size;
    mRefused = 0;
    mTarget.reset();
    try {
        mTarget = std::make_unique<RenderTarget>(static_cast<int>(size.x), static_cast<int>(size.y),
                                                 filter);
    } catch (const DriverRefusal& refusal) {
        // Only the first refusal of a size is logged; the later tries would repeat it.
        if (isFirstTry) logWarning("something is left out: ", refusal.what());
    }
    return mTarget.get();
}

}  // namespace engine
