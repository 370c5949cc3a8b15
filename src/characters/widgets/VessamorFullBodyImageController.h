#pragma once

#include "common/icons/VessamorImageBase.h"
#include "engine/layout/Bind.h"
#include "engine/ui/TouchTarget.h"

namespace game {

// A character from head to foot, whom two fingers or the wheel make larger and smaller. Nothing
// scrolls: <Box use="FullBodyView" id="..."/> fills its parent, and what is put into it lies over
// her.
class VessamorFullBodyImageController : public TouchTarget {
public:
    static constexpr float IMAGE_SCALE_DEFAULT = 1, IMAGE_SCALE_MAX = 1.5f, IMAGE_SCALE_MIN = 0.5f;
    static constexpr float orthoZoomSpeed = 0.005f;  // for a pixel between the fingers

    void SetVessamorImage(int32_t charaId);
    void Initialized() { zoomTo(IMAGE_SCALE_DEFAULT); }
    void AddImageScale(float addScale);
    float imageScale() const { return mImageScale; }

    bool wantsPinch() const override { return true; }
    void onPinch(float factor, Vec2) override;
    bool wantsDrag(Vec2) const override { return true; }
    bool wantsWheel() const override { return true; }
    void onWheel(Vec2 way) override;

private:
    void zoomTo(float scale);

    float mImageScale = IMAGE_SCALE_DEFAULT;

    VessamorImageBase* mVessamorImage;
    Object* mVessamorPlate;
    WIDGETS(mVessamorImage, mVessamorPlate)
};

}  // namespace game
