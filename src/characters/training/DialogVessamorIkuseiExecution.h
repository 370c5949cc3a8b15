/*
 * Declares the training screen and the page cell its pager shows. The pager decides which girl is
 * selected, and the screen follows it by polling in onUpdate, so the arrow buttons just scroll and
 * never change the girl themselves. The two views share her id and are both kept up to date,
 * though one of them is visible at a time.
 */
#pragma once

#include "characters/training/ArgumentDialogVessamorIkuseiExecutionParam.h"
#include "characters/training/IkuseiExecutionViewManager.h"
#include "characters/training/KakuseiExecutionViewManager.h"
#include "characters/widgets/CharacterPager.h"
#include "common/icons/VessamorImageBase.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

using VessamorIkuseiBaseCellData = ArgumentDialogVessamorIkuseiExecutionParam::Page;
using VessamorIkuseiBaseList = CharacterPager<VessamorIkuseiBaseCellData>;

// A page of the training dialog: her picture.
class VessamorIkuseiBaseCell : public QmrListViewCell<VessamorIkuseiBaseCellData> {
public:
    void UpdateContent(const VessamorIkuseiBaseCellData& page) override {
        vessamorImage->UpdateContent(page.mDataId, VessamorImageBase::WAIST_SHOT);
    }

private:
    VessamorImageBase* vessamorImage;
    WIDGETS(vessamorImage)
};

// Where girls are trained and awakened, one at a time.
class DialogVessamorIkuseiExecution : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void onUpdate(const Tick&) override;
    // Takes the same way out as the close button, so the opener is told here too.
    void OnBackKey() override { OnClickedCloseButton(); }
    void OnDisableScreen() override;

    void UpdateViewAll();  // from the pool
    // Switches which view is active; the girl and her data stay the same.
    void ChangeIkuseiView(IKUSEI_TYPE type);
    void OnClickTabButton(IKUSEI_TYPE type) { ChangeIkuseiView(type); }
    // 1 goes forward; any other value goes back.
    void AutoScroll(int direction) {
        direction == 1 ? OnClickedNextButton() : OnClickedPrevButton();
    }
    void OnClickedNextButton() { vessamorIkuseiBaseListScript->OnScrollButton(1); }
    void OnClickedPrevButton() { vessamorIkuseiBaseListScript->OnScrollButton(-1); }
    // Does nothing once closing has begun.
    void OnClickedCloseButton();

private:
    void bindButtons();
    // Makes her the current girl, dropping the items chosen for the one before.
    void turnTo(const std::string& agentId);
    // Takes a few frames, during which mIsOpen is already false.
    Routine<> leave();

    CustomButton *mButtonClose, *mButtonIkusei, *mButtonKakusei, *buttonNext, *buttonPrev;
    CustomToggleGroup* mToggleGroup;
    IkuseiExecutionViewManager* mIkuseiView;
    KakuseiExecutionViewManager* mKakuseiView;
    Label* mTextVessamorName;
    VessamorIkuseiBaseList* vessamorIkuseiBaseListScript;
    ArrowAnimation *arrowAnimationNext, *arrowAnimationPrev;
    CanvasGroup* canvasGroupExecutionMainView;
    WIDGETS(mButtonClose, mButtonIkusei, mButtonKakusei, buttonNext, buttonPrev, mToggleGroup,
            mIkuseiView, mKakuseiView, mTextVessamorName, vessamorIkuseiBaseListScript,
            arrowAnimationNext, arrowAnimationPrev, canvasGroupExecutionMainView)

    std::string mVessamorId;
    // Copied from the argument at opening and called in leave while this screen still stands; may
    // be empty.
    std::function<void()> mOnClosedIkuseiDialog;
    // While false, the main view takes no touches and the pager is not followed.
    bool mIsOpen = false;  // shown, and not yet closing
};

}  // namespace game
