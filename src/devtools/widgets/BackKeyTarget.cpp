/*
 * Gathers the stage afresh, then walks its order from the last entry back and closes the first
 * target that takes touches, leaving those beneath it open.
 */
#include "devtools/widgets/BackKeyTarget.h"

#include "engine/ui/Ui.h"

namespace game {

bool BackKeyTarget::takeBackKey() {
    Stage& stage = Ui::get().stage;
    stage.gather(Engine::get().root());
    for (size_t i = stage.order().size(); i-- > 0;) {
        const Shown& shown = stage.shown()[stage.order()[i]];
        auto* target = shown.object->get<BackKeyTarget>();
        if (!target || !shown.takesTouches) continue;
        target->mClose();
        return true;
    }
    return false;
}

}  // namespace game
