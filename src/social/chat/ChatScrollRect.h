#pragma once

#include "base/Game.h"
#include "engine/ui/Scroll.h"

namespace game {

// A scroll view that tells whether the player has left the newest line, which is at its bottom.
class ChatScrollRect : public ScrollView {
public:
    bool isTouch = false;
    bool isDragged() const { return mIsDragged; }

    void onPress(const Touch& touch) override {
        isTouch = true;
        ScrollView::onPress(touch);
    }
    void onDrag(const Touch& touch) override {
        isTouch = mIsDragged = true;
        ScrollView::onDrag(touch);
    }
    void onDragEnd(const Touch& touch) override {
        mIsDragged = false;
        if (isAtNewest()) isTouch = false;
        ScrollView::onDragEnd(touch);
    }
    void onWheel(Vec2 way) override {
        isTouch = true;
        ScrollView::onWheel(way);
    }
    // A fling or the wheel may end there, too.
    void onUpdate(const Tick& tick) override {
        ScrollView::onUpdate(tick);
        if (isTouch && !isMoving() && isAtNewest()) isTouch = false;
    }

private:
    // With few lines, the top is the bottom.
    bool isAtNewest() { return visiblePart().y >= 1 || position().y <= 1e-4f; }

    bool mIsDragged = false;
};

}  // namespace game
