/*
 * Draws a picture with a glow around its bright parts. The first pass keeps what is bright at half
 * the size and further passes halve that again; then each smaller picture is added onto the next
 * larger one, and the last pass lays the glow over the source. SetParam puts the settings into the
 * materials, and draw runs the passes on targets that are kept between calls.
 */
#include "shell/display/Bloom2.h"

#include "engine/gfx/Material.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Sprites.h"

namespace game {
namespace {

constexpr float kSmallest = 4;  // pixels a side that can still be halved

// The picture around a place, out to twice so many pixels away, ever less.
const std::string kAround = R"(
vec4 around(vec2 uv, float away) {
    vec2 step = away / vec2(textureSize(picture, 0));
    vec4 sum = texture(picture, uv) * 4.0;
    for (int i = 0; i < 4; ++i) {
        float turn = float(i) * 1.5708;
        vec2 way = vec2(cos(turn), sin(turn));
        sum += texture(picture, uv + way * step * 2.0);
        sum += texture(picture, uv + (way + vec2(-way.y, way.x)) * step) * 2.0;
    }
    return sum / 16.0;
})";

}  // namespace

// Stretches the picture over the whole of the given size, whatever its own, which is how the
// passes shrink and enlarge.
void drawAll(Renderer& renderer, const std::shared_ptr<Texture>& picture, const Material& material,
             RenderTarget* target, Vec2 size) {
    Rect all{0, 0, size.x, size.y};
    Painter& painter = renderer.begin({all.center(), size, all}, target);
    painter.setMaterial(&material);
    drawSprite(painter, {picture, {0, 0, 1, 1}, size, {}}, all);
}

struct Bloom2::Passes {
    // The factor reaches 1 at the latest at brightness 1, then 0.4 dims the result. A threshold of
    // 1 would make the divisor 0, hence its lower bound.
    Material bright{kAround + R"(
uniform vec4 filter_;  // threshold, where the soft part begins, its width, its slope
vec4 shade(vec2 uv, vec4 color) {
    vec4 c = around(uv, 1.5);
    float brightness = max(c.r, max(c.g, c.b));
    float soft = clamp(brightness - filter_.y, 0.0, filter_.z);
    soft = soft * soft * filter_.w;
    return c * min(max(soft, brightness - filter_.x) / max(1.0 - filter_.x, 0.00001), 1.0) * 0.4;
})",
                    Blend::Replace};
    // Replaces, since the kept targets still hold the glow of an earlier draw.
    Material down{kAround + "vec4 shade(vec2 uv, vec4 color) { return around(uv, 1.5); }",
                  Blend::Replace};
    // Adds, so that the larger picture keeps its own finer glow under the wider one.
    Material up{kAround + "vec4 shade(vec2 uv, vec4 color) { return around(uv, 2.5); }",
                Blend::Add};
    // The glow is the picture being drawn here, so the source comes in as a second texture. A
    // source of 0.8 under a glow of 0.5 gives 0.8 + 0.2 * 0.5 = 0.9.
    Material together{kAround + R"(
uniform sampler2D source;
uniform float intensity;
vec4 shade(vec2 uv, vec4 color) {
    vec4 c = texture(source, uv);
    return c + (1.0 - c) * min(around(uv, 2.5) * intensity, 1.0);  // what is bright already isn't burnt out
}
)",
                      Blend::Replace};
    Material alone{kAround + R"(
uniform float intensity;
vec4 shade(vec2 uv, vec4 color) { return around(uv, 2.5) * intensity; }
)",
                   Blend::Replace};
    Material none{"", Blend::Replace};
    std::shared_ptr<Texture> source;
};

Bloom2::Bloom2() : mPasses(std::make_unique<Passes>()) {
    SetParam({});
}
// Stands here because the unique_ptr needs the complete Passes to delete it.
Bloom2::~Bloom2() = default;

void Bloom2::SetParam(const Bloom2Param& param) {
    mParam = param;
    // Half the width of the soft part around the threshold. Threshold 0.8 and SoftThreshold 0.5
    // give 0.4, so it runs from 0.4 to 1.2 with a slope of about 0.625. Brightness 0.8 yields 0.4
    // * 0.4 * 0.625 = 0.1, and 1.2 yields 0.4, just what lies above the threshold, so the curve
    // meets the straight line without a step.
    float knee = param.Threshold * param.SoftThreshold;
    mPasses->bright.set("filter_", Color{param.Threshold, param.Threshold - knee, 2 * knee,
                                         0.25f / (knee + 0.00001f)});
    mPasses->together.set("intensity", param.Intensity);
    mPasses->alone.set("intensity", param.Intensity);
}

void Bloom2::draw(Renderer& renderer, const std::shared_ptr<Texture>& picture,
                  RenderTarget* target) {
    // The pointer held here keeps the texture alive, so another one can't turn up at the same
    // address and pass for it.
    if (mPasses->source != picture) {
        mPasses->source = picture;
        mPasses->together.set("source", picture);
    }
    std::shared_ptr<Texture> glow = picture;
    size_t made = 0;
    // With enough iterations, 64 by 20 gives 32 by 10, 16 by 5 and 8 by 2, then stops as 2 is
    // below 4. cmp_less compares across signedness, so a negative Iteration makes no pass.
    for (Vec2 size = picture->size();
         std::cmp_less(made, mParam.Iteration) && size.x >= kSmallest && size.y >= kSmallest;
         ++made) {
        size = {std::floor(size.x / 2), std::floor(size.y / 2)};
        if (mSmaller.size() <= made) mSmaller.resize(made + 1);
        RenderTarget* half = mSmaller[made].of(size);
        // When there is no target to be had, the picture is drawn plain, without a glow.
        if (!half) return drawAll(renderer, picture, mPasses->none, target, picture->size());
        drawAll(renderer, glow, made == 0 ? mPasses->bright : mPasses->down, half, size);
        glow = half->texture();
    }
    // With three made, step is 2 and then 1: the smallest is added to the middle one, and that to
    // the largest. Index 0 has nothing larger to go to, so with one or none the loop doesn't run.
    for (size_t step = made; step-- > 1;) {
        RenderTarget& larger = *mSmaller[step - 1].last();
        drawAll(renderer, glow, mPasses->up, &larger, larger.texture()->size());
        glow = larger.texture();
    }
    drawAll(renderer, glow, mParam.Debug ? mPasses->alone : mPasses->together, target,
            picture->size());
}

}  // namespace game
