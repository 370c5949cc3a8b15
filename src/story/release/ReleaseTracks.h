#pragma once

#include "base/Game.h"
#include "engine/anim/Tween.h"
#include "engine/timeline/Timeline.h"
#include "engine/ui/Image.h"

// What the clips of the release's timeline drive.
namespace game {

class PerformanceReleasePanMask;

// Fades the image on its object to white, or from white to nothing.
class PerformanceReleaseMask : public TimeControl {
public:
    bool Reverse = false;
    float TimeTransition = 0;  // seconds; the show sets it

    void Execute();
    void cover();  // white at once
    void Init() { object().setActive(false); }

    void onClipStart() override { Execute(); }
    void onDisable() override { sequence.clear(); }

private:
    Bag sequence;
};

// Starts the lines, over white.
class PerformanceReleaseInitialize : public TimeControl {
public:
    Ref<PerformanceReleaseMask> imageMaskIn, imageMaskOut;
    Ref<PerformanceReleasePanMask> performanceReleasePanMask;

    void onClipStart() override;
};

struct PerformanceReleaseScaleParam {
    float Delay = 0, TimeTransition = 1;
    float ScaleStart = 1, ScaleEnd = 1;
    engine::Ease Ease = engine::Ease::Linear;
};

// She springs out of a thin line.
class PerformanceReleaseScale : public TimeControl {
public:
    std::vector<PerformanceReleaseScaleParam> listParam;  // the steps of doScale
    Ref<Object> objTarget;
    Vec2 InitializeScale{8, 0.05f};

    void Initialize();
    Routine<> doScale();

    void onClipStart() override { execute(); }
    void onDisable() override { seq.clear(); }

private:
    void execute();
    Bag seq;
};

// The light on her fades.
class PerformanceReleaseColor : public TimeControl {
public:
    Ref<Image> objTarget;
    Ease ease = kDefaultEase;

    void Initialize();

    void onClipStart() override { execute(); }
    void onClipStop() override { seq.clear(); }

private:
    static constexpr float duration = 1;
    void execute();
    Bag seq;
};

// The fanfare for a new girl.
class PerformanceReleaseVoice : public TimeControl {
public:
    void onClipStart() override;
};

// Tells the show that its animation is over.
class PerformanceReleaseEnd : public TimeControl {
public:
    void onClipStart() override;
};

// Closes the piece show, whatever it has still to show.
class PerformanceReleaseRemovePiece : public TimeControl {
public:
    void onClipStart() override;
};

// Lets a picture glide by, and come and go. Its clip starts neither.
class PerformanceReleaseStandMove : public TimeControl {
public:
    Ref<Image> imageTarget;
    Vec2 moveBeginAnchoredPosition;
    float moveX = 0, moveY = 0, moveDuration = 1;
    float fadeInDuration = 0, fadeWait = 0, fadeOutDuration = 0;
    Ease moveEase = Ease::Linear, fadeInEase = Ease::Linear, fadeOutEase = Ease::Linear;

    void execute();
    void fade();

private:
    Bag mSequences;
};

}  // namespace game
