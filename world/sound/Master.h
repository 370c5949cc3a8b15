#pragma once

#include <string>

#include "sound/Band.h"

namespace sound {

// Music is stored in blocks of so many frames; a loop must fill them.
constexpr int kBlock = 2041;

// What the ear makes of a sound, in numbers.
struct Measure {
    double seconds = 0;
    double loudness = 0;    // in dB, of its loudest part
    double peak = 0;        // 1 is all there is
    double brightness = 0;  // in Hz
};
Measure measure(const Stereo& sound, int rate = kRate);

// What still rings after the end is heard at the start, as when the music has gone round once.
void closeLoop(Stereo& sound, size_t length);
// Takes silence and what is too low to hear away from the end.
void trim(Stereo& sound, int rate = kRate);
// Gives a sound this loudness. Peaks that don't fit are rounded off.
void setLoudness(Stereo& sound, double loudness, int rate = kRate);

// Writes a WAV file, a quarter the size of an uncompressed one. Throws when it can't.
void saveStereo(const std::string& file, const Stereo& sound);
void saveMono(const std::string& file, const std::vector<float>& sound, int rate);

}  // namespace sound
