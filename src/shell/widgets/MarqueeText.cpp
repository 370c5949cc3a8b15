/*
 * Runs a text through its place with two copies that take turns. Initialized() has to come first,
 * since it sets the texts, the speed and the distance between the copies; Play() then sets both
 * moving. Each cell moves itself until it has gone by its own length and marks itself FINISHED,
 * upon which the controller puts it behind the other and lets it run on.
 */
#include "shell/widgets/MarqueeText.h"

namespace game {
namespace {

// -1, 0 or 1 along each axis.
Vec2 directionOf(Vec2 v) {
    auto sign = [](float f) { return static_cast<float>((f > 0) - (f < 0)); };
    return {sign(v.x), sign(v.y)};
}

}  // namespace

Vec2 MarqueeTextCell::size() const {
    const Label& label = *object().get<Label>();
    float width = label.preferredWidth();
    return {width, label.preferredHeight(width)};
}

void MarqueeTextCell::SetText(const std::string& text) {
    object().get<Label>()->setText(text);
    object().get<Label>()->isRunning = true;
    // Measured from the label, so the text has to be set before.
    object().setSize(size());
}

void MarqueeTextCell::Initialized(const std::string& text, Vec2 startPos, Vec2 speed) {
    SetText(text);
    StartPos = startPos;
    SetPos(startPos);
    Speed = speed;
}

void MarqueeTextCell::Lock() {
    MoveState = STOP;
    SetPos(StartPos);
}

bool MarqueeTextCell::IsReachedEndPos() const {
    // Counted from position 0, not from StartPos. At speed (-60, 0) a text 200 wide has arrived at
    // x -200, as -200 * -1 = 200. An axis without speed doesn't count, so a cell with no speed at
    // all has arrived at once.
    Vec2 way = directionOf(Speed), end = size(), gone = AnchroPos() * way;
    return (way.x == 0 || gone.x >= end.x) && (way.y == 0 || gone.y >= end.y);
}

void MarqueeTextCell::onUpdate(const Tick& tick) {
    if (MoveState != RUN) return;
    if (IsReachedEndPos()) {
        MoveState = FINISHED;
    } else {
        SetPos(AnchroPos() + Speed * static_cast<float>(tick.dt));
    }
}

void MarqueeTextController::Initialized(const std::string& text) {
    mMarqueeText_1->object().setActive(true);
    mMarqueeText_1->Initialized(text, mStartPos, mSpeed);
    // Against the direction of travel: a text 200 wide with a gap of 60, moving left, puts the
    // second copy 260 to the right. The axis without speed gets no distance.
    mAnchorPosInterval = (mMarqueeText_1->size() + mRectInterval) * directionOf(mSpeed) * -1;
    mMarqueeText_2->object().setActive(true);
    mMarqueeText_2->Initialized(text, mStartPos + mAnchorPosInterval, mSpeed);
}

bool MarqueeTextController::IsFit() const {
    Vec2 text = mMarqueeText_1->size(), box = object().size();
    return box.x >= text.x && box.y >= text.y;
}

void MarqueeTextController::Play() {
    // Lock() switched it off.
    mMarqueeText_2->object().setActive(true);
    mMarqueeText_1->Play();
    mMarqueeText_2->Play();
}

void MarqueeTextController::Lock() {
    mMarqueeText_1->Lock();
    mMarqueeText_2->Lock();
    mMarqueeText_2->object().setActive(false);
}

void MarqueeTextController::onUpdate(const Tick&) {
    auto follow = [&](MarqueeTextCell& one, const MarqueeTextCell& other) {
        if (one.MoveState != MarqueeTextCell::FINISHED) return;
        // Placed from the other copy and not from a fixed point, so the overshoot of the last
        // frame doesn't add up over the rounds.
        one.SetPos(other.AnchroPos() + mAnchorPosInterval);
        one.Play();
    };
    follow(*mMarqueeText_1, *mMarqueeText_2);
    follow(*mMarqueeText_2, *mMarqueeText_1);
}

}  // namespace game
