#pragma once

#include <string>

#include "base/Game.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"

namespace game {

// One of the two copies of a running text. Its label's rectangle is the text's.
class MarqueeTextCell : public Component {
public:
    enum MOVE_STATE { STOP, RUN, PAUSE, FINISHED };

    void Initialized(const std::string& text, Vec2 startPos, Vec2 speed);
    void SetText(const std::string& text);
    void SetPos(Vec2 pos) { object().layout.position = pos; }
    Vec2 AnchroPos() const { return object().layout.position; }
    Vec2 CurrentPos() const { return object().localPosition().xy(); }
    void SetCurrentPos(Vec2 pos) { object().setLocalPosition(pos); }
    bool ActiveSelf() const { return object().isActiveSelf(); }
    void SetActiveSelf(bool isActive) { object().setActive(isActive); }
    void Play() { MoveState = RUN; }
    void Pause() { MoveState = PAUSE; }
    void Lock();
    // It has gone by its own length, out of sight.
    bool IsReachedEndPos() const;

    MOVE_STATE MoveState = STOP;
    Vec2 size() const;  // of the text
    float Width() const { return size().x; }
    float Height() const { return size().y; }

    void onUpdate(const Tick& tick) override;

private:
    Vec2 Speed, StartPos;
};

// Lets a text that is too long for its place run through it without end: two copies follow each
// other. Layouts place it with use="Marquee".
class MarqueeTextController : public Component {
public:
    Vec2 mStartPos;
    Vec2 mSpeed{-60, 0};        // units a second
    Vec2 mRectInterval{60, 0};  // from the end of one copy to the next

    void Initialized(const std::string& text);
    bool IsFit() const;
    void Play();
    void Lock();  // one copy, at rest

    void onUpdate(const Tick&) override;

private:
    MarqueeTextCell *mMarqueeText_1, *mMarqueeText_2;
    WIDGETS(mMarqueeText_1, mMarqueeText_2)
    Vec2 mAnchorPosInterval;
};

}  // namespace game
