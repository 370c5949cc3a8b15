/*
 * Moves voices through their clips in one of two ways: mix() makes samples when the device asks,
 * pass() only shifts positions when none does. Both work on the same list and positions under
 * mMutex, while volume, pause and stop come in through atomics. A position is a fraction of a
 * clip's frames, which lets any speed and rate be played.
 */
#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// By so many of the clip's frames, of which it has `count`. False once it is at its end.
bool advance(double& at, double by, size_t count, bool loops) {
    at += by;
    const auto end = static_cast<double>(count);
    if (at < end) return true;
    // Keeps what went beyond the end, even over several rounds: 100.5 of 100 frames goes on at
    // 0.5.
    if (loops) at = std::fmod(at, end);
    return loops;
}

// Clip frames for each frame put out: a clip of 22050 at speed 1 gives 0.5.
double stepOf(const Voice& voice) {
    return static_cast<double>(voice.speed) * voice.clip->rate / Mixer::kRate;
}

}  // namespace

void Mixer::add(std::shared_ptr<Voice> voice) {
    // Otherwise the first block would glide up from 0 and soften the sound's beginning.
    voice->mHeard = voice->volume;
    std::lock_guard lock(mMutex);
    mVoices.push_back(std::move(voice));
}

void Mixer::removeOver() {
    std::lock_guard lock(mMutex);
    std::erase_if(mVoices, [](const auto& voice) { return voice->mIsOver.load(); });
}

void Mixer::removeUnheld() {
    std::lock_guard lock(mMutex);
    // A count of 1 is the mixer's own hold: the channel has let go.
    std::erase_if(mVoices, [](const auto& voice) { return voice.use_count() == 1; });
}

void Mixer::mix(std::span<float> block) {
    std::fill(block.begin(), block.end(), 0.f);
    std::lock_guard lock(mMutex);
    for (const auto& voice : mVoices) mix(*voice, block);
    const float target = isSilent ? 0 : 1;
    // The block's size counts both sides, hence the 2: 2048 floats are 1024 steps.
    const float rise = (target - mHeard) * 2 / static_cast<float>(block.size());
    for (size_t i = 0; i < block.size(); ++i) {
        if (i % 2 == 0) mHeard += rise;
        block[i] = std::clamp(block[i], -1.f, 1.f) * mHeard;
    }
    mHeard = target;
}

void Mixer::pass(double seconds) {
    std::lock_guard lock(mMutex);
    // By whole frames, for between two of them a sound is dull.
    mPassed += seconds * kRate;
    const double frames = std::floor(mPassed);
    // The rest waits for the next call: 0.016 seconds are 705.6 frames, so 705 now and 0.6 kept.
    mPassed -= frames;
    for (const auto& voice : mVoices) {
        voice->mHeard = voice->isPaused ? 0 : voice->volume.load();
        if (voice->isPaused || voice->mIsOver) continue;
        voice->mIsOver =
            !advance(voice->mAt, frames * stepOf(*voice), voice->clip->frameCount(), voice->loops);
    }
}

void Mixer::mix(Voice& voice, std::span<float> block) {
    if (voice.mIsOver) return;
    bool falls = voice.isPaused || voice.isStopped;
    // A stop or pause takes one block to glide down; the next one ends up here. A stopped voice is
    // then over, a paused one keeps its place.
    if (falls && voice.mHeard == 0) {
        voice.mIsOver = voice.isStopped.load();
        return;
    }
    const SoundClip& clip = *voice.clip;
    const size_t count = clip.frameCount(), channels = static_cast<size_t>(clip.channels);
    const double step = stepOf(voice);
    const float target = falls ? 0 : voice.volume.load();
    const float rise = (target - voice.mHeard) * 2 / static_cast<float>(block.size());

    for (size_t i = 0; i < block.size(); i += 2) {
        auto at = static_cast<size_t>(voice.mAt);
        // The last frame blends into the first of a loop, or else into itself, so nothing is read
        // past the end.
        size_t next = at + 1 < count ? at + 1 : voice.loops ? 0 : at;
        auto part = static_cast<float>(voice.mAt - static_cast<double>(at));
        voice.mHeard += rise;
        for (size_t side = 0; side < 2; ++side) {
            // A mono clip gives its one channel to both sides.
            size_t from = side % channels;
            float a = clip.samples[at * channels + from], b = clip.samples[next * channels + from];
            block[i + side] += (a + (b - a) * part) * voice.mHeard / 32768;
        }
        if (!advance(voice.mAt, step, count, voice.loops)) {
            voice.mIsOver = true;
            break;
        }
    }
    voice.mHeard = target;
}

}  // namespace engine
