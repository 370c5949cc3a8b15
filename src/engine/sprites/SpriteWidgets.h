#pragma once

namespace engine {

class LayoutLoader;

// Makes Sprite, AnimatedSprite and Particles known as elements of layouts.
void registerSprites(LayoutLoader& loader);

}  // namespace engine
