#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// A decoded sound. Whoever plays it or keeps it ready holds it; it is freed with the last of them.
struct SoundClip {
    std::vector<int16_t> samples;  // of a stereo sound: left, right, left, ...
    int channels = 1;              // 1 or 2
    int rate = 44100;              // frames a second

    size_t frameCount() const { return samples.size() / static_cast<size_t>(channels); }
    double length() const { return static_cast<double>(frameCount()) / rate; }  // in seconds
};
using SoundClipPtr = std::shared_ptr<const SoundClip>;

// Decodes a WAV or OGG file. Null if it is damaged, something else, or longer than any music;
// `error` then says why.
SoundClipPtr decodeSound(const std::string& file, std::string& error);

}  // namespace engine
