#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/audio/SoundClip.h"

namespace engine {

// One sound as it is being mixed. The atomics may be set at any time, from the main thread.
struct Voice {
    SoundClipPtr clip;
    float speed = 1;
    bool loops = false;
    std::atomic<float> volume = 1;
    std::atomic<bool> isPaused = false, isStopped = false;

private:
    double mAt = 0;    // in frames of the clip
    float mHeard = 0;  // the volume reached so far
    std::atomic<bool> mIsOver = false;
    friend class Mixer;
};

// Adds up the sounds that play, on the sound device's own thread. Volumes are exact, for music
// plays at a twentieth; every change of one glides over a block, so that none is heard as a click.
class Mixer {
public:
    static constexpr int kRate = 44100;

    void add(std::shared_ptr<Voice> voice);
    // Lets go of the voices that are over, or else of those that nobody else holds any more.
    void removeOver();
    void removeUnheld();

    // Fills a block of stereo frames.
    void mix(std::span<float> block);
    // Moves everything on by so many seconds, in which nobody asks for blocks.
    void pass(double seconds);

    // Everything goes on unheard. It may be set at any time, from the main thread.
    std::atomic<bool> isSilent = false;

private:
    static void mix(Voice& voice, std::span<float> block);

    std::mutex mMutex;
    std::vector<std::shared_ptr<Voice>> mVoices;
    float mHeard = 1;    // the volume of all together, reached so far
    double mPassed = 0;  // of a frame
};

}  // namespace engine
