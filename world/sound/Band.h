#pragma once

#include <string>
#include <vector>

#include "sound/Score.h"

namespace sound {

constexpr int kRate = 44100;

// Sound as it is worked on: one value from -1 to 1 for each side and moment.
struct Stereo {
    std::vector<float> left, right;
};

// Plays parts together with the instruments of a sound font, for so many seconds. Throws when the
// font can't be read or lacks an instrument.
Stereo play(const std::vector<Part>& parts, double seconds, const std::string& soundFont,
            int rate = kRate);

}  // namespace sound
