#pragma once

#include <vector>

#include "base/Game.h"
#include "engine/anim/Tween.h"
#include "engine/ui/Canvas.h"

namespace game {

template <class Target, class Value>
struct WindowSettings {
    Ref<Target> target;
    Value from, to;
    float delay = 0, duration = 0;
    Ease ease = Ease::Linear;
};
using WindowScaleSettings = WindowSettings<Object, Vec3>;
using WindowPositionSettings = WindowSettings<Object, Vec2>;
using WindowAlphaSettings = WindowSettings<CanvasGroup, float>;

// Plays a screen's opening or closing: scales, places and opacities that change together, in the
// player's time. Entries on one target follow one another by their delays.
class WindowAnimationBase : public Component {
public:
    std::vector<WindowScaleSettings> scale;
    std::vector<WindowPositionSettings> position;
    std::vector<WindowAlphaSettings> alpha;

    // Starts anew and ends when nothing moves any more.
    Routine<> Play();
    // Everything stays where it is.
    void Stop();
    void onDestroy() override { Stop(); }

protected:
    virtual void Initialize() {}  // fills the entries, at every playing

private:
    std::vector<RunningTween> tweener;
};

}  // namespace game
