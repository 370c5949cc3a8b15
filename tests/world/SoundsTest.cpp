/*
 * Judges the sample sounds by their decoded samples. One helper reads a clip and checks its
 * loudness and its middle; the first test runs it over effects and voices, and the music test
 * compares the two ends of the clip it returns. The drum test instead plays a note through the
 * sound font and measures the jumps between neighbouring samples.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/audio/SoundClip.h"
#include "engine/io/Files.h"
#include "shell/sound/SoundNumbers.h"
#include "sound/Band.h"

namespace {

using game::SOUND_BGM_NUM, game::SOUND_SE_NUM, game::SOUND_VOICE_NUM;

// A sound of the sample world; it must be there, neither silent nor too loud for its file, and
// swing around the middle.
engine::SoundClipPtr clip(const char* format, int first, int second) {
    char name[40];
    std::snprintf(name, sizeof name, format, first, second);
    SCOPED_TRACE(name);
    std::string problem;
    auto file = engine::files::read(std::string(SOUND_DATA) + "/" + name);
    auto clip = file ? engine::decodeSound(*file, problem) : nullptr;
    EXPECT_TRUE(clip) << problem;
    if (!clip) return nullptr;
    // By magnitude, so that a deep trough counts like a crest; the operands become int first,
    // which lets abs take -32768.
    auto loudest = [](int16_t a, int16_t b) { return std::abs(a) < std::abs(b); };
    int peak = std::abs(*std::max_element(clip->samples.begin(), clip->samples.end(), loudest));
    EXPECT_GT(peak, 1000);
    EXPECT_LT(peak, 32700);
    double sum = 0, squares = 0;
    for (double sample : clip->samples) sum += sample, squares += sample * sample;
    const auto count = static_cast<double>(clip->samples.size());
    // The mean must stay below a tenth of the effective loudness: with a root mean square of 3000,
    // an offset of 300 fails.
    EXPECT_LT(std::abs(sum / count), std::sqrt(squares / count) / 10);
    return clip;
}

TEST(SampleSounds, AreThereForEveryNumber) {
    for (int i = 0; i <= static_cast<int>(SOUND_SE_NUM::BATTLE_HIT_GDP_BAR); ++i) {
        clip("18_%04d_%04d.wav", 0, i + 1);
    }
    for (int girl = 1; girl <= 31; ++girl) {
        for (int i = 1; i <= static_cast<int>(SOUND_VOICE_NUM::BTL_LOSE_BRAINWASH); ++i) {
            clip("16_%04d_%04d.wav", girl == 31 ? 1001 : girl, i);
        }
    }
}

TEST(SampleSounds, NoClickFollowsAStroke) {
    for (auto [name, key] : {std::pair("snare", 38), {"rim", 37}, {"bongo", 60}}) {
        sound::Part drums{.instrument = "drums", .notes = {{.length = 0.2, .key = key}}};
        const std::vector<float> heard = sound::play({drums}, 1, SOUND_FONT).left;
        float stroke = 0, later = 0;
        for (size_t i = 1; i < heard.size(); ++i) {
            // Jumps in the first 0.15 s belong to the stroke; a later one of a fifth their size is
            // a click.
            float& largest = i < 0.15 * sound::kRate ? stroke : later;
            largest = std::max(largest, std::abs(heard[i] - heard[i - 1]));
        }
        EXPECT_LT(later, stroke / 5) << name;
    }
}

TEST(SampleSounds, MusicGoesRoundWithoutAClickOrAGap) {
    for (int i = 1; i <= static_cast<int>(SOUND_BGM_NUM::SONG); ++i) {
        SCOPED_TRACE(i);
        auto music = clip("17_%04d_%04d.wav", 0, i);
        if (!music) continue;
        const std::vector<int16_t>& all = music->samples;
        const size_t count = all.size();
        double steps = 0;
        for (size_t at = 2; at < count; ++at) steps += std::abs(all[at] - all[at - 2]);
        const double usual = steps / static_cast<double>(count);
        // The loop's joint: the first sample of a side against the last of the same side, which
        // may differ by less than five usual steps. Of 1000 samples, 0 meets 998 and 1 meets 999.
        for (size_t side : {0, 1})
            EXPECT_LT(std::abs(all[side] - all[count - 2 + side]), 5 * usual);
        // The last hundredth of a second still rings.
        EXPECT_TRUE(
            std::any_of(all.end() - 882, all.end(), [](int16_t a) { return std::abs(a) > 30; }));
    }
}

}  // namespace
