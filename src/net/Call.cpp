#include "net/Call.h"

#include "shell/display/FadeManager.h"

namespace game {
namespace {

Routine<> secondTap() {
    co_await unscaledSeconds(0.4);
}

}  // namespace

InputLock::InputLock() {
    ++sCount;
    FadeManager::Instance().ScreenBaseMaskEnable(true);
}

InputLock::~InputLock() {
    if (--sCount == 0 && FadeManager::HasInstance()) {
        FadeManager::Instance().ScreenBaseMaskEnable(false);
    }
}

void ignoreSecondTap(Bag& bag) {
    start(bag, underLock(secondTap()));
}

}  // namespace game
