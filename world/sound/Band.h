#pragma once

#include <cmath>
#include <numbers>
#include <string>
#include <vector>

#include "sound/Score.h"

namespace sound {

constexpr int kRate = 44100;

// Sound as it is worked on: one value from -1 to 1 for each side and moment.
struct Stereo {
    std::vector<float> left, right;
};

// Takes away what is lower than so many Hz.
class HighPass {
public:
    HighPass(double lowest, int rate) : mKeep(std::exp(-2 * std::numbers::pi * lowest / rate)) {}
    double operator()(double value) {
        mOut = mKeep * (mOut + value - mLast);
        mLast = value;
        return mOut;
    }

private:
    double mKeep, mLast = 0, mOut = 0;
};

// Plays parts together with the instruments of a sound font, for so many seconds. Throws when the
// font can't be read or lacks an instrument.
Stereo play(const std::vector<Part>& parts, double seconds, const std::string& soundFont,
            int rate = kRate);

}  // namespace sound
