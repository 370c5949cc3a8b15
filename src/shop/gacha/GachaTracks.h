#pragma once

#include "base/Game.h"
#include "engine/anim/Tween.h"
#include "engine/gfx/Material.h"
#include "engine/sprites/ParticleSystem.h"
#include "engine/timeline/Timeline.h"

// What the clips of the draw's timeline do when they start.
namespace game {

// Fades its object's picture in.
class GachaLotPerformanceToFine : public TimeControl {
public:
    static constexpr double TIME_TRANSITION = 1;

    void onCreate() override;
    void onClipStart() override { Execute(); }
    void Initialize() { hold(0); }
    void Execute();
    void ForceFine() { hold(1); }
    bool hidesAll() const;  // nothing shows through its picture

private:
    void hold(float alpha);
    void fade(float alpha);

    float mAlpha = 0;
    std::shared_ptr<Material> mat;
    RunningTween sequence;
};

// Lets its object grow from nothing.
class GachaLotPerformanceStretch : public TimeControl {
public:
    static constexpr double TIME_TRANSITION = 0.4;

    void onClipStart() override;
    void finish();  // at its whole size at once, whether its clip has come or not

private:
    RunningTween sequence;
};

// Takes away what the other two bring.
class GachaLotPerformanceInitialize : public TimeControl {
public:
    Ref<GachaLotPerformanceToFine> gachaLotPerformanceToFine;
    Ref<Object> rtPanelGridLotContent_x10;

    void onClipStart() override { Initialize(); }
    void Initialize();
};

// Turns the ring of lights a step further at every draw, and widens it.
class GachaLotPerformanceRotate : public TimeControl {
public:
    Vec3 power;  // radians
    Ref<ParticleSystem> particleSystemLight, particleSystemLightChild;
    float radiusDelay = 0, radiusSizeStart = 0, radiusSizeEnd = 0, radiusTime = 0;
    Ease radiusEase = Ease::InOutSine;

    void onClipStart() override;

private:
    Routine<> radiusControl();

    Vec3 angle;
};

// These two only mark where the results open and where the stage ends; the screen keeps that time
// itself.
class GachaLotPerformanceOpenContent : public TimeControl {};
class GachaLotPerformanceFinished : public TimeControl {};

// Spins its object.
class GachaRotationCtrl : public Component {
public:
    float angle = 1;  // degrees a frame

    void onUpdate(const Tick&) override;
};

}  // namespace game
