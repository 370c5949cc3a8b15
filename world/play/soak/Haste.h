#pragma once

#include <vector>

#include "shell/screens/ScreenBase.h"

namespace world {

// Knows a yes that she can't have meant: less than half a second after the question has opened, it
// falls on the spot that she was tapping before.
class Haste {
public:
    void look();  // once a frame
    void notePress(engine::Vec2 pixel, bool isAnswer);
    void noteRelease(engine::Vec2 pixel);
    // Whether what the server is asked for now may come of such a tap.
    bool isToBlame() const;

private:
    struct Press {
        engine::Vec2 pixel;
        bool isHasty;
        double since;
    };
    static constexpr double kNever = -1e9;

    engine::Ref<game::ScreenBase> mOpening;  // in front
    double mOpened = kNever;                 // when the last one began to
    std::vector<Press> mPresses;             // of the fingers that are down
    engine::Vec2 mLastTap;
    double mTapped = kNever;
    bool mWasForEarlier = false;  // the last tap was meant for what lay there before
    double mHasty = kNever;       // when the last tap was hasty
};

}  // namespace world
