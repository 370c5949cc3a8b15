#pragma once

#include "base/Game.h"
#include "engine/ui/Image.h"

namespace game {

// Draws the image on its object with another material for as long as it is enabled.
class ReplaceImageMaterial : public Component {
public:
    std::shared_ptr<const Material> ReplaceMaterial;
    std::shared_ptr<const Material> NowMaterial, OldMaterial;  // the latter: the image's own

    void SetMaterial() {
        if (auto* image = object().get<Image>()) image->material = NowMaterial;
    }

    void onEnable() override {
        auto* image = object().get<Image>();
        if (image && !std::exchange(mKnowsOld, true)) OldMaterial = image->material;
        use(ReplaceMaterial);
    }
    void onLateUpdate(const Tick&) override { use(ReplaceMaterial); }
    void onDisable() override { use(OldMaterial); }

private:
    void use(const std::shared_ptr<const Material>& material) {
        NowMaterial = material;
        SetMaterial();
    }

    bool mKnowsOld = false;
};

}  // namespace game
