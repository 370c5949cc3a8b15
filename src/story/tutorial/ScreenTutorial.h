/*
 * Declares the overlay screen that turns an ArgumentScreenTutorial into what the player sees and
 * touches. UpdateScreen takes a state and starts the tweens and the typing, while arrange only
 * places the parts and runs every frame. The two sides meet in mGlow, mCursorDir and the mask's
 * hole.
 */
#pragma once

#include "common/icons/VessamorImageBase.h"
#include "engine/ui/OutlinedImage.h"
#include "engine/ui/ReverseMask.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomButton.h"
#include "story/tutorial/ArgumentScreenTutorial.h"

namespace game {

// What the tutorial's director speaks through: a mask with one cut-out, a cursor, a message, and
// the button to skip it all.
class ScreenTutorial : public ScreenBase {
public:
    using CursorDir = ArgumentScreenTutorial::CursorDir;
    // The end of the hand's swing, below its resting place at 0, and the seconds for one way.
    static constexpr float CURSOR_POS_Y = -80, CURSOR_DURATION = 0.4f;

    void OnEnabledScreen() override;
    void OnDisableScreen() override;
    void onLateUpdate(const Tick&) override { arrange(); }

    void UpdateScreen(const ArgumentScreenTutorial& param);
    void NextSequence();  // a tap on the message
    void OpenSkipConfirm();
    void OnAllSkip(int select);

private:
    void showCutOut(const ArgumentScreenTutorial& param);
    void showMessage(const ArgumentScreenTutorial& param);
    void effect();
    void cursor(CursorDir cursor_dir);
    void arrange();
    Routine<> MessageViewAsync();
    Routine<> askToSkip();

    ReverseMask* imageMask;
    Object *rectTransformCursor, *imageCursor, *imageEffectDeco, *imageMessage, *imageMessageNext;
    Image* imageEffect;
    OutlinedImage* mDecoFrame;
    CustomButton *btn_Skip, *btn_MessageNext;
    Label* text_Message;
    VessamorImageBase* imageVessamor;
    WIDGETS(imageMask, rectTransformCursor, imageCursor, imageEffectDeco, imageMessage,
            imageMessageNext, imageEffect, mDecoFrame, btn_Skip, btn_MessageNext, text_Message,
            imageVessamor)

    Bag tweenerCursor, tweenerEffect, disposableMessageEffect;
    // The whole text; text_Message holds the part typed so far.
    std::string setMessageText;
    // Emptied by the tap that runs it, so further taps do nothing until a new message comes.
    std::function<void()> MessageNextAction;
    // Keeps the last direction asked for; a state without a cursor leaves it alone.
    CursorDir mCursorDir = CursorDir::DOWN;
    float mGlow = 0;  // from 0 to 1 and back
};

}  // namespace game
