/*
 * Fills in the images and names of the old and new element and starts the animation over them.
 */
#include "battle_view/hud/AttributeEffect.h"

#include "base/formats/TextFormat.h"

namespace game {

void AttributeEffect::SetAttributeImage(UnitElementType oldType, UnitElementType newType) {
    oldAttributeImage->sprite = attributeSprite.at(oldType);
    newAttributeImage->sprite = attributeSprite.at(newType);
}

void AttributeEffect::SetAttributeName(UnitElementType oldType, UnitElementType newType) {
    // The first call keeps the laid out wording, because setText below overwrites {0} and a later
    // call would have no place for its name.
    if (mOldWording.empty()) {
        mOldWording = oldAttributeText->text();
        mNewWording = newAttributeText->text();
    }
    oldAttributeText->setText(formatText(mOldWording, {GetAttributeName(oldType)}));
    newAttributeText->setText(formatText(mNewWording, {GetAttributeName(newType)}));
}

void AttributeEffect::AnimationPlay() {
    animation->InitializeNoAnchorChange();
    animation->OnLoopPlay();
}

}  // namespace game
