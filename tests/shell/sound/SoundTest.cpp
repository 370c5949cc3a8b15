/*
 * Checks how music, jingles and effects replace or spare one another, and that a paused game is
 * silent. The fixture writes silent WAV files into the App folder and starts music 1, so a test
 * begins with that playing. Requests take effect later, so the tests wait until currentbgm shows
 * the expected number, or let some time pass to see that nothing else comes after it.
 */
#include "shell/ShellFixture.h"
#include "shell/sound/MySoundManagerScript.h"

using namespace game;

namespace {

// A WAV file of so many seconds, as quiet as can be.
std::string recording(double length) {
    constexpr uint32_t kRate = 8000;
    // Two bytes for each 16-bit sample: half a second gives 4000 samples and 8000 bytes.
    std::string samples(static_cast<size_t>(length * kRate) * 2, '\0');
    std::string file;
    // Writes the lowest byte first, as WAV wants it: 8000 in four bytes becomes 40 1F 00 00 in
    // hexadecimal.
    auto number = [&](uint32_t value, int bytes) {
        for (; bytes > 0; --bytes, value >>= 8) file += static_cast<char>(value);
    };
    auto size = static_cast<uint32_t>(samples.size());
    // The first size counts what follows it: 36 more bytes of header, then the samples. The commas
    // run from left to right, which keeps the fields in order.
    file += "RIFF", number(36 + size, 4), file += "WAVEfmt ", number(16, 4);
    number(1, 2), number(1, 2), number(kRate, 4), number(kRate * 2, 4), number(2, 2), number(16, 2);
    file += "data", number(size, 4);
    return file + samples;
}

struct Sounds : testing::Test, ShellFixture {
    Sounds() : ShellFixture(320, 180) {
        for (int music : {1, 2, 3}) add("17_0000_000" + std::to_string(music) + ".wav", 30);
        // Short enough to end within a test, whereas the 30 seconds of the music outlast it.
        add("17_0000_0004.wav", 0.5);  // for jingles
        sounds.PlayBGM(1, 0);
        waitForMusic(1);
    }

    void add(const std::string& file, double length) {
        files::write(folder / ("App/" + file), recording(length));
    }
    void waitForMusic(int number) {
        waitOutside([&] { return sounds.currentbgm == number; });
    }
    // Whatever is under way has its time.
    void pass(int frames) {
        // Counts the looks that waitOutside takes, and ends at the one after the given number.
        waitOutside([&] { return frames-- == 0; });
    }

    MySoundManagerScript& sounds = MySoundManagerScript::Instance();
};

}  // namespace

TEST_F(Sounds, OnlyTheNewestMusicPlays) {
    sounds.PlayBGM(2, 1);
    sounds.PlayBGM(3, 0);
    waitForMusic(3);
    // Time for music 2 to start late, if the newer request hadn't replaced it. Below, StopBGM has
    // to call off a waiting start in the same way.
    pass(60);
    EXPECT_EQ(sounds.currentbgm, 3);

    sounds.PlayBGM(2, 1);
    sounds.StopBGM();
    pass(60);
    EXPECT_EQ(sounds.currentbgm, -1);
    EXPECT_FALSE(sounds.AttachBGMSource.isPlaying());
}

TEST_F(Sounds, MusicComesBackAfterAJingle) {
    sounds.PlayJINGLE(4, 0, 0);
    waitForMusic(4);
    waitForMusic(1);
    EXPECT_TRUE(sounds.AttachBGMSource.isPlaying());

    sounds.PlayJINGLE(4, 0, 0);
    waitForMusic(4);
    sounds.PlayBGM(2, 0);  // replaces what would have come back
    waitForMusic(2);
    pass(60);
    EXPECT_EQ(sounds.currentbgm, 2);
}

TEST_F(Sounds, EffectsDontReplaceEachOther) {
    add("long.wav", 30);
    add("short.wav", 0.1);
    // Mixed line ends, a blank line and a file that doesn't exist: none of them may keep the
    // reading from finishing.
    files::write(folder / "App/selist.txt", "long.wav\r\n\nshort.wav\r\nmissing.wav");
    auto reading = start(bag, sounds.ReloadAudioClipDic());
    waitOutside([&] { return reading->isDone(); });
    sounds.PlaySE(0, 0.1f);
    sounds.PlaySE(1, 0.1f);
    sounds.PlaySE(2);
    pass(30);
    // The first effect lasts 30 seconds and must still sound, although others were started after
    // it.
    EXPECT_TRUE(sounds.AttachSESource.isPlaying());
    sounds.PurgeSoundAll();
    EXPECT_FALSE(sounds.AttachSESource.isPlaying() || sounds.AttachBGMSource.isPlaying());
}

TEST_F(Sounds, AMinimisedGameIsSilent) {
    auto clip = std::make_shared<engine::SoundClip>();
    // The same value throughout, so a single mixed sample tells whether there is sound.
    clip->samples.assign(1000, 16384);
    sounds.AttachSESource.play(clip, {.loops = true});
    auto hear = [&] {
        std::vector<float> block(64);
        game.app.audio.mixer().mix(block);
        return block.back();
    };
    EXPECT_GT(hear(), 0);
    game.app.platform.paused.raise();
    EXPECT_EQ(hear(), 0);
    game.app.platform.resumed.raise();
    EXPECT_GT(hear(), 0);
}

TEST_F(Sounds, ASecondReloadLeavesNobodyWaiting) {
    add("long.wav", 30);
    files::write(folder / "App/selist.txt", "long.wav");
    auto reload = [&] { return start(bag, sounds.ReloadAudioClipDic()); };
    auto first = reload();
    // A busy machine may have finished it at once.
    for (int tries = 0; first->isDone() && tries < 100; ++tries) first = reload();
    // The second reload has to come while the first is still running, or the test would show
    // nothing.
    ASSERT_FALSE(first->isDone());
    auto second = reload();
    waitOutside([&] { return first->isDone() && second->isDone(); });
}
