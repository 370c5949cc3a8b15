/*
 * Carries out the moves of one townsperson by tweening its position and matching the animator's
 * speed to the walk. Entry, drift and gathering all end in walk(), which keeps a single tween in
 * seqence and kills the one before. The entry stores its goal in mSavePotision, and later drifts
 * start their sums from there, so InitMove has to come before UpdateTraficpersonMove. A gathering
 * ends with the person parked below the field, still active. The glow runs apart from the walks,
 * in mPulse.
 */
#include "battle/crowd/TraficPerson.h"

#include "base/helpers/Random.h"
#include "engine/ui/Canvas.h"
#include "shell/display/ResolutionManager.h"

namespace game {
namespace {

constexpr float positionz = 100;
constexpr float moveStartPosition = -1, moveDirectionRange = 2;
constexpr int kFirstOrder = 100;  // before the dancers
// The front walks begin at index 3 of SpriteAnimation::Triggers, so this has to change along with
// that table.
constexpr int kFirstFrontWalk = 3, kLooks = 4;
constexpr float kPaceOnTheSpot = 0.55f, kBriskestPace = 1.8f;

bool isNarrowScreen() {
    return ResolutionManager::Instance().IsCheckAspect();
}

}  // namespace

void TraficPerson::SetCharacterSclae() {
    float scale = isNarrowScreen() ? 0.73f : 1;
    object().scale = {scale, scale, scale};
}

// Finds the component or adds it on first use, so callers get a reference without a null check.
SpriteAnimation& TraficPerson::spriteAnimation() {
    if (!mSpriteAnimation) mSpriteAnimation = object().get<SpriteAnimation>();
    if (!mSpriteAnimation) mSpriteAnimation = &object().add<SpriteAnimation>();
    return *mSpriteAnimation;
}

void TraficPerson::SetController(AnimatorControllerPtr controller) {
    if (Animator* animator = spriteAnimation().animator()) {
        // A crowd is neither all alike nor in step.
        animator->look = randomBelow(kLooks);
        animator->phase = randomFraction();
    }
    spriteAnimation().SetController(std::move(controller));
}

void TraficPerson::SetElementType(CommonEnum::UnitElementType type) {
    m_elementType = type;
    SetAnimation(type);
}

void TraficPerson::SetAnimation(CommonEnum::UnitElementType type) {
    // Other element types keep the walk they have: a number past the table would make Triggers.at
    // throw.
    if (type >= CommonEnum::Farming && type <= CommonEnum::Commercial) {
        spriteAnimation().Play(type + kFirstFrontWalk);
    }
}

void TraficPerson::ChangeAttributeTraficUnit(CommonEnum::UnitElementType) {
    // The last pulse is brought to its end first, so that two of them never scale the same glow.
    mPulse.complete();
    Object& glow = emmissionSprite->object();
    glow.setActive(true);
    emmissionSprite->color = {1, 1, 1, 1};
    mPulse = play(life(), tween(glow, {1.2f, 1.2f, 1.2f}, 1, &Object::scale)
                              .loops(2, Loop::Yoyo)
                              .onComplete([this, &glow, scale = object().scale] {
                                  glow.scale = scale;
                                  glow.setActive(false);
                                  emmissionSprite->color = {1, 1, 1, 0};
                              }));
}

void TraficPerson::SetInitializePosition(int) {
    // A walk still under way would pull the person back onto the field after it has been placed.
    StopWalk();
    object().setLocalPosition({randomBetween(-0.5f, 1.5f), -10, 0});
}

void TraficPerson::InitMove(int activeCount) {
    if (GetCurrentActive()) start(life(), InitInTraficUnitMovePosition(activeCount, 0.55f, 0.75f));
}

Routine<> TraficPerson::InitInTraficUnitMovePosition(int activeCount, float minTime,
                                                     float maxTime) {
    // Whoever was called away in the last round counts as a guest again from here on.
    isWon = false;
    auto rank = static_cast<float>(UnitNum);
    float base = isNarrowScreen() ? 0.8f : 1;
    // Ranks are spread downwards over 3 units: with 10 active on a wide screen, rank 0 stands at y
    // = 1, rank 5 at -0.5 and rank 9 at -1.7. The sort order below rises with the rank, so the
    // lower ones are drawn over those behind them. The max keeps a count of zero from dividing.
    mSavePotision = {randomBetween(-1, 1),
                     base - 3 * rank / static_cast<float>(std::max(1, activeCount)), rank / 1000};
    if (auto* group = object().get<SortGroup>()) group->order = kFirstOrder + UnitNum;
    walk(mSavePotision, randomBetween(minTime, maxTime), Ease::Linear);
    co_await frames(1);
}

void TraficPerson::UpdateTraficpersonMove(float percent, int positionID) {
    // Comes to 1 - 2 * percent: a share of 1 gives -1, the player's side on the left, 0.5 gives 0,
    // and 0 gives 1.
    float direction = moveStartPosition + (moveDirectionRange - moveDirectionRange * percent);
    // A share that is no number moves nobody, either.
    if (!IsMove(mSavePotision.x, direction, 0.01f)) return;
    // The drift is added to the entry place, not to the present one, so repeated updates don't add
    // up. With a share of 0.75 and a positionID of 1, someone who entered at x = 0.2 goes to
    // between -0.15 and -0.25.
    float way = direction * static_cast<float>(positionID) * randomBetween(0.7f, 0.9f);
    float limit = MAX_WIDTH * ResolutionManager::Instance().GetScreenWidthRate().x;
    Vec3 goal{std::clamp(mSavePotision.x + way, -limit, limit), mSavePotision.y,
              positionz + static_cast<float>(UnitNum) / 1000};
    start(life(), Move(object().localPosition(), goal, randomBetween(1, 5)));
}

// The start is ignored, as walk() sets out from wherever the person is. The routine ends after a
// frame, not on arrival.
Routine<> TraficPerson::Move(Vec3, Vec3 goal, float duration) {
    walk(goal, duration, Ease::Linear);
    co_await frames(1);
}

void TraficPerson::MoveToDestination(Vec3, const Lanes& lanes, float duration,
                                     std::function<void()> callback) {
    // The small scatter keeps people who share a lane point from standing exactly on top of one
    // another.
    Vec3 goal = GetTargetPosition(lanes[InGoalPoint], object().localPosition().y) +
                Vec3{randomBetween(-0.05f, 0.05f), randomBetween(-0.05f, 0.05f)};
    if (isNarrowScreen()) goal = {goal.x * 0.7f, goal.y * 0.85f, goal.z};
    walk(goal, duration, kDefaultEase, [this, callback = std::move(callback)] {
        // Parked before the callback runs, so the callback finds this person already out of sight.
        SetInitializePosition();
        if (callback) callback();
    });
}

// Picks by height alone, and the first point wins a tie. At y = 0.1 the player's lane gives
// {-2.33, 0.08}. The points must not be empty, since the result is dereferenced unchecked.
Vec3 TraficPerson::GetTargetPosition(std::span<const Vec3> points, float myPosition) {
    return *std::ranges::min_element(points, {},
                                     [&](Vec3 point) { return std::abs(point.y - myPosition); });
}

void TraficPerson::walk(Vec3 goal, float duration, Ease ease, std::function<void()> onArrival) {
    StopWalk();
    Vec2 way = (goal - object().localPosition()).xy();
    // A walk straight up or down keeps the way the person faced before.
    if (auto* sprite = object().get<SpriteRenderer>(); sprite && way.x != 0) {
        sprite->isMirrored = way.x < 0;
    }
    // The steps quicken with the speed on screen: 1 unit in 2 seconds gives 1.3, while 2 units in
    // 1 second would give 2.8 and is held at 1.8.
    setPace(std::min(0.8f + length(way) / duration, kBriskestPace));
    seqence = play(
        life(), tween(object(), goal, duration, &Object::localPosition, &Object::setLocalPosition)
                    .ease(ease)
                    .onComplete([this, onArrival = std::move(onArrival)] {
                        // Cleared before onArrival, which may stop this person or start another
                        // walk: clearing it afterwards would lose hold of that new tween.
                        seqence = {};
                        setPace(kPaceOnTheSpot);
                        if (onArrival) onArrival();
                    }));
}

void TraficPerson::StopWalk() {
    seqence.kill();
    setPace(kPaceOnTheSpot);
}

void TraficPerson::setPace(float pace) {
    if (Animator* animator = spriteAnimation().animator()) animator->speed = pace;
}

}  // namespace game
