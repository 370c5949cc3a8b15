/*
 * Declares the screen that shows one release, together with the static queue that strings several
 * of them together. Each showing works on its own copy of the argument in param, and ItemID()
 * reads the item from there. The private steps run in a fixed order: reset, fade in, server call,
 * timeline, scenario, fade out. The two flags tell a skipped or finished performance from one
 * still running.
 */
#pragma once

#include <deque>

#include "engine/sprites/SpriteRenderer.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"
#include "story/release/ArgumentScreenPerformanceReleaseParam.h"
#include "story/release/PerformanceReleasePanMask.h"
#include "story/release/ReleaseTracks.h"
#include "story/release/UiTrace.h"

namespace game {

// A new girl comes to town: the server binds her pieces, she appears, and her first story plays.
class ScreenPerformanceRelease : public ScreenBase {
public:
    void Initialize() override;
    void OnEnabledScreen() override;
    void OnDisableScreen() override;

    int32_t ItemID() const { return param.ItemID; }
    bool Skiped() const { return skiped; }
    void OutViewDisable();  // a tap skips no more
    // May be called more than once in a show; only the first call leads on to the scenario or the
    // exit.
    void OnPerformanceEnd();

    // Releases everybody whose pieces are together, in turn. Completed when the last show opens.
    static Routine<> AutoRelease(std::function<void()> onCompleted);

private:
    void resetScene();
    void showGirl();
    void closePieceShow();
    Routine<> transitionIn();
    // False for an unknown item or a call without a reply; transitionIn then quits as failed.
    Routine<bool> sendAgentBindPieces();
    void onAgentBindPiecesReceiveComplete();
    void bindTracks();
    void skip();
    void endAnimation();
    void onEndScenario();
    // fail picks which of the param's callbacks transitionOut calls; both cases fade out alike.
    void OnQuit(bool fail);
    Routine<> transitionOut(bool fail);
    static void dequeueAutoRelease();

    SpriteRenderer* spriteRendererBg;
    Timeline* mTimelineDirector;
    CustomButton* buttonOutView;
    PerformanceReleaseMask *mImageMaskIn, *mImageMaskOut;
    Object *mImageBg, *mImageBgForPan, *mImageMaskBase, *mRelease, *lines;
    // The last two get the same picture, so the flash matches the released girl's outline.
    PictureSlot *mImageStand, *mImageStandReleased, *mImageStandFlash;
    Label* mTextName;
    CanvasGroup* mBackdrop;
    Object *objEffectRelease, *objEffectReleaseFront, *objCtrlVoice, *objCtrlInitialize,
        *objReleaseEnd, *objCtrlMove0, *objCtrlMove1, *objCtrlMove2;
    PerformanceReleaseScale* objCtrlScale;
    PerformanceReleaseColor* objCtrlColorAdditive;
    TemplateSlot *psFireworksTemplate, *psShakeTemplate, *psThunderTemplate, *psFlowTemplate,
        *psLivelyTemplate, *psBurstTemplate, *psLitTemplate;
    ImageBlinkCtrl* imageBlinkCtrlTap;
    PerformanceReleasePanMask* performanceReleasePanMask;
    UiTrace* uiTraceFrame;
    WIDGETS(spriteRendererBg, mTimelineDirector, buttonOutView, mImageMaskIn, mImageMaskOut,
            mImageBg, mImageBgForPan, mImageMaskBase, mRelease, lines, mImageStand,
            mImageStandReleased, mImageStandFlash, mTextName, mBackdrop, objEffectRelease,
            objEffectReleaseFront, objCtrlVoice, objCtrlInitialize, objReleaseEnd, objCtrlMove0,
            objCtrlMove1, objCtrlMove2, objCtrlScale, objCtrlColorAdditive, psFireworksTemplate,
            psShakeTemplate, psThunderTemplate, psFlowTemplate, psLivelyTemplate, psBurstTemplate,
            psLitTemplate, imageBlinkCtrlTap, performanceReleasePanMask, uiTraceFrame)

    ArgumentScreenPerformanceReleaseParam param;
    bool skiped = false, performance_end = false;
    // Belongs to the class, since it has to outlast the single shows that empty it.
    static inline std::deque<int32_t> queueItemIdForAutoRelease;
};

}  // namespace game
