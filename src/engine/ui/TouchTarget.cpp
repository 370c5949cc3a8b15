/*
 * Finds the target under a pixel by walking the drawing order from front to back until one passes
 * every test.
 */
#include "engine/ui/TouchTarget.h"

#include "engine/ui/Stage.h"

namespace engine {

const Shown* topmostTarget(const Stage& stage, Vec2 pixel, Through through) {
    auto isThrough = [through](const TouchTarget& target) {
        return (target.isUnseen && through >= Through::Masks) ||
               (target.isPassing && through >= Through::Messages);
    };
    const auto& order = stage.order();
    for (size_t i = order.size(); i-- > 0;) {
        const Shown& shown = stage.shown()[order[i]];
        if (!shown.takesTouches) continue;
        auto* target = shown.object->get<TouchTarget>();
        Vec2 local;
        // The order matters: `local` has a value only after `toLocal` succeeds, and `contains`
        // needs it.
        if (!target || isThrough(*target) || !stage.toLocal(shown, pixel, local) ||
            !shown.rect.contains(local) || stage.isCut(shown, pixel)) {
            continue;
        }
        return &shown;
    }
    return nullptr;
}

}  // namespace engine
