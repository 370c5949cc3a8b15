/*
 * Plays lists of entries as tweens in unscaled time. Play has Initialize fill the lists, sets the
 * starting values, launches a tween for each entry that has a target, and waits until none is
 * playing.
 */
#include "shell/animation/WindowAnimationBase.h"

#include <algorithm>
#include <functional>

namespace game {

Routine<> WindowAnimationBase::Play() {
    Stop();
    Initialize();
    // All stand at their starts at once, and each moves on from what it finds after its delay.
    auto begin = [this](const auto& entries, auto property) {
        for (const auto& e : entries) {
            // Where several entries share a target, the last one's start is what remains.
            if (e.target) std::invoke(property, *e.target) = e.from;
        }
        for (const auto& e : entries) {
            if (!e.target) continue;
            auto motion = tween(*e.target, e.to, e.duration, property);
            tweener.push_back(
                play(life(), std::move(motion).ease(e.ease).delay(e.delay).unscaled()));
        }
    };
    begin(scale, &Object::scale);
    begin(position, [](Object& o) -> Vec2& { return o.layout.position; });
    begin(alpha, &CanvasGroup::alpha);
    // Even a playing without entries takes a frame.
    co_await frames(1);
    co_await until([this] {
        return std::none_of(tweener.begin(), tweener.end(),
                            [](const auto& t) { return t.isPlaying(); });
    });
}

void WindowAnimationBase::Stop() {
    for (RunningTween& tween : tweener) tween.kill();
    // An emptied list also ends a Play that is still waiting, since it finds nothing playing.
    tweener.clear();
}

}  // namespace game
