#pragma once

#include <array>

#include "engine/ui/Image.h"

namespace engine {

// The rectangle of an object on the outermost canvas above it. Canvases of one reference size agree
// on their units, whichever camera shows them.
Rect placeOnSheet(const Object& object);

// Covers its rectangle with a colour and swallows its touches, but for one hole. It fills a canvas,
// and places are that canvas's.
class ReverseMask : public Component {
public:
    struct Hole {
        Rect place;
        Ref<Object> follows;         // while that is there, `place` is seen from its middle
        bool fitsTarget = false;     // as large as what it follows
        SpritePtr shape;             // none: a plain rectangle
        bool passesTouches = false;  // to what it follows, and to nothing else
    };

    Color color{0, 0, 0, 0};
    bool hasHole = false;

    void setHole(Hole hole);
    const Rect& holePlace() const { return mPlace; }  // the last one, while it has none

    void onCreate() override;
    void onLateUpdate(const Tick&) override { follow(); }
    void onArrange(DrawState&) override;
    void onPaint(Painter& painter, const Rect& rect) override;

private:
    void follow();

    Hole mHole;
    Rect mPlace;
    std::array<Object*, 4> mShields{};  // around what may be touched
    std::shared_ptr<const Material> mInverse;
};

}  // namespace engine
