/*
 * Reads numbered lists into maps and turns words into timed notes. Both readers share one line
 * parser, which throws at the first bad line. To speak, the words are cut into syllables with
 * lengths and rests; each then gets a melody step, which becomes semitones around the speaker's
 * pitch, while a running clock places the notes.
 */
#include "sound/Speech.h"

#include <array>
#include <cmath>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string_view>

namespace sound {
namespace {

// Calls `take` with the number that each line begins with, and its rest.
template <class Take>
void readLines(const std::string& file, Take&& take) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file + " can't be read");
    for (std::string line; std::getline(in, line);) {
        if (line.empty() || line.starts_with("//")) continue;
        std::istringstream rest(line);
        int number;
        // A line fails without a leading number, or when `take` turns it down, as the readers
        // below do for a number given twice.
        if (!(rest >> number >> std::ws) || !take(number, rest)) {
            throw std::runtime_error(file + ": " + line);
        }
    }
}

struct Syllable {
    double length = 1, rest = 0;  // in syllables; the rest comes before it
};

std::vector<Syllable> syllables(const std::string& words) {
    constexpr std::string_view vowels = "aiueo";
    std::vector<Syllable> said;
    double rest = 0;
    char last = ' ';
    for (size_t i = 0; i < words.size(); ++i) {
        const char sign = words[i], next = i + 1 < words.size() ? words[i + 1] : ' ';
        const bool isVowel = vowels.find(sign) != std::string_view::npos;
        // An n without a vowel or y after it counts by itself. This is tested before doubled
        // consonants, so "konna" gives ko, n, na.
        const bool isAlone =
            sign == 'n' && next != 'y' && vowels.find(next) == std::string_view::npos;
        if (sign == ' ') {
            rest = 0.5;
        } else if (isVowel && sign == last) {
            // "ohayoo" ends on a syllable of 1.8. A vowel in `last` means one was pushed, so
            // back() exists.
            said.back().length += 0.8;
        } else if (isVowel || isAlone) {
            said.push_back({1, rest});
            rest = 0;
        } else if (sign == next) {
            rest = 0.6;  // a doubled consonant holds its breath
        }
        last = sign;
    }
    if (said.empty()) throw std::runtime_error("\"" + words + "\" says nothing");
    return said;
}

// Steps of a scale of five, which sounds well in any order.
int semitones(int step) {
    constexpr std::array scale = {0, 2, 4, 7, 9};
    // Rounds down below zero as well, so that the index stays within 0 to 4: step -1 is octave -1,
    // index 4, and gives 9 - 12 = -3.
    int octave = step >= 0 ? step / 5 : -((4 - step) / 5);
    return octave * 12 + scale[static_cast<size_t>(step - octave * 5)];
}

// As sentences go: up to the second syllable, then slowly down, and the mood at the end.
int melody(size_t i, size_t count, char mood, int lively) {
    const bool isLast = i + 1 == count;
    if (isLast && mood == '?') return lively + 1;
    if (isLast && mood == '!') return lively;
    if (isLast && mood == '~') return count > 1 ? 1 : lively;
    if (isLast && mood == '.') return count > 1 ? -1 : 0;
    if (i == 0) return 0;
    // Goes from 0 at the second syllable to 1 at the last: four syllables with a lively of 2 and
    // no mood take steps 0, 2, 1, 0. Two syllables would divide by zero.
    double way = count > 2 ? static_cast<double>(i - 1) / static_cast<double>(count - 2) : 0;
    return static_cast<int>(std::lround(lively * (1 - way)));
}

}  // namespace

std::map<int, Speaker> readSpeakers(const std::string& file) {
    std::map<int, Speaker> all;
    readLines(file, [&](int number, std::istream& in) {
        Speaker speaker;
        in >> speaker.pitch >> speaker.pace >> speaker.lively >> std::ws;
        std::getline(in, speaker.instrument);
        return in && all.emplace(number, speaker).second;
    });
    return all;
}

std::map<int, std::string> readPhrases(const std::string& file) {
    std::map<int, std::string> all;
    readLines(file, [&](int number, std::istream& in) {
        std::string words;
        std::getline(in, words);
        return in && all.emplace(number, words).second;
    });
    return all;
}

std::vector<Note> speak(const std::string& words, const Speaker& speaker) {
    const std::vector<Syllable> said = syllables(words);
    // Words without a syllable, empty ones too, have thrown by now, so back() has a sign.
    const char mood = words.back();
    std::vector<Note> notes;
    double at = 0;
    for (size_t i = 0; i < said.size(); ++i) {
        const bool isLast = i + 1 == said.size();
        const double stretch = !isLast ? 1 : mood == '~' ? 2 : 1.3;
        // At a pace of 9, the second note of "yatta~" starts at 1.6 / 9 = 0.18 s and lasts 2 / 9 =
        // 0.22 s.
        at += said[i].rest / speaker.pace;
        const double length = said[i].length * stretch / speaker.pace;
        const int step = melody(i, said.size(), mood, speaker.lively);
        const int strength = isLast && mood == '!' ? 112 : i == 1 ? 104 : isLast ? 88 : 94;
        notes.push_back({at, length, speaker.pitch + semitones(step), strength});
        at += length;
    }
    return notes;
}

}  // namespace sound
