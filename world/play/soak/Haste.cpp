#include "play/soak/Haste.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "shell/screens/ScreenManager.h"

namespace world {
namespace {

using namespace engine;

constexpr double kTimeToSee = 0.5;     // seconds
constexpr double kConsequences = 0.5;  // until the server has been asked
constexpr float kSpot = 0.08f;         // of the window's shorter side
constexpr Vec2 kNowhere{-1e6f, -1e6f};

double now() {
    return Engine::get().unscaledTime();
}

}  // namespace

void Haste::look() {
    auto front = game::ScreenManager::Instance().GetCurrentScreen();
    game::ScreenBase* screen = front ? front->screenbase.get() : nullptr;
    // One message box may show several questions, one after another.
    bool isOpening = screen && screen->object().isActive() && !screen->IsFadeInEnded;
    if (isOpening && !(mOpening == screen)) {
        mOpened = now();
        mWasForEarlier = true;
    }
    mOpening = isOpening ? screen : nullptr;
}

void Haste::notePress(Vec2 pixel, bool isAnswer) {
    look();
    Vec2 window = Ui::get().stage.screen;
    bool isSameSpot = length(pixel - mLastTap) <= kSpot * std::min(window.x, window.y);
    bool isHasty = isAnswer && mWasForEarlier && isSameSpot && now() - mOpened < kTimeToSee;
    mPresses.push_back({pixel, isHasty, now()});
}

void Haste::noteRelease(Vec2 pixel) {
    auto press = std::ranges::find(mPresses, pixel, &Press::pixel);
    if (press != mPresses.end()) {
        // Of two at once, the game knows best which has counted.
        mLastTap = mTapped > press->since ? kNowhere : pixel;
        mTapped = now();
        mWasForEarlier = press->isHasty;
        mHasty = press->isHasty ? now() : kNever;
        // What another finger has meant may come to the server while this one still rests.
        if (!press->isHasty)
            for (Press& other : mPresses) other.isHasty = false;
        mPresses.erase(press);
    } else {
        mHasty = kNever;  // a finger that has moved a little taps, too, and means it
        const bool isSeen = std::ranges::all_of(
            mPresses, [this](const Press& press) { return press.since > mTapped; });
        if (isSeen) mLastTap = kNowhere;  // who drags or pinches what is new has seen it
    }
    if (Ui::get().touches.fingers().empty()) mPresses.clear();
}

bool Haste::isToBlame() const {
    return now() - mHasty < kConsequences;
}

}  // namespace world
