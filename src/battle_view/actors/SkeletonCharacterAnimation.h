#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle_view/actors/SkeletonBase.h"

namespace game {

// Plays a character's motions with their effects and sounds, and leads her back to her rest or her
// state when one is over. A motion that she hasn't is logged, and counts as finished at once.
class SkeletonCharacterAnimation : public SkeletonBase {
public:
    using SkeletonBase::SkeletonBase;

    void Initialize(SkeletonOwner* unit, Figure& skeletonComponent);
    void SetId(int id) { ID = id; }
    void Init();  // listens to the figure, once however often it is called
    void InitialAnimation() { Init(); }

    // The motion's effect appears under `parent`, at `pos` and turned by `rot`.
    void Play(int track, const std::string& animName, bool isLoop, Object* parent = nullptr,
              Vec3 pos = {}, Vec3 rot = {});
    // Each begins when the one before it has played for a second.
    void Play(int track, const std::vector<std::string>& animNames,
              const std::vector<bool>& isLoops, Object* parent = nullptr, Vec3 pos = {},
              Vec3 rot = {});
    static void MotionPlaySE(std::string_view animName);
    void SetFirstAnimation();
    void Stop(int track, float delay);  // always track 0
    void ClearTracks(int track);        // -1: all
    void ClearState();
    void ChangeFlip(bool isXFlip, bool isYFlip);  // of the looks that are loaded from now on

    bool ChangeAnimationTimeScale(float speed);  // false when it has that already
    float GetTimeScale() const { return SkeletonComponent->timeScale; }
    void AnimationSpeedAdjustmentEachTruck(float speed, int track);
    void AnimationSpeedAdjustmentEachTruck(float speed, int track, float delay);

    float GetAnimProgress(int index) const;     // up to 1; -1 for an empty track
    float GetCurrentAnimTime(int index) const;  // up to its length; -1 likewise
    float GetCurrentAnimationFinishTime(int index) const;
    float GetAnimationCurrentTime(int index) const;  // counts on through loops
    bool GetFinishAnimation(int track) const;        // from 95 % on
    bool IsComplete(int track) const;
    std::string GetAnimName(int index) const;
    bool IsCompareStateAnim(int index, std::string_view animName) const;
    bool CheckFindAnimation(std::string_view animName) const;
    int GetRegisteredCount() const;

private:
    Figure::Entry* entryOf(int track) const;
    bool canPlay(const std::string& animName) const;
    void playEffect(int key, bool isLoop, float delay, Object* parent, Vec3 pos, Vec3 rot);
    void onComplete(const Figure::Entry& entry);

    Ref<SkeletonOwner> characterUnit;
    // The motion last asked for is over, or never was: nobody is to wait for what plays instead.
    bool mIsThrough = false;
    Bag mListening, mSpeeding, mEffects;
};

}  // namespace game
