/*
 * Measures finished sounds, shapes them and writes them as WAV files. closeLoop, trim and
 * setLoudness change the sound in place, and the last two measure it first, as it is at that
 * moment. closeLoop adds samples together, so peaks stay under the ceiling of setLoudness only if
 * the loop is closed before. Both sides must have the same length throughout.
 */
#include "sound/Master.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <stdexcept>

namespace sound {
namespace {

constexpr float kRoom = 0.6f;  // peaks above it are rounded off
constexpr float kMost = 0.9f;  // and stay below this

// Values up to kRoom pass unchanged, and tanh bends the rest towards kMost without a jump. For
// 0.9, over is 1 and the result 0.6 + 0.3 * 0.76 = 0.83; the sign is kept.
float roundOff(float value) {
    float size = std::abs(value);
    if (size <= kRoom) return value;
    float over = (size - kRoom) / (kMost - kRoom);
    return std::copysign(kRoom + (kMost - kRoom) * std::tanh(over), value);
}

void save(const std::string& file, const std::vector<float>& samples, int channels, int rate) {
    SF_INFO info{};
    info.channels = channels;
    info.samplerate = rate;
    info.format = SF_FORMAT_WAV | SF_FORMAT_IMA_ADPCM;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> out(sf_open(file.c_str(), SFM_WRITE, &info),
                                                    sf_close);
    // Counts single samples, not frames, so two channels must come interleaved.
    auto count = static_cast<sf_count_t>(samples.size());
    if (!out || sf_write_float(out.get(), samples.data(), count) != count) {
        throw std::runtime_error(file + " can't be written");
    }
}

}  // namespace

Measure measure(const Stereo& sound, int rate) {
    // The ear hardly hears what is very low, so that is taken out first.
    HighPass audible[] = {{180, rate}, {180, rate}};
    // Loudness is taken from the loudest fifth of a second, 8820 frames at 44100 Hz, so quiet
    // stretches don't pull it down.
    const size_t window = static_cast<size_t>(rate) / 5;
    Measure found;
    double all = 0, changes = 0, inWindow = 0, loudest = 0;
    double last[2] = {};
    const std::vector<float>* sides[] = {&sound.left, &sound.right};
    for (size_t i = 0; i < sound.left.size(); ++i) {
        for (int side = 0; side < 2; ++side) {
            double value = (*sides[side])[i], change = value - last[side];
            double heard = audible[side](value);
            last[side] = value;
            inWindow += heard * heard / 2;
            all += value * value;
            changes += change * change;
            found.peak = std::max(found.peak, std::abs(value));
        }
        // The last window may be incomplete but is still divided by a full one, so a sound of 0.1
        // s measures 3 dB less than the same level held for longer.
        if (i % window == window - 1 || i + 1 == sound.left.size()) {
            loudest = std::max(loudest, inWindow / static_cast<double>(window));
            inWindow = 0;
        }
    }
    found.seconds = static_cast<double>(sound.left.size()) / rate;
    // The tiny addend keeps the logarithm finite: silence gives -120 dB.
    found.loudness = 10 * std::log10(loudest + 1e-12);
    // For a low sine wave, the change per sample relative to its size is about 2 * pi * frequency
    // / rate, so this gives back its frequency.
    found.brightness = std::sqrt(changes / (all + 1e-12)) * rate / (2 * std::numbers::pi);
    return found;
}

void closeLoop(Stereo& sound, size_t length) {
    for (std::vector<float>* side : {&sound.left, &sound.right}) {
        // A tail longer than the loop goes round again: with a length of 100, frame 230 is added
        // to frame 30. The length must not be 0.
        for (size_t i = length; i < side->size(); ++i) (*side)[i % length] += (*side)[i];
        side->resize(length);
    }
}

void trim(Stereo& sound, int rate) {
    const auto peak = static_cast<float>(measure(sound, rate).peak) * 0.02f;
    size_t end = sound.left.size();
    // Both sides must be below 2% of the peak. In full silence nothing is below 0, so it keeps its
    // length.
    while (end > 1 && std::abs(sound.left[end - 1]) < peak && std::abs(sound.right[end - 1]) < peak)
        --end;
    const size_t fade = std::min(end / 3, static_cast<size_t>(rate) / 8);
    for (std::vector<float>* side : {&sound.left, &sound.right}) {
        side->resize(end);
        // i counts from the end, so the last frame becomes exactly 0 and the sound stops without a
        // click.
        for (size_t i = 0; i < fade; ++i) {
            (*side)[end - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
        }
    }
}

void setLoudness(Stereo& sound, double loudness, int rate) {
    // 6 dB more is a factor of about 2. The gain is found before peaks are rounded off, so a sound
    // with many high peaks can end up a little quieter.
    const auto gain =
        static_cast<float>(std::pow(10, (loudness - measure(sound, rate).loudness) / 20));
    for (std::vector<float>* side : {&sound.left, &sound.right}) {
        for (float& value : *side) value = roundOff(value * gain);
    }
}

void saveStereo(const std::string& file, const Stereo& sound) {
    std::vector<float> both;
    both.reserve(sound.left.size() * 2);
    for (size_t i = 0; i < sound.left.size(); ++i) {
        both.push_back(sound.left[i]);
        both.push_back(sound.right[i]);
    }
    save(file, both, 2, kRate);
}

void saveMono(const std::string& file, const std::vector<float>& sound, int rate) {
    save(file, sound, 1, rate);
}

}  // namespace sound
