/*
 * Feeds the loader good, damaged and absent files from memory and checks that each request ends
 * with either a clip or an error. The sounds are made by libsndfile in a temporary file and read
 * back as bytes; the loader gets them through the function it is given in place of a file system.
 * Results are looked at only after the loader is gone, so requests must outlive it.
 */
#include "engine/audio/SoundLoader.h"

#include <gmock/gmock.h>
#include <sndfile.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/core/Log.h"

using namespace engine;

namespace {

constexpr int kFrames = 11025;

// Half a second of a stereo hum in the given format, and so much silence.
std::string encode(int format, int silentMinutes = 0) {
    // The process number keeps tests that run side by side from writing to the same file.
    auto path = std::filesystem::temp_directory_path() /
                ("sound" + std::to_string(getpid()) + "." + std::to_string(format));
    SF_INFO info{};
    info.channels = 2;
    info.samplerate = 22050;
    info.format = format;
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    std::vector<float> samples;
    for (int i = 0; i < kFrames; ++i) {
        samples.push_back(0.5f * std::sin(static_cast<float>(i) * 0.1f));
        samples.push_back(0);
    }
    sf_writef_float(file, samples.data(), kFrames);
    std::vector<float> silence(2 * 60 * 22050);
    // Silence is written a minute at a time, so a long sound needs only one minute in memory. The
    // count is in frames, each of two values.
    for (int i = 0; i < silentMinutes; ++i) sf_writef_float(file, silence.data(), 60 * 22050);
    sf_close(file);
    std::ostringstream bytes;
    bytes << std::ifstream(path, std::ios::binary).rdbuf();
    std::filesystem::remove(path);
    return bytes.str();
}

}  // namespace

TEST(SoundLoader, DecodesWhatItCanAndSaysWhyNotOtherwise) {
    std::string wav = encode(SF_FORMAT_WAV | SF_FORMAT_PCM_16);
    std::map<std::string, std::string> files = {
        {"pcm.wav", wav},
        {"float.wav", encode(SF_FORMAT_WAV | SF_FORMAT_FLOAT)},
        {"hum.ogg", encode(SF_FORMAT_OGG | SF_FORMAT_VORBIS)},
        {"empty.wav", ""},
        {"header.wav", wav.substr(0, 44)},
        {"text.wav", "<html>Not found</html>"},
        {"long.flac", encode(SF_FORMAT_FLAC | SF_FORMAT_PCM_16, 26)},
        {"broken.ogg", encode(SF_FORMAT_OGG | SF_FORMAT_VORBIS).replace(40, 2000, 2000, 'x')},
    };
    int warnings = 0;
    LogListener listener([&](LogLevel, const std::string&) { ++warnings; });
    std::map<std::string, std::shared_ptr<SoundRequest>> requests;
    {
        SoundLoader loader([&](const std::string& path) -> std::optional<std::string> {
            auto found = files.find(path);
            // An empty optional stands for a missing file, unlike "empty.wav", which is there but
            // holds no bytes.
            if (found == files.end()) return {};
            return found->second;
        });
        for (const auto& [path, bytes] : files) requests[path] = loader.load(path);
        requests["missing.wav"] = loader.load("missing.wav");
        // Asked for after the rest; the checks below count on the others being finished once this
        // one is.
        auto last = loader.load("pcm.wav");
        while (!last->isDone()) std::this_thread::yield();
    }

    for (const char* path : {"pcm.wav", "float.wav", "hum.ogg"}) {
        SoundClipPtr clip = requests[path]->clip();
        ASSERT_TRUE(clip) << path << ": " << requests[path]->error();
        EXPECT_EQ(clip->frameCount(), kFrames) << path;
        EXPECT_DOUBLE_EQ(clip->length(), 0.5) << path;
        EXPECT_EQ(requests[path]->error(), "") << path;
        // Frame 16 lies near the top of the wave: 0.5 * 32768 * sin(1.6) is about 16377. The
        // margin of 600 is for Vorbis, which doesn't keep samples exactly.
        EXPECT_NEAR(clip->samples[16 * 2], 16384 * std::sin(1.6), 600) << path;
        EXPECT_NEAR(clip->samples[16 * 2 + 1], 0, 600) << path;
    }
    for (const char* path :
         {"empty.wav", "header.wav", "text.wav", "broken.ogg", "long.flac", "missing.wav"}) {
        EXPECT_TRUE(requests[path]->isDone()) << path;
        EXPECT_FALSE(requests[path]->clip()) << path;
        EXPECT_NE(requests[path]->error(), "") << path;
    }
    // One for each of the six that fail, and none for those that load.
    EXPECT_EQ(warnings, 6);
}
