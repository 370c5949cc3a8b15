#pragma once

#include <string>
#include <string_view>

#include "base/Game.h"

namespace game {

// Opens what waits to be told, in a moment when the player can see it: first the dialogs that are
// stocked, then the pool's pop-ups.
class PopUpWatch : public Component {
public:
    void onUpdate(const Tick&) override;

private:
    static std::string_view findDue();

    std::string mDue;  // what might have opened in the last frame
    int mFrames = 0;   // that it has been so
};

}  // namespace game
