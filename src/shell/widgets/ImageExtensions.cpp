/*
 * Draws an image through the opacity of a second picture. The setters differ in the shader lines
 * and the blend they hand to dress(), which checks the pair, gives the image the first picture and
 * has together() build a new material from both. The effect lines run after `c` and `cover` are
 * worked out and before `c` is returned, so they may change the one and read the other.
 */
#include "shell/widgets/ImageExtensions.h"

#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/Texture.h"

namespace game::ImageExtensions {
namespace {

using namespace engine;

// The weights add up to 1, so white stays white, while pure red becomes 0.299 in all three
// channels.
constexpr const char* kGray = "c.rgb = vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114)));";
// A rim of light where the second picture begins: warm for the player's own, cool for the others.
const char* glowOf(int player) {
    // `c.a` already contains `cover`, so on an opaque picture the light grows with cover * (1 -
    // cover) * 2: nothing at 0 or 1, and at most half the tint, at 0.5.
    return player == 1 ? "c.rgb += vec3(1.0, 0.75, 0.4) * c.a * (1.0 - cover) * 2.0;"
                       : "c.rgb += vec3(0.5, 0.6, 1.0) * c.a * (1.0 - cover) * 2.0;";
}
// Averages nine samples that lie three texels apart. It starts `c` afresh, so `color` and `cover`
// have to be multiplied in again.
constexpr const char* kBlur = R"(
    vec2 step = 3.0 / vec2(textureSize(picture, 0));
    c = vec4(0.0);
    for (int x = -1; x <= 1; ++x) {
        for (int y = -1; y <= 1; ++y) c += texture(picture, uv + vec2(x, y) * step);
    }
    c *= color * cover / 9.0;)";

// The first picture's colour `c`, with the opacity `cover` of the second, and what `effect` makes
// of it.
std::shared_ptr<const Material> together(const Sprite& first, const Sprite& second,
                                         const char* effect, Blend blend) {
    // The two pictures may lie at different places on their textures, so `uv` is first made
    // relative to `from` and then placed in `to`. With `from` at x 0.5, width 0.5, and `to` the
    // whole texture, 0.75 becomes 0.5.
    auto material = std::make_shared<Material>(text(R"(
uniform sampler2D other;
uniform vec4 from, to;  // where either stands on its texture
vec4 shade(vec2 uv, vec4 color) {
    float cover = texture(other, (uv - from.xy) / from.zw * to.zw + to.xy).a;
    vec4 c = texture(picture, uv) * color * cover;
)",
                                                    effect, "return c; }"),
                                               blend);
    // Down there, v runs down.
    auto place = [](const Rect& uv) { return Rect{uv.x, 1 - uv.top(), uv.w, uv.h}; };
    // Turned over for the shader: a picture on the lowest quarter of its texture (y 0, height
    // 0.25) has its top at 0.25 and so starts at v 0.75.
    material->set("from", place(first.uv));
    material->set("to", place(second.uv));
    material->set("other", second.texture);
    return material;
}

void dress(Image& image, const Pictures& pictures, const char* kind, const char* effect = "",
           Blend blend = Blend::Over) {
    // Thrown before the image is touched, so it keeps what it showed. A null among the two is no
    // error: the image then goes without a material.
    if (pictures.size() != 2) {
        throw std::invalid_argument(text(kind, " size is :", pictures.size()));
    }
    image.sprite = pictures[0];
    image.material =
        pictures[0] && pictures[1] ? together(*pictures[0], *pictures[1], effect, blend) : nullptr;
}

}  // namespace

SpritePtr CreateSprite(std::shared_ptr<Texture> texture) {
    if (!texture) return nullptr;
    auto sprite = std::make_shared<Sprite>();
    // Has to be read before the pointer is moved away in the next line.
    sprite->size = texture->size();
    sprite->texture = std::move(texture);
    return sprite;
}

void SetTextures(Image& image, const Pictures& textures) {
    dress(image, textures, "textures");
}
void SetGrayScaleTextures(Image& image, const Pictures& textures) {
    dress(image, textures, "textures", kGray);
}
void SetAdventureTextures(Image& image, const Pictures& textures) {
    dress(image, textures, "textures");
}
void SetDuelTextures(Image& image, const Pictures& textures, int player) {
    dress(image, textures, "textures", glowOf(player));
}
void SetEnemyTextures(Image& image, const Pictures& textures) {
    dress(image, textures, "textures", glowOf(2));
}
void SetLeaderTextures(Image& image, const Pictures& textures, int player) {
    dress(image, textures, "textures", glowOf(player));
}

void SetSprites(Image& image, const Pictures* sprites) {
    if (sprites) {
        dress(image, *sprites, "sprites");
    } else {
        // dress() doesn't enable an image, so a later call with sprites leaves this one hidden
        // until someone enables it.
        image.setEnabled(false);
    }
}
void SetSpritesWithBlur(Image& image, const Pictures& sprites) {
    dress(image, sprites, "sprites", kBlur);
}
void SetSpritesWithAdditive(Image& image, const Pictures& sprites) {
    dress(image, sprites, "sprites", "", Blend::Add);
}

}  // namespace game::ImageExtensions
