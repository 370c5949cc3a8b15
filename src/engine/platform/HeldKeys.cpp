#include "engine/platform/HeldKeys.h"

#include <SDL.h>
#include <SDL_syswm.h>

namespace engine {

HeldKeys::HeldKeys() {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

#ifdef SDL_VIDEO_DRIVER_X11
void HeldKeys::note(const SDL_SysWMmsg& event) {
    if (event.subsystem != SDL_SYSWM_X11) return;
    const XEvent& told = event.msg.x11.event;
    if (told.type == FocusOut) mIsDown = false;  // its release isn't told
    if (told.type != KeyPress && told.type != KeyRelease) return;
    // A held key is either pressed again and again, or released and pressed in the same moment.
    bool isAgain = told.xkey.keycode == mKey && (mIsDown || told.xkey.time == mTime);
    mIsDown = told.type == KeyPress;
    mIsRepeated = mIsDown && isAgain;
    mKey = told.xkey.keycode;
    mTime = told.xkey.time;
}
#else
void HeldKeys::note(const SDL_SysWMmsg&) {}
#endif

}  // namespace engine
