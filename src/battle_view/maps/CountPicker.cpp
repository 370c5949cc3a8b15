/*
 * A count is kept between zero and most(), and the buttons follow from it. Taps and changes of the
 * limit go through setCount, which clamps, shows the number and then updates the buttons. A
 * derived dialog calls beginAtZero when it is enabled and send when the player confirms. From then
 * until a failed reply, mIsSent stops further taps.
 */
#include "battle_view/maps/CountPicker.h"

#include <algorithm>

#include "shell/screens/SceneManager.h"

namespace game {

namespace {

void allow(CustomButton& button, ObjectGrayScale& gray, bool isAllowed) {
    button.setEnabled(isAllowed);
    gray.SetGrayScale(!isAllowed);
}

}  // namespace

// Whatever most() and showCount() read must be ready before this call, because setCount(0) runs
// both.
void CountPicker::beginAtZero(std::function<void()> onCompleted) {
    mOnCompleted = std::move(onCompleted);
    mIsSent = false;
    closeWith({mButtonClose, mButtonNo});
    mButtonYes->onClick(shown(), [this] {
        if (!mIsSent) OnClickedYesButton();
    });
    mButtonAdd->onClick(shown(), [this] { OnClickedNumChangeButton(ADD); });
    mButtonSub->onClick(shown(), [this] { OnClickedNumChangeButton(SUB); });
    for (auto* gray : {mGrayScaleYesButton, mGrayScaleAddButton, mGrayScaleSubButton}) {
        gray->Initialized();
    }
    setCount(0);
    // The live behind may bring tickets, and a VIP level allows more.
    follow(shown(), [this] { return most(); }, [this](int32_t) { setCount(mCurrentNum); });
}

void CountPicker::OnClickedNumChangeButton(CHANGE_TYPE type) {
    if (!mIsSent) setCount(mCurrentNum + (type == ADD ? 1 : -1));
}

void CountPicker::setCount(int32_t count) {
    // The inner max keeps the upper bound from falling below the lower one, which clamp does not
    // allow. With most() at 3, a count of 5 becomes 3; with most() at -1, it becomes 0.
    mCurrentNum = std::clamp(count, 0, std::max(most(), 0));
    showCount(mCurrentNum);
    UpdateChangeNumButton();
    UpdateYesButton();
}

void CountPicker::UpdateChangeNumButton() {
    allow(*mButtonAdd, *mGrayScaleAddButton, mCurrentNum < most());
    allow(*mButtonSub, *mGrayScaleSubButton, mCurrentNum > 0);
}

void CountPicker::UpdateYesButton() {
    allow(*mButtonYes, *mGrayScaleYesButton, mCurrentNum > 0);
}

void CountPicker::send(Routine<Reply> request) {
    mIsSent = true;
    start(life(), complete(std::move(request)));
}

Routine<> CountPicker::complete(Routine<Reply> request) {
    if (!co_await std::move(request)) {
        // A new day has other prices, and she may be on her way to the title.
        if (!SceneManager::Instance().CheckLoading())
            co_await call(NetworkManager::callGetStageList);
        mIsSent = false;
        // Clamps again, as the limit may have changed during the call, and shows the count at the
        // present price.
        co_return setCount(mCurrentNum);
    }
    if (mOnCompleted) mOnCompleted();
    close();
}

}  // namespace game
