/*
 * Lets a layout describe a window animation through child elements. The loader fills an entry's
 * fields from its attributes; once built, the entry finds its target and join appends a copy of
 * its values to the parent's custom lists. From then on the entry has no part in it: the animation
 * plays from those lists.
 */
#include "shell/animation/WindowEntries.h"

#include "engine/layout/LayoutError.h"
#include "shell/animation/WindowAnimations.h"

namespace game {
namespace {

// One entry of the animation above it, which it joins as soon as its target has been built.
template <class Value>
struct WindowEntry : Component {
    std::string target;
    // Without its attribute either of these is zero, also for a scale, where "to" left out shrinks
    // the target to nothing.
    Value from{}, to{};
    float delay = 0, duration = 0;
    Ease ease = Ease::Linear;

    void onBuilt(Object& layout) override {
        // Only the direct parent counts; an entry nested deeper is refused.
        auto* animation = object().parent()->template get<CustomWindowAnimation>();
        if (!animation) throw LayoutError("an entry stands outside a CustomWindowAnimation");
        if (target.empty()) throw LayoutError("an entry of an animation needs a target");
        join(*animation, Binder::as<Object>(target, layout.findByName(target)));
    }
    virtual void join(CustomWindowAnimation& animation, Object& moved) const = 0;
};

struct WindowScale : WindowEntry<Vec2> {
    void join(CustomWindowAnimation& animation, Object& moved) const override {
        // Layouts give two dimensions, and depth stays at 1.
        animation.customScale.push_back({&moved, {from, 1}, {to, 1}, delay, duration, ease});
    }
};

struct WindowPosition : WindowEntry<Vec2> {
    void join(CustomWindowAnimation& animation, Object& moved) const override {
        animation.customPosition.push_back({&moved, from, to, delay, duration, ease});
    }
};

struct WindowAlpha : WindowEntry<float> {
    void join(CustomWindowAnimation& animation, Object& moved) const override {
        auto* group = moved.get<CanvasGroup>();
        // Opacity is moved on a CanvasGroup, so a target without one gets it here. A further alpha
        // entry for the same target then finds that group.
        if (!group) group = &moved.add<CanvasGroup>();
        animation.customAlpha.push_back({group, from, to, delay, duration, ease});
    }
};

template <class Entry>
void registerEntry(LayoutLoader& layouts, const char* name) {
    // One registration serves all three kinds, as they inherit the same fields; only the type of
    // from and to differs.
    layouts.registerWidget<Entry>(name)
        .attribute("target", &Entry::target)
        .attribute("from", &Entry::from)
        .attribute("to", &Entry::to)
        .attribute("delay", &Entry::delay)
        .attribute("duration", &Entry::duration)
        .attribute("ease", [](Entry& entry, const std::string& ease) {
            // An unknown name throws instead of falling back, while leaving the attribute out
            // keeps Linear.
            if (!parse(ease, entry.ease)) throw LayoutError("there is no ease " + ease);
        });
}

}  // namespace

void registerWindowEntries(LayoutLoader& layouts) {
    layouts.registerWidget<CustomWindowAnimation>("CustomWindowAnimation");
    registerEntry<WindowScale>(layouts, "WindowScale");
    registerEntry<WindowPosition>(layouts, "WindowPosition");
    registerEntry<WindowAlpha>(layouts, "WindowAlpha");
}

}  // namespace game
