#pragma once

#include "engine/core/Object.h"
#include "engine/ui/Image.h"

namespace game {

// Base of what is shown in a table, and of the table: a rectangle with a picture.
class Object2D : public engine::Component {
public:
    engine::Rect rect() const { return object().rect(); }
    engine::Image* image() {
        if (!cacheImage) cacheImage = object().get<engine::Image>();
        return cacheImage.get();
    }
    void setImage(engine::Image* image) { cacheImage = image; }

    void Destroy() { destroy(); }  // the object stays
    void SetActive(bool isActive) { object().setActive(isActive); }
    bool GetActive() const { return object().isActive(); }

private:
    engine::Ref<engine::Image> cacheImage;
};

}  // namespace game
