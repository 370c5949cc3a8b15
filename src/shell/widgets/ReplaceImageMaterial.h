#pragma once

#include "base/Game.h"
#include "engine/ui/Image.h"

namespace game {

// Draws the image on its object with another material for as long as it is enabled.
class ReplaceImageMaterial : public Component {
public:
    std::shared_ptr<const Material> ReplaceMaterial;

    void onEnable() override { swap(); }
    void onDisable() override { swap(); }

private:
    void swap() {
        if (auto* image = object().get<Image>()) std::swap(image->material, ReplaceMaterial);
    }
};

}  // namespace game
