#pragma once

#include "base/Game.h"
#include "engine/anim/Ease.h"
#include "engine/ui/Image.h"

namespace game {

// A ring that spreads from the raid button and fades.
class HomeRaidButtonEffect : public Component {
public:
    float timeColor = 0.9f, timeScale = 0.9f;  // seconds
    Ease easeColor = Ease::OutQuad, easeScale = Ease::OutQuad;
    float scaleBegin = 1, scaleEnd = 1.25f;
    float alphaBegin = 0.8f, alphaEnd = 0;

    void onCreate() override;
    void Effect(float delay);  // one pulse, after so many seconds

private:
    Routine<> pulse(float delay);
    Ref<Image> imageEffect;
    Bag mPulse;
};

}  // namespace game
