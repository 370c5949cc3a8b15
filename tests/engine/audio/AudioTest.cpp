/*
 * Checks what the mixer puts out and when sounds begin and end. Two things move a sound on: mixing
 * a block runs through its frames, and Audio::update moves the time that rules delays, fades and
 * the end. Most tests open no device and pull blocks from the mixer themselves, using clips of
 * constant value where the exact position should not matter. The device tests at the end let SDL
 * write to a file instead and read back what was played.
 */
#include "engine/audio/Audio.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <SDL.h>
#include <sys/mman.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/io/TemporaryFolder.h"

using namespace engine;
using testing::Each;
using testing::ElementsAre;

namespace {

// A sound of these values, mono at the mixer's own rate.
SoundClipPtr clipOf(std::vector<int16_t> samples) {
    auto clip = std::make_shared<SoundClip>();
    clip->samples = std::move(samples);
    clip->rate = Mixer::kRate;
    return clip;
}

// So many seconds of the same value.
SoundClipPtr tone(double length, int16_t value = 16384) {
    return clipOf(std::vector<int16_t>(static_cast<size_t>(length * Mixer::kRate), value));
}

// The channel is declared after the audio it plays on and so is destroyed before it.
struct AudioTest : testing::Test {
    Audio audio{Audio::Nowhere};
    SoundChannel channel{audio};

    // What comes out on the left, in the units of the clips.
    std::vector<int> hear(size_t frames) {
        std::vector<float> block(frames * 2);
        audio.mixer().mix(block);
        std::vector<int> left;
        for (size_t i = 0; i < block.size(); i += 2) left.push_back(std::lround(block[i] * 32768));
        return left;
    }
    // A change of volume is spread over the block, so only the last value is sure to show the new
    // volume in full.
    int hearLast() { return hear(64).back(); }
};

}  // namespace

TEST_F(AudioTest, LoopsWithoutAGapAndEndsOtherwise) {
    channel.play(clipOf({100, 200, 300}), {.loops = true});
    EXPECT_THAT(hear(4), ElementsAre(100, 200, 300, 100));
    EXPECT_THAT(hear(4), ElementsAre(200, 300, 100, 200));
    channel.stop();
    // The block after the stop is thrown away, so that the next one holds the new clip alone.
    hear(4);
    audio.update(0);

    channel.play(clipOf({100, 200, 300}));
    EXPECT_THAT(hear(5), ElementsAre(100, 200, 300, 0, 0));
}

TEST_F(AudioTest, SpeedStretchesTheSoundAndItsTime) {
    channel.play(clipOf({100, 200, 300, 400}), {.loops = true, .speed = 0.5f});
    // At half speed each second value lies midway between two samples. At the end of the loop that
    // is between the last and the first: (400 + 100) / 2 = 250.
    EXPECT_THAT(hear(9), ElementsAre(100, 150, 200, 250, 300, 350, 400, 250, 100));
    channel.stop();

    // Two seconds at double speed last one.
    channel.play(tone(2), {.speed = 2});
    audio.update(0.9);
    EXPECT_TRUE(channel.isPlaying());
    audio.update(0.1);
    EXPECT_FALSE(channel.isPlaying());
}

TEST_F(AudioTest, StereoKeepsItsSides) {
    auto clip = std::make_shared<SoundClip>();
    clip->samples = {100, -100, 200, -200};
    clip->channels = 2;
    channel.play(clip);
    std::vector<float> block(4);
    audio.mixer().mix(block);
    EXPECT_THAT(block, ElementsAre(100 / 32768.f, -100 / 32768.f, 200 / 32768.f, -200 / 32768.f));
}

TEST_F(AudioTest, PlaysForItsLengthFromItsDelayOn) {
    auto clip = tone(1);
    channel.play(clip, {.delay = 0.5});
    EXPECT_TRUE(channel.isPlaying());
    audio.update(0.4);
    EXPECT_EQ(hearLast(), 0);
    for (int frame = 0; frame < 30; ++frame) audio.update(1 / 30.0);  // 0.9 of it
    EXPECT_EQ(hearLast(), 16384);
    EXPECT_TRUE(channel.isPlaying());
    audio.update(0.1);
    EXPECT_FALSE(channel.isPlaying());
    // A count of 1 leaves the test's own pointer as the only one.
    EXPECT_EQ(clip.use_count(), 1) << "an ended sound is let go";
}

