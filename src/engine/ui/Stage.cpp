/*
 * Flattens the object tree into a list of what shows, sorts it by group, then paints it or tells
 * where a pixel falls. `gather` has to come first: it rebuilds the groups, clips, shown objects
 * and their order, which the other methods read by index. On the way down, arrangers change a copy
 * of the draw state that the children inherit. Painting opens and closes clips as the order asks,
 * while the pixel queries walk the same clip chains from the inside out.
 */
#include "engine/ui/Stage.h"

#include <algorithm>
#include <numeric>

#include "engine/gfx/Painter.h"

namespace engine {
namespace {

// Takes all four corners, because in a turned rectangle any of them may lie outermost.
Rect pixelsAround(const Rect& rect, const Matrix& toWorld, const View& view) {
    auto at = [&](float x, float y) { return view.toPixel(toWorld.apply(Vec2{x, y})); };
    Vec2 a = at(rect.x, rect.y), b = at(rect.right(), rect.y);
    Vec2 c = at(rect.x, rect.top()), d = at(rect.right(), rect.top());
    auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
    auto [bottom, top] = std::minmax({a.y, b.y, c.y, d.y});
    return {left, bottom, right - left, top - bottom};
}

}  // namespace

// The width follows from the window's shape: with a height of 1080, a window of 960 by 540 pixels
// shows 1920 by 1080 units.
View Camera::view(Vec2 screen) const {
    return {
        object().worldPosition().xy(), screen * (height / screen.y), {0, 0, screen.x, screen.y}};
}

// Camera and layer can be taken over from the group above, but the order can't. The index returned
// holds until the next `gather` clears the groups.
int Stage::addGroup(int above, const Camera* camera, const std::string& layer, int order) {
    Group group{camera ? camera : mGroups[above].camera, mGroups[above].layer, order};
    if (!layer.empty()) {
        auto found = std::find(sortingLayers.begin(), sortingLayers.end(), layer);
        group.layer =
            found == sortingLayers.end() ? 0 : static_cast<int>(found - sortingLayers.begin());
    }
    mGroups.push_back(group);
    return static_cast<int>(mGroups.size()) - 1;
}

void Stage::gather(Object& root) {
    mGroups.clear();
    mClips.clear();
    mShown.clear();
    DrawState state;
    state.stage = this;
    // Group 0 is where the draw state starts. It has no camera, so `toLocal` fails for what stays
    // in it.
    mGroups.push_back({nullptr, 0, 0});
    visit(root, {}, {}, state);

    // Groups are found in tree order, which settles ties.
    mRanks.resize(mGroups.size());
    // Borrows the memory of `mOrder` for the sorted groups; the objects' order overwrites it
    // below, once the ranks are taken from it.
    std::vector<uint32_t>& byRank = mOrder;
    byRank.resize(mGroups.size());
    std::iota(byRank.begin(), byRank.end(), 0u);
    std::sort(byRank.begin(), byRank.end(), [&](uint32_t a, uint32_t b) {
        auto key = [&](uint32_t index) {
            const Group& g = mGroups[index];
            return std::tuple(g.camera ? g.camera->depth : 0, g.layer, g.order, index);
        };
        return key(a) < key(b);
    });
    // Turns the list round: {2, 0, 1} gives group 2 rank 0, group 0 rank 1 and group 1 rank 2.
    for (uint32_t rank = 0; rank < byRank.size(); ++rank) mRanks[byRank[rank]] = rank;

    // A counting sort puts the objects into the groups' order and keeps theirs.
    std::vector<uint32_t>& starts = mStarts;
    // Counts go one slot too far, so that the sums become first places: 2, 0 and 3 objects give 0,
    // 2, 2, 5.
    starts.assign(mGroups.size() + 1, 0);
    for (const Shown& s : mShown) ++starts[mRanks[s.group] + 1];
    std::partial_sum(starts.begin(), starts.end(), starts.begin());
    mOrder.resize(mShown.size());
    for (uint32_t i = 0; i < mShown.size(); ++i) mOrder[starts[mRanks[mShown[i].group]]++] = i;
}

void Stage::visit(Object& object, const Matrix& parentToWorld, const Rect& parentRect,
                  DrawState state) {
    if (!object.isActive()) return;
    state.object = &object;
    state.isClipped = false;
    state.squeeze = 1;
    // Arrangers run before the matrix and rectangle are worked out, so a layout that they change
    // here or further down counts in this same pass.
    for (size_t i = 0; i < object.arrangers().size(); ++i) {
        Component* arranger = object.arrangers()[i];
        if (arranger->isActive()) arranger->onArrange(state);
    }
    // Read only now, as an arranger may have moved the object to another group. A disabled camera
    // drops the whole branch.
    const Camera* camera = mGroups[state.group].camera;
    if (camera && !camera->isActive()) return;
    Matrix toWorld = parentToWorld * object.toParentIn(parentRect);
    Rect rect = object.rectIn(parentRect);
    if (state.squeeze != 1) {
        // Keeps the centre in place: at 100 with a squeeze of 0.5, it lands on 100 * 0.5 + 50 =
        // 100.
        Vec2 middle = rect.center() * (1 - state.squeeze);
        toWorld = toWorld * Matrix{{state.squeeze, 0, 0}, {0, state.squeeze, 0}, {0, 0, 1}, middle};
    }
    mShown.push_back({&object, toWorld, rect, state.group, state.clip, state.alpha,
                      state.takesTouches, state.isInert});
    if (state.isClipped) {
        // Comes after the object itself was added, so its own clip cuts its children and not the
        // object.
        mClips.push_back({toWorld, rect, state.clip});
        state.clip = static_cast<int>(mClips.size()) - 1;
    }
    for (size_t i = 0; i < object.childCount(); ++i) visit(object.child(i), toWorld, rect, state);
}

void Stage::paint(Painter& painter, const std::function<void(const Camera*)>& begin) {
    const Camera* camera = nullptr;
    bool hasBegun = false;
    for (uint32_t index : mOrder) {
        const Shown& shown = mShown[index];
        if (shown.alpha <= 0 || shown.object->painters().empty()) continue;
        const Camera* wanted = cameraOf(shown);
        if (!hasBegun || wanted != camera) {
            // Closes the clips before the camera changes; the next `setClip` opens the ones needed
            // under the new view.
            setClip(painter, -1);
            begin(camera = wanted);
            hasBegun = true;
        }
        // Must come before `setTransform`, since entering a clip sets that clip's own transform.
        setClip(painter, shown.clip);
        painter.setTransform(shown.toWorld);
        painter.setAlpha(shown.alpha);
        for (Component* component : shown.object->painters()) {
            if (component->isActive()) component->onPaint(painter, shown.rect);
        }
    }
    setClip(painter, -1);
}

// Leaves the clips that `clip` isn't in and enters those it is in.
void Stage::setClip(Painter& painter, int clip) {
    if (!mOpenClips.empty() ? mOpenClips.back() == clip : clip < 0) return;
    auto isWithin = [&](int inner, int outer) {
        for (; inner >= 0; inner = mClips[inner].outer) {
            if (inner == outer) return true;
        }
        return false;
    };
    while (!mOpenClips.empty() && !isWithin(clip, mOpenClips.back())) {
        painter.popClip();
        mOpenClips.pop_back();
    }
    size_t kept = mOpenClips.size();
    int outermost = kept ? mOpenClips.back() : -1;
    // The chain runs from inner to outer and is then reversed: with 0 open and 2 inside 1 inside
    // 0, it adds 2, 1 and turns them into 1, 2.
    for (int c = clip; c != outermost; c = mClips[c].outer) mOpenClips.push_back(c);
    std::reverse(mOpenClips.begin() + static_cast<std::ptrdiff_t>(kept), mOpenClips.end());
    for (size_t i = kept; i < mOpenClips.size(); ++i) {
        painter.setTransform(mClips[mOpenClips[i]].toWorld);
        painter.pushClip(mClips[mOpenClips[i]].rect);
    }
}

// Fails without a camera or if the matrix can't be inverted, and then leaves `local` as it was.
bool Stage::toLocal(const Shown& shown, Vec2 pixel, Vec2& local) const {
    const Camera* camera = cameraOf(shown);
    Matrix toLocal;
    if (!camera || !shown.toWorld.invert(toLocal)) return false;
    local = toLocal.apply(camera->view(screen).toWorld(pixel));
    return true;
}

Rect Stage::toPixels(const Shown& shown, const Rect& local) const {
    return pixelsAround(local, shown.toWorld, cameraOf(shown)->view(screen));
}

// Works with upright boxes around the clips, so under a turned clip the result may be larger than
// what shows; `isCut` tests exactly.
Rect Stage::unclipped(const Shown& shown, Rect pixels) const {
    View view = cameraOf(shown)->view(screen);
    for (int c = shown.clip; c >= 0; c = mClips[c].outer) {
        pixels = intersection(pixels, pixelsAround(mClips[c].rect, mClips[c].toWorld, view));
    }
    return pixels;
}

bool Stage::isCut(const Shown& shown, Vec2 pixel) const {
    const Camera* camera = cameraOf(shown);
    if (!camera) return true;
    Vec2 world = camera->view(screen).toWorld(pixel);
    for (int c = shown.clip; c >= 0; c = mClips[c].outer) {
        Matrix toLocal;
        if (!mClips[c].toWorld.invert(toLocal)) return true;
        if (!mClips[c].rect.contains(toLocal.apply(world))) return true;
    }
    return false;
}

}  // namespace engine
