/*
 * Prepares the camp's movements. The two room animations share fill, which describes the way to
 * the town and turns it round for the way back. ChangeStatusAnimation sets a number with SetValue,
 * then Play lets it rise and fade.
 */
#include "characters/camp/CampAnimations.h"

#include "engine/ui/Fading.h"
#include "shell/text/TextManager.h"

namespace game {

void RoomModeAnimation::fill(bool isToEquip) {
    using Rest = RoomCharaToEquipAnimation;
    auto entry = [&]<class Value>(const Ref<Object>& target, Value asChara, Value asEquip) {
        // The pairs are written for the way to the town, where her scale goes from 1 to 0.5.
        // Swapped, it goes from 0.5 to 1.
        if (!isToEquip) std::swap(asChara, asEquip);
        return WindowSettings<Object, Value>{target, asChara, asEquip, 0, DURATION, EASE};
    };
    scale = {entry(CharaBase, Rest::CharaModeCharaScale, Rest::EquipModeCharaScale),
             entry(EquipBase, Rest::CharaModeEquipScale, Rest::EquipModeEquipScale)};
    position = {entry(CharaBase, Rest::CharaModeCharaPos, Rest::EquipModeCharaPos),
                entry(EquipBase, Rest::CharaModeEquipPos, Rest::EquipModeEquipPos)};
}

void RoomCharaToEquipAnimation::Initialize() {
    fill(true);
    CharaBase->setActive(false);
}

void RoomEquipToCharaAnimation::Initialize() {
    // The way to the town hides her, so she has to be shown again here.
    CharaBase->setActive(true);
    EquipBase->setActive(true);
    fill(false);
}

void ChangeStatusAnimation::SetValue(int64_t value) {
    object().setActive(value != 0);
    mTextChangeValue->setText(TextManager::longToStringCommaWithPlusMinus(value));
    mTextChangeValue->setColor(value < 0 ? TextManager::StatusDownTextColor
                                         : TextManager::StatusUpTextColor);
    // An earlier Play may have faded the group to 0, and a new number would stay invisible.
    mCanvasGroup->alpha = 1;
}

void ChangeStatusAnimation::Play() {
    constexpr float kRise = 0.75f, kStay = 1;  // seconds
    // Also puts the number back at its origin, so that a repeated Play rises the full 40 again.
    Stop();
    auto height = [](Object& rect) -> float& { return rect.layout.position.y; };
    play(mTweens, tween(*mImageRect, ANIME_MOVE, kRise, height).ease(Ease::OutQuart));
    // The fade waits 1 second and lasts 1, so the number rests from 0.75 and is gone after 2.
    play(mTweens, fadeTo(*mCanvasGroup, 0, ANIME_DURATION).delay(kStay).ease(Ease::InCubic));
}

void ChangeStatusAnimation::Stop() {
    mTweens.clear();
    mImageRect->layout.position = {};
}

void fadeAnew(Bag& bag, CanvasGroup& group, float from, float to, float duration) {
    // Drops a fade still held in the bag, so that two don't set the same opacity.
    bag.clear();
    play(bag, fadeTo(group, to, duration).from(from).ease(Ease::Linear));
}

}  // namespace game
