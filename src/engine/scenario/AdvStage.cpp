/*
 * Draws what stands behind the pages: two backdrops, the characters and a cover for fading out.
 * Calls return at once and the movement goes on as tweens, in a bag for each kind; a new movement
 * clears its bag first, so that two don't pull at the same value. The stage lists only the
 * characters who are present, while one who is leaving looks after her own end.
 */
#include "engine/scenario/AdvStage.h"

#include <algorithm>

#include "engine/anim/Tween.h"
#include "engine/ui/Fading.h"

namespace engine {
namespace {

constexpr double kStep = 0.3;  // seconds of coming, going and walking
constexpr float kStride = 60;  // how far from her place she appears

auto fade(Object& object, float to) {
    return fadeTo(*object.get<CanvasGroup>(), to, kStep);
}
auto moveX(Object& object, float to) {
    return tween(object, to, kStep, [](Object& o) -> float& { return o.layout.position.x; });
}
Vec2& positionOf(Object& object) {
    return object.layout.position;
}

}  // namespace

void AdvBackdrop::show(SpritePtr picture, double time) {
    mFade.clear();
    // The old picture stays behind only when a new one comes in over it. When the backdrop fades
    // away there is nothing behind, or the old picture would remain visible.
    behind->sprite = mIsShown && picture ? front->sprite : nullptr;
    mIsShown = picture != nullptr;
    if (mIsShown) {
        front->sprite = std::move(picture);
        front->setAlpha(0);
    }
    play(mFade, fadeTo(*front, mIsShown ? 1 : 0, time).ease(Ease::Linear).onComplete([this] {
        behind->sprite = nullptr;
        if (!mIsShown) front->sprite = nullptr;
    }));
}

void AdvBackdrop::clear() {
    mFade.clear();
    mIsShown = false;
    behind->sprite = front->sprite = nullptr;
}

void AdvActor::walkTo(float x, bool isNew) {
    mWalk.clear();
    mPlace = x;
    // A newcomer starts 60 further out than her place, so -500 starts at -560; in the middle she
    // only fades in.
    if (isNew) object().layout.position.x = x + (x < 0 ? -kStride : x > 0 ? kStride : 0);
    // The fade is joined for those already here too, because clearing mWalk may have stopped their
    // first one halfway.
    play(mWalk, Sequence().append(moveX(object(), x)).join(fade(object(), 1)));
}

void AdvActor::leave() {
    mWalk.clear();
    // By now the stage has dropped her from its list, so if she enters again meanwhile, a new
    // actor is built beside the fading one.
    play(mWalk, fade(object(), 0).onComplete([this] { object().destroy(); }));
}

void AdvActor::setFace(SpritePtr face) {
    if (face) picture->sprite = std::move(face);
}

void AdvActor::setMark(SpritePtr sign) {
    mPop.clear();
    mark->sprite = std::move(sign);
    if (!mark->sprite) return;
    play(mPop, tween(mark->object(), {1, 1, 1}, 0.25, &Object::scale).from({}).ease(Ease::OutBack));
}

void AdvActor::setDimmed(bool isDimmed) {
    // This comes with each page, and an unchanged state mustn't start the tween again.
    if (std::exchange(mIsDimmed, isDimmed) == isDimmed) return;
    constexpr Color kShade{0.7f, 0.68f, 0.74f, 1};
    constexpr double kTime = 0.18;
    float size = isDimmed ? 0.97f : 1;
    mLight.clear();
    play(mLight, Sequence()
                     .append(tween(*picture, isDimmed ? kShade : Color{}, kTime, &Image::color))
                     .join(tween(picture->object(), {size, size, 1}, kTime, &Object::scale)));
}

AdvActor* AdvStage::find(const std::string& who) const {
    auto found = std::ranges::find_if(mActors, [&](const auto& one) { return one->who == who; });
    return found == mActors.end() ? nullptr : found->get();
}

void AdvStage::enter(const std::string& who, const std::string& place, SpritePtr face) {
    float x = place == "left" ? -spacing : place == "right" ? spacing : 0;
    // Compares where they are bound for, not where they are in mid-walk, so a place counts as
    // taken from the moment someone sets out for it.
    auto there = std::ranges::find_if(mActors, [&](const auto& one) { return one->place() == x; });
    if (there != mActors.end() && (*there)->who != who) leave((*there)->who);
    AdvActor* she = find(who);
    bool isNew = !she;
    if (isNew) {
        she = &actor->instantiate<AdvActor>(*actors);
        she->who = who;
        mActors.push_back(she);
    }
    she->setFace(std::move(face));
    she->walkTo(x, isNew);
}

void AdvStage::leave(const std::string& who) {
    std::erase_if(mActors, [&](const auto& one) {
        bool isMeant = who.empty() || one->who == who;
        if (isMeant) one->leave();
        return isMeant;
    });
}

void AdvStage::highlight(const std::string& speaker) {
    for (const auto& one : mActors) one->setDimmed(!speaker.empty() && one->who != speaker);
    if (AdvActor* she = find(speaker)) she->object().setSiblingIndex(actors->childCount() - 1);
}

void AdvStage::clearMarks() {
    for (const auto& one : mActors) one->setMark(nullptr);
}

void AdvStage::fadeOut(Color color, double time) {
    mFade.clear();
    mIsCovered = true;
    // Takes the new colour but keeps the present alpha, so a cover that is half there goes on from
    // half.
    cover->color = color.withAlpha(cover->alpha());
    play(mFade, fadeTo(*cover, 1, time));
}

void AdvStage::fadeIn(double time) {
    mFade.clear();
    mIsCovered = false;
    play(mFade, fadeTo(*cover, 0, time));
}

void AdvStage::shake(double time) {
    mShake.clear();
    // A shake that was cut short leaves the scene out of place.
    scene->layout.position = {};
    play(mShake, engine::shake(*scene, {18, 10, 0}, time, 24, 40, &positionOf));
}

void AdvStage::clear() {
    mFade.clear();
    mShake.clear();
    scene->layout.position = {};
    mIsCovered = false;
    cover->setAlpha(0);
    background->clear();
    event->clear();
    mActors.clear();
    // This also removes those who are still fading out, who are no longer in mActors.
    actors->destroyChildren();
}

}  // namespace engine
