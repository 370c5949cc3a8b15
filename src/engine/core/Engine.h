#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Broker.h"
#include "engine/core/Object.h"
#include "engine/core/Routine.h"

namespace engine {

// A part of the engine that works every frame: tweens, touches, sound, drawing.
class System {
public:
    virtual ~System() = default;
    virtual void onFrameStart(const Tick&) {}  // news from outside: input, network, loaded pictures
    virtual void onUpdate(const Tick&) {}      // after components and routines
    virtual void onDraw(const Tick&) {}        // after everything has moved
};

// The tree of objects and the one clock that moves it. The program makes one; tests make their own
// and call frame() by hand, so that a minute of play takes a moment and is the same every time.
class Engine {
public:
    Engine();
    ~Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    static Engine& get();  // the one made last

    // One frame, in this order: systems' frame start; first frames and updates of components;
    // routines; systems' updates; late updates; drawing; end-of-frame waits; freeing the destroyed.
    void frame(double dt);

    // The active components from an object down have their onStart now, not in the next frame.
    void startNow(const Object& top);

    const Tick& tick() const { return mTick; }
    double timeScale = 1;                  // of game time; 0 stops it, the player's time goes on
    double time() const { return mTime; }  // game time since the start
    double unscaledTime() const { return mUnscaledTime; }
    int targetFrameRate = 30;

    Object& root() { return *mRoot; }
    void clear();  // all objects end at once, while what they lean on is still there
    Broker broker;

    // Systems work in the order they were added, and end in the opposite one.
    template <class T, class... Args>
    T& add(Args&&... args) {
        auto made = std::make_unique<T>(std::forward<Args>(args)...);
        T& system = *made;
        mSystems.push_back(std::move(made));
        return system;
    }
    template <class T>
    T* find() const {
        for (const auto& system : mSystems) {
            if (auto* found = dynamic_cast<T*>(system.get())) return found;
        }
        return nullptr;
    }

    // --- scenes ---
    using SceneBuilder = std::function<void(Object& scene)>;
    void defineScene(std::string name, SceneBuilder build);
    // Destroys all but the persistent objects, then builds the scene below a new object of its
    // name. An unknown name changes nothing and gives null.
    Object* loadScene(const std::string& name);
    Object* scene() const { return mScene.get(); }

private:
    friend class Object;
    friend class Component;
    // Components that want a call each frame. Those gone stay in it until the frame's end, when
    // their memory goes.
    struct Callees {
        std::vector<Component*> list;
        template <class Call>
        void each(Call&& call);
    };

    void forgetGone();

    Scheduler mScheduler;
    Tick mTick;
    double mTime = 0, mUnscaledTime = 0;
    Callees mStarting, mUpdated, mLateUpdated;
    struct Grave {
        std::unique_ptr<Object> object;
        std::unique_ptr<Component> component;
    };
    std::vector<Grave> mGraves;  // what was destroyed in this frame, and may still be running
    std::unique_ptr<Object> mRoot;
    Ref<Object> mScene;
    std::map<std::string, SceneBuilder> mScenes;
    std::vector<std::unique_ptr<System>> mSystems;
    Engine* mOuter;
    bool mIsInFrame = false, mHasGone = false;
};

}  // namespace engine
