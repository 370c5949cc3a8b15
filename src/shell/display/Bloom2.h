#pragma once

#include <memory>
#include <vector>

#include "base/Game.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/RenderTarget.h"
#include "engine/ui/CameraEffect.h"

namespace game {

// A pass of a camera's effect: the picture through the material, all over a target of that size.
void drawAll(Renderer& renderer, const std::shared_ptr<Texture>& picture, const Material& material,
             RenderTarget* target, Vec2 size);

struct Bloom2Param {
    int Iteration = 1;        // how often the glow is halved in size: the more, the wider
    float Threshold = 1;      // how bright it must be to glow, from 0 to 1
    float SoftThreshold = 0;  // how gently that begins
    float Intensity = 1;
    bool Debug = false;  // shows the glow alone
};

// Lets everything bright in its camera's picture glow.
class Bloom2 : public CameraEffect {
public:
    Bloom2();
    ~Bloom2() override;
    void SetParam(const Bloom2Param& param);
    void SetIteration(int iteration) { mParam.Iteration = iteration; }

    void draw(Renderer& renderer, const std::shared_ptr<Texture>& picture,
              RenderTarget* target) override;

private:
    struct Passes;
    Bloom2Param mParam;
    std::unique_ptr<Passes> mPasses;
    std::vector<SpareTarget> mSmaller;  // each half the one before
};

}  // namespace game
