/*
 * Declares the screen with six ways to grow and the small button type they share. The screen gives
 * each button an action and passes taps on to it through OnClickedButton. The actions open
 * dialogs, and what can be done there is marked on three of the buttons by UpdateButton.
 */
#pragma once

#include <functional>

#include "characters/training/ArgumentDialogVessamorIkuseiExecutionParam.h"
#include "common/icons/VessamorImageBase.h"
#include "common/widgets/HomeHeader.h"
#include "shell/screens/ScreenBase.h"
#include "shell/screens/ScreenName.h"

namespace game {

// A way on from the screen below, with a mark when something can be done there.
struct IkuseiButtonScript {
    void SetCallbackClickedButton(std::function<void()> action) {
        // Replaces the former action, so binding again when the screen is enabled anew doesn't run
        // it twice.
        mCallbackClickedButton = std::move(action);
    }
    void OnClickedButton() const {
        // A tap before an action is set does nothing.
        if (mCallbackClickedButton) mCallbackClickedButton();
    }
    void SetDeco(bool isShown) { mDecoObject->setActive(isShown); }
    void SetInteractable(bool isInteractable) { mButtonBase->setInteractable(isInteractable); }

    CustomButton* mButtonBase;
    Object* mDecoObject;
    WIDGETS(mButtonBase, mDecoObject)

    std::function<void()> mCallbackClickedButton;
};

// All ways to grow stronger, side by side.
class ScreenIkusei : public ScreenBase {
public:
    void OnEnabledScreen() override;
    // Reads the pool afresh and keeps nothing, so it may be called as often as needed.
    void UpdateButton();

    void OnClickedIkuseiButton() { openPicker(IKUSEI_TYPE::IKUSEI); }
    void OnClickedKakuseiButton() { openPicker(IKUSEI_TYPE::KAKUSEI); }
    void OnClickedGouseiButton() {
        openDialog(ScreenName::DialogEquipPartsCombineSelect, updating());
    }
    void OnClickedSellButton() { openDialog(ScreenName::DialogEquipPartsSellSelect, updating()); }
    void OnClickedKyoukaButton() { openDialog(ScreenName::DialogJewelCombineSelect, updating()); }
    // Passes an empty std::any, so this dialog gets no callback to update the buttons.
    void OnClickedCraftButton() { openDialog(ScreenName::EquipOmikuji, {}); }

private:
    void bindButtons();
    void openPicker(IKUSEI_TYPE type);
    // std::any keeps the exact type, so a dialog must ask for the one passed: a
    // std::function<void()> from the handlers above, a parameter struct from openPicker.
    static void openDialog(const char* id, std::any argument);
    std::function<void()> updating();  // for dialogs to run when they are hidden

    // Held by value, so the pointers that bindButtons hands to the click handlers stay valid as
    // long as the screen exists.
    IkuseiButtonScript mButtonIkusei, mButtonKakusei, mButtonGousei, mButtonSell, mButtonKyouka,
        mButtonCraft;
    CustomButton* mButtonBack;
    Object* mJewelNotReleasedObject;
    Label* mTextJewelNotReleased;
    VessamorImageBase* mVessamorImage;
    HomeHeader* header;
    WIDGETS(mButtonIkusei, mButtonKakusei, mButtonGousei, mButtonSell, mButtonKyouka, mButtonCraft,
            mButtonBack, mJewelNotReleasedObject, mTextJewelNotReleased, mVessamorImage, header)
};

}  // namespace game
