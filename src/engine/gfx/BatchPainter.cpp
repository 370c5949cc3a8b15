/*
 * Gathers quads into lists of vertices, runs and batches, to be drawn later with few changes of
 * state. quads moves the corners into the viewport, drops what can't show, cuts what crosses the
 * clip and asks batchFor where the rest belongs. Vertices stay in the order of painting; only the
 * runs, chained by their next index, tell which of them a batch owns. Transform, alpha, material
 * and clips hold for the quads that follow. begin must come before any painting, and again after
 * clear, because it lays the lowest clip and the null material.
 */
#include "engine/gfx/BatchPainter.h"

#include <algorithm>
#include <cstring>

#include "engine/gfx/Texture.h"

namespace engine {
namespace {

// Four numbers that are reckoned with at once.
using Four = float __attribute__((vector_size(16)));

// The comparison and the choice are made for each of the four numbers on its own.
Four lesser(Four a, Four b) {
    return a < b ? a : b;
}
Four greater(Four a, Four b) {
    return a > b ? a : b;
}

// Opacity must not exceed 1, or a part could spill into the next byte. 0x80ffffff at 0.5 has alpha
// 64, so each colour becomes 255 * 64 / 255 = 64, and the result is 0x40404040.
uint32_t premultiplied(uint32_t color, float opacity) {
    float alpha = static_cast<float>(color >> 24) * opacity;
    float k = alpha / 255;
    auto part = [&](int shift) {
        return static_cast<uint32_t>(static_cast<float>(color >> shift & 0xff) * k + 0.5f) << shift;
    };
    return part(0) | part(8) | part(16) | static_cast<uint32_t>(alpha + 0.5f) << 24;
}

// Each byte on its own, rounded: from 0 to 255 at 0.25 gives 64. t has to lie between 0 and 1.
uint32_t mix(uint32_t a, uint32_t b, float t) {
    auto part = [&](int shift) {
        float from = static_cast<float>(a >> shift & 0xff),
              to = static_cast<float>(b >> shift & 0xff);
        return static_cast<uint32_t>(from + (to - from) * t + 0.5f) << shift;
    };
    return part(0) | part(8) | part(16) | part(24);
}

}  // namespace

void BatchPainter::begin(const View& view) {
    mView = view;
    // At least 1, so that an empty viewport doesn't divide by zero.
    mCellsPerPixel = {kCells / std::max(1.f, view.viewport.w),
                      kCells / std::max(1.f, view.viewport.h)};
    mFirstBatch = batches.size();
    // The lowest clip is the viewport itself. popClip never takes it away, so mClips.back() is
    // there for every test.
    mClips.assign(1, {{0, 0, view.viewport.w, view.viewport.h}, 0});
    mEdges.clear();
    mAlpha = 1;
    if (materials.empty()) materials.emplace_back();
    mMaterial = 0;
    setTransform({});
}

void BatchPainter::clear() {
    vertices.clear();
    runs.clear();
    batches.clear();
    materials.clear();
    mFirstBatch = 0;
}

// Goes from the world to pixels counted from the viewport's corner. With a view 10 wide around x =
// 5 and a viewport of 100 pixels, sx is 10 and the corner 0, so x = 3 lands at 30. Clips already
// pushed keep their place, as they are stored in pixels.
void BatchPainter::setTransform(const Matrix& toWorld) {
    float sx = mView.viewport.w / mView.size.x, sy = mView.viewport.h / mView.size.y;
    Vec2 corner = mView.center - mView.size * 0.5f;
    mToViewport =
        Matrix{{sx, 0, 0}, {0, sy, 0}, {0, 0, 1}, {-corner.x * sx, -corner.y * sy, 0}} * toWorld;
}

Matrix BatchPainter::toPixels() const {
    Matrix matrix = mToViewport;
    matrix.origin = matrix.origin + Vec3(mView.viewport.x, mView.viewport.y);
    return matrix;
}

void BatchPainter::setMaterial(const Material* material) {
    mMaterial = 0;
    if (!material) return;
    const auto& state = material->state();
    // Starts at 1, since 0 is kept for no material. If nothing matches, mMaterial ends as the size
    // of the list, which is just the index of the state added next.
    while (++mMaterial < materials.size()) {
        if (materials[mMaterial] == state) return;
    }
    materials.push_back(state);
}

void BatchPainter::quads(std::span<const Vertex> corners, const Texture* texture) {
    // An incomplete last quad is dropped: 7 corners count as 4.
    size_t count = corners.size() / 4 * 4, first = vertices.size();
    if (!count || mAlpha <= 0) return;
    vertices.resize(first + count);

    // x, y, u and v of a corner together. Upright rectangles come out with exactly equal sides,
    // which the software rasteriser looks for.
    const Matrix& m = mToViewport;
    // The last two lanes carry u through unchanged and turn v into 1 - v.
    const Four xAxis{m.x.x, m.x.y, 0, 0}, yAxis{m.y.x, m.y.y, 0, 0}, kept{0, 0, 1, -1};
    const Four origin{m.origin.x, m.origin.y, 0, 1};
    constexpr float kFar = 1e30f;
    Four least{kFar, kFar, kFar, kFar}, most = -least;
    // Differs from the first colour on purpose, so that the first corner is always reckoned. After
    // that, corners of the same colour reuse the result.
    uint32_t lastColor = ~corners[0].color, color = 0, common = ~0u, any = 0;
    for (size_t i = 0; i < count; ++i) {
        const Vertex& from = corners[i];
        Vertex& to = vertices[first + i];
        Four place;
        std::memcpy(&place, &from, sizeof place);
        place = xAxis * from.x + yAxis * from.y + kept * place + origin;
        std::memcpy(&to, &place, sizeof place);
        least = lesser(least, place);
        most = greater(most, place);
        if (from.color != lastColor) {
            lastColor = from.color;
            color = premultiplied(lastColor, mAlpha);
            common &= color;
            any |= color;
        }
        to.color = color;
    }

    Bounds bounds{least[0], least[1], most[0], most[1]};
    // No corner has any alpha left, or all lie beyond the clip: the vertices are taken back before
    // a batch hears of them.
    if (!(any >> 24) || isOutside(bounds)) {
        vertices.resize(first);
        return;
    }
    if (!isInside(bounds)) {
        cut(first);
        if (vertices.size() == first) return;
        // Only the part within the clip counts as painted on, so that hidden parts don't keep
        // later quads from joining earlier batches.
        const Bounds& box = mClips.back().box;
        bounds = {std::max(bounds.left, box.left), std::max(bounds.bottom, box.bottom),
                  std::min(bounds.right, box.right), std::min(bounds.top, box.top)};
    }

    Batch& batch = batchFor(texture, bounds, common != ~0u);
    // Vertices are only ever kept in fours, also after a cut, so this division is exact.
    auto firstQuad = static_cast<uint32_t>(first / 4);
    auto quadCount = static_cast<uint32_t>((vertices.size() - first) / 4);
    batch.commonColor &= common;
    batch.quads += quadCount;
    Run* last = batch.lastRun == kNone ? nullptr : &runs[batch.lastRun];
    // Holds when no other batch got quads in between. If A gets quads 0 and 1, B gets 2 and A gets
    // 3, then A has two runs: {0, 2} and {3, 1}.
    if (last && last->first + last->count == firstQuad) {
        last->count += quadCount;
        return;
    }
    // The link is set before push_back, which may move the runs and leave `last` pointing nowhere.
    auto run = static_cast<uint32_t>(runs.size());
    (last ? last->next : batch.firstRun) = run;
    batch.lastRun = run;
    runs.push_back({firstQuad, quadCount, kNone});
}

// --- batches ---

Batch& BatchPainter::batchFor(const Texture* texture, const Bounds& bounds, bool isTinted) {
    auto cell = [](float place, float perPixel) {
        float at = place * perPixel;
        return at > 0 ? static_cast<int>(std::min(at, kCells - 1.f)) : 0;
    };
    // Neighbours that only touch share no cell, as far as cells are fine enough to tell.
    int left = cell(bounds.left, mCellsPerPixel.x), bottom = cell(bounds.bottom, mCellsPerPixel.y);
    // Never less than left, so that even the thinnest quad covers a cell. In a viewport 256 wide,
    // a right side at 100 ends in cell 49, and a left side at 100 begins in cell 50.
    int right = std::max(left, cell(bounds.right - 0.5f, mCellsPerPixel.x));
    int top = std::max(bottom, cell(bounds.top - 0.5f, mCellsPerPixel.y));
    // A shift by 64 or more is undefined, hence the limit; `to` reaches 127 for the low word.
    auto upTo = [](int bit) { return bit >= 63 ? ~uint64_t{0} : (uint64_t{2} << bit) - 1; };
    auto bits = [&](int from, int to) {
        return to < 0 || from > 63 ? 0 : upTo(to) & ~(from > 0 ? upTo(from - 1) : 0);
    };
    // Columns 0 to 63 and 64 to 127. From 60 to 70, low gets bits 60 to 63 and high gets bits 0 to
    // 6.
    uint64_t low = bits(left, right), high = bits(left - 64, right - 64);

    unsigned name = texture ? texture->name() : 0;
    size_t found = batches.size();
    size_t end = std::max(mFirstBatch, found > kLookBack ? found - kLookBack : 0);
    // Goes back from the newest batch. A match ends the search before its own cover is looked at,
    // because quads within a batch keep their order. A batch that doesn't match but shares a cell
    // may not be passed, or the new quads would end up below it.
    for (size_t i = found; i-- > end;) {
        if (batches[i].texture == name && batches[i].material == mMaterial &&
            (!keepsTintedApart || !texture || (batches[i].commonColor != ~0u) == isTinted)) {
            found = i;
            break;
        }
        const Cover& cover = mCovers[i % kLookBack];
        uint64_t shared = 0;
        for (int y = bottom; y <= top; ++y) shared |= (cover[y][0] & low) | (cover[y][1] & high);
        if (shared) break;
    }
    if (found == batches.size()) {
        batches.push_back({name, mMaterial, texture && texture->isOpaque(), ~0u, kNone, kNone, 0});
        // The slot may still hold the cover of a batch eight places back, which is out of reach
        // from now on.
        mCovers[found % kLookBack] = {};
    }
    Cover& cover = mCovers[found % kLookBack];
    for (int y = bottom; y <= top; ++y) {
        cover[y][0] |= low;
        cover[y][1] |= high;
    }
    return batches[found];
}

// --- cuts ---

BatchPainter::Bounds BatchPainter::boundsOf(const Rect& rect) const {
    // Starts inside out, so that the first corner sets all sides. All four corners are needed, as
    // a turn or a mirroring can make any of them the outermost.
    Bounds bounds{1e30f, 1e30f, -1e30f, -1e30f};
    for (Vec2 corner : {Vec2{rect.x, rect.y},
                        {rect.right(), rect.y},
                        {rect.x, rect.top()},
                        {rect.right(), rect.top()}}) {
        Vec2 p = mToViewport.apply(corner);
        bounds = {std::min(bounds.left, p.x), std::min(bounds.bottom, p.y),
                  std::max(bounds.right, p.x), std::max(bounds.top, p.y)};
    }
    return bounds;
}

// Touching a side counts as outside, and so does everything when the clip is empty. Slanted edges
// aren't asked, so isVisible may say yes to something that they hide completely.
bool BatchPainter::isOutside(const Bounds& bounds) const {
    const Bounds& box = mClips.back().box;
    return bounds.right <= box.left || bounds.left >= box.right || bounds.top <= box.bottom ||
           bounds.bottom >= box.top || box.left >= box.right || box.bottom >= box.top;
}

// With slanted edges in force nothing counts as inside, and every quad that reaches the box goes
// through the cut.
bool BatchPainter::isInside(const Bounds& bounds) const {
    const Bounds& box = mClips.back().box;
    return mEdges.empty() && bounds.left >= box.left && bounds.right <= box.right &&
           bounds.bottom >= box.bottom && bounds.top <= box.top;
}

bool BatchPainter::isVisible(const Rect& rect) const {
    return !isOutside(boundsOf(rect));
}

// Clips that don't meet leave a box with left at or beyond right, which isOutside takes as empty.
// The number of edges is noted before new ones are added, so that popClip can go back to it.
void BatchPainter::pushClip(const Rect& rect) {
    Bounds bounds = boundsOf(rect), box = mClips.back().box;
    mClips.push_back({{std::max(bounds.left, box.left), std::max(bounds.bottom, box.bottom),
                       std::min(bounds.right, box.right), std::min(bounds.top, box.top)},
                      mEdges.size()});
    const Matrix& m = mToViewport;
    // Quarter turns count too: the box alone describes them exactly.
    bool isUpright = (m.x.y == 0 && m.y.x == 0) || (m.x.x == 0 && m.y.y == 0);
    if (isUpright) return;
    Vec2 corners[] = {m.apply(Vec2{rect.x, rect.y}), m.apply(Vec2{rect.right(), rect.y}),
                      m.apply(Vec2{rect.right(), rect.top()}), m.apply(Vec2{rect.x, rect.top()})};
    float side =
        m.x.x * m.y.y - m.x.y * m.y.x < 0 ? -1 : 1;  // mirrored ones go round the other way
    for (int i = 0; i < 4; ++i) {
        // The normal is the side turned by a quarter towards the inside, and c makes the depth 0
        // on the side itself.
        Vec2 from = corners[i], along = corners[(i + 1) % 4] - from;
        Edge edge{-along.y * side, along.x * side, 0};
        edge.c = -(edge.a * from.x + edge.b * from.y);
        mEdges.push_back(edge);
    }
}

void BatchPainter::popClip() {
    if (mClips.size() == 1) return;
    mEdges.resize(mClips.back().edges);
    mClips.pop_back();
}

// The quads are copied out first, because cutQuad appends to the very list they stand in.
void BatchPainter::cut(size_t first) {
    mUncut.assign(vertices.begin() + static_cast<std::ptrdiff_t>(first), vertices.end());
    vertices.resize(first);
    for (size_t i = 0; i < mUncut.size(); i += 4) cutQuad(&mUncut[i]);
}

void BatchPainter::cutQuad(const Vertex* corners) {
    Bounds bounds{corners[0].x, corners[0].y, corners[0].x, corners[0].y};
    for (int i = 1; i < 4; ++i) {
        bounds = {std::min(bounds.left, corners[i].x), std::min(bounds.bottom, corners[i].y),
                  std::max(bounds.right, corners[i].x), std::max(bounds.top, corners[i].y)};
    }
    if (isOutside(bounds)) return;
    if (isInside(bounds)) {
        vertices.insert(vertices.end(), corners, corners + 4);
        return;
    }
    const Bounds& box = mClips.back().box;
    mPolygon.assign(corners, corners + 4);
    if (bounds.left < box.left) cutPolygon({1, 0, -box.left});
    if (bounds.right > box.right) cutPolygon({-1, 0, box.right});
    if (bounds.bottom < box.bottom) cutPolygon({0, 1, -box.bottom});
    if (bounds.top > box.top) cutPolygon({0, -1, box.top});
    for (const Edge& edge : mEdges) cutPolygon(edge);
    // Splits the polygon, which is convex, into quads around corner 0. Five corners give 0 1 2 3
    // and 0 3 4 4, the second with a doubled corner; fewer than three give nothing.
    for (size_t i = 1; i + 1 < mPolygon.size(); i += 2) {
        size_t last = std::min(i + 2, mPolygon.size() - 1);
        for (size_t corner : {size_t{0}, i, i + 1, last}) vertices.push_back(mPolygon[corner]);
    }
}

void BatchPainter::cutPolygon(const Edge& edge) {
    auto depth = [&](const Vertex& v) { return edge.a * v.x + edge.b * v.y + edge.c; };
    // Always reckoned from outside, so that both sides of an upright rectangle are cut the same.
    auto crossing = [&](const Vertex& out, const Vertex& in) {
        // One depth is below 0 and the other isn't, so the divisor is never 0. Depths of -10 and
        // 30 give t = 0.25.
        float t = depth(out) / (depth(out) - depth(in));
        return Vertex{out.x + (in.x - out.x) * t, out.y + (in.y - out.y) * t,
                      out.u + (in.u - out.u) * t, out.v + (in.v - out.v) * t,
                      mix(out.color, in.color, t)};
    };
    mCutPolygon.clear();
    // Goes round the polygon once, keeping corners on or within the edge and adding a point
    // wherever a side crosses it. An empty polygon stays empty.
    for (size_t i = 0; i < mPolygon.size(); ++i) {
        const Vertex &from = mPolygon[i], &to = mPolygon[(i + 1) % mPolygon.size()];
        bool isIn = depth(from) >= 0, isNextIn = depth(to) >= 0;
        if (isIn) mCutPolygon.push_back(from);
        if (isIn != isNextIn) mCutPolygon.push_back(isIn ? crossing(to, from) : crossing(from, to));
    }
    mPolygon.swap(mCutPolygon);
}

}  // namespace engine
