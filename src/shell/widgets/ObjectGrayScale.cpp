#include "shell/widgets/ObjectGrayScale.h"

#include "engine/core/Object.h"
#include "engine/gfx/Material.h"

namespace game {

using namespace engine;

void ObjectGrayScale::Initialized() {
    auto images = object().findAll<Image>();
    auto texts = object().findAll<Label>();
    mImages.assign(images.begin(), images.end());
    mTexts.assign(texts.begin(), texts.end());
}

void ObjectGrayScale::SetGrayScale(bool isGray) {
    auto material = isGray ? Material::gray() : nullptr;
    for (const auto& image : mImages) {
        if (image) image->material = material;
    }
    for (const auto& text : mTexts) {
        if (text) text->material = material;
    }
}

}  // namespace game
