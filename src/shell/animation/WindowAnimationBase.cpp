#include "shell/animation/WindowAnimationBase.h"

#include <algorithm>

namespace game {

Routine<> WindowAnimationBase::Play() {
    Stop();
    Initialize();
    auto begin = [this](const auto& entries, auto property) {
        for (const auto& e : entries) {
            if (!e.target) continue;
            auto motion = tween(*e.target, e.to, e.duration, property).from(e.from);
            tweener.push_back(
                play(life(), std::move(motion).ease(e.ease).delay(e.delay).unscaled()));
        }
    };
    begin(scale, &Object::scale);
    begin(position, [](Object& o) -> Vec2& { return o.layout.position; });
    begin(alpha, &CanvasGroup::alpha);
    co_await frames(1);
    co_await until([this] {
        return std::none_of(tweener.begin(), tweener.end(),
                            [](const auto& t) { return t.isPlaying(); });
    });
}

void WindowAnimationBase::Stop() {
    for (RunningTween& tween : tweener) tween.kill();
    tweener.clear();
}

}  // namespace game
