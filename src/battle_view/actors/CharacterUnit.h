#pragma once

#include <span>
#include <string>
#include <vector>

#include "battle/skills/CharacterStatus.h"
#include "battle_view/actors/SkeletonDataManager.h"
#include "battle_view/field/EffectName.h"
#include "engine/core/Property.h"
#include "engine/layout/Bind.h"
#include "engine/sprites/ParticleSystem.h"
#include "engine/sprites/SpriteRenderer.h"

namespace game {

// What every character on a stage has: a team, a figure beside it on its object, and a state.
class CharacterBase : public SkeletonOwner {
public:
    using StateType = SkillConfigration::StateType;
    enum ID { Player, Enemy };

    virtual void CommonInitialize();
    virtual void SetActive(bool isActive) { object().setActive(isActive); }
    virtual void SetUp(ID id) { m_id = id; }
    virtual void ChangeAnimation(int /*track*/, const std::string& /*animName*/, bool /*isLoop*/) {}
    virtual void ChangeAnimation(int /*track*/, const std::vector<std::string>& /*animNames*/,
                                 const std::vector<bool>& /*isLoops*/) {}

    SkeletonDataManager& skeleton() const;
    StateType GetMyState() const override { return myBuffState.value(); }

protected:
    ID m_id = Player;
    Property<StateType> myBuffState{StateType::None};

private:
    mutable Ref<SkeletonDataManager> mSkeleton;
};

// One dancer, in the live or wherever else a girl moves; her template is "CharacterUnit". All her
// motions play on track 0, whichever is named.
class CharacterUnit : public CharacterBase {
public:
    enum class SkeletonLod { Default = 100, Outline = 200 };
    using Buffs = std::span<const data::buff_status>;

    // --- who she is, and her look ---
    void onCreate() override;
    Routine<> Initialize(ID id);  // leaves her switched off
    void InitializeParameter(const data::result_team_agents& agent) {
        characterStatus.ParameterSetting(agent);
    }
    void SetDataAsset(std::string skeletonId,
                      std::string skinId);  // skin "0000": any of the crowd's
    Routine<> SetDataAssetTask(std::string skeletonId, std::string skinId) {
        return skeleton().SetDataAsset(std::move(skeletonId), std::move(skinId));
    }
    Routine<> bringLook(std::string skeletonId, std::string skinId);  // as soon as it can be had
    void SetOrderInLayer(int num) { skeleton().SetSortingOrder(num + 50); }
    // The outline shows only with SkeletonLod::Outline.
    void SetSkeletonLod(SkeletonLod value);
    void setOutline(Color color, float width);
    void ResetSkeletonLod() override { SetSkeletonLod(SkeletonLod::Default); }
    void SetCharacterScale(int32_t percent);
    void fitToWindow() { SetCharacterScale(mScale); }  // after its shape has changed
    void ChangeCharacterActive(bool isActive) { SetActive(isActive); }
    bool IsCurrentActive() const { return object().isActiveSelf(); }

    const CharacterStatus& GetCharacterStatus() const { return characterStatus; }
    const std::string& GetCharacterName() const { return characterStatus.GetCommonStatus().name; }
    int32_t GetCharacterID() const { return characterStatus.GetCommonStatus().characterId; }
    const std::string& GetAgentID() const { return characterStatus.GetCommonStatus().agentId; }
    const std::string& GetSkeletonIdToString() const {
        return characterStatus.GetCommonStatus().skeleton_id;
    }
    int32_t GetSkeletonID() const;  // these two are 0 for what is no number
    int32_t GetSkinId() const;
    bool IsEnemy() const { return GetSkeletonID() >= 1001 && GetSkeletonID() <= 1099; }

    SpriteRenderer* light;  // the pool at her feet, which is clear unless she performs
    int32_t PositionID = -1;
    bool IsSkill = false;  // she has used one in this turn

    // --- her motions ---
    void ChangeAnimation(int, const std::string& animName, bool isLoop) override {
        skeleton().Play(0, animName, isLoop);
    }
    void ChangeAnimation(int, const std::vector<std::string>& animNames,
                         const std::vector<bool>& isLoops) override {
        skeleton().Play(0, animNames, isLoops);
    }
    void SetEmptyAnimation(int) { skeleton().Stop(0, 0); }
    void ClearTracks(int) { skeleton().ClearTracks(0); }
    void ChangeAnimationTimeScale(float timeScale) {
        skeleton().ChangeAnimationTimeScale(timeScale);
    }
    float GetCurrentAnimationTime(int) const { return skeleton().GetCurrentAnimationPlayTime(0); }
    bool IsCompareStateAnim(int, std::string_view animName) const {
        return skeleton().IsCompareStateAnimation(0, animName);
    }
    bool IsCompareAnimationName(int track, std::string_view name) const {
        return skeleton().IsCompareAnimation(track, name);
    }
    bool GetIsAnimationFinish(int) const { return skeleton().GetIsFinishAnimation(0); }
    bool IsPlayingAnimation(int) const { return skeleton().IsPlayAnimation(0); }  // it is complete
    bool IsCompleteAnimations() const { return skeleton().IsCompletePlayAnimations(); }
    bool IsFindAnimation(std::string_view animName) const {
        return skeleton().CheckFindAnimation(animName);
    }
    int GetRegisteredCount() const { return skeleton().GetRegisteredCount(); }
    Vec3 GetPartsPosition(std::string_view boneName, bool isWorldPosition) const {
        return skeleton().GetPartsPosition(boneName, isWorldPosition);
    }

    // --- her state: of several buffs, the one with the lowest priority shows ---
    bool IsSpentState() const { return GetMyState() == StateType::None; }  // she has none
    void SetBuffState(StateType stateType);
    void ChangeState(StateType type, Buffs buffs) { OnChangeBuffState(type, buffs); }
    void OnChangeBuffState(StateType newType, Buffs buffs);
    void ChangeFacialState(StateType state) override;
    // Shows the removal for two seconds, and then the buffs that are left.
    Routine<> RemoveBuffMethod(StateType state, std::vector<data::buff_status> buffs = {});
    void PlayEffect(bool isChangeEffect, EffectName::EFFECT_NAME name);
    Routine<> PlayLoopEffect(EffectName::EFFECT_NAME effectName, bool isLoop);
    void OnCompleteAsTask(Ref<ParticleSystem> particle) { appearParticle = particle; }
    void DestroyEffect();  // and her state with it
    void TurnInit();
    void CharacterDataReset();

private:
    WIDGETS(light)
    void showOutline();

    CharacterStatus characterStatus;
    SkeletonLod mLod = SkeletonLod::Default;
    float mOutlineWidth = 0;
    int32_t mScale = 100;  // in percent
    Ref<ParticleSystem> appearParticle;
    Bag mLook, mEffectLoad;
};

}  // namespace game
