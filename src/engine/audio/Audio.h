#pragma once

#include <memory>
#include <vector>

#include "engine/audio/Mixer.h"
#include "engine/core/Engine.h"

namespace engine {

class Audio;
class SoundDevice;

// How a sound is played. Times are in seconds.
struct SoundOptions {
    bool loops = false;
    double delay = 0;
    double fadeIn = 0;
    float speed = 1;  // higher is faster and higher-pitched
};

// Sounds that share a volume and are stopped together: the music, the effects, the voices.
class SoundChannel {
public:
    explicit SoundChannel(Audio& audio);
    ~SoundChannel();
    SoundChannel(const SoundChannel&) = delete;
    SoundChannel& operator=(const SoundChannel&) = delete;

    // Beside what already plays: stop() first to replace it. Null plays nothing.
    void play(SoundClipPtr clip, const SoundOptions& options = {});
    // Lets go of every sound, those that still wait for their start too.
    void stop(double fadeOut = 0);
    void setPaused(bool paused);
    // Some sound has not ended or been stopped yet. By the engine's clock and the sounds' lengths:
    // the same with a sound device and without.
    bool isPlaying() const;

    void setVolume(float volume);  // 0 to 1, at once for what plays
    float volume() const { return mVolume; }

private:
    struct Sound {
        std::shared_ptr<Voice> voice;
        double delay, left;  // until its start; from there to its end
        float level = 1;     // of its own fade
        double fade = 0;     // change of the level in a second; falling, the sound is stopped
    };
    void update(double dt);
    void setLevel(Sound& sound, float level);

    Audio* mAudio;
    std::vector<Sound> mSounds;
    float mVolume = 1;
    bool mIsPaused = false;
    friend class Audio;
};

// The way to the sound device. Its clock is the engine's, in the player's time.
class Audio : public System {
public:
    enum Output { Device, Nowhere };
    // A device that is missing or fails is logged, and everything goes on unheard.
    explicit Audio(Output output);
    ~Audio() override;

    void onFrameStart(const Tick& tick) override { update(tick.unscaled); }
    void update(double dt);
    // For as long as the program is in the background. All goes on unheard, soon without a device:
    // what had to wait would start at once afterwards.
    void setSilent(bool silent) { mMixer.isSilent = silent; }

    Mixer& mixer() { return mMixer; }

private:
    std::vector<SoundChannel*> mChannels;
    Mixer mMixer;
    std::unique_ptr<SoundDevice> mDevice;
    friend class SoundChannel;
};

}  // namespace engine
