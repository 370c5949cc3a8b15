/*
 * Moves a tree of objects frame by frame: a tick goes to the systems, the component lists and the
 * scheduler in a fixed order. The lists hold bare pointers, so what is destroyed waits in mGraves
 * until forgetGone() has struck it from them.
 */
#include "engine/core/Engine.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace engine {
namespace {

Engine* gCurrent = nullptr;

}  // namespace

// Those added meanwhile have their turn in the next frame.
template <class Call>
void Engine::Callees::each(Call&& call) {
    // By index, since a hook that adds a component can make the list reallocate.
    for (size_t i = 0, count = list.size(); i < count; ++i) {
        if (!list[i]->mIsOn) continue;
        try {
            call(*list[i]);
        } catch (...) {
            logCaught("a component's frame");
        }
    }
}

Engine::Engine() : mRoot(std::make_unique<Object>("root")), mOuter(gCurrent) {
    gCurrent = this;
    // Set by hand, because refreshActive() never makes an object without a parent active.
    mRoot->mIsActive = true;
}

void Engine::clear() {
    mRoot->destroyChildren();
    // The lists let go of the pointers before the graves free the memory.
    forgetGone();
    mGraves.clear();
}

Engine::~Engine() {
    clear();
    while (!mSystems.empty()) mSystems.pop_back();
    mRoot.reset();
    // Last, because a component's tearDown() finds this engine through get().
    gCurrent = mOuter;
}

Engine& Engine::get() {
    return *gCurrent;
}

void Engine::frame(double dt) {
    if (mIsInFrame) return;
    mIsInFrame = true;
    mTick = {dt * timeScale, dt, mTick.frame + 1};
    mTime += mTick.dt;
    mUnscaledTime += dt;
    mScheduler.beginFrame(mTick.frame);

    for (size_t i = 0; i < mSystems.size(); ++i) mSystems[i]->onFrameStart(mTick);
    startNow(*mRoot);
    // One that was skipped for being off can be dropped: refresh() queues it again when it comes
    // on.
    mStarting.list.clear();
    mUpdated.each([&](Component& c) { c.onUpdate(mTick); });
    mScheduler.update(mTick);
    for (size_t i = 0; i < mSystems.size(); ++i) mSystems[i]->onUpdate(mTick);
    mLateUpdated.each([&](Component& c) { c.onLateUpdate(mTick); });
    for (size_t i = 0; i < mSystems.size(); ++i) mSystems[i]->onDraw(mTick);
    mScheduler.endFrame(mTick);

    forgetGone();
    // Moved out, so that a destructor that buries something more writes to a fresh list.
    auto graves = std::exchange(mGraves, {});
    mIsInFrame = false;
}

void Engine::startNow(const Object& top) {
    // The start of one may switch on the next.
    for (size_t i = 0; i < mStarting.list.size(); ++i) {
        Component* component = mStarting.list[i];
        if (!component->mIsOn || !component->object().isWithin(top)) continue;
        // A component switched on, off and on again before its start is queued twice but started
        // once.
        if (std::exchange(component->mHasStarted, true)) continue;
        try {
            component->onStart();
        } catch (...) {
            logCaught("a component's start");
        }
    }
}

void Engine::forgetGone() {
    if (!std::exchange(mHasGone, false)) return;
    for (Callees* callees : {&mStarting, &mUpdated, &mLateUpdated}) {
        std::erase_if(callees->list, [](Component* component) { return component->mIsGone; });
    }
}

void Engine::defineScene(std::string name, SceneBuilder build) {
    mScenes[std::move(name)] = std::move(build);
}

Object* Engine::loadScene(const std::string& name) {
    auto found = mScenes.find(name);
    if (found == mScenes.end()) {
        logError("there is no scene ", name);
        return nullptr;
    }
    for (size_t i = mRoot->childCount(); i-- > 0;) {
        // Hooks may remove siblings too. If the last of three children takes the second with it,
        // index 1 is past the count and skipped, and 0 follows.
        if (i < mRoot->childCount() && !mRoot->child(i).isPersistent) mRoot->child(i).destroy();
    }
    Object& scene = mRoot->add(name);
    mScene = &scene;
    found->second(scene);
    return mScene.get();
}

}  // namespace engine
