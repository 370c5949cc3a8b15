/*
 * Creates OpenGL textures and uploads pixels to them. The constructor from a bitmap goes through
 * the other one, which only reserves storage, and then through update(). Storage and uploads both
 * follow pixelOrder(), and ordered() converts the pixels where that isn't RGBA. Making or updating
 * a texture leaves it bound to GL_TEXTURE_2D.
 */
#include "engine/gfx/Texture.h"

#include <algorithm>
#include <stdexcept>

#include "engine/gfx/Gl.h"

namespace engine {
namespace {

GLenum pixelOrder() {
    return gl::needDevice().isSoftware ? GL_BGRA_EXT : GL_RGBA;
}

// The pixels as OpenGL is to get them.
const uint32_t* ordered(std::span<const uint32_t> pixels, std::vector<uint32_t>& buffer) {
    // The result points either to the caller's pixels or into the buffer, where the next call
    // overwrites it.
    if (pixelOrder() == GL_RGBA) return pixels.data();
    buffer.resize(pixels.size());
    for (size_t i = 0; i < pixels.size(); ++i) {
        uint32_t p = pixels[i];
        // Swaps the lowest byte with the third and keeps the other two: 0xff112233 becomes
        // 0xff332211.
        buffer[i] = (p & 0xff00ff00) | (p >> 16 & 0xff) | (p & 0xff) << 16;
    }
    return buffer.data();
}

}  // namespace

Texture::Texture(int width, int height, Filter filter) : mWidth(width), mHeight(height) {
    GLenum order = pixelOrder();
    glGenTextures(1, &mName);
    glBindTexture(GL_TEXTURE_2D, mName);
    GLint kind = order == GL_RGBA ? GL_RGBA8 : GL_BGRA_EXT;
    glTexImage2D(GL_TEXTURE_2D, 0, kind, width, height, 0, order, GL_UNSIGNED_BYTE, nullptr);
    GLint sampling = filter == Filter::Smooth ? GL_LINEAR : GL_NEAREST;
    // OpenGL's default for shrinking expects mipmaps, and without them the texture would be
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, sampling);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, sampling);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Texture::Texture(const Bitmap& bitmap, Filter filter)
    : Texture(bitmap.width, bitmap.height, filter) {
    update(0, 0, bitmap.width, bitmap.height, bitmap.pixels);
    // Has to follow update(), which resets it.
    mIsOpaque = bitmap.isOpaque;
}

Texture::~Texture() {
    // The name is only queued on the device here, not deleted.
    if (gl::device) gl::device->oldTextures.push_back(mName);
}

void Texture::update(int x, int y, int width, int height, std::span<const uint32_t> pixels) {
    if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > mWidth || y + height > mHeight ||
        pixels.size() < static_cast<size_t>(width) * static_cast<size_t>(height)) {
        throw std::invalid_argument("pixels that don't fit their texture");
    }
    static std::vector<uint32_t> buffer;
    // The new pixels may be transparent, so whoever knows better has to call setOpaque() again
    // afterwards.
    mIsOpaque = false;
    glBindTexture(GL_TEXTURE_2D, mName);
    // In strips, so that the buffer stays small.
    constexpr int kRows = 64;
    for (int top = 0; top < height; top += kRows) {
        int rows = std::min(kRows, height - top);
        auto strip =
            pixels.subspan(static_cast<size_t>(top) * width, static_cast<size_t>(rows) * width);
        // OpenGL has read the pixels when this returns, so the next strip can reuse the buffer. A
        // height of 150 goes up as 64, 64 and 22 rows.
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y + top, width, rows, pixelOrder(), GL_UNSIGNED_BYTE,
                        ordered(strip, buffer));
    }
}

}  // namespace engine
