#pragma once

#include "base/Game.h"
#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

// Small movements of single widgets, in game time. Each is an element of the layouts.
namespace game {

// "Loading" with dots that come and go.
class LoadingTextAnimation : public Component {
public:
    static constexpr float waitdotsone = 0.3f;  // seconds

    void onStart() override { showDots(0); }
    void onUpdate(const Tick& tick) override;

private:
    void showDots(int count);
    float timecountall = 0;
    int dotscount = 0;
};

// An image that comes and goes until it is stopped.
class ImageBlinkCtrl : public Component {
public:
    void BlinkPlay();
    void BlinkStop();

private:
    RunningTween tweenerTap;
};

// Turns its object slowly, for circles behind other things.
class BG_CircleRotation : public Component {
public:
    void onUpdate(const Tick& tick) override;
};

// Spins the footer's quest sign while a battle is on.
class FooterQuestRotation : public Component {
public:
    void setRotation(bool isOn);
    void onUpdate(const Tick& tick) override;

private:
    bool isRotation = false;
};

// Nudges an arrow to a side now and then.
class ArrowAnimation : public Component {
public:
    static constexpr float ANIME_MOVE = 20, ANIME_DURATION = 0.2f;
    static constexpr float WAIT = 2;  // seconds before each nudge

    void Play(int direction);  // -1 left, 1 right
    void Stop();               // back at its place
    void onCreate() override;

private:
    RunningTween mTweener;
    Vec2 mPlace;
};

}  // namespace game
