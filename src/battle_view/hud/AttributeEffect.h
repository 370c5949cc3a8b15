#pragma once

#include <array>
#include <string>

#include "base/helpers/CommonEnum.h"
#include "battle/replay/BattleCommon.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shell/animation/AEPlayer.h"

namespace game {

// Tells that a skill turns guests of one element into those of another.
class AttributeEffect : public Component {
public:
    using UnitElementType = CommonEnum::UnitElementType;

    std::array<SpritePtr, BattleCommon::MAX_ELEMENT_COUNT> attributeSprite;

    void SetAttributeImage(UnitElementType oldType, UnitElementType newType);
    void SetAttributeName(UnitElementType oldType, UnitElementType newType);
    static std::string GetAttributeName(UnitElementType type) { return GetEnumToString(type); }
    void AnimationPlay();
    bool IsPlaying() const { return animation->CheckPlay(); }

private:
    std::string mOldWording, mNewWording;  // as laid out, with {0} for the name

    AEPlayer* animation;
    Image *oldAttributeImage, *newAttributeImage;
    Label *oldAttributeText, *newAttributeText;
    WIDGETS(animation, oldAttributeImage, newAttributeImage, oldAttributeText, newAttributeText)
};

}  // namespace game
