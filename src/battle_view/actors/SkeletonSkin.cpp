/*
 * Dresses a figure: gives it a skeleton, picks a skin by its name or by the number in it, and
 * swaps the parts of the face. The table from numbers to names is rebuilt with each new skeleton.
 * A choice by number is also published in a property, whose listener Init() hooks up.
 */
#include "battle_view/actors/SkeletonSkin.h"

#include <charconv>

#include "engine/core/Log.h"
#include "engine/ui/Canvas.h"
#include "shell/display/SortGroups.h"

namespace game {
namespace {

using enum SkillConfigration::StateType;

struct FacialAnimationDatas {
    const char* slotName;
    const char* attachmentName;  // empty hides the slot
};
using Face = std::vector<FacialAnimationDatas>;

// Hides the shared eye slot, so that nothing of an earlier varied() face stays over the single
// eyes.
Face openEyed(const char* left, const char* right, const char* mouth) {
    return {{"eye_l", left},
            {"eye_r", right},
            {"eye_variation", ""},
            {"mouth", mouth},
            {"head_ bad", ""}};
}
Face varied(const char* eyes, const char* mouth) {
    return {{"eye_l", ""}, {"eye_r", ""}, {"eye_variation", eyes}, {"mouth", mouth}};
}

const std::map<SkillConfigration::StateType, Face> faicalData{
    {None, openEyed("eye_l_A", "eye_r_A", "mouth_A")},
    {PokerFace, openEyed("eye_l_B", "eye_r_B", "mouth_B")},
    {Negative, varied("eye_variation_F", "mouth_B")},
    {Sleep, varied("eye_variation_J", "mouth_B")},
    {Charm, varied("eye_variation_I", "mouth_C")},
    {Cold, varied("eye_variation_H", "mouth_mask")},
    {SkillInvocationDown, varied("eye_variation_J", "mouth_mask")},
    {ParameterDown, varied("eye_variation_H", "mouth_E")},
};

// 0 without any.
int digitsOf(std::string name) {
    // The digits left are joined: "a1_02" gives 102. A number too large for an int gives 0.
    std::erase_if(name, [](char c) { return c < '0' || c > '9'; });
    int number = 0;
    std::from_chars(name.data(), name.data() + name.size(), number);
    return number;
}

}  // namespace

void SkeletonSkin::Init() {
    listSkins();
    // Without this each further Init() would add one more listener.
    Release();
    currentSkinName.on(LoadSkeltonDataDisposable, [this](const std::string& name) {
        if (!name.empty()) SetSkin(name);
    });
}

void SkeletonSkin::listSkins() {
    skinNameDictionary.clear();
    if (!SkeletonComponent->data()) return;
    // Of two skins with the same number the first stays: emplace doesn't overwrite.
    for (const auto& skin : SkeletonComponent->data()->skins)
        skinNameDictionary.emplace(digitsOf(skin.name), skin.name);
}

void SkeletonSkin::SetSkin(std::string_view name) {
    if (SkeletonComponent->setSkin(name)) {
        // Done only for a skin that was found, so a failed change keeps the face, too.
        SkeletonComponent->resetSlots();
    } else {
        logWarning("the skeleton has no skin \"", name, "\"");
    }
}

void SkeletonSkin::ChangeSkin(int charaterId) {
    if (skinNameDictionary.empty()) Init();
    auto found = skinNameDictionary.find(charaterId);
    if (found == skinNameDictionary.end())
        return logWarning("the skeleton has no skin ", charaterId);
    currentSkinName.set(found->second);
    // ChangeDataAsset() fills the table without Init(), so there may be no listener yet to do
    // this.
    SetSkin(found->second);
}

void SkeletonSkin::ChangeDataAsset(const std::string& skinName, FigureDataPtr dataAsset) {
    SkeletonComponent->setData(std::move(dataAsset));
    // The old name may not exist on the new skeleton. The listener passes over an empty one.
    currentSkinName.set("");
    listSkins();
    if (SkeletonComponent->data()) SetSkin(skinName);
}

void SkeletonSkin::ChangeFeicalSkin(SkillConfigration::StateType stateType) {
    auto face = faicalData.find(stateType);
    if (face == faicalData.end()) return;
    for (auto [slot, attachment] : face->second) SkeletonComponent->show(slot, attachment);
}

Vec3 SkeletonSkin::GetPartsPosition(std::string_view boneName, bool isWorldPosition) {
    return SkeletonComponent->bonePosition(boneName, isWorldPosition);
}

void SkeletonSkin::SetOrder(int orderNum) {
    sortGroupOf(SkeletonComponent->object()).order = orderNum;
}

}  // namespace game
