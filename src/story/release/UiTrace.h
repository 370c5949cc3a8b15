#pragma once

#include "base/Game.h"
#include "engine/core/Object.h"

namespace game {

// Keeps its rectangle on another one, and shows only while it does.
class UiTrace : public Component {
public:
    Ref<Object> rectTransformTarget;

    void TraceStart() { object().setActive(true); }
    void TraceStop() { object().setActive(false); }

    void onLateUpdate(const Tick&) override {
        if (!rectTransformTarget) return;
        object().layout.position = rectTransformTarget->layout.position;
        object().rotation = rectTransformTarget->rotation;
        object().scale = rectTransformTarget->scale;
    }
};

}  // namespace game
