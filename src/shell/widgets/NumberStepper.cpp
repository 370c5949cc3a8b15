/*
 * Keeps a number within bounds and its buttons in line with it. A click goes through step(), which
 * clamps, shows and then reports the number; set() only stores and shows it.
 */
#include "shell/widgets/NumberStepper.h"

#include <algorithm>

namespace game {

void NumberStepper::onStart() {
    for (auto [button, by] :
         {std::pair(mButtonAdd, 1), {mButtonAdd10, 10}, {mButtonSub, -1}, {mButtonSub10, -10}}) {
        button->onClick(life(), [this, by = by] { step(by); });
    }
}

void NumberStepper::set(int number, int least, int most) {
    mNumber = number;
    mLeast = least;
    // std::clamp needs its bounds in order, so a `most` below `least` is raised to it.
    mMost = std::max(least, most);
    show();
}

void NumberStepper::step(int by) {
    // Added in 64 bits so that the sum can't overflow. From 95 with a bound of 99, a step of 10
    // gives 99. Listeners hear of a step even if the number stays the same.
    mNumber = static_cast<int>(std::clamp<int64_t>(int64_t{mNumber} + by, mLeast, mMost));
    show();
    mChanged.raise(mNumber);
}

void NumberStepper::show() {
    mTextItemNum->setText(std::to_string(mNumber));
    for (CustomButton* less : {mButtonSub, mButtonSub10}) less->setInteractable(mNumber > mLeast);
    for (CustomButton* more : {mButtonAdd, mButtonAdd10}) more->setInteractable(mNumber < mMost);
}

}  // namespace game
