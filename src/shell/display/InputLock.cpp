/*
 * Counts the living locks, so that with nested ones the mask goes when the last is destroyed.
 */
#include "shell/display/InputLock.h"

#include "shell/display/FadeManager.h"

namespace game {

InputLock::InputLock() {
    ++sCount;
    FadeManager::Instance().ScreenBaseMaskEnable(true);
}

InputLock::~InputLock() {
    if (--sCount == 0 && FadeManager::HasInstance()) {
        FadeManager::Instance().ScreenBaseMaskEnable(false);
    }
}

}  // namespace game
