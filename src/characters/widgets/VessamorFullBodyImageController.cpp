/*
 * Turns pinches and turns of the wheel into steps of one scale, kept within the header's limits.
 */
#include "characters/widgets/VessamorFullBodyImageController.h"

#include <algorithm>

#include "engine/ui/Ui.h"

namespace game {
namespace {

constexpr float kPictureSize = 1024;
constexpr float kNotch = 20;  // pixels of a pinch that one notch of the wheel stands for

}  // namespace

void VessamorFullBodyImageController::SetVessamorImage(int32_t charaId) {
    mVessamorImage->UpdateContent(charaId, VessamorImageBase::FULL_SHOT);
}

void VessamorFullBodyImageController::AddImageScale(float addScale) {
    zoomTo(std::clamp(mImageScale + addScale, IMAGE_SCALE_MIN, IMAGE_SCALE_MAX));
    // The plate grows with the picture and has a whole screen to spare: at scale 1.5 it is 1536
    // plus the screen each way.
    mVessamorPlate->setSize(Vec2{kPictureSize, kPictureSize} * mImageScale +
                            Ui::get().stage.screen);
}

void VessamorFullBodyImageController::zoomTo(float scale) {
    mImageScale = scale;
    mVessamorImage->object().scale = {scale, scale, 1};
}

void VessamorFullBodyImageController::onPinch(float factor, Vec2) {
    auto fingers = Ui::get().touches.fingers();
    if (fingers.size() != 2) return;
    float distance = length(fingers[0].pixel - fingers[1].pixel);
    // Dividing by the factor gives the distance before: 220 pixels at factor 1.1 were 200, so 20 *
    // 0.005 adds 0.1.
    AddImageScale((distance - distance / factor) * orthoZoomSpeed);
}

void VessamorFullBodyImageController::onWheel(Vec2 way) {
    // A way.y of -1 adds 0.1.
    AddImageScale(-way.y * kNotch * orthoZoomSpeed);
}

}  // namespace game
