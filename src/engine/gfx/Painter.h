#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/core/Math.h"

namespace engine {

class Material;
class Texture;

// A picture or a part of one, ready to draw. Several sprites may share a texture.
struct Sprite {
    std::shared_ptr<Texture> texture;  // with it, the sprite keeps its place on a shared one
    Rect uv{0, 0, 1, 1};               // y up, like everything that is drawn
    Vec2 size;                         // in pixels of the picture
    Border border;                     // nine-slice edges in pixels; all 0: stretched as a whole
};
using SpritePtr = std::shared_ptr<const Sprite>;

struct Vertex {
    float x, y;  // in the space of the painter's transform
    float u, v;
    uint32_t color;  // Color::packed
};

// Takes what widgets, sprites and particles draw, in order, and batches it. Colours are multiplied
// with the texture, a null texture being plain white. What doesn't show is dropped early.
class Painter {
public:
    virtual ~Painter() = default;

    // From the space of the vertices to the world that the camera shows.
    virtual void setTransform(const Matrix& toWorld) = 0;
    // From the space of the vertices, as the present transform and camera have it, to the target's
    // pixels, from its lower left corner. Text picks the size of its glyphs by it.
    virtual Matrix toPixels() const = 0;
    // Opacity of all that follows, on top of the vertices' own.
    virtual void setAlpha(float alpha) = 0;
    // Material of all that follows; null is the ordinary one.
    virtual void setMaterial(const Material* material) = 0;

    // Convex four-cornered pieces, four vertices each, going round.
    virtual void quads(std::span<const Vertex> corners, const Texture* texture) = 0;

    // Cuts what follows to a rectangle in the space of the present transform, inside the cuts
    // already there. Clips cost no extra batch.
    virtual void pushClip(const Rect& rect) = 0;
    virtual void popClip() = 0;
    // False when a rectangle in the present transform's space can't be seen at all.
    virtual bool isVisible(const Rect& rect) const = 0;
};

}  // namespace engine
