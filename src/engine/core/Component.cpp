#include "engine/core/Component.h"

#include "engine/core/Engine.h"

namespace engine {

void Component::setEnabled(bool enabled) {
    mIsEnabled = enabled;
    refresh();
}

void Component::refresh() {
    bool on = mIsEnabled && mObject->isActive();
    if (on == mIsOn) return;
    mIsOn = on;
    if (on) {
        if (!mHasStarted) Engine::get().mStarting.list.push_back(this);
        onEnable();
    } else {
        onDisable();
    }
}

void Component::tearDown() {
    mLife.clear();
    onDestroy();
    dropRefs();
    mIsGone = Engine::get().mHasGone = true;
}

void Component::destroy() {
    setEnabled(false);
    tearDown();
    auto self = mObject->detach(*this);
    if (self) Engine::get().mGraves.push_back({nullptr, std::move(self)});
}

}  // namespace engine
