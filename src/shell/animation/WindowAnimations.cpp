/*
 * Describes the shared screen animations as entries of target, start, end, delay, duration and
 * ease. The base class calls Initialize at each playing, so the lists are assigned whole instead
 * of being added to.
 */
#include "shell/animation/WindowAnimations.h"

namespace game {

void OpenWindowAnimation::Initialize() {
    scale = {{window, {0.5f, 0.5f, 0.5f}, {1, 1, 1}, 0, DURATION, Ease::OutCirc}};
    alpha = {{windowalpha, 0, 1, 0, DURATION, Ease::OutCirc},
             {mask, 0, 1, 0, DURATION, Ease::OutCirc}};
}

void CloseWindowAnimation::Initialize() {
    // Starts from the values at which the opening ends, so closing an open window causes no jump.
    scale = {{window, {1, 1, 1}, {0.5f, 0.5f, 0.5f}, 0, DURATION, Ease::InCirc}};
    alpha = {{windowalpha, 1, 0, 0, DURATION, Ease::InCirc},
             {mask, 1, 0, 0, DURATION, Ease::InCirc}};
}

void FooterOpenAnimation::Initialize() {
    position = {{window, CLOSE_WINDOW_POS, OPEN_WINDOW_POS, 0, DURATION, Ease::OutCirc}};
}

void FooterCloseAnimation::Initialize() {
    position = {{window, OPEN_WINDOW_POS, CLOSE_WINDOW_POS, 0, DURATION, Ease::OutCirc}};
}

void MakerLogFadeInAnimation::Initialize() {
    // The opacity falls because it belongs to the sheet, not to what lies beneath it.
    alpha = {{windowalpha, 1, 0, 0, DURATION, Ease::OutCirc}};
}

void MakerLogFadeOutAnimation::Initialize() {
    alpha = {{windowalpha, 0, 1, 0, DURATION, Ease::OutCirc}};
}

void StampAnimation::Initialize() {
    // Nothing shows for 1.5 s; from 1.5 to 2 s the stamp shrinks to its size while it appears. The
    // entry from 1 to 1 then keeps the playing alive until 2.3 s.
    scale = {{window,
              {STARTSCALE, STARTSCALE, STARTSCALE},
              {1, 1, 1},
              WAIT,
              DURATIONSCALE,
              Ease::InCubic}};
    // The last entry's start is what shows first: nothing.
    alpha = {{windowalpha, 1, 1, WAIT + DURATIONALPHA, WAIT2, Ease::Linear},
             {windowalpha, 0, 1, WAIT, DURATIONALPHA, Ease::OutQuint},
             {windowalpha, 0, 0, 0, WAIT, Ease::Linear}};
}

void TapFlashingAnimation::Initialize() {
    // Brightens until 0.5 s, holds until 0.6, darkens until 1.1 and stays dark until 1.2. The last
    // entry starts at 0, so the flash begins dark.
    alpha = {{windowalpha, 0, 1, 0, DURATION, Ease::OutCirc},
             {windowalpha, 1, 1, DURATION, WAIT, Ease::OutCirc},
             {windowalpha, 1, 0, DURATION + WAIT, DURATION, Ease::OutCirc},
             {windowalpha, 0, 0, DURATION + WAIT + DURATION, WAIT, Ease::OutCirc}};
}

void CustomWindowAnimation::Initialize() {
    // Copied, not moved, so that the next playing finds them again.
    scale = customScale;
    position = customPosition;
    alpha = customAlpha;
}

}  // namespace game
