/*
 * Gives sort groups their place in the draw order and fits the outermost canvas to its camera's
 * view, before the canvas adds its own group.
 */
#include "engine/ui/Canvas.h"

#include "engine/ui/Ui.h"

namespace engine {

void SortGroup::onArrange(DrawState& state) {
    state.group = state.stage->addGroup(state.group, camera.get(), sortingLayer, order);
}

void Canvas::onArrange(DrawState& state) {
    fit();
    SortGroup::onArrange(state);
}

bool Canvas::isOutermost() const {
    for (Object* above = object().parent(); above; above = above->parent()) {
        if (above->get<Canvas>()) return false;
    }
    return true;
}

void Canvas::fit() {
    if (!camera || !isOutermost()) return;
    Vec2 screen = Ui::get().stage.screen;
    // The tighter side decides: a 2560 by 1080 screen with the default reference gives min(1.33,
    // 1) = 1, so the sheet becomes 2560 by 1080 units.
    float pixelsPerUnit = std::min(screen.x / reference.x, screen.y / reference.y);
    Object& sheet = object();
    sheet.setSize(screen * (1 / pixelsPerUnit));
    float scale = camera->height * pixelsPerUnit / screen.y;
    sheet.scale = {scale, scale, scale};
    sheet.setLocalPosition({camera->object().worldPosition().xy(), sheet.z});
}

}  // namespace engine
