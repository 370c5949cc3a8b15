#pragma once

#include <array>
#include <string>

#include "records/master/MasterShops.h"
#include "shell/animation/AEPlayer.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// The festival: six steps, each of which has gifts for a player who holds enough prisms.
class ScreenFestival : public ScreenBase {
public:
    static constexpr int kSteps = 6;

    void OnEnabledScreen() override;
    void OnBackKey() override;
    void OnDisableScreen() override;
    void FetchAnew() override { start(shown(), fetchAgain()); }
    bool AllowsInstantAdv() const override { return !canvasGroupAfterEffect->isActiveSelf(); }

private:
    bool hasStep() const { return step >= 1 && step <= kSteps; }
    Routine<> goHome();
    Routine<> fetchAgain();
    void showFestival();
    void updateStep();
    void coverAll(bool isShowOn);
    void showCounts();
    std::string infoLine(const std::string& line) const;
    void showStage();
    Routine<> skeletonSetup(std::string skeletonId, std::string animation, bool isLoop);
    void skeletonRemove();

    Routine<> receiveGifts();
    void onQuit();

    data::SD_Thanksgiving thanks;  // as it was when the screen was shown
    int step = 1;                  // beyond the last: it is finished
    Bag mFigure;

    CustomButton *buttonBackHome, *buttonReceipt, *buttonDetail;
    PictureSlot* imageBackground;
    Object *objSkeletonBase, *objInfoBase, *objPanelBody, *rectTransformRawImageSkeleton,
        *imageBoxBaseStep7, *imageOver, *textFinished, *textRemainGemTitle, *textRemainGemClear;
    Object* canvasGroupAfterEffect;  // while it is there, only dialogs can be touched
    Label *textStepCount, *textTerm, *textInfo0, *textInfo1, *textTargetGemCount, *textHaveGemCount,
        *textRemainGemCount, *textReceipt;
    std::array<AEPlayer*, kSteps> aePlayers;
    WIDGETS(buttonBackHome, buttonReceipt, buttonDetail, imageBackground, objSkeletonBase,
            objInfoBase, objPanelBody, rectTransformRawImageSkeleton, imageBoxBaseStep7, imageOver,
            textFinished, textRemainGemTitle, textRemainGemClear, canvasGroupAfterEffect,
            textStepCount, textTerm, textInfo0, textInfo1, textTargetGemCount, textHaveGemCount,
            textRemainGemCount, textReceipt, aePlayers)
};

}  // namespace game
