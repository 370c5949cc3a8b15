#pragma once

#include <vector>

#include "engine/ui/Image.h"

// For pictures that come in two files: what they show, and a second one whose opacity says how much
// of it is seen. Each call gives the image the first of exactly two pictures and a material of its
// own made of both; any other number is refused with a std::invalid_argument.
namespace game::ImageExtensions {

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
