#pragma once

#include <type_traits>

#include "engine/core/Bag.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace engine {

class Object;
class Painter;
class WidgetList;
struct DrawState;
struct Tick;

// What an object does. Derive from it and override the hooks that are needed (publicly: only those
// overridden cost anything each frame, and that is found out by their address).
class Component : public Referable {
public:
    Component() = default;
    virtual ~Component() = default;

    Object& object() const { return *mObject; }
    // Subscriptions and routines that last as long as the component, shown or not. Any other bag
    // among its members ends with it, too.
    Bag& life() { return mLife; }

    // An own switch beside the object's: a disabled component keeps its object visible.
    void setEnabled(bool enabled);
    bool isEnabled() const { return mIsEnabled; }
    bool isActive() const { return mIsOn; }  // enabled, on an active object

    // Gone from its object at once; the object stays.
    void destroy();

    // Hooks, in the order of a life:
    virtual void onCreate() {}                   // it has just joined its object
    virtual void onBuilt(Object& /*layout*/) {}  // the layout that has made it is complete
    virtual void onEnable() {}                   // it became active
    virtual void onStart() {}                    // once, at the start of its first active frame
    virtual void onUpdate(const Tick&) {}        // every active frame, before the routines
    virtual void onLateUpdate(const Tick&) {}    // every active frame, after routines and tweens
    virtual void onDisable() {}                  // it stopped being active
    virtual void onDestroy() {}                  // it is going away

    // Before each drawing, parents first: places its children, or changes how everything from here
    // down is drawn (opacity, clip, sorting).
    virtual void onArrange(DrawState&) {}
    // Draws what it looks like in the object's own space; the transform is set already.
    virtual void onPaint(Painter&, const Rect& /*rect*/) {}

private:
    void refresh();  // calls onEnable or onDisable when what they tell has changed
    void tearDown();

    Object* mObject = nullptr;
    size_t mSize = 0;  // of its whole class
    Bag mLife;
    WidgetList* mWidgetLists = nullptr;  // the fields named with WIDGETS; see engine/layout/Bind.h
    bool mIsEnabled = true, mIsOn = false, mHasStarted = false, mIsGone = false;
    friend class Object;
    friend class Engine;
    friend class WidgetList;
};

// True where T or a class between them overrides a hook of Component.
template <class Hook>
inline constexpr bool isOverridden = true;
template <>
inline constexpr bool isOverridden<void (Component::*)()> = false;
template <>
inline constexpr bool isOverridden<void (Component::*)(const Tick&)> = false;
template <>
inline constexpr bool isOverridden<void (Component::*)(DrawState&)> = false;
template <>
inline constexpr bool isOverridden<void (Component::*)(Painter&, const Rect&)> = false;

}  // namespace engine
