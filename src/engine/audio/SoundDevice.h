#pragma once

#include <cstdint>
#include <future>

#include "engine/audio/Mixer.h"

namespace engine {

// Lets a mixer be heard. Opening and closing can take long, and hang with the sound server: after
// the start, both happen beside the main thread.
class SoundDevice {
public:
    // Where there is none, that is logged, and none is looked for later.
    explicit SoundDevice(Mixer& mixer);
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    // The mixer is asked for its blocks.
    bool isOpen() const { return mOpen != 0; }
    // For every frame: closes the device some time after it was last wanted, opens one when it is
    // wanted again, and replaces one that has stopped, as it does when its sound server ends or it
    // is unplugged.
    void tend(double dt, bool isWanted);

private:
    void open();
    void close();

    Mixer& mMixer;
    bool mHasSound = false, mIsWanted = true;
    uint32_t mOpen = 0;             // 0: none
    std::future<uint32_t> mChange;  // gives the device that was opened
    double mUntilChange = 0;
};

}  // namespace engine
