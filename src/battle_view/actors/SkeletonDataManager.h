#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "battle_view/actors/SkeletonCharacterAnimation.h"
#include "battle_view/actors/SkeletonSkin.h"

namespace game {

// The one way to a character's figure: loads her look, and plays her motions, all on track 0. She
// is about 3.6 units high, and turns to the left.
class SkeletonDataManager : public Component {
public:
    void InitializeInstance(int id, SkeletonOwner* unit);
    void Init() { animation().Init(); }
    void InitAnimation() { animation().InitialAnimation(); }
    // That of its object, which gets one if it has none. It has the outline.
    Figure& figure() { return *animation().SkeletonComponent; }

    // --- her look ---
    // The new one starts in idle. Of two loads the later one counts, whichever ends first. A
    // skeleton that can't be had leaves her unseen, with every motion finished at once.
    Routine<> SetDataAsset(std::string skeletonId, std::string skinId);
    void SetSkin(int characterId) { skin().ChangeSkin(characterId); }
    void ChangeFacePattern(SkillConfigration::StateType type) { skin().ChangeFeicalSkin(type); }
    void ChangeSlotParts();
    void ChangeFlip(bool isXFlip, bool isYFlip) { animation().ChangeFlip(isXFlip, isYFlip); }
    void SetSortingOrder(int orderNum);  // of the SortGroup of its object
    Vec3 GetPartsPosition(std::string_view boneName, bool isWorldPosition) {
        return skin().GetPartsPosition(boneName, isWorldPosition);
    }

    // --- her motions ---
    void Play(int track, const std::string& animName, bool isLoop);
    void Play(int track, const std::vector<std::string>& animNames,
              const std::vector<bool>& isLoops);
    void Stop(int /*track*/, float delay) { animation().Stop(0, delay); }
    void ClearState() { animation().ClearState(); }
    void ClearTracks(int index) { animation().ClearTracks(index); }
    void ChangeAnimationTimeScale(float scale) { animation().ChangeAnimationTimeScale(scale); }
    float GetTimeScale() { return animation().GetTimeScale(); }
    void ResetTimeScale() { ChangeAnimationTimeScale(1); }
    // For a viewer to remember whether it plays loops.
    bool IsAnimationLoop() const { return mIsLoop; }
    void SetAnimationLoop() { mIsLoop = !mIsLoop; }

    float GetCurrentAnimationPlayTime(int index) { return animation().GetCurrentAnimTime(index); }
    float GetCurrentAnimationTime(int index) { return GetCurrentAnimationPlayTime(index); }
    float GetCurrentAnimationProgress(int index) { return animation().GetAnimProgress(index); }
    float GetCurrentAnimatioFinishTime(int index) {
        return animation().GetCurrentAnimationFinishTime(index);
    }
    std::string GetAnimationName(int index) { return animation().GetAnimName(index); }
    bool IsCompareAnimation(int /*track*/, std::string_view animName) {
        return IsCompareStateAnimation(0, animName);
    }
    bool IsCompareStateAnimation(int index, std::string_view compareName) {
        return animation().IsCompareStateAnim(index, compareName);
    }
    bool GetIsFinishAnimation(int /*track*/) { return animation().GetFinishAnimation(0); }
    // Whether it has come to its end, not whether it plays.
    bool IsPlayAnimation(int /*trackIndex*/) { return animation().IsComplete(0); }
    bool IsCompletePlayAnimations() const { return false; }
    bool CheckFindAnimation(std::string_view name) { return animation().CheckFindAnimation(name); }
    int GetRegisteredCount() { return animation().GetRegisteredCount(); }
    std::span<const FigureData::Motion> GetAnimationDatas();

private:
    SkeletonCharacterAnimation& animation();
    SkeletonSkin& skin();

    std::optional<SkeletonCharacterAnimation> mAnimation;
    std::optional<SkeletonSkin> mSkin;
    int mLoads = 0;
    bool mIsLoop = false;
};

}  // namespace game
