/*
 * Moves what the draw's timeline brings in: a picture fades in, the grid grows from nothing, and a
 * ring of lights turns and widens. The fade and the growth keep their running tween, and a new
 * start kills it first, so that two of them don't write the same value. GachaRotationCtrl needs no
 * clip and turns at its own update.
 */
#include "shop/gacha/GachaTracks.h"

#include <cmath>
#include <numbers>

#include "engine/gfx/Texture.h"
#include "engine/ui/Image.h"

namespace game {

void GachaLotPerformanceToFine::onCreate() {
    object().get<Image>()->material = mat = std::make_shared<Material>(R"(
uniform float _Alpha;
vec4 shade(vec2 uv, vec4 color) {
    return texture(picture, uv) * color * _Alpha;
})");
}

void GachaLotPerformanceToFine::hold(float alpha) {
    sequence.kill();
    fade(alpha);
}

void GachaLotPerformanceToFine::fade(float alpha) {
    mAlpha = alpha;
    mat->set("_Alpha", alpha);
}

// True only at full alpha and with an opaque texture, so never during the fade or without a
// picture.
bool GachaLotPerformanceToFine::hidesAll() const {
    const SpritePtr& picture = object().get<Image>()->sprite;
    return mAlpha >= 1 && picture && picture->texture->isOpaque();
}

void GachaLotPerformanceToFine::Execute() {
    Initialize();
    sequence =
        play(life(), tween<float>(0, 1, TIME_TRANSITION, [this](float alpha) { fade(alpha); }));
}

void GachaLotPerformanceStretch::onClipStart() {
    sequence.kill();
    sequence =
        play(life(), tween(object(), {1, 1, 1}, TIME_TRANSITION, &Object::scale).from({0, 0, 0}));
}

void GachaLotPerformanceStretch::finish() {
    sequence.kill();
    object().scale = {1, 1, 1};
}

void GachaLotPerformanceInitialize::Initialize() {
    gachaLotPerformanceToFine->Initialize();
    rtPanelGridLotContent_x10->scale = {0, 0, 0};
}

void GachaLotPerformanceRotate::onClipStart() {
    nextFrame(life(), [this] {
        // The sum stays from clip to clip: with a power of 0.5, two steps make 1 radian, about
        // 57.3 degrees.
        angle = angle + power;
        object().rotation = angle * (180 / std::numbers::pi_v<float>);
    });
    start(life(), radiusControl());
}

Routine<> GachaLotPerformanceRotate::radiusControl() {
    // Both lights get the start radius, but only particleSystemLight is widened below.
    for (const auto& light : {particleSystemLight, particleSystemLightChild}) {
        light->settings.radius = {radiusSizeStart, radiusSizeStart};
    }
    particleSystemLight->play();
    co_await seconds(radiusDelay);
    auto widen = [this](float radius) { particleSystemLight->settings.radius = {radius, radius}; };
    play(life(),
         tween<float>(particleSystemLight->settings.radius.from, radiusSizeEnd, radiusTime, widen)
             .ease(radiusEase));
}

void GachaRotationCtrl::onUpdate(const Tick&) {
    // Keeps the angle within one turn: 359.5 and a step of 1 give 0.5.
    object().rotation.z = std::fmod(object().rotation.z + angle, 360.f);
}

}  // namespace game
