#pragma once

#include "app/Boot.h"
#include "base/SingletonComponent.h"
#include "engine/ui/Stage.h"

namespace game {

// What makes a build one for development: it is handed to Boot. The tools' resources stand beside
// the game's from then on, so that their layouts are found like any other.
void installTools(Boot& boot);

// There in a development build only. What lies below its object outlives every scene.
class DevelopmentTools : public SingletonComponent<DevelopmentTools> {
public:
    static bool isDevelopmentBuild() { return HasInstance(); }
    static int buildIndexOf(const std::string& scene);  // the game's scenes first; -1: none

    // Builds a layout whose root is a Screen over all that the game shows, its masks and errors
    // too. Such sheets are not the screen manager's, and are sorted by their `order` alone.
    Object& addSheet(const std::string& layout);
};

}  // namespace game
