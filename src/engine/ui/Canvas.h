#pragma once

#include <string>

#include "engine/ui/Stage.h"

namespace engine {

// Draws everything from its object down together, at a place of its own in the one draw order.
class SortGroup : public Component {
public:
    Ref<Camera> camera;        // none: the camera of what is above it
    std::string sortingLayer;  // empty: the layer of what is above it
    int order = 0;

    void onArrange(DrawState& state) override;
};

// The sheet that widgets stand on: fills its camera's view whatever the window's shape, in units of
// which `reference` at least fit into it. A canvas below another one only sorts.
class Canvas : public SortGroup {
public:
    Vec2 reference{1920, 1080};

    void onEnable() override { fit(); }
    void onArrange(DrawState& state) override;
    // Takes the window's size over at once; otherwise that happens with the next frame.
    void fit();

private:
    bool isOutermost() const;
};

// Opacity and touches of everything from its object down.
class CanvasGroup : public Component {
public:
    float alpha = 1;
    bool blocksTouches = true;   // false: touches go to what lies behind
    bool isInteractable = true;  // false: touches are swallowed without effect

    void onArrange(DrawState& state) override {
        state.alpha *= alpha;
        state.takesTouches = state.takesTouches && blocksTouches;
        state.isInert = state.isInert || !isInteractable;
    }
};

// Cuts everything below its object to the object's rectangle.
class Clip : public Component {
public:
    void onArrange(DrawState& state) override { state.isClipped = true; }
};

}  // namespace engine
