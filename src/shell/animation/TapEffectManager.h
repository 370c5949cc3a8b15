#pragma once

#include "base/SingletonComponent.h"
#include "shell/animation/AEPlayer.h"

namespace game {

// Draws a small effect where a finger touches, whatever lies there, and along its way. The players
// below it are used in turn.
class TapEffectManager : public SingletonComponent<TapEffectManager> {
public:
    static constexpr float EFFECTCREATEWAIT =
        0.25f;  // seconds from one to the next on a finger's way

    void Play(Vec3 position);  // in the world
    void StopAll() {}          // an effect is over in a moment, and always plays to its end

    void onStart() override;
    void onUpdate(const Tick& tick) override;

private:
    std::vector<AEPlayer*> animationObject;
    size_t playcount = 0;
    bool isTapping = false;
    float secondsTapping = 0;  // until the next effect
    Vec2 oldpos;
};

}  // namespace game
