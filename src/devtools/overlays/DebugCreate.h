#pragma once

#include <vector>

#include "base/Game.h"
#include "devtools/DevelopmentTools.h"
#include "engine/layout/Template.h"

namespace game {

// Builds below itself what only a development build shows.
class DebugCreate : public Component {
public:
    std::vector<TemplatePtr> spawnObjects;

    void onBuilt(Object&) override {
        if (!DevelopmentTools::isDevelopmentBuild()) return;
        for (const TemplatePtr& spawned : spawnObjects) spawned->instantiate(object());
    }
};

}  // namespace game
