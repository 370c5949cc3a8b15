#pragma once

#include <type_traits>
#include <vector>

#include "engine/ui/Image.h"

namespace game::ImageExtensions {

// Over the whole texture; none without one.
engine::SpritePtr CreateSprite(std::shared_ptr<engine::Texture> texture);

// For an Image or a Label, which each gives back.
template <class Graphic>
Graphic& SetColor(Graphic& graphic, engine::Color color) {
    if constexpr (std::is_base_of_v<engine::Image, Graphic>) {
        graphic.color = color;
    } else {
        graphic.setColor(color);
    }
    return graphic;
}
template <class Graphic>
Graphic& SetColor(Graphic& graphic, int r, int g, int b) {
    auto part = [](int of255) { return static_cast<float>(of255) / 255; };
    return SetColor(graphic, {part(r), part(g), part(b), 1});
}
template <class Graphic>
Graphic& SetAlpha(Graphic& graphic, float alpha) {
    graphic.setAlpha(alpha);
    return graphic;
}

// For pictures that come in two files: what they show, and a second one whose opacity says how much
// of it is seen. Each call gives the image the first of exactly two pictures and a material of its
// own made of both; any other number is refused with a std::invalid_argument.
using Pictures = std::vector<engine::SpritePtr>;

void SetTextures(engine::Image& image, const Pictures& textures);
void SetGrayScaleTextures(engine::Image& image, const Pictures& textures);
void SetAdventureTextures(engine::Image& image, const Pictures& textures);
void SetDuelTextures(engine::Image& image, const Pictures& textures, int player);
void SetEnemyTextures(engine::Image& image, const Pictures& textures);
void SetLeaderTextures(engine::Image& image, const Pictures& textures, int player);

void SetSprites(engine::Image& image, const Pictures* sprites);  // null hides the image
void SetSpritesWithBlur(engine::Image& image, const Pictures& sprites);
void SetSpritesWithAdditive(engine::Image& image, const Pictures& sprites);

}  // namespace game::ImageExtensions
