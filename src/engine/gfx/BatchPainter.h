#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/gfx/Material.h"
#include "engine/gfx/Painter.h"
#include "engine/gfx/View.h"

namespace engine {

// Quads that are drawn at one go, because they share texture and material.
struct Batch {
    unsigned texture;   // OpenGL's name, 0 for none
    uint32_t material;  // into `materials`
    bool isTextureOpaque;
    uint32_t commonColor;  // the bits that all its colours have
    uint32_t firstRun, lastRun;
    uint32_t quads;
};

// The painter of the Renderer: turns what it gets into pixels of the viewport, cuts it, and sorts
// it into batches. Quads may join an earlier batch when nothing painted since lies below them, so
// that a list of rows with several textures takes as many batches as one row.
class BatchPainter : public Painter {
public:
    void setTransform(const Matrix& toWorld) override;
    Matrix toPixels() const override;
    void setAlpha(float alpha) override { mAlpha = std::min(alpha, 1.f); }  // an ease may overshoot
    void setMaterial(const Material* material) override;
    void quads(std::span<const Vertex> corners, const Texture* texture) override;
    void pushClip(const Rect& rect) override;
    void popClip() override;
    bool isVisible(const Rect& rect) const override;

    // What follows is seen in this view and never joins earlier batches.
    void begin(const View& view);
    void clear();  // everything painted has been drawn

    // Four vertices a quad, in pixels of the viewport, with premultiplied colours and the rows of
    // pictures counted from the top. A run is a row of quads that belong to one batch.
    struct Run {
        uint32_t first, count, next;
    };
    static constexpr uint32_t kNone = ~0u;  // no further run
    bool keepsTintedApart = false;          // where more batches cost less than needless tints
    std::vector<Vertex> vertices;
    std::vector<Run> runs;
    std::vector<Batch> batches;
    std::vector<std::shared_ptr<const MaterialState>>
        materials;  // the first is the ordinary one: null

private:
    struct Bounds {
        float left, bottom, right, top;
    };
    // a * x + b * y + c is above 0 on the side that shows.
    struct Edge {
        float a, b, c;
    };
    struct Clip {
        Bounds box;
        size_t edges;  // how many of mEdges hold, for clips that aren't upright
    };
    // Which parts of the viewport a batch may have painted on.
    static constexpr int kCells = 128;
    using Cover = std::array<std::array<uint64_t, 2>, kCells>;
    static constexpr size_t kLookBack = 8;

    Bounds boundsOf(const Rect& rect) const;
    bool isOutside(const Bounds& bounds) const;
    bool isInside(const Bounds& bounds) const;
    void cut(size_t first);
    void cutQuad(const Vertex* corners);
    void cutPolygon(const Edge& edge);
    Batch& batchFor(const Texture* texture, const Bounds& bounds, bool isTinted);

    View mView;
    Vec2 mCellsPerPixel;
    Matrix mToViewport;
    float mAlpha = 1;
    uint32_t mMaterial = 0;
    std::vector<Clip> mClips;
    std::vector<Edge> mEdges;
    size_t mFirstBatch = 0;  // of this view
    std::array<Cover, kLookBack> mCovers;
    std::vector<Vertex> mUncut, mPolygon, mCutPolygon;
};

}  // namespace engine
