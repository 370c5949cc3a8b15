#pragma once

#include "base/Game.h"
#include "engine/anim/Tween.h"
#include "engine/core/Object.h"
#include "engine/gfx/Material.h"
#include "engine/sprites/ParticleSystem.h"
#include "engine/ui/Image.h"

namespace game {

enum class PanType { Wait, Move, Position, Bloom2Iteration };

// One step of the lines.
struct PanParam {
    PanType Type = PanType::Wait;
    float Time = 0;
    Vec2 Position;
    engine::Ease Ease = engine::Ease::Linear;
};

// A station of her picture.
struct FlowParam {
    Vec2 PositionStand;
};

// For tweens.
inline Vec2& placeOf(Object& object) {
    return object.layout.position;
}

// Draws lines across the screen, through each of which another part of the new girl is seen. Its
// own rectangle is the line, which trails behind its pivot.
class PerformanceReleasePanMask : public Component {
public:
    Ref<Image> imageBg;  // the line's picture
    Ref<Object> imageMaskBase;
    Ref<Object> rectTransformStand;
    Ref<Object> rectTransformTarget;  // where the present line ends
    Ref<ParticleSystem> particleSystemFragment;
    std::vector<PanParam> listPanParam;
    std::vector<FlowParam> listFlowParam;
    float shakeScaleDuration = 0.6f, shakeScaleStrength = 0.05f, shakeScaleRandomness = 0;
    int shakeScaleVibrato = 8;

    void Execute();
    void Kill();
    void park();                            // beyond the right edge
    static float GetAim(Vec2 p1, Vec2 p2);  // degrees

    void onBuilt(Object&) override;

private:
    void chooseColors();
    void append(Sequence& pan, const PanParam& step, Vec2 previous);
    void beginLine(Vec2 end, float aim);
    void nextStation();
    void burstFragments();
    void kill();

    std::shared_ptr<Material> mLines;
    Bag seq_mask, seq_stand;
    size_t flow = 0;        // the next station
    bool fallback = false;  // plain colours, for devices that can't draw the lines' material
};

// Stays where it would be if its parent weren't moved, turned or scaled: what is seen through a
// moving window.
class StaysInPlace : public Component {
public:
    void onArrange(DrawState&) override;
};

}  // namespace game
