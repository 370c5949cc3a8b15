#pragma once

#include "shell/display/FadeManager.h"

namespace game {

// Lowers the screen mask on every way out of a routine that has raised it.
class ScreenMask {
public:
    ScreenMask() = default;
    ScreenMask(const ScreenMask&) = delete;
    ScreenMask& operator=(const ScreenMask&) = delete;
    ~ScreenMask() {
        if (FadeManager::HasInstance()) set(false);
    }
    static void set(bool on) { FadeManager::Instance().ScreenMaskEnable(on); }
};

}  // namespace game
