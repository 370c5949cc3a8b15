#pragma once

#include <functional>
#include <optional>

#include "base/Game.h"
#include "engine/ui/TouchTarget.h"

namespace game {

class QmrListViewScrollController;

// A drag went far enough to turn a page. Pagers may lie over each other: take only your own
// controller's.
struct ReachedAutoScrollValueEvent {
    int direction;  // -1 back, 1 on
    const QmrListViewScrollController* controller;
};

// Moves a list by drags and the wheel, by code and by time. Its position is counted in rows: at 2.5
// the third row is half gone. It runs in the player's time.
class QmrListViewScrollController : public TouchTarget {
public:
    enum ScrollDirection { Vertical, Horizontal };
    enum MovementType {
        Unrestricted,  // without ends
        Elastic,       // can be pulled past its ends, and comes back
        Clamped,
    };
    struct Snap {  // to the nearest row, when it has become slow
        bool Enable = true;
        float VelocityThreshold = 0.5f;  // rows a second
        float Duration = 0.3f;
    };

    ScrollDirection directionOfRecognize = Vertical;
    MovementType movementType = Elastic;  // the list sets it, by whether it loops
    // Rows that a drag over the whole view moves; none: they follow the finger.
    std::optional<float> scrollSensitivity;
    bool inertia = true;
    float decelerationRate = 0.03f;  // of the speed is left after a second
    Snap snap;
    float autoScrollValue = 0;  // rows of a drag that turn a page; 0: none do
    bool isLoop = false;
    bool isLeftInPlace = false;  // resetting does nothing

    // --- where it is ---
    float currentScrollPosition() const { return mPosition; }
    int GetPositionIndex(float position) const;
    // The row now, or so many before or after it, within the list.
    int getSelectindex(float vec) const { return GetPositionIndex(mPosition + vec); }
    float GetLoopPosition(float position, int length) const;
    bool IsMoving() const { return mIsDragged || mAutoScroll; }

    // --- moving it ---
    void UpdatePosition(float position);              // and tells of it; what moves it goes on
    void ResetCurrentScrollPosition(float position);  // at once
    // Does nothing while such a scroll is under way already.
    void ScrollTo(int index, float duration);
    void ScrollBy(float rows, float duration) { ScrollTo(getSelectindex(rows), duration); }
    // On by one row every `interval` seconds that nobody drags; 0: no more.
    void SetAutoScroll(float interval, float scrollspeed);

    // --- who is told; one each, an empty one for nobody ---
    void OnUpdatePosition(std::function<void(float)> call) { onUpdatePosition = std::move(call); }
    void OnItemChanged(std::function<void(int)> call);  // another row is the nearest
    void OnItemSelected(std::function<void(int)> call) { onItemSelected = std::move(call); }
    void OnManualSnapScroll(std::function<void()> call) { onManualSnapScroll = std::move(call); }

    // From the list: rows that it can be scrolled to, how many show, its sizes for scroll bars.
    void SetDataCount(int count, float rowsInView, Vec2 viewSize, Vec2 useSize);
    int dataCount() const { return mDataCount; }
    Vec2 cellViewSize() const { return mViewSize; }
    Vec2 cellUseSize() const { return mUseSize; }

    bool wantsDrag(Vec2 way) const override;
    void onDragStart(const Touch& touch) override;
    void onDrag(const Touch& touch) override;
    void onDragEnd(const Touch& touch) override;
    bool wantsWheel() const override { return true; }
    void onWheel(Vec2 way) override;  // a row a notch, or a page
    void onDisable() override { mIsDragged = false; }
    void onUpdate(const Tick& tick) override;

private:
    struct AutoScroll {
        double start;
        float from, to, duration;
        bool isByWheel = false;
    };
    float lastRow() const { return static_cast<float>(std::max(0, mDataCount - 1)); }
    float overshoot(float position) const;  // the way back into the range
    float sensitivity() const { return scrollSensitivity.value_or(mRowsInView); }
    float along(Vec2 v) const { return directionOfRecognize == Horizontal ? v.x : v.y; }
    void advance(const Tick& tick);
    void goOn(const Tick& tick);

    std::function<void(float)> onUpdatePosition;
    std::function<void(int)> onItemSelected, onItemChanged;
    std::function<void()> onManualSnapScroll;

    float mPosition = 0, mPreviousPosition = 0, mVelocity = 0;  // rows, rows a second
    int mOldIndex = 0;                                          // told last
    std::optional<AutoScroll> mAutoScroll;
    bool mIsDragged = false;
    float mNotches = 0;  // of the wheel, not yet a whole one
    Vec2 mDragStart;
    float mDragStartPosition = 0;
    float mAdvanceInterval = 0, mAdvanceSpeed = 0, mAdvanceCount = 0;  // seconds
    int mDataCount = 0;
    float mRowsInView = 1;
    Vec2 mViewSize, mUseSize;
};

}  // namespace game
