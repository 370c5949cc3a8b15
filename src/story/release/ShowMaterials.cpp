/*
 * Builds the shows' two materials from shader source: one adds light in the shape of a picture's
 * alpha, the other recolours a gray drawing with three rotating colours.
 */
#include "story/release/ShowMaterials.h"

namespace game {

std::shared_ptr<Material> makeEmissionMaterial() {
    return std::make_shared<Material>(R"(
uniform vec4 _Color;
vec4 shade(vec2 uv, vec4 color) {
    return vec4(_Color.rgb, 1.0) * (texture(picture, uv).a * color.a * _Color.a);
})",
                                      Blend::Add);
}

// With _DrawLine 1, white takes _LineColor1, gray 0.8 takes _LineColor2, and 0.6 or darker takes
// _LineColor0. Dividing by alpha keeps soft edges from counting as darker.
std::shared_ptr<Material> makeLineMaterial() {
    return std::make_shared<Material>(R"(
uniform vec4 _LineColor0, _LineColor1, _LineColor2;
uniform float _DrawLine;
vec3 line(int after) {
    int number = (int(_DrawLine) + after) % 3;
    return (number == 0 ? _LineColor0 : number == 1 ? _LineColor1 : _LineColor2).rgb;
}
vec4 shade(vec2 uv, vec4 color) {
    vec4 drawn = texture(picture, uv);
    float gray = drawn.r / max(drawn.a, 0.001);
    vec3 pale = mix(mix(line(2), line(1), smoothstep(0.6, 0.8, gray)), line(0),
                    smoothstep(0.8, 1.0, gray));
    return vec4(pale * sqrt(pale) * 0.96, 1.0) * drawn.a * color;  // deeper, or the bloom burns it out
})");
}

}  // namespace game
