#pragma once

#include <functional>

#include "net/Call.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/ObjectGrayScale.h"

namespace game {

// A dialog in which the player counts up how many of something she wants, and confirms it.
class CountPicker : public ClosableDialog {
public:
    enum CHANGE_TYPE { ADD, SUB };

    void OnClickedNumChangeButton(CHANGE_TYPE type);
    virtual void OnClickedYesButton() = 0;

protected:
    void beginAtZero(std::function<void()> onCompleted);
    virtual int32_t most() const = 0;           // that she can have by now
    virtual void showCount(int32_t count) = 0;  // with its price and the stock
    void setCount(int32_t count);               // as far as she can have it
    // Makes the call, and closes when it has succeeded. Otherwise the count stays as far as it can.
    void send(Routine<Reply> request);

    int32_t mCurrentNum = 0;

private:
    void UpdateChangeNumButton();
    void UpdateYesButton();
    Routine<> complete(Routine<Reply> request);

    CustomButton *mButtonClose, *mButtonYes, *mButtonNo, *mButtonAdd, *mButtonSub;
    ObjectGrayScale *mGrayScaleYesButton, *mGrayScaleAddButton, *mGrayScaleSubButton;
    WIDGETS(mButtonClose, mButtonYes, mButtonNo, mButtonAdd, mButtonSub, mGrayScaleYesButton,
            mGrayScaleAddButton, mGrayScaleSubButton)

    bool mIsSent = false;  // a finger that was down already passes the mask
    std::function<void()> mOnCompleted;
};

}  // namespace game
