#pragma once

#include "shell/animation/WindowAnimationBase.h"

// The openings and closings that the screens share.
namespace game {

// A window over the dimmed screen, and its two ways.
class DialogAnimation : public WindowAnimationBase {
public:
    static constexpr float DURATION = 0.15f;
    Ref<Object> window;
    Ref<CanvasGroup> windowalpha, mask;
};
class OpenWindowAnimation : public DialogAnimation {
    void Initialize() override;
};
class CloseWindowAnimation : public DialogAnimation {
    void Initialize() override;
};

// The footer's menu, up from below the screen's edge and back.
class FooterAnimation : public WindowAnimationBase {
public:
    static constexpr float DURATION = 0.3f;
    static constexpr Vec2 OPEN_WINDOW_POS{0, 0}, CLOSE_WINDOW_POS{0, -158};
    Ref<Object> window;
};
class FooterOpenAnimation : public FooterAnimation {
    void Initialize() override;
};
class FooterCloseAnimation : public FooterAnimation {
    void Initialize() override;
};

// The sheet over the makers' logos: away, and back over them.
class MakerLogAnimation : public WindowAnimationBase {
public:
    static constexpr float DURATION = 0.5f;
    Ref<CanvasGroup> windowalpha;
};
class MakerLogFadeInAnimation : public MakerLogAnimation {
    void Initialize() override;
};
class MakerLogFadeOutAnimation : public MakerLogAnimation {
    void Initialize() override;
};

// Falls onto the paper after a moment, and holds.
class StampAnimation : public WindowAnimationBase {
public:
    static constexpr float STARTSCALE = 1.75f, DURATIONSCALE = 0.5f, DURATIONALPHA = 0.5f;
    static constexpr float WAIT = 1.5f, WAIT2 = 0.3f;
    Ref<Object> window;
    Ref<CanvasGroup> windowalpha;

protected:
    void Initialize() override;
};

// One flash of "tap the screen".
class TapFlashingAnimation : public WindowAnimationBase {
public:
    static constexpr float DURATION = 0.5f, WAIT = 0.1f;
    Ref<CanvasGroup> windowalpha;

protected:
    void Initialize() override;
};

// Its entries are the screen's own; see WindowEntries.h for those of a layout.
class CustomWindowAnimation : public WindowAnimationBase {
public:
    std::vector<WindowScaleSettings> customScale;
    std::vector<WindowPositionSettings> customPosition;
    std::vector<WindowAlphaSettings> customAlpha;

protected:
    void Initialize() override;
};

}  // namespace game
