#pragma once

#include <vector>

#include "engine/ui/TouchTarget.h"

namespace engine {

// Tells whether a press is meant for what lies there now.
//
// Where she has just tapped, a press does nothing while what lies there is new to her: she meant
// what was there before. What she tapped first stays free for as long as it shows, and drags always
// work. New is what has come there within half a second, or while she went on tapping; but
// something harmless only until she has had its screen before her for half a second, now or
// earlier.
class QuickTaps {
public:
    explicit QuickTaps(const Stage& stage) : mStage(stage) {}

    void watch();  // once for each picture that she gets, when the stage has been gathered
    void pass(double time);  // so much of her time

    // What lies on this part looks as before and means something else.
    void renew(const Object& part);
    // A screen has come up, and may cover the others as a dialog does.
    void open(const Object& screen, bool isDialog);

    // For a press there, on that target or on none.
    bool isTooSoon(Vec2 pixel, const TouchTarget* target);
    // She has tapped there, on what she saw, with a finger that had been down for so long.
    void noteTap(Vec2 pixel, Ref<TouchTarget> seen, double heldFor, bool counts);
    // Whatever she has scrolled to the place of her last tap isn't new to her.
    void noteDrag(Vec2 from, Vec2 to);
    void forget() { mPlaces.clear(); }

    // What she would tap there, who sees no masks.
    TouchTarget* seenAt(Vec2 pixel, const TouchTarget* tapped = nullptr) const;

private:
    // Where she has just tapped: one place, or one for each thumb.
    struct Place {
        Vec2 pixel;
        Ref<TouchTarget> top;      // what lies there now
        Ref<TouchTarget> first;    // whose tap counted last, as long as it has lain there since
        double tapped;             // when she last did, whether it counted or not
        double repeated = kNever;  // when she last did so soon after the tap before
        // When something else came to lie there, since the last tap that counted.
        double changed = kNever, firstChanged = kNever;
    };
    struct Screen {
        Ref<const Object> object;
        bool isDialog;
        double seen = 0;  // seconds without a dialog over it
    };
    static constexpr double kNever = -1e9;
    bool isKnown(const TouchTarget& target) const;
    Place* placeNear(Vec2 pixel);

    const Stage& mStage;
    std::vector<Place> mPlaces;    // the last first
    std::vector<Screen> mScreens;  // all that are up, the last last
};

}  // namespace engine
