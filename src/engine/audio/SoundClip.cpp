/*
 * Turns a sound file held in memory into 16-bit samples, with libsndfile reading through the
 * callbacks of Bytes. The data comes as floats, block by block, and is converted and appended
 * until the decoder gives no more. Each refusal returns null and leaves its reason in `error`.
 */
#include "engine/audio/SoundClip.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine {
namespace {

// A file in memory, as the decoder reads it.
struct Bytes {
    // Not a copy: the string has to outlive the decoder that reads it.
    const std::string& all;
    sf_count_t at = 0;

    static Bytes& of(void* self) { return *static_cast<Bytes*>(self); }
    static sf_count_t size(void* self) { return static_cast<sf_count_t>(of(self).all.size()); }
    static sf_count_t tell(void* self) { return of(self).at; }
    static sf_count_t seek(sf_count_t offset, int whence, void* self) {
        sf_count_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? tell(self) : size(self);
        // Kept within the file, so that read() never reckons a negative rest. At the end it gives
        // 0 bytes.
        return of(self).at = std::clamp<sf_count_t>(base + offset, 0, size(self));
    }
    static sf_count_t read(void* to, sf_count_t count, void* self) {
        Bytes& bytes = of(self);
        count = std::min(count, size(self) - bytes.at);
        std::memcpy(to, bytes.all.data() + bytes.at, static_cast<size_t>(count));
        bytes.at += count;
        return count;
    }
};

constexpr sf_count_t kMostSamples = 64 << 20;  // twelve minutes of a stereo sound

// Decoded floats may go beyond 1; without the clamp they would not fit 16 bits. 1.2 becomes 32767,
// and -1 becomes -32767.
int16_t toSample(float value) {
    return static_cast<int16_t>(std::lrint(std::clamp(value, -1.f, 1.f) * 32767));
}

}  // namespace

SoundClipPtr decodeSound(const std::string& file, std::string& error) {
    Bytes bytes{file};
    SF_VIRTUAL_IO io{Bytes::size, Bytes::seek, Bytes::read, nullptr, Bytes::tell};
    SF_INFO info{};
    // Made after `bytes`, so it is closed before them, whichever return is taken.
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> opened(
        sf_open_virtual(&io, SFM_READ, &info, &bytes), sf_close);
    if (!opened) {
        // Without a handle, libsndfile tells why the last opening failed.
        error = sf_strerror(nullptr);
        return nullptr;
    }
    if (info.channels > 2) {
        error = "it has more than two channels";
        return nullptr;
    }
    auto clip = std::make_shared<SoundClip>();
    clip->channels = info.channels;
    clip->rate = info.samplerate;
    // Read to the end: a damaged header may promise any length.
    constexpr sf_count_t kMostFramesPerByte = 8;
    // Only a guess for the reserve: for a file of 1000 bytes, at most 8000 frames, whatever the
    // header says. If more come, the vector grows.
    sf_count_t promised =
        std::clamp<sf_count_t>(info.frames, 0, std::ssize(file) * kMostFramesPerByte);
    clip->samples.reserve(static_cast<size_t>(std::min(promised * info.channels, kMostSamples)));
    // Even, as a read must ask for whole frames, of one channel or two.
    std::vector<float> block(16384);
    std::vector<int16_t> samples(block.size());
    sf_count_t got;
    while ((got = sf_read_float(opened.get(), block.data(), std::ssize(block))) > 0) {
        std::transform(block.data(), block.data() + got, samples.data(), toSample);
        clip->samples.insert(clip->samples.end(), samples.data(), samples.data() + got);
        // Checked after each block, so the limit is passed by less than one block before it gives
        // up.
        if (std::ssize(clip->samples) > kMostSamples) {
            error = "it is too long";
            return nullptr;
        }
    }
    // The mixer reads a voice's first frame without asking whether there is one.
    if (clip->frameCount() == 0) {
        error = "it holds no sound";
        return nullptr;
    }
    clip->samples.shrink_to_fit();
    return clip;
}

}  // namespace engine
