#pragma once

struct SDL_SysWMmsg;

namespace engine {

// Tells a held key from one that is pressed anew. SDL can't when an input method has taken the
// press: then the first repeat looks like another.
class HeldKeys {
public:
    HeldKeys();
    void note(const SDL_SysWMmsg& event);            // the window system's own events
    bool isRepeated() const { return mIsRepeated; }  // the key that was pressed last

private:
    unsigned mKey = 0;
    unsigned long mTime = 0;
    bool mIsDown = false, mIsRepeated = false;
};

}  // namespace engine
