/*
 * Keeps the tree of objects, their active state and their places. Parents own their children and
 * components, and an object is active only if its own switch is on and its parent is active; a
 * change runs down the subtree and calls the components' hooks. Destroying detaches first, then
 * tears down, then leaves the memory to the engine's graves. Rectangles and matrices are worked
 * out from the layout at each call, not stored.
 */
#include "engine/core/Object.h"

#include <algorithm>

#include "engine/core/Engine.h"

namespace engine {
namespace {

// Everything below an object, parents first. Memory lives until the frame's end, so the pointers
// stay good whatever the hooks called meanwhile do.
std::vector<Object*> subtree(const Object& top) {
    // A list made beforehand, since hooks may change the children while it is being worked
    // through.
    std::vector<Object*> all;
    top.walk([&](Object& object) {
        all.push_back(&object);
        return true;
    });
    return all;
}

}  // namespace

Object::Object(std::string name) : name(std::move(name)) {}

Object::~Object() {
    // Does nothing after destroy(), which has torn it down already.
    tearDown();
}

Object& Object::add(std::string childName) {
    auto& child = mChildren.emplace_back(std::make_unique<Object>(std::move(childName)));
    child->mParent = this;
    // Copied without telling anyone, as a new child has no components yet.
    child->mIsActive = mIsActive;
    return *child;
}

void Object::setParent(Object& parent) {
    // A parent from its own subtree, itself included, would cut the branch off in a ring. The root
    // can't be moved. The layout stays as it is, so the place now counts from the new parent.
    if (&parent == mParent || parent.isWithin(*this) || !mParent) return;
    parent.mChildren.push_back(detach());
    mParent = &parent;
    refreshActive();
}

void Object::setSiblingIndex(size_t index) {
    if (!mParent) return;
    auto& all = mParent->mChildren;
    auto at = all.begin() + static_cast<std::ptrdiff_t>(siblingIndex());
    auto to = all.begin() + static_cast<std::ptrdiff_t>(std::min(index, all.size() - 1));
    // Only the stretch between the two places shifts. Moving index 1 to 3 turns A B C D into A C D
    // B, and moving 3 to 1 turns it back. An index past the end means the last place.
    if (at < to) {
        std::rotate(at, at + 1, to + 1);
    } else {
        std::rotate(to, at, at + 1);
    }
}

size_t Object::siblingIndex() const {
    const auto& all = mParent->mChildren;
    return static_cast<size_t>(
        std::find_if(all.begin(), all.end(), [&](const auto& c) { return c.get() == this; }) -
        all.begin());
}

bool Object::isWithin(const Object& ancestor) const {
    for (const Object* o = this; o; o = o->mParent) {
        if (o == &ancestor) return true;
    }
    return false;
}

// Needs a parent. The caller must keep what it returns, or the object is freed at once.
std::unique_ptr<Object> Object::detach() {
    auto& all = mParent->mChildren;
    auto at = all.begin() + static_cast<std::ptrdiff_t>(siblingIndex());
    std::unique_ptr<Object> self = std::move(*at);
    all.erase(at);
    mParent = nullptr;
    return self;
}

std::unique_ptr<Component> Object::detach(Component& component) {
    // These lists hold bare pointers, so they must let go before the owner does.
    std::erase(mArrangers, &component);
    std::erase(mPainters, &component);
    auto at = std::find_if(mComponents.begin(), mComponents.end(),
                           [&](const auto& held) { return held.get() == &component; });
    if (at == mComponents.end()) return nullptr;
    std::unique_ptr<Component> self = std::move(*at);
    mComponents.erase(at);
    return self;
}

void Object::destroy() {
    if (mIsDestroyed || !mParent) return;
    // Detached first, so hooks no longer meet it among its parent's children. The local owner
    // keeps it alive through the tear-down, and the grave does so afterwards, as one of its own
    // methods may still be running.
    auto self = detach();
    tearDown();
    Engine::get().mGraves.push_back({std::move(self), nullptr});
}

void Object::destroyChildren() {
    while (!mChildren.empty()) mChildren.back()->destroy();
}

void Object::tearDown() {
    if (mIsDestroyed) return;
    auto all = subtree(*this);
    // Switches the whole subtree off first, so that active components have their onDisable before
    // the onDestroy calls begin.
    mIsActiveSelf = false;
    refreshActive();
    for (Object* object : all) {
        // A hook may have destroyed one of the listed objects by itself meanwhile.
        if (std::exchange(object->mIsDestroyed, true)) continue;
        for (size_t i = 0; i < object->mComponents.size(); ++i) {
            object->mComponents[i]->tearDown();
        }
        object->dropRefs();
    }
}

void Object::setActive(bool active) {
    if (active == mIsActiveSelf || mIsDestroyed) return;
    mIsActiveSelf = active;
    refreshActive();
}

void Object::refreshActive() {
    // Without a parent this is false, so a detached object goes inactive with all below it.
    auto wanted = [](const Object& o) {
        return o.mIsActiveSelf && o.mParent && o.mParent->mIsActive;
    };
    if (wanted(*this) == mIsActive) return;
    for (Object* object : subtree(*this)) {
        // Parents come first in the list, so each object is compared with its parent's new state.
        // A child whose own switch is off stays off when its parent comes on, and so does what
        // lies below it.
        if (wanted(*object) == object->mIsActive) continue;
        object->mIsActive = !object->mIsActive;
        for (size_t i = 0; i < object->mComponents.size(); ++i) object->mComponents[i]->refresh();
    }
}

void Object::adopt(std::unique_ptr<Component> made, size_t size, Hooks hooks) {
    Component& component = *mComponents.emplace_back(std::move(made));
    // The object must be known before any hook runs, and onCreate comes before refresh(), which
    // may call onEnable. An inactive component joins the frame lists as well; Callees::each()
    // passes over it while it is off.
    component.mObject = this;
    component.mSize = size;
    if (hooks.arrange) mArrangers.push_back(&component);
    if (hooks.paint) mPainters.push_back(&component);
    Engine& engine = Engine::get();
    if (hooks.update) engine.mUpdated.list.push_back(&component);
    if (hooks.lateUpdate) engine.mLateUpdated.list.push_back(&component);
    component.onCreate();
    component.refresh();
}

Object* Object::findByName(std::string_view wanted) const {
    // Looks at itself first, then goes down each branch to its end before the next one.
    if (name == wanted) return const_cast<Object*>(this);
    for (const auto& child : mChildren) {
        if (Object* found = child->findByName(wanted)) return found;
    }
    return nullptr;
}

Object* Object::findByTag(std::string_view wanted) const {
    if (tag == wanted) return const_cast<Object*>(this);
    for (const auto& child : mChildren) {
        if (Object* found = child->findByTag(wanted)) return found;
    }
    return nullptr;
}

void Object::fillParent(Border margins) {
    layout.anchorMin = {0, 0};
    layout.anchorMax = {1, 1};
    // The anchors span the parent, so the size holds only what is taken away. In a parent 100
    // wide, margins of 10 and 20 give -30, hence a width of 70. With the pivot at 0.5 the position
    // is -5: the pivot lies at 45 and the edges at 10 and 80.
    layout.size = {-margins.left - margins.right, -margins.top - margins.bottom};
    layout.position = {lerp(margins.left, -margins.right, layout.pivot.x),
                       lerp(margins.bottom, -margins.top, layout.pivot.y)};
}

Rect Object::rectIn(const Rect& parent) const {
    Vec2 size = (layout.anchorMax - layout.anchorMin) * parent.size() + layout.size;
    // The object's own origin is its pivot: 70 wide with a pivot of 0.5 runs from -35 to 35.
    return {-size.x * layout.pivot.x, -size.y * layout.pivot.y, size.x, size.y};
}

Vec3 Object::localPositionIn(const Rect& parent) const {
    auto at = [](float from, float length, float min, float max, float pivot) {
        // The pivot picks the point between the two anchors that position counts from. In a parent
        // from -50 to 50 with anchors 0 and 1, a pivot of 0.5 gives 0.
        return from + length * lerp(min, max, pivot);
    };
    return {at(parent.x, parent.w, layout.anchorMin.x, layout.anchorMax.x, layout.pivot.x) +
                layout.position.x,
            at(parent.y, parent.h, layout.anchorMin.y, layout.anchorMax.y, layout.pivot.y) +
                layout.position.y,
            z};
}

Matrix Object::toParentIn(const Rect& parent) const {
    Matrix m;
    if (rotation != Vec3{}) m = Matrix::fromEuler(rotation);
    // Scaling the columns makes the scale act before the rotation, along the object's own axes.
    m.x = m.x * scale.x;
    m.y = m.y * scale.y;
    m.z = m.z * scale.z;
    m.origin = localPositionIn(parent);
    return m;
}

Rect Object::rect() const {
    // A rectangle that doesn't stretch needs nobody above it.
    if (!mParent || layout.anchorMin == layout.anchorMax) return rectIn({});
    return rectIn(mParent->rect());
}

Vec2 Object::size() const {
    return rect().size();
}

void Object::setSize(Vec2 size) {
    Vec2 stretched = mParent && layout.anchorMin != layout.anchorMax
                         ? (layout.anchorMax - layout.anchorMin) * mParent->size()
                         : Vec2{};
    // Only the part that the anchors don't supply is kept: to be 70 wide when stretched across
    // 100, it stores -30.
    layout.size = size - stretched;
}

Vec3 Object::localPosition() const {
    return localPositionIn(mParent ? mParent->rect() : Rect{});
}

void Object::setLocalPosition(Vec3 position) {
    // Moves by the difference, so the share that comes from the anchors needn't be worked out
    // here.
    layout.position = layout.position + (position - localPosition()).xy();
    z = position.z;
}

Matrix Object::toParent() const {
    return toParentIn(mParent ? mParent->rect() : Rect{});
}

Matrix Object::toWorld() const {
    // The object's own map acts first, then those of its ancestors up to the root.
    return mParent ? mParent->toWorld() * toParent() : toParent();
}

void Object::setWorldPosition(Vec3 position) {
    Matrix inverse;
    // Without a parent the inverse stays the identity. Below something scaled to zero there is no
    // way back, and the object stays where it is.
    if (mParent && !mParent->toWorld().invert(inverse)) return;
    setLocalPosition(inverse.apply(position));
}

}  // namespace engine