TEST_F(AudioTest, OverlappingSoundsAddUpWithoutWrappingRound) {
    channel.play(tone(1));
    channel.play(tone(2, 8192));
    EXPECT_EQ(hearLast(), 24576);
    channel.play(tone(1));
    // 16384 + 8192 + 16384 = 40960 is beyond full scale and stops at 32768; wrapped round in 16
    // bits it would come out negative.
    EXPECT_EQ(hearLast(), 32768);
    audio.update(1);
    EXPECT_TRUE(channel.isPlaying());
    EXPECT_EQ(hearLast(), 8192);
}

TEST_F(AudioTest, VolumeIsExactAndReachesWhatPlays) {
    SoundChannel other(audio);
    channel.setVolume(0.05f);
    channel.play(tone(1));
    // 0.05 * 16384 = 819.2, so the volume is not rounded to coarse steps.
    EXPECT_EQ(hearLast(), 819);
    channel.setVolume(0);
    EXPECT_EQ(hearLast(), 0);
    other.play(tone(1));
    EXPECT_EQ(hearLast(), 16384);
    channel.setVolume(0.5f);
    EXPECT_EQ(hearLast(), 24576);
}

TEST_F(AudioTest, FadesInAndOutFrameByFrame) {
    auto clip = tone(10);
    channel.play(clip, {.fadeIn = 1});
    EXPECT_EQ(hearLast(), 0);
    audio.update(0.25);
    EXPECT_EQ(hearLast(), 4096);
    audio.update(2);
    EXPECT_EQ(hearLast(), 16384);

    channel.stop(1);
    // The channel counts as free at once, though the clip fades on for a second and is still heard
    // under the next one: 8192 + 100 = 8292.
    EXPECT_FALSE(channel.isPlaying());
    audio.update(0.5);
    EXPECT_EQ(hearLast(), 8192);
    channel.play(tone(1, 100));
    EXPECT_EQ(hearLast(), 8292) << "the next may begin meanwhile";
    audio.update(0.5);
    EXPECT_EQ(hearLast(), 100);
    EXPECT_EQ(clip.use_count(), 1);
}

TEST_F(AudioTest, PauseHoldsTheSoundAndItsTime) {
    channel.play(tone(1));
    audio.update(0.5);
    channel.setPaused(true);
    audio.update(5);
    // The first block after pausing or resuming may still hold the change of volume and is not
    // judged.
    hear(64);
    EXPECT_THAT(hear(64), Each(0));
    EXPECT_TRUE(channel.isPlaying());
    channel.setPaused(false);
    hear(64);
    EXPECT_EQ(hearLast(), 16384);
    audio.update(0.4);
    EXPECT_TRUE(channel.isPlaying());
    audio.update(0.1);
    EXPECT_FALSE(channel.isPlaying());
}

TEST_F(AudioTest, WithoutADeviceSoundsMoveOnByTheClock) {
    SoundChannel other(audio), paused(audio);
    std::vector<int16_t> music(Mixer::kRate);
    // Halved because the index itself would outgrow 16 bits within the second. Two samples share
    // each value, which is why the expected ones come in pairs.
    for (size_t i = 0; i < music.size(); ++i) music[i] = static_cast<int16_t>(i / 2);
    channel.play(clipOf(music), {.loops = true});
    other.play(tone(1), {.delay = 0.5});
    paused.play(tone(1));
    paused.setPaused(true);
    for (int frame = 0; frame < 70; ++frame) audio.update(1 / 30.0);
    // 70 frames of 1/30 are 2.333 seconds. The delayed sound ended at 1.5 and the paused one is
    // silent, so the music is heard alone.
    EXPECT_THAT(hear(4), ElementsAre(7350, 7350, 7351, 7351)) << "a third into the third round";
}

TEST_F(AudioTest, SilenceLetsAllGoOnUnheardAndCutsNothingOff) {
    channel.play(tone(1));
    hear(64);
    audio.setSilent(true);
    // Silence comes over one block, here in four steps of 4096, rather than as a sudden cut.
    EXPECT_THAT(hear(4), ElementsAre(12288, 8192, 4096, 0));
    channel.play(clipOf(std::vector<int16_t>(100, 8192)));
    // Mixing these 100 frames uses up the short clip although nothing is heard; were it held back,
    // it would add up to 8192 to the values below.
    EXPECT_THAT(hear(100), Each(0));
    audio.setSilent(false);
    EXPECT_THAT(hear(4), ElementsAre(4096, 8192, 12288, 16384)) << "the short one is over";
}

