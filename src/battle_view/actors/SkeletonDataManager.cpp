/*
 * Joins a character's motions and her look on one figure, which is found on the object or added to
 * it when first asked for. Loading a skeleton waits for its data, hands this to the skin half, and
 * only then has the motion half listen and start its first motion. Playing passes on the object's
 * place and turn for the motion's effect.
 */
#include "battle_view/actors/SkeletonDataManager.h"

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "engine/core/Log.h"

namespace game {
namespace {

// Characters are only ever turned about the upright axis, to face the other way.
Vec3 worldRotationOf(const Object& object) {
    Vec3 rotation;
    for (const Object* at = &object; at; at = at->parent()) rotation = rotation + at->rotation;
    // Turns that cancel out come to nothing: 180 on the object and 180 on its parent make 360,
    // which becomes 0.
    rotation.y = std::fmod(rotation.y, 360.f);
    return rotation;
}

}  // namespace

SkeletonCharacterAnimation& SkeletonDataManager::animation() {
    if (mAnimation) return *mAnimation;
    Figure* found = object().get<Figure>();
    return mAnimation.emplace(found ? *found : object().add<Figure>());
}

SkeletonSkin& SkeletonDataManager::skin() {
    // figure() goes through animation(), so both halves share one figure whichever is made first.
    return mSkin ? *mSkin : mSkin.emplace(figure());
}

void SkeletonDataManager::InitializeInstance(int id, SkeletonOwner* unit) {
    animation().SetId(id);
    animation().Initialize(unit, figure());
    skin().Init();
}

Routine<> SkeletonDataManager::SetDataAsset(std::string skeletonId, std::string skinId) {
    int load = ++mLoads;
    Ref<SkeletonDataManager> self = this;  // the routine may be somebody else's
    FigureDataPtr data =
        co_await DataLoader::Load(AppDefine::getResourcePath_SkeltonData(skeletonId), skeletonId);
    // With loads 1 and 2 under way, the first one finds mLoads at 2 and leaves the figure alone.
    if (!self || load != mLoads) co_return;
    if (!data) logWarning("there is no skeleton \"", skeletonId, "\"");
    skin().ChangeDataAsset(skinId, std::move(data));
    Init();
    animation().SetFirstAnimation();
}

void SkeletonDataManager::ChangeSlotParts() {
    logInfo("the skeleton of ", object().name, ", in the skin \"", figure().skin(), "\"");
    for (std::string slot : {"eye_l", "eye_r", "mouth"}) figure().show(slot, slot + "_A");
}

void SkeletonDataManager::SetSortingOrder(int orderNum) {
    skin().SetOrder(orderNum);
    if (auto* unit = object().get<SkeletonOwner>()) unit->ResetSkeletonLod();
}

void SkeletonDataManager::Play(int, const std::string& animName, bool isLoop) {
    Object& own = object();
    animation().Play(0, animName, isLoop, &own, own.worldPosition(), worldRotationOf(own));
}

void SkeletonDataManager::Play(int, const std::vector<std::string>& animNames,
                               const std::vector<bool>& isLoops) {
    Object& own = object();
    animation().Play(0, animNames, isLoops, &own, own.worldPosition(), worldRotationOf(own));
}

std::span<const FigureData::Motion> SkeletonDataManager::GetAnimationDatas() {
    // The span doesn't own the motions, so it must not outlive the figure's data.
    if (!figure().data()) return {};
    return figure().data()->motions;
}

}  // namespace game
