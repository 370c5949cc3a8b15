/*
 * Resolves the ids that a layout's root names into the window animations and sort groups of its
 * screen.
 */
#include "shell/screens/ScreenParts.h"

#include <sstream>

#include "shell/animation/WindowAnimationBase.h"
#include "shell/display/SortGroups.h"

namespace game {

void ScreenParts::giveTo(ScreenBase& screen) const {
    auto animation = [this](const std::string& id) {
        return &Binder::as<WindowAnimationBase>(id, object().findByName(id));
    };
    // An empty attribute leaves the screen's pointer alone, so that ScreenTable can still fill in
    // a standard animation.
    if (!open.empty()) screen.open = animation(open);
    if (!close.empty()) screen.close = animation(close);

    // Splits at any run of whitespace: "sparks figure" gives two ids, an empty string none.
    std::istringstream names(renderers);
    for (std::string id; names >> id;) {
        Object& named = Binder::as<Object>(id, object().findByName(id));
        screen.renderers.push_back(&sortGroupOf(named));
    }
}

}  // namespace game
