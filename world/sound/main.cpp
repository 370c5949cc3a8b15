// Makes everything that is heard below the folder of the assets, copies what ships inside the
// program, and writes down how long, loud and bright each sound came out.
#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <mutex>
#include <set>
#include <stdexcept>
#include <thread>

#include "sound/Master.h"
#include "sound/Speech.h"

namespace fs = std::filesystem;
using namespace sound;

namespace {

// In dB. The game plays music at a tenth of the volume of all else.
constexpr double kMusic = -12, kEffects = -23, kVoices = -26;
constexpr int kVoiceRate = 22050;
constexpr int kFirstGirl = 10001, kGirls = 30;
constexpr int kEffectsInside = 6;  // that ship inside the program, the first ones

// What the girls say in lives comes all the time, and leaves the music the lead.
double levelOf(int phrase) {
    const bool isOfLives = (phrase >= 15 && phrase <= 30) || phrase >= 100;
    return isOfLives ? -4 : 0;
}

std::string effectNamed(int number) {
    // Room for the eight fixed signs, the longest int with its minus, and the closing zero.
    char name[20];
    std::snprintf(name, sizeof name, "18_0000_%04d", number);
    return name;
}

// One Maker serves all threads. The three strings are set before the work starts and only read
// after that; the report is the one thing that changes, and the mutex guards it.
struct Maker {
    std::string sources, font, assets;
    std::mutex mutex{};
    std::set<std::string> report{};

    std::string path(const std::string& name) const {
        return assets + "/SoundData/" + name + ".wav";
    }

    void note(const std::string& name, const std::string& title, const Stereo& sound, int rate) {
        Measure found = measure(sound, rate);
        char line[200];
        std::snprintf(line, sizeof line, "%s %6.2f s %6.1f dB  peak %.2f %6.0f Hz  %s",
                      name.c_str(), found.seconds, found.loudness, found.peak, found.brightness,
                      title.c_str());
        // Measuring and formatting are done by now, so threads wait only for the insert. The set
        // sorts the lines, which keeps the report's order free of which thread ends first.
        std::lock_guard lock(mutex);
        report.insert(line);
    }

    void music(Piece piece) {
        // The tempo gives way by a hair, so that the loop fills its last block.
        const double frames = std::round(piece.length * kRate / kBlock) * kBlock;
        // A loop of 100.4 blocks is rounded to 100, so its notes start and last 100 / 100.4 of
        // what was written. The piece is taken by value because of this change.
        const double stretch = frames / kRate / piece.length;
        piece.length *= stretch;
        for (Part& part : piece.parts) {
            for (Note& note : part.notes) note.at *= stretch, note.length *= stretch;
        }
        // The 4 seconds past the loop's end give the last notes time to ring out. closeLoop gets
        // them along with the frame where the loop ends, and the loudness is set only on its
        // result.
        Stereo sound = play(piece.parts, piece.length + 4, font);
        closeLoop(sound, static_cast<size_t>(frames));
        setLoudness(sound, kMusic + piece.level);
        saveStereo(path(piece.name), sound);
        note(piece.name, piece.title, sound, kRate);
    }

    void effect(const Piece& piece) {
        Stereo sound = play(piece.parts, piece.length + 3, font);
        // Both sides get the mean, 0.4 and 0.2 becoming 0.3, because trimming and measuring take a
        // Stereo. Only the left one is saved.
        for (size_t i = 0; i < sound.left.size(); ++i) {
            sound.left[i] = sound.right[i] = (sound.left[i] + sound.right[i]) / 2;
        }
        trim(sound);
        setLoudness(sound, kEffects + piece.level);
        saveMono(path(piece.name), sound.left, kRate);
        note(piece.name, piece.title, sound, kRate);
    }

    // She says everything in one go, with pauses, and each phrase is cut out of it.
    void voices(int girl, const Speaker& speaker, const std::map<int, std::string>& phrases) {
        constexpr double pause = 0.5;
        Part part;
        part.instrument = speaker.instrument;
        part.echo = 0;
        // Phrase i lies between ends[i] and ends[i + 1], in seconds, hence the 0 to begin with.
        std::vector<double> ends = {0};
        for (const auto& [number, words] : phrases) {
            for (Note note : speak(words, speaker)) {
                note.at += ends.back();
                part.notes.push_back(note);
            }
            // speak() gives at least one note or throws, so back() is there. If the last note ends
            // at 0.9 s, the next phrase starts at 1.4 s and the stop below falls at 1.39 s, still
            // within this phrase's cut.
            ends.push_back(part.notes.back().at + part.notes.back().length + pause);
            part.stops.push_back(ends.back() - 0.01);
        }
        const Stereo all = play({part}, ends.back(), font, kVoiceRate);
        size_t i = 0;
        for (const auto& [number, words] : phrases) {
            // A phrase's end and the next one's start come from the same number, so rounding can't
            // lose or repeat a sample: 1.4 s is sample 30870 for both.
            auto at = [&](double end) { return all.left.begin() + std::lround(end * kVoiceRate); };
            Stereo sound;
            // Two iterators in braces: this copies the samples between them.
            sound.left = sound.right = {at(ends[i]), at(ends[i + 1])};
            ++i;
            char name[20];
            std::snprintf(name, sizeof name, "16_%04d_%04d", girl, number);
            trim(sound, kVoiceRate);
            setLoudness(sound, kVoices + levelOf(number), kVoiceRate);
            saveMono(path(name), sound.left, kVoiceRate);
            // One phrase stands for the speaker, which keeps the report to a line for each girl.
            if (number == 1) note(name, speaker.instrument, sound, kVoiceRate);
        }
    }
};

void write(const std::string& file, const std::set<std::string>& lines) {
    std::ofstream out(file);
    for (const std::string& line : lines) out << line << '\n';
    // Lines may still wait in the buffer, so a full disk might show only after the flush. A file
    // that couldn't be opened ends up here, too.
    if (!out.flush()) throw std::runtime_error(file + " can't be written");
}

// On all cores. False if anything went wrong, which is told.
bool doAll(const std::vector<std::function<void()>>& work) {
    std::atomic<size_t> next = 0;
    std::atomic<bool> failed = false;
    // hardware_concurrency() may return 0 when it can't tell.
    std::vector<std::jthread> threads(std::max(1u, std::thread::hardware_concurrency()));
    for (auto& thread : threads) {
        thread = std::jthread([&] {
            // Each thread takes the next free index, so no job runs twice and long ones don't hold
            // up the rest.
            for (size_t i; (i = next++) < work.size();) {
                try {
                    work[i]();
                } catch (const std::exception& error) {
                    // An exception that left the thread would end the whole program. Caught here,
                    // it costs one job, and the others go on.
                    std::fprintf(stderr, "make_sounds: %s\n", error.what());
                    failed = true;
                }
            }
        });
    }
    // Destroying a jthread joins it, so all work is over before `failed` is read.
    threads.clear();
    return !failed;
}

}  // namespace

