/*
 * Swaps the material of the images and labels below an object for a shared grey one, and takes it
 * off again. SetGrayScale() reaches only what the last Initialized() found, so that has to run
 * first.
 */
#include "shell/widgets/ObjectGrayScale.h"

#include "engine/core/Object.h"
#include "engine/gfx/Material.h"

namespace game {

using namespace engine;

// Faces turn into the house style's stone and outlines into its deep tone, as on disabled buttons.
std::shared_ptr<const Material> ObjectGrayScale::material() {
    // Weak, so this variable alone doesn't keep the material alive.
    static std::weak_ptr<const Material> place;
    // Dividing by the opacity gives the true brightness of half-clear pixels, and the 0.001 keeps
    // clear ones from dividing by zero. Brightness up to 0.4 takes the dark tone, 0.62 the pale
    // one, and from 0.7 it fades to white.
    return Material::shared(place, R"(
vec4 shade(vec2 uv, vec4 color) {
    vec4 shown = texture(picture, uv) * color;
    float light = dot(shown.rgb, vec3(0.299, 0.587, 0.114)) / max(shown.a, 0.001);
    vec3 tone = mix(vec3(0.52, 0.46, 0.41), vec3(0.84, 0.80, 0.76), smoothstep(0.4, 0.62, light));
    return vec4(mix(tone, vec3(1.0), smoothstep(0.7, 1.0, light)) * shown.a, shown.a);
})");
}

void ObjectGrayScale::Initialized() {
    auto images = object().findAll<Image>();
    auto texts = object().findAll<Label>();
    mImages.assign(images.begin(), images.end());
    mTexts.assign(texts.begin(), texts.end());
}

void ObjectGrayScale::SetGrayScale(bool isGray) {
    // Null takes the material off; one that was there before the grey doesn't come back.
    auto stone = isGray ? material() : nullptr;
    for (const auto& image : mImages) {
        if (image) image->material = stone;
    }
    for (const auto& text : mTexts) {
        if (text) text->material = stone;
    }
}

}  // namespace game
