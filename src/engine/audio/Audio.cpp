/*
 * Keeps count of delays, fades and ends by the engine's clock, while the mixer makes what is
 * heard. A frame goes from Audio::update to the channels, which pass level, pause and stop on
 * through the atomics of a Voice they share with the mixer. Channels and Audio know each other by
 * plain pointers, so whichever goes first unhooks itself from the other.
 */
#include "engine/audio/Audio.h"

#include <algorithm>
#include <limits>

#include "engine/audio/SoundDevice.h"

namespace engine {
namespace {

// Frame times add up to a sound's length only nearly.
constexpr double kNothing = 1e-6;

}  // namespace

SoundChannel::SoundChannel(Audio& audio) : mAudio(&audio) {
    audio.mChannels.push_back(this);
}

SoundChannel::~SoundChannel() {
    stop();
    if (mAudio) std::erase(mAudio->mChannels, this);
}

void SoundChannel::play(SoundClipPtr clip, const SoundOptions& options) {
    if (!clip || !mAudio) return;
    auto voice = std::make_shared<Voice>();
    voice->speed = options.speed;
    voice->loops = options.loops;
    voice->isPaused = mIsPaused;
    // Must be reckoned before the clip is moved away. 3 seconds at speed 2 last 1.5; a loop never
    // runs out.
    double length = options.loops ? std::numeric_limits<double>::infinity()
                                  : clip->length() / static_cast<double>(options.speed);
    voice->clip = std::move(clip);
    Sound& sound = mSounds.emplace_back(Sound{std::move(voice), options.delay, length});
    if (options.fadeIn > 0) sound.fade = 1 / options.fadeIn;
    // Before the mixer gets the voice, which starts at the volume it finds: a fade-in begins from
    // silence.
    setLevel(sound, options.fadeIn > 0 ? 0 : 1);
    if (sound.delay <= 0) mAudio->mMixer.add(sound.voice);
}

void SoundChannel::stop(double fadeOut) {
    for (Sound& sound : mSounds) {
        // A sound still waiting for its start has nothing to fade and goes at once. A fadeOut of
        // 0.5 gives -2 a second, so a level already down to 0.5 is gone in half that time.
        if (fadeOut > 0 && sound.delay <= 0) {
            sound.fade = -1 / fadeOut;
        } else {
            sound.voice->isStopped = true;
        }
    }
    std::erase_if(mSounds, [](const Sound& sound) { return sound.voice->isStopped.load(); });
}

void SoundChannel::setPaused(bool paused) {
    mIsPaused = paused;
    for (Sound& sound : mSounds) sound.voice->isPaused = paused;
}

bool SoundChannel::isPlaying() const {
    return std::any_of(mSounds.begin(), mSounds.end(), [](const Sound& s) { return s.fade >= 0; });
}

void SoundChannel::setVolume(float volume) {
    mVolume = volume;
    for (Sound& sound : mSounds) setLevel(sound, sound.level);
}

void SoundChannel::setLevel(Sound& sound, float level) {
    sound.level = level;
    sound.voice->volume = level * mVolume;
}

void SoundChannel::update(double dt) {
    if (mIsPaused) return;
    for (Sound& sound : mSounds) {
        double time = dt;
        if (sound.delay > 0) {
            sound.delay -= dt;
            if (sound.delay > kNothing) continue;
            // Only what is left of the frame after the start counts: with a delay of 0.03 and a dt
            // of 0.1, that is 0.07.
            time = -std::min(sound.delay, 0.0);
            sound.delay = 0;
            mAudio->mMixer.add(sound.voice);
        }
        sound.left -= time;
        if (sound.fade == 0) continue;
        setLevel(sound, std::clamp(sound.level + static_cast<float>(sound.fade * time), 0.f, 1.f));
        // The clamp lands on 0 and 1 exactly, so comparing with == is enough.
        if (sound.fade < 0 && sound.level == 0) sound.voice->isStopped = true;
        if (sound.fade > 0 && sound.level == 1) sound.fade = 0;
    }
    std::erase_if(mSounds, [](const Sound& sound) {
        return sound.left <= kNothing || sound.voice->isStopped;
    });
}

Audio::Audio(Output output) {
    if (output == Device) mDevice = std::make_unique<SoundDevice>(mMixer);
}

Audio::~Audio() {
    // First of all, for the device's thread calls into the mixer.
    mDevice.reset();
    for (SoundChannel* channel : mChannels) channel->mAudio = nullptr;
}

void Audio::update(double dt) {
    const bool isHeard = mDevice && mDevice->isOpen();
    if (!isHeard) mMixer.pass(dt);
    for (SoundChannel* channel : mChannels) channel->update(dt);
    // A device is a little behind the clock, and plays each sound to its end. Without one the
    // clock's word is enough.
    if (isHeard) {
        mMixer.removeOver();
    } else {
        mMixer.removeUnheld();
    }
    // Last, since it may open or close the device, and the steps above must agree on whether there
    // is one.
    if (mDevice) mDevice->tend(dt, !mMixer.isSilent);
}

}  // namespace engine
