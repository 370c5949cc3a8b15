#include "engine/audio/SoundDevice.h"

#include <SDL.h>

#include <chrono>
#include <utility>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr double kBetweenTries = 2;  // seconds
constexpr double kUntilClosed = 1;  // by then all has faded out, and a short look elsewhere is over

// Silent until it is unpaused; 0 if there is none.
uint32_t openDevice(Mixer& mixer) {
    SDL_AudioSpec spec{};
    spec.freq = Mixer::kRate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 1024;  // half as many drop out far more often on a busy machine
    spec.userdata = &mixer;
    spec.callback = [](void* to, Uint8* block, int size) {
        static_cast<Mixer*>(to)->mix(
            {reinterpret_cast<float*>(block), static_cast<size_t>(size) / sizeof(float)});
    };
    return SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
}

}  // namespace

SoundDevice::SoundDevice(Mixer& mixer) : mMixer(mixer) {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        mOpen = openDevice(mMixer);
        if (!mOpen) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    mHasSound = mOpen != 0;
    if (mHasSound) {
        SDL_PauseAudioDevice(mOpen, 0);
    } else {
        logWarning("there is no sound: ", SDL_GetError());
    }
}

SoundDevice::~SoundDevice() {
    if (!mHasSound) return;
    if (mChange.valid()) {
        if (uint32_t opened = mChange.get()) SDL_CloseAudioDevice(opened);
    }
    if (mOpen) SDL_CloseAudioDevice(mOpen);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::tend(double dt, bool isWanted) {
    if (!mHasSound) return;
    mUntilChange -= dt;
    if (std::exchange(mIsWanted, isWanted) != isWanted) mUntilChange = isWanted ? 0 : kUntilClosed;
    if (mChange.valid()) {
        if (mChange.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        if (uint32_t opened = mChange.get()) {
            // Until here a stopped one has kept the mixer going, unheard.
            if (mOpen) close();
            mOpen = opened;
            SDL_PauseAudioDevice(mOpen, 0);
            return;
        }
    }
    if (mUntilChange > 0) return;
    const bool isHeard = mOpen && SDL_GetAudioDeviceStatus(mOpen) != SDL_AUDIO_STOPPED;
    if (isWanted && !isHeard) open();
    if (!isWanted && mOpen) close();
}

void SoundDevice::open() {
    mUntilChange = kBetweenTries;
    mChange = std::async(std::launch::async, [this] { return openDevice(mMixer); });
}

void SoundDevice::close() {
    SDL_PauseAudioDevice(mOpen, 1);  // from here on it asks for nothing
    mChange = std::async(std::launch::async, [device = std::exchange(mOpen, 0)] {
        SDL_CloseAudioDevice(device);
        return 0u;
    });
}

}  // namespace engine