TEST(AudioDevice, PlaysAndClosesWhileSoundsGoOn) {
    auto audio = std::make_unique<Audio>(Audio::Device);
    SoundChannel channel(*audio);
    channel.play(tone(1), {.loops = true});
    audio->update(0.1);
    EXPECT_TRUE(channel.isPlaying());
    // The channel outlives its audio here, and playing or stopping on it afterwards must do no
    // harm.
    audio.reset();
    channel.play(tone(1));
    channel.stop();
}

// Here the device is a file, whose folder comes late.
TEST(AudioDevice, IsClosedInSilenceWhileTheMusicGoesOnByTheClock) {
    TemporaryFolder folder;
    const std::string heard = folder / "server/heard";
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", (folder / "before").c_str(), 1);
    Audio audio(Audio::Device);
    // SDL reads this variable when it opens a device. The first one already writes to "before", so
    // this path is for the next, which can't be opened until the folder "server" exists.
    SDL_setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    SoundChannel channel(audio);
    std::vector<int16_t> music(60 * Mixer::kRate, 16384);
    // Four quiet seconds, then loud ones. The eight seconds of silence must carry the music past
    // the quiet part, or the file would end on 100 / 32768 = 0.003 instead of 0.5.
    std::fill_n(music.begin(), 4 * Mixer::kRate, 100);
    channel.play(clipOf(music));
    auto pass = [&](double seconds, double frame) {
        for (; seconds > 0; seconds -= frame) {
            // The device runs on a thread in real time, so each update leaves it a moment, however
            // much time the update itself tells.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            audio.update(frame);
        }
    };

    audio.setSilent(true);
    pass(8, 0.05);
    audio.setSilent(false);
    pass(0.5, 0.01);
    std::filesystem::create_directory(folder / "server");
    std::vector<float> block(4096);
    bool isRead = false;
    // At most 50 seconds more by the clock, which with the 8.5 before stays within the 60 of the
    // music.
    for (int frame = 0; frame < 5000 && !isRead; ++frame) {
        pass(0.01, 0.01);
        std::ifstream file(heard, std::ios::binary);
        // The read fails while the file is missing or still too short; the next round opens it
        // afresh.
        isRead = !!file.read(reinterpret_cast<char*>(block.data()), 4096 * sizeof(float));
    }
    EXPECT_LT(block.front(), 0.01f) << "it begins softly";
    EXPECT_EQ(block.back(), 0.5f);
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);  // as for all tests
}

// The device is a file here; one that may not grow stops like a sound server that has ended.
TEST(AudioDevice, IsReplacedOnceThereIsAnotherAndTheMusicHasGoneOn) {
    TemporaryFolder folder;
    const std::string heard = folder / "server/heard";
    // The seal makes each write that would lengthen the file fail, so the device breaks down at
    // its first output. It is opened by way of /proc, which gives SDL a handle of its own, and
    // ours can be closed after that.
    const int full = memfd_create("full", MFD_CLOEXEC | MFD_ALLOW_SEALING);
    ASSERT_EQ(fcntl(full, F_ADD_SEALS, F_SEAL_GROW), 0);
    SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
    SDL_setenv("SDL_DISKAUDIOFILE", ("/proc/self/fd/" + std::to_string(full)).c_str(), 1);
    Audio audio(Audio::Device);
    close(full);
    SDL_setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    SoundChannel channel(audio);
    std::vector<int16_t> music(10 * Mixer::kRate, 16384);
    std::fill_n(music.begin(), 1024, 100);
    channel.play(clipOf(music));

    float first = 0;
    for (int frame = 0; frame < 5000 && first == 0; ++frame) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        audio.update(0.03);
        // By now the clock tells 301 * 0.03 = 9.03 seconds, so the new device must be open within
        // the last second of the music.
        if (frame == 300) std::filesystem::create_directory(folder / "server");
        std::ifstream file(heard, std::ios::binary);
        // Zeros are skipped, so that first becomes the first sound in the file. It must be 0.5 at
        // once: neither the quiet start of the clip nor a slow rise in volume.
        while (first == 0 && file.read(reinterpret_cast<char*>(&first), sizeof first)) {
        }
    }
    EXPECT_EQ(first, 0.5f);
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);  // as for all tests
}
