#pragma once

#include <string>

#include "common/icons/VessamorImageBase.h"
#include "engine/ui/Button.h"

namespace game {

// Lets the character of a picture breathe, blink, and be pleased when she is tapped. Her picture
// "..._0101" has two companions, "..._0102" with closed eyes and "..._0103" with a laugh; without
// them she keeps her face.
class LivingVessamor : public Component {
public:
    Ref<VessamorImageBase> picture;
    Ref<PictureSlot> blinking, pleased;
    Ref<TouchArea> touch;  // may be missing

    void onCreate() override;
    void onStart() override;
    void onUpdate(const Tick& tick) override;
    void onDisable() override;  // she keeps her first face, and the others are let go

private:
    void loadCompanions(std::string_view shown);
    void move();

    std::string mPath;  // the picture that the companions belong to
    Vec2 mPlace;
    bool mIsWithinBounds = false;  // of the interface's area, which may end above the window's edge
    double mTime = 0, mNextBlink = 2;
    double mPleasedAt = -100;
};

}  // namespace game
