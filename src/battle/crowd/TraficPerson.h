#pragma once

#include <array>
#include <functional>
#include <span>

#include "base/helpers/CommonEnum.h"
#include "battle/crowd/SpriteAnimation.h"
#include "engine/anim/Tween.h"
#include "engine/layout/Bind.h"

namespace game {

// One of the townspeople, in the colour of an element. It carries out single moves; each new walk
// ends the one before.
class TraficPerson : public Component {
public:
    enum INGOALPOINT { Player, Enemy };
    using Lanes = std::array<std::span<const Vec3>, 2>;  // where a gathering ends, for each side
    static constexpr float MAX_WIDTH = 1.2f;             // how far it drifts to each side

    int UnitNum = 0;  // its rank in the crowd, from the back
    INGOALPOINT InGoalPoint = Player;
    bool isWon = false;  // a skill has called it away, before the gathering
    Vec3 mSavePotision;  // where its entry led to

    void onCreate() override { SetCharacterSclae(); }
    void SetCharacterSclae();
    void SetController(AnimatorControllerPtr controller);
    SpriteAnimation& spriteAnimation();

    CommonEnum::UnitElementType GetUnitElementType() const { return m_elementType; }
    void SetElementType(CommonEnum::UnitElementType type);
    void SetAnimation(CommonEnum::UnitElementType type);
    void ChangeAttributeTraficUnit(CommonEnum::UnitElementType newType);  // it glows for a while

    void ChangeActive(bool active) { object().setActive(active); }
    bool GetCurrentActive() const { return object().isActiveSelf(); }
    // Out of sight below the field, where it stays until its next walk.
    void SetInitializePosition(int activeCount = 0);

    void InitMove(int activeCount);
    Routine<> InitInTraficUnitMovePosition(int activeCount, float minTime, float maxTime);
    // Towards the team that leads; `percent` is the player's share, from 0 to 1.
    void UpdateTraficpersonMove(float percent, int positionID);
    Routine<> Move(Vec3 start, Vec3 goal, float duration);
    // To the lane of its side, where it vanishes.
    void MoveToDestination(Vec3 start, const Lanes& lanes, float duration,
                           std::function<void()> callback);
    void StopWalk();  // where it is, and nobody is called back

    static bool IsMove(float myPos, float endPos, float th) {
        return std::abs(endPos - myPos) > th;
    }
    static Vec3 GetTargetPosition(std::span<const Vec3> points, float myPosition);

private:
    void walk(Vec3 goal, float duration, Ease ease, std::function<void()> onArrival = {});
    void setPace(float pace);

    CommonEnum::UnitElementType m_elementType = CommonEnum::Farming;
    RunningTween seqence, mPulse;
    Ref<SpriteAnimation> mSpriteAnimation;
    SpriteRenderer* emmissionSprite;
    WIDGETS(emmissionSprite)
};

}  // namespace game
