/*
 * Darkens a pixel by how much its neighbours differ, left against right and above against below,
 * and leaves its alpha alone.
 */
#include "events/gvg/map/OutlineEffect.h"

#include "engine/gfx/Texture.h"
#include "shell/display/Bloom2.h"

namespace game {

OutlineEffect::OutlineEffect()
    : mEdges(R"(
vec4 shade(vec2 uv, vec4 color) {
    vec2 x = vec2(1.0 / float(textureSize(picture, 0).x), 0.0);
    vec2 y = vec2(0.0, 1.0 / float(textureSize(picture, 0).y));
    float change = distance(texture(picture, uv + x).rgb, texture(picture, uv - x).rgb) +
                   distance(texture(picture, uv + y).rgb, texture(picture, uv - y).rgb);
    vec4 c = texture(picture, uv);
    return vec4(c.rgb * (1.0 - smoothstep(0.2, 0.5, change)), c.a);
})",
             Blend::Replace) {}

void OutlineEffect::draw(Renderer& renderer, const std::shared_ptr<Texture>& picture,
                         RenderTarget* target) {
    drawAll(renderer, picture, mEdges, target, picture->size());
}

}  // namespace game
