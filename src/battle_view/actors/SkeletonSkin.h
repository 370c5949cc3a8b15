#pragma once

#include <map>
#include <string>
#include <string_view>

#include "battle_view/actors/SkeletonBase.h"
#include "engine/core/Property.h"

namespace game {

// A character's look: her skeleton, its skin, and the face that goes with her state.
class SkeletonSkin : public SkeletonBase {
public:
    using SkeletonBase::SkeletonBase;

    void Init();
    void Release() { LoadSkeltonDataDisposable.clear(); }

    // A skin that the skeleton hasn't is logged, and she stays as she is.
    void SetSkin(std::string_view name);
    void ChangeSkin(int charaterId);  // the digits of the skin's name; 0 is "default"
    void ChangeDataAsset(const std::string& skinName, FigureDataPtr dataAsset);
    void ChangeFeicalSkin(SkillConfigration::StateType stateType);
    Vec3 GetPartsPosition(std::string_view boneName, bool isWorldPosition);
    void SetOrder(int orderNum);

    Property<std::string> currentSkinName;  // the one last chosen by id

private:
    void listSkins();

    std::map<int, std::string> skinNameDictionary;
    Bag LoadSkeltonDataDisposable;
};

}  // namespace game
