#pragma once

#include <optional>
#include <string>

#include "engine/core/Component.h"
#include "engine/gfx/Sprites.h"

namespace engine {

// Draws a sprite, or a plain colour, over its object's rectangle.
class Image : public Component {
public:
    SpritePtr sprite;
    Color color;
    Color tint;                       // on top of it, from the button it belongs to
    bool hidesWithoutSprite = false;  // instead of showing the plain colour
    bool keepsAspect = false;         // as large as fits into the rectangle
    std::optional<FillDirection> fill;
    float amount = 1;  // how much of a filled image shows, from 0 to 1
    std::shared_ptr<const Material> material;
    std::string failedPicture;  // the path of what it should show, if that couldn't be loaded

    float alpha() const { return color.a; }
    void setAlpha(float alpha) { color.a = alpha; }
    // What its sprite fills of the object's rectangle.
    Rect placeIn(const Rect& rect) const;

    void onPaint(Painter& painter, const Rect& rect) override;
};

}  // namespace engine
