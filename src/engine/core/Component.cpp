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
    // Its memory lives till the frame's end, but nothing that it has begun may go on.
    Bag::clearWithin(dynamic_cast<const void*>(this), mSize);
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
