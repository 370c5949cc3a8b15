/*
 * Turns the record, look and buffs of one dancer into what shows on her object: skeleton, size,
 * motion, face and effect. Initialize comes first, and SetDataAsset then loads a look in the
 * background. Buffs go through OnChangeBuffState, which picks the state to show, stores it in
 * myBuffState and passes it on to ChangeFacialState. mLook and mEffectLoad hold the loads under
 * way, and each is cleared before a new one starts.
 */
#include "battle_view/actors/CharacterUnit.h"

#include <algorithm>

#include "assets/loading/AssetManager.h"
#include "base/addresses/AppDefine.h"
#include "base/helpers/Random.h"
#include "battle/OnField.h"
#include "battle_view/actors/AnimationNameList.h"
#include "battle_view/field/EffectManager.h"
#include "engine/core/Log.h"
#include "pool/core/Values.h"
#include "shell/display/ResolutionManager.h"

namespace game {
namespace {

SkillConfigration::StateType shownOf(CharacterUnit::Buffs buffs) {
    // The list must not be empty, which the callers test first. Of priorities 3, 1 and 2 the
    // second buff wins, and among equals the earliest.
    return SkillConfigration::StateType{
        std::ranges::min(buffs, {}, &data::buff_status::priority).buff_type};
}

}  // namespace

SkeletonDataManager& CharacterBase::skeleton() const {
    if (!mSkeleton) mSkeleton = object().get<SkeletonDataManager>();
    if (!mSkeleton) mSkeleton = &object().add<SkeletonDataManager>();
    return *mSkeleton;
}

void CharacterBase::CommonInitialize() {
    // The team is handed on here, so SetUp has to come before.
    skeleton().InitializeInstance(m_id, this);
    SetActive(false);
}

// --- who she is, and her look ---

void CharacterUnit::onCreate() {
    SetCharacterScale(100);
}

Routine<> CharacterUnit::Initialize(ID id) {
    SetUp(id);
    CommonInitialize();
    co_await frames(1);
    myBuffState.set(StateType::None);
    setOutline({0, 0, 0, 1}, 0);
    co_await frames(1);
}

void CharacterUnit::SetDataAsset(std::string skeletonId, std::string skinId) {
    constexpr int kFirstOfCrowd = 1014, kCrowdLooks = 9;
    // The number drawn, from 1014 to 1022, serves as both skeleton and skin. characterStatus is
    // not touched, so GetSkeletonID and IsEnemy go on answering from the record.
    if (skinId == "0000")
        skeletonId = skinId = std::to_string(kFirstOfCrowd + randomBelow(kCrowdLooks));
    // A load still under way could otherwise end later and put the older look over this one.
    mLook.clear();
    start(mLook, bringLook(skeletonId, skinId));
}

Routine<> CharacterUnit::bringLook(std::string skeletonId, std::string skinId) {
    const std::string path = AppDefine::getResourcePath_SkeltonData(skeletonId);
    co_await SetDataAssetTask(skeletonId, skinId);
    // It tries again only while the figure has no data and isLeftAlone holds for the path. Any
    // other failure ends the routine without a look.
    while (!skeleton().figure().data() && AssetManager::isLeftAlone(path)) {
        co_await until([&] { return !AssetManager::isLeftAlone(path); });
        co_await SetDataAssetTask(skeletonId, skinId);
    }
}

void CharacterUnit::SetSkeletonLod(SkeletonLod value) {
    mLod = value;
    showOutline();
}

void CharacterUnit::setOutline(Color color, float width) {
    skeleton().figure().outlineColor = color;
    mOutlineWidth = width;
    showOutline();
}

void CharacterUnit::showOutline() {
    skeleton().figure().outlineWidth = mLod == SkeletonLod::Outline ? mOutlineWidth : 0;
}

void CharacterUnit::SetCharacterScale(int32_t percent) {
    // Kept so that fitToWindow can work out the size afresh. 80 percent gives a scale of 0.48, or
    // 0.36 where IsCheckAspect holds.
    mScale = percent;
    float standard = ResolutionManager::Instance().IsCheckAspect() ? 0.45f : 0.6f;
    float scale = standard * static_cast<float>(percent) / 100;
    object().scale = {scale, scale, scale};
}

int32_t CharacterUnit::GetSkeletonID() const {
    return toNumber(GetSkeletonIdToString());
}

int32_t CharacterUnit::GetSkinId() const {
    return toNumber(characterStatus.GetCommonStatus().skin_id);
}

// --- her state ---

void CharacterUnit::SetBuffState(StateType stateType) {
    if (stateType != StateType::None || !IsSpentState()) OnChangeBuffState(stateType, {});
}

void CharacterUnit::OnChangeBuffState(StateType newType, Buffs buffs) {
    EffectName::EFFECT_NAME effect = EffectName::GetStateEffetName(newType);
    if (buffs.empty()) {
        if (effect == EffectName::None) CharacterDataReset();
        return;
    }
    StateType shown = shownOf(buffs);
    // A buff that joins behind the shown one must not restart motion and effect: with priority 1
    // on show, a newcomer of 4 changes nothing. A single buff goes on even if its state shows
    // already.
    if (buffs.size() > 1 && shown == GetMyState()) return;
    myBuffState.set(shown);
    // The state is stored by now, but motion, face and effect stay as they were.
    if (ANIMATIONNAME_LIST::GetAnimNameforState(shown, IsEnemy()).empty())
        return logError("Animation not found");
    ChangeFacialState(shown);
    PlayEffect(true, effect);
}

void CharacterUnit::ChangeFacialState(StateType state) {
    std::string motion = ANIMATIONNAME_LIST::GetAnimNameforState(state, IsEnemy());
    // The state is shown here but not stored; one without a motion of its own gets the idle
    // motion.
    skeleton().ClearState();
    ChangeAnimation(0, motion.empty() ? ANIMATIONNAME_LIST::kIdle : motion, true);
    skeleton().ChangeFacePattern(state);
}

Routine<> CharacterUnit::RemoveBuffMethod(StateType state, std::vector<data::buff_status> buffs) {
    // She may be gone after the two seconds, hence a reference that can be tested. The buffs are
    // taken by value because the span passed on below must still have its list after the wait.
    Ref<CharacterUnit> self = this;
    PlayEffect(false, EffectName::GetStateEffetName(state));
    co_await seconds(2);
    if (self) OnChangeBuffState(buffs.empty() ? StateType::None : shownOf(buffs), buffs);
}

void CharacterUnit::PlayEffect(bool isChangeEffect, EffectName::EFFECT_NAME name) {
    mEffectLoad.clear();  // or it would show after this one, and for ever
    // One that has run out may have gone on to another dancer.
    if (appearParticle && appearParticle->object().isWithin(object())) {
        appearParticle->stop();
        appearParticle->clear();
    }
    // Forgotten in either case, so that no later call stops a particle that now serves another
    // dancer.
    appearParticle = nullptr;
    if (name != EffectName::None) start(mEffectLoad, PlayLoopEffect(name, isChangeEffect));
}

Routine<> CharacterUnit::PlayLoopEffect(EffectName::EFFECT_NAME effectName, bool isLoop) {
    auto* effects = onField<EffectManager>();
    if (!effects) co_return;
    EffectParam request("", effectName, object().worldPosition(), {}, EffectManager::Foot, "",
                        &object(), 2);
    OnCompleteAsTask(co_await effects->Play(request, isLoop, 0));
}

void CharacterUnit::DestroyEffect() {
    mEffectLoad.clear();
    appearParticle = nullptr;
    // It counts down because destroying a child can shift the places of those behind it.
    for (size_t i = object().childCount(); i-- > 0;) {
        Object& child = object().child(i);
        if (child.name != "shadow") child.destroy();  // the effect manager forgets what is gone
    }
    myBuffState.set(StateType::None);
}

void CharacterUnit::TurnInit() {
    DestroyEffect();
    IsSkill = false;              // a skip may have come between her skill and her performance
    skeleton().ResetTimeScale();  // a performance that nobody watched has no motion that ends
}

void CharacterUnit::CharacterDataReset() {
    ChangeFacialState(StateType::None);
    DestroyEffect();
}

}  // namespace game
