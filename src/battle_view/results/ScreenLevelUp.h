/*
 * A screen with two animation players, of which one is current at a time: a single flag chooses
 * between the rank's player and the one for released features. The back key takes the same way as
 * OnNext, so leaving by key and going on are one action. The longer sequences are routines, which
 * share the flags and counters at the end of the class.
 */
#pragma once

#include "common/icons/VessamorImageBase.h"
#include "shell/animation/AEPlayer.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Celebrates the player's new rank, and then the features that it has opened.
class ScreenLevelUp : public ScreenBase {
public:
    void Initialize() override { aePlayerLevelUp->Initialize(); }
    void OnEnabledScreen() override;
    void OnBackKey() override { OnNext(); }
    void onUpdate(const Tick&) override;

    void PlayAnimation();
    void OnNext();  // skips what is playing, or closes
    Routine<> AddSpotDialogTimingCheckAsync();
    static void removeScreenLevelUp();

private:
    enum {
        CHECKEDSPOTTUTORIAL_CHECK_NONE,
        CHECKEDSPOTTUTORIAL_CHECK_START,
        CHECKEDSPOTTUTORIAL_CHECK_END
    };

    void listFeatures(int32_t previous, int32_t level);
    // Reads function_release at each call, so the answer changes as soon as the flag does. Code
    // that has to stay with one player across a wait must keep the reference.
    AEPlayer& playing() const {
        return function_release ? *aePlayerFunctionRelease : *aePlayerLevelUp;
    }
    Routine<> takeTaps();
    Routine<> releaseFeatures();
    // Static, so it has no screen of its own to rely on.
    static Routine<> leaveUnseen();

    Label *textRankPrevious, *textRankCurrent, *textLevel, *textFunctionName;
    CustomButton* buttonOutView;
    Object *rectTransformImageFunctionFrame, *rectTransformImageBuffer,
        *rectTransformImageCharaBase;
    CanvasGroup* canvasGroup;
    AEPlayer *aePlayerLevelUp, *aePlayerFunctionRelease;
    VessamorImageBase* mVessamorImage;
    ImageBlinkCtrl* imageBlinkCtrlTap;
    WIDGETS(textRankPrevious, textRankCurrent, textLevel, textFunctionName, buttonOutView,
            rectTransformImageFunctionFrame, rectTransformImageBuffer, rectTransformImageCharaBase,
            canvasGroup, aePlayerLevelUp, aePlayerFunctionRelease, mVessamorImage,
            imageBlinkCtrlTap)

    bool isAnimation = false, function_release = false;
    int function_count = 0;
    int mLevels = 0;  // that it tells of
    int checkedSpotTutorial = CHECKEDSPOTTUTORIAL_CHECK_NONE;
};

}  // namespace game
