#pragma once

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/animation/WindowAnimationBase.h"

namespace game {

// Moves a page's girl and her town between their places in two of the camp's modes.
class RoomModeAnimation : public WindowAnimationBase {
public:
    static constexpr float DURATION = 0.3f;
    static constexpr Ease EASE = Ease::OutCirc;

    Ref<Object> CharaBase, EquipBase;

protected:
    void fill(bool isToEquip);
};

// To her town.
class RoomCharaToEquipAnimation : public RoomModeAnimation {
public:
    static constexpr Vec3 CharaModeCharaScale{1, 1, 1}, EquipModeCharaScale{0.5f, 0.5f, 0.5f};
    static constexpr Vec3 CharaModeEquipScale{0.7f, 0.7f, 0.7f}, EquipModeEquipScale{1, 1, 1};
    static constexpr Vec2 CharaModeCharaPos{-50, 0}, EquipModeCharaPos{320, -100};
    static constexpr Vec2 CharaModeEquipPos{436, 42}, EquipModeEquipPos{240, 10};

protected:
    void Initialize() override;
};

// And back to her.
class RoomEquipToCharaAnimation : public RoomModeAnimation {
protected:
    void Initialize() override;
};

// By how much a value has just changed: a number that rises beside it, and fades.
class ChangeStatusAnimation : public Component {
public:
    static constexpr float ANIME_MOVE = 40, ANIME_DURATION = 1;

    void SetValue(int64_t value);  // 0 hides it
    void Play();
    void Stop();

private:
    Bag mTweens;

    Label* mTextChangeValue;
    Object* mImageRect;
    CanvasGroup* mCanvasGroup;
    WIDGETS(mTextChangeValue, mImageRect, mCanvasGroup)
};

// Evenly from one opacity to another, in place of what `bag` held.
void fadeAnew(Bag& bag, CanvasGroup& group, float from, float to, float duration);

}  // namespace game
