#pragma once

#include <vector>

#include "engine/layout/Bind.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "shell/animation/AEPlayer.h"

namespace game::AE {

// Plays keyframe animations side by side, or poses them at the time of a slider.
class TestPlayer : public Component {
public:
    void OnClick();
    void OnSlider();

    void onStart() override;
    void onLateUpdate(const Tick&) override;  // the slider follows what plays

private:
    void showTime();
    float sliderTime() const { return static_cast<float>(slider->value()) * mRange; }

    std::vector<AEPlayer*> players;
    Slider* slider;
    Button* buttonPlay;
    Label* textTime;
    WIDGETS(players, slider, buttonPlay, textTime)
    float mRange = 1;  // seconds at the slider's end
};

}  // namespace game::AE
