/*
 * Turns the clips of the release's timeline into tweens, sounds and calls to the open release
 * screen. The components share no state of their own; they reach the screen through releaseShow(),
 * which gives null when it isn't there. Each execute() and the mask empty their bag before they
 * start afresh, so a clip that runs again doesn't compete with its earlier tweens.
 */
#include "story/release/ReleaseTracks.h"

#include "engine/ui/Fading.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/release/ScreenPerformanceRelease.h"

namespace game {
namespace {

constexpr Color kWhite{}, kClear{1, 1, 1, 0};

ScreenPerformanceRelease* releaseShow() {
    return ScreenManager::Instance().GetScreen<ScreenPerformanceRelease>(
        ScreenName::PerformanceRelease);
}

}  // namespace

void PerformanceReleaseMask::cover() {
    // A fade that is still running would overwrite the white.
    sequence.clear();
    object().get<Image>()->color = kWhite;
    object().setActive(true);
}

void PerformanceReleaseMask::Execute() {
    if (auto* show = releaseShow(); show && !Reverse) show->OutViewDisable();
    // Gives the colour and turns the object on. The fade then changes the opacity alone, from 0 to
    // 1, or from 1 to 0 with Reverse.
    cover();
    play(sequence,
         fadeTo(*object().get<Image>(), Reverse ? 0 : 1, TimeTransition).from(Reverse ? 1 : 0));
}

void PerformanceReleaseInitialize::onClipStart() {
    // After a skip neither the white nor the lines may start.
    if (auto* show = releaseShow(); show && show->Skiped()) return;
    imageMaskIn->Init();
    imageMaskOut->cover();
    performanceReleasePanMask->Execute();
}

void PerformanceReleaseScale::Initialize() {
    if (objTarget) objTarget->scale = {InitializeScale, 1};
}

void PerformanceReleaseScale::execute() {
    if (!objTarget) return;
    seq.clear();
    Initialize();
    objTarget->setActive(true);
    // With the default 8 by 0.05, the width shrinks to 1 in 0.2 seconds, then the height grows to
    // 1 in 0.5.
    play(seq, Sequence()
                  .append(tween(*objTarget, {1, InitializeScale.y, 1}, 0.2, &Object::scale))
                  .append(tween(*objTarget, {1, 1, 1}, 0.5, &Object::scale)));
}

Routine<> PerformanceReleaseScale::doScale() {
    auto uniform = [](float scale) { return Vec3{scale, scale, scale}; };
    if (objTarget && !listParam.empty()) objTarget->scale = uniform(listParam[0].ScaleStart);
    for (size_t i = 0; objTarget && i < listParam.size(); ++i) {
        // The copy holds even if the list changes during the wait below.
        const PerformanceReleaseScaleParam step = listParam[i];
        play(seq, tween(*objTarget, uniform(step.ScaleEnd), step.TimeTransition, &Object::scale)
                      .ease(step.Ease));
        co_await seconds(step.TimeTransition);
    }
}

void PerformanceReleaseColor::Initialize() {
    if (objTarget) objTarget->color = kWhite;
}

void PerformanceReleaseColor::execute() {
    seq.clear();
    Initialize();
    if (objTarget) play(seq, tween(*objTarget, kClear, duration, &Image::color).ease(ease));
}

void PerformanceReleaseVoice::onClipStart() {
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::VESSAMORGET);
}

void PerformanceReleaseEnd::onClipStart() {
    if (auto* show = releaseShow()) show->OnPerformanceEnd();
}

void PerformanceReleaseRemovePiece::onClipStart() {
    // The piece screen then finds itself inactive when the release calls it back, and goes no
    // further.
    ScreenManager::Instance().RemoveScreen(ScreenName::PerformancePiece);
}

void PerformanceReleaseStandMove::execute() {
    // This also ends a fade(), which shares the bag, so fade() has to be called after execute().
    mSequences.clear();
    Object& picture = imageTarget->object();
    picture.layout.position = moveBeginAnchoredPosition;
    picture.setActive(true);
    play(mSequences, tweenBy(picture, {moveX, moveY}, moveDuration, placeOf).ease(moveEase));
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::AGENT_RELEASE_MOVE);
}

void PerformanceReleaseStandMove::fade() {
    play(mSequences, Sequence()
                         .append(fadeTo(*imageTarget, 1, fadeInDuration).ease(fadeInEase))
                         .wait(fadeWait)
                         .append(fadeTo(*imageTarget, 0, fadeOutDuration).ease(fadeOutEase)));
}

}  // namespace game
