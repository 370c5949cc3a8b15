#pragma once

#include <memory>
#include <vector>

#include "engine/core/Engine.h"

namespace engine {

class TweenRun;

// Moves all tweens that are playing, once a frame, in the order in which they were started.
class Tweens : public System {
public:
    Tweens();
    ~Tweens() override;
    Tweens(const Tweens&) = delete;
    Tweens& operator=(const Tweens&) = delete;
    static Tweens& current();  // the one made last

    // Freezes the scene behind a message: every tween there is stands still until resumeAll(). What
    // is started meanwhile moves, and so do unscaled tweens, so that windows open and close.
    void pauseAll();
    void resumeAll();  // those paused one by one stay paused

    void add(std::shared_ptr<TweenRun> run);
    void onFrameStart(const Tick& tick) override;
    void onUpdate(const Tick& tick) override;

private:
    std::vector<std::shared_ptr<TweenRun>> mRuns;
    size_t mCountAtStart = 0;  // of this frame; those started since then begin at 0
    Tweens* mOuter;
};

}  // namespace engine
