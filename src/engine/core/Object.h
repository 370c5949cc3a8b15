#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"

namespace engine {

// Where a rectangle stands in its parent's. The anchors are fractions of the parent's rectangle:
// both alike, the object hangs on that point and `size` is its size; apart, its edges stretch with
// the parent's and `size` is what is added.
struct Layout {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};
    Vec2 position;  // of the pivot, seen from the same point of the anchors' rectangle
    Vec2 size{100, 100};
};

// A node of the tree of everything there is: a name, a rectangle, a transform, components and
// children. The tree owns it; everybody else holds a Ref. Pointers given out are for use at once.
class Object : public Referable {
public:
    explicit Object(std::string name);
    ~Object();

    // --- the tree ---
    Object& add(std::string name);  // a new child, the last, filling nothing and showing nothing
    Object* parent() const { return mParent; }
    size_t childCount() const { return mChildren.size(); }
    Object& child(size_t i) const { return *mChildren[i]; }
    // Moves it with its own rectangle and transform kept as they are. Into itself: refused.
    void setParent(Object& parent);
    void setSiblingIndex(size_t index);  // 0 is drawn first
    size_t siblingIndex() const;
    bool isWithin(const Object& ancestor) const;  // true for itself, too

    // Gone at once for everybody; its memory goes at the frame's end, so that it may be destroyed
    // from within any call, its own included.
    void destroy();
    void destroyChildren();
    bool isDestroyed() const { return mIsDestroyed; }

    // --- what it is ---
    std::string name, tag;
    bool isPersistent = false;  // stays when a scene is replaced; counts for children of the root

    void setActive(bool active);
    bool isActiveSelf() const { return mIsActiveSelf; }
    bool isActive() const { return mIsActive; }  // and all above it

    // --- components ---
    template <class T, class... Args>
    T& add(Args&&... args);
    template <class T>
    T* get() const;
    std::span<const std::unique_ptr<Component>> components() const { return mComponents; }
    // Those that have a say in drawing.
    std::span<Component* const> arrangers() const { return mArrangers; }
    std::span<Component* const> painters() const { return mPainters; }

    // --- look-up below it, itself included, in hierarchy order, the inactive ones too ---
    template <class T>
    T* find() const;
    template <class T>
    std::vector<T*> findAll(bool onlyActive = false) const;
    Object* findByName(std::string_view name) const;
    Object* findByTag(std::string_view tag) const;
    // Calls visit(Object&) for each, parents first; a false answer leaves out what is below.
    template <class Visit>
    void walk(Visit&& visit) const;

    // --- its place ---
    Layout layout;
    float z = 0;
    Vec3 scale{1, 1, 1};
    Vec3 rotation;  // degrees, turned about z first, then x, then y

    void fillParent(Border margins = {});  // stretches with the parent's rectangle
    Vec2 size() const;                     // the true size, stretched or not
    Rect rect() const;                     // in its own space, whose origin is the pivot
    // Sets the true size whatever the anchors are.
    void setSize(Vec2 size);
    void setWidth(float width) { setSize({width, size().y}); }
    void setHeight(float height) { setSize({size().x, height}); }
    Vec3 localPosition() const;  // of the pivot in the parent's space
    void setLocalPosition(Vec3 position);
    Matrix toParent() const;
    Matrix toWorld() const;
    Vec3 worldPosition() const { return toWorld().origin; }
    void setWorldPosition(Vec3 position);
    // The same for somebody who walks down the tree and knows the parent's rectangle.
    Rect rectIn(const Rect& parentRect) const;
    Matrix toParentIn(const Rect& parentRect) const;

private:
    struct Hooks {
        bool update, lateUpdate, arrange, paint;
    };
    void adopt(std::unique_ptr<Component> component, size_t size, Hooks hooks);
    void refreshActive();
    void tearDown();
    std::unique_ptr<Object> detach();
    std::unique_ptr<Component> detach(Component& component);
    Vec3 localPositionIn(const Rect& parentRect) const;

    Object* mParent = nullptr;
    std::vector<std::unique_ptr<Object>> mChildren;
    std::vector<std::unique_ptr<Component>> mComponents;
    std::vector<Component*> mArrangers, mPainters;  // those that override onArrange, onPaint
    bool mIsActiveSelf = true, mIsActive = false, mIsDestroyed = false;
    friend class Engine;
    friend class Component;
};

template <class T, class... Args>
T& Object::add(Args&&... args) {
    auto made = std::make_unique<T>(std::forward<Args>(args)...);
    T& component = *made;
    adopt(std::move(made), sizeof(T),
          {isOverridden<decltype(&T::onUpdate)>, isOverridden<decltype(&T::onLateUpdate)>,
           isOverridden<decltype(&T::onArrange)>, isOverridden<decltype(&T::onPaint)>});
    return component;
}

template <class T>
T* Object::get() const {
    for (const auto& component : mComponents) {
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
}

template <class Visit>
void Object::walk(Visit&& visit) const {
    if (!visit(const_cast<Object&>(*this))) return;
    for (size_t i = 0; i < mChildren.size(); ++i) mChildren[i]->walk(visit);
}

template <class T>
T* Object::find() const {
    if (T* here = get<T>()) return here;
    for (const auto& child : mChildren) {
        if (T* found = child->find<T>()) return found;
    }
    return nullptr;
}

template <class T>
std::vector<T*> Object::findAll(bool onlyActive) const {
    std::vector<T*> all;
    walk([&](Object& object) {
        if (onlyActive && !object.isActiveSelf()) return false;
        for (const auto& component : object.components()) {
            if (auto* found = dynamic_cast<T*>(component.get())) all.push_back(found);
        }
        return true;
    });
    return all;
}

}  // namespace engine
