/*
 * Turns a piece of shader text into a program and keeps the values to draw it with. The
 * constructor wraps the text in a main() and compiles it; each set() goes through change(), which
 * looks up the uniform and stores the value in the MaterialState. Nothing is told to OpenGL until
 * the Renderer draws with that state. Without a program, values are dropped and only the blend
 * counts.
 */
#include "engine/gfx/Material.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/gfx/MaterialState.h"
#include "engine/gfx/Texture.h"

namespace engine {

std::shared_ptr<Program> makeProgram(std::string_view fragment, std::string& error) {
    std::string source = R"(#version 300 es
precision highp float;
precision highp sampler2D;
uniform sampler2D picture;
in vec4 vColor;
in vec2 vUv;
out vec4 oColor;
#line 1
)";
    source.append(fragment);
    GLuint name = gl::buildProgram(source, error);
    return name ? std::make_shared<Program>(name) : nullptr;
}

Material::Material(std::string_view shade, Blend blend)
    : mState(std::make_shared<MaterialState>()) {
    gl::needDevice();
    mState->blend = blend;
    if (shade.empty()) return;
    // max() keeps the software rasteriser off its quick way, which would get some shaders wrong.
    std::string source(shade), error;
    source += "\nvoid main() { oColor = max(shade(vUv, vColor), vec4(0.0)); }\n";
    mState->program = makeProgram(source, error);
    mIsFaulty = !mState->program;
    if (mIsFaulty) logError("a shader is faulty: ", error, "\n", shade);
}

Material::~Material() = default;

void Material::change(const char* name, const MaterialValue& value) {
    if (!mState->program) return;
    GLint location = glGetUniformLocation(mState->program->name, name);
    if (location < 0) return;
    // Painted with, but not yet drawn: that keeps the old values.
    if (mState.use_count() > 1) mState = std::make_shared<MaterialState>(*mState);
    auto& values = mState->values;
    auto old = std::find_if(values.begin(), values.end(),
                            [&](const auto& v) { return v.location == location; });
    if (old == values.end()) old = values.insert(old, value);
    *old = value;
    // The set() overloads pass 0 as location, so the real one has to be put in after the value is
    // copied.
    old->location = location;
}

void Material::set(const char* name, float value) {
    change(name, {0, 1, {value}, nullptr});
}

void Material::set(const char* name, Color value) {
    change(name, {0, 4, {value.r, value.g, value.b, value.a}, nullptr});
}

void Material::set(const char* name, const Rect& value) {
    change(name, {0, 4, {value.x, value.y, value.w, value.h}, nullptr});
}

void Material::set(const char* name, std::shared_ptr<const Texture> texture) {
    change(name, {0, 0, {}, std::move(texture)});
}

std::shared_ptr<const Material> Material::shared(std::weak_ptr<const Material>& place,
                                                 std::string_view shade, Blend blend) {
    auto material = place.lock();
    // `place` only watches the material. Once the last holder has let go, the next call compiles
    // it anew.
    if (!material) place = material = std::make_shared<Material>(shade, blend);
    return material;
}

std::shared_ptr<const Material> Material::gray() {
    static std::weak_ptr<const Material> place;
    return shared(place, R"(
vec4 shade(vec2 uv, vec4 color) {
    vec4 shown = texture(picture, uv) * color;  // letters are white, and have only this colour
    return vec4(vec3(dot(shown.rgb, vec3(0.299, 0.587, 0.114))), shown.a);
})");
}

std::shared_ptr<const Material> Material::additive() {
    static std::weak_ptr<const Material> place;
    return shared(place, "", Blend::Add);
}

std::shared_ptr<const Material> Material::masked(const Sprite& picture, const Sprite& mask) {
    auto material = std::make_shared<Material>(R"(
uniform sampler2D mask;
uniform vec4 toMask;
vec4 shade(vec2 uv, vec4 color) {
    return texture(picture, uv) * texture(mask, uv * toMask.zw + toMask.xy).a * color;
})");
    // From where the picture is on its texture to where the mask is on its own; v runs down there.
    Vec2 scale{mask.uv.w / picture.uv.w, mask.uv.h / picture.uv.h};
    // For x, with the picture at 0.5 and 0.25 wide, and the mask at 0 and 0.5 wide: the scale is 2
    // and the offset 0 - 0.5 * 2 = -1, so uv 0.5 leads to 0 and 0.75 to 0.5, the two edges of the
    // mask.
    material->set("toMask",
                  Rect{mask.uv.x - picture.uv.x * scale.x,
                       (1 - mask.uv.top()) - (1 - picture.uv.top()) * scale.y, scale.x, scale.y});
    // The state now shares the mask's texture, which therefore lives as long as the material does.
    material->set("mask", mask.texture);
    return material;
}

}  // namespace engine
