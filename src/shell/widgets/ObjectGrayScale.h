#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

// Shows its object and all below it in grey, as a button that can't be used.
class ObjectGrayScale : public engine::Component {
public:
    static std::shared_ptr<const engine::Material> material();

    // Finds the images and texts; again when there are others.
    void Initialized();
    void SetGrayScale(bool isGray);

private:
    std::vector<engine::Ref<engine::Image>> mImages;
    std::vector<engine::Ref<engine::Label>> mTexts;
};

}  // namespace game
