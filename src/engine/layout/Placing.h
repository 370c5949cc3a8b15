#pragma once

#include <optional>

#include "engine/layout/Attribute.h"
#include "engine/layout/TemplateNode.h"

namespace engine {

// The attributes that every element has, most of which say where it stands.
class Placing {
public:
    // Takes an attribute; false when it is none of these.
    bool take(const std::string& name, const Attribute& attribute, TemplateNode& node);
    // Works out the rectangle; an element that gives no size is as large as its picture.
    Layout layout(Vec2 pictureSize) const;

private:
    struct Anchor {
        float min = 0.5f, max = 0.5f;
    };
    void readAnchor(const Attribute& attribute);

    Anchor mAnchorX, mAnchorY;
    std::optional<Vec2> mPivot;
    Vec2 mPosition;
    std::optional<float> mWidth, mHeight;
    Border mMargin;
};

}  // namespace engine