int main(int argc, char** argv) try {
    if (argc != 6) {
        std::fprintf(stderr, "usage: make_sounds SOURCES SOUNDFONT ASSETS INSIDE REPORT\n");
        return 2;
    }
    Maker maker{.sources = argv[1], .font = argv[2], .assets = argv[3]};
    const std::string inside = argv[4], lists = maker.assets + "/SoundList";
    for (const fs::path folder : {maker.assets + "/SoundData", lists, inside})
        fs::create_directories(folder);

    std::vector<std::function<void()>> work;
    std::set<std::string> musicFiles, girls, names;
    // Shared by music and effects, as both save to the same folder: with one name twice, two
    // threads could write one file at once.
    auto claim = [&](const std::string& name) {
        if (!names.insert(name).second) throw std::runtime_error(name + " is given twice");
    };
    int effects = kEffectsInside;
    for (const auto& file : fs::directory_iterator(maker.sources + "/music")) {
        for (const Piece& piece : readPieces(file.path())) {
            claim(piece.name);
            musicFiles.insert(piece.name + ".wav");
            // The piece is copied, since the loop's own is gone when doAll runs the job. The maker
            // can't be copied, because of its mutex, and outlives the work.
            work.push_back([&maker, piece] { maker.music(piece); });
        }
    }
    for (const Piece& piece : readPieces(maker.sources + "/effects.txt")) {
        claim(piece.name);
        int number = 0;
        std::sscanf(piece.name.c_str(), "18_0000_%4d", &number);
        // Writing the number back checks the whole name: "18_0000_7" reads as 7 but comes back as
        // "18_0000_0007", and is refused.
        if (piece.name != effectNamed(number))
            throw std::runtime_error(piece.name + " has no effect's number");
        effects = std::max(effects, number);
        work.push_back([&maker, piece] { maker.effect(piece); });
    }
    const auto phrases = readPhrases(maker.sources + "/phrases.txt");
    for (const auto& [girl, speaker] : readSpeakers(maker.sources + "/speakers.txt")) {
        // Speakers above kGirls get their voices made but aren't listed. Girl 1 is 10001, girl 30
        // is 10030.
        if (girl <= kGirls) girls.insert(std::to_string(kFirstGirl + girl - 1));
        work.push_back([&, girl, speaker] { maker.voices(girl, speaker, phrases); });
    }
    // After a failure, the lists and the report stay as they were, though sounds may have been
    // replaced.
    if (!doAll(work)) return 1;

    // The game finds an effect by its line, so that one without a score has its own, too.
    std::set<std::string> effectFiles, effectsInside;
    for (int i = 1; i <= effects; ++i) {
        effectFiles.insert(effectNamed(i) + ".wav");
        if (i <= kEffectsInside) effectsInside.insert(effectNamed(i) + ".wav");
    }
    write(lists + "/bgmlist.txt", musicFiles);
    write(lists + "/selist.txt", effectFiles);
    write(lists + "/titlecall_agent_list.txt", girls);
    write(argv[5], maker.report);

    // What is heard before anything has been downloaded.
    const std::set<std::string> musicInside = {"17_0000_0011.wav"};
    write(inside + "/bgmlist.txt", musicInside);
    write(inside + "/selist.txt", effectsInside);
    write(inside + "/titlecall_agent_list.txt", {std::to_string(kFirstGirl)});
    std::set<std::string> all = {"16_0001_0001.wav", "16_0001_0002.wav", "16_0001_0003.wav",
                                 "16_0001_0004.wav"};
    all.insert(musicInside.begin(), musicInside.end());
    all.insert(effectsInside.begin(), effectsInside.end());
    for (const std::string& name : all) {
        const fs::path file = maker.assets + "/SoundData/" + name;
        if (!fs::exists(file)) continue;  // it is a recording
        // Without overwriting, a second run would throw at the first file it finds there.
        fs::copy_file(file, inside + "/" + name, fs::copy_options::overwrite_existing);
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "make_sounds: %s\n", error.what());
    return 1;
}
