#include "sound/Score.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

namespace sound {
namespace {

using Text = std::string;

const std::map<Text, int> kDrums = {
    {"kick", 36},    {"rim", 37},        {"snare", 38},      {"clap", 39},    {"lowtom", 45},
    {"hat", 42},     {"openhat", 46},    {"midtom", 47},     {"crash", 49},   {"hightom", 50},
    {"ride", 51},    {"tambourine", 54}, {"splash", 55},     {"cowbell", 56}, {"bongo", 60},
    {"conga", 63},   {"shaker", 70},     {"claves", 75},     {"block", 76},   {"triangle", 81},
    {"jingle", 83},
};

// Semitones of a major scale above its first step, in any octave.
int semitones(int step) {
    constexpr std::array scale = {0, 2, 4, 5, 7, 9, 11};
    int octave = step >= 0 ? step / 7 : -((6 - step) / 7);
    return octave * 12 + scale[static_cast<size_t>(step - octave * 7)];
}

Text trim(const Text& text) {
    size_t from = text.find_first_not_of(" \t"), to = text.find_last_not_of(" \t\r");
    return from == Text::npos ? "" : text.substr(from, to - from + 1);
}

std::vector<Text> split(const Text& text, char by) {
    std::vector<Text> pieces;
    std::istringstream in(text);
    for (Text piece; std::getline(in, piece, by);) {
        if (piece = trim(piece); !piece.empty()) pieces.push_back(piece);
    }
    return pieces;
}

struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

double number(const Text& text) try {
    return std::stod(text);
} catch (const std::exception&) {
    throw Failure("\"" + text + "\" is no number");
}

// "5" is the chord on the fifth step, "3M" the same made major, "27" has its seventh, "1/3" its
// third in the bass.
struct Chord {
    explicit Chord(const Text& text) : root(text[0] - '1') {
        if (root < 0 || root > 6) throw Failure("\"" + text + "\" is no chord");
        for (size_t i = 1; i < text.size(); ++i) {
            if (text[i] == 'M') third = 4;
            else if (text[i] == 'm') third = 3;
            else if (text[i] == '4') third = 5;
            else if (text[i] == '7') hasSeventh = true;
            else if (text[i] == '/' && i + 1 < text.size()) bass = text[++i] - '1';
            else throw Failure("\"" + text + "\" is no chord");
        }
    }

    // Semitones from the key's first step to a step above the chord's own root.
    int at(int step) const {
        int octave = step >= 0 ? step / 7 : -((6 - step) / 7), inside = step - octave * 7;
        int from = semitones(root);
        if (inside == 2 && third) return from + octave * 12 + third;
        return semitones(root + inside) + octave * 12;
    }

    int root, third = 0, bass = -1;  // -1: its root
    bool hasSeventh = false;
};

struct Track {
    Part part;
    int octave = 0;
    bool followsChords = false;
    bool isShort = false;
};

using Lines = std::vector<std::pair<Text, Text>>;  // track, notes

// Reads one piece and lays its notes out in time.
class Reader {
public:
    explicit Reader(const Text& head) {
        size_t space = std::min(head.find(' '), head.size());
        mPiece.name = head.substr(0, space);
        mPiece.title = trim(head.substr(space));
    }

    void read(const Text& line) {
        if (line[0] == '[') {
            mSection = line.substr(1, line.find(']') - 1);
            mSections[mSection];
            return;
        }
        size_t mark = line.find_first_of("=:");
        if (mark == Text::npos) return set(line);
        Text name = trim(line.substr(0, mark)), rest = trim(line.substr(mark + 1));
        if (line[mark] == '=') mTracks[name] = track(rest);
        else mSections[mSection].emplace_back(name, rest);
    }

    Piece finish() {
        if (mForm.empty()) mForm = {""};
        for (const Text& name : mForm) {
            if (!mSections.contains(name)) throw Failure("there is no section " + name);
            play(name);
        }
        mPiece.length = mAt * mStep;
        for (auto& [name, part] : mParts) mPiece.parts.push_back(std::move(part));
        return std::move(mPiece);
    }

private:
    void set(const Text& line) {
        for (const Text& setting : split(line, ',')) {
            size_t space = setting.find(' ');
            Text word = setting.substr(0, space);
            Text value = space == Text::npos ? "" : trim(setting.substr(space));
            if (word == "key") mKey = key(value);
            else if (word == "tempo") mTempo = number(value);
            else if (word == "beats") mBeats = static_cast<int>(number(value));
            else if (word == "steps") mSteps = static_cast<int>(number(value));
            else if (word == "swing") mSwing = number(value) / 100;
            else if (word == "form") mForm = split(value, ' ');
            else if (word == "level") mPiece.level = number(value);
            else throw Failure("there is no setting \"" + word + "\"");
        }
        mStep = 60 / mTempo / mSteps;
    }

    static int key(const Text& name) {
        constexpr std::array steps = {9, 11, 0, 2, 4, 5, 7};  // from A
        if (name.empty() || name[0] < 'A' || name[0] > 'G') throw Failure("there is no key " + name);
        int key = steps[static_cast<size_t>(name[0] - 'A')];
        if (name.size() > 1) key += name[1] == '#' ? 1 : -1;
        return key > 6 ? key + 48 : key + 60;
    }

    static Track track(const Text& text) {
        Track track;
        std::vector<Text> words = split(text, ',');
        if (words.empty()) throw Failure("an instrument is missing");
        track.part.instrument = words[0];
        for (size_t i = 1; i < words.size(); ++i) {
            size_t space = words[i].find(' ');
            Text word = words[i].substr(0, space);
            auto value = [&] {
                if (space == Text::npos) throw Failure("\"" + word + "\" needs a number");
                return number(words[i].substr(space));
            };
            Part& part = track.part;
            if (word == "volume") part.volume = static_cast<int>(value());
            else if (word == "pan") part.pan = static_cast<int>(value());
            else if (word == "echo") part.echo = static_cast<int>(value());
            else if (word == "slide") part.slide = value();
            else if (word == "octave") track.octave = static_cast<int>(value());
            else if (word == "swell") part.swell = 1;
            else if (word == "fade") part.swell = -1;
            else if (word == "short") track.isShort = true;
            else if (word == "chords") track.followsChords = true;
            else throw Failure("there is no \"" + word + "\" for an instrument");
        }
        return track;
    }

    // The lines before the first section hold for all that have none of their own.
    void play(const Text& section) {
        Lines lines = mSections[section];
        for (const auto& common : mSections[""]) {
            auto same = [&](const auto& line) { return line.first == common.first; };
            if (std::none_of(lines.begin(), lines.end(), same)) lines.push_back(common);
        }
        std::vector<Chord> chords;  // for each step of the section
        const int bar = mBeats * mSteps;
        for (const auto& [name, text] : lines) {
            if (name != "chords") continue;
            for (const Text& inBar : split(text, ' ')) {
                auto names = split(inBar, ',');
                for (int i = 0; i < bar; ++i) {
                    chords.emplace_back(names[static_cast<size_t>(i) * names.size() /
                                              static_cast<size_t>(bar)]);
                }
            }
        }
        int length = static_cast<int>(chords.size());
        for (const auto& [name, notes] : lines) {
            if (name == "chords") continue;
            try {
                length = std::max(length, play(name, notes, chords));
            } catch (const Failure& failure) {
                throw Failure(mPiece.name + ", " + name + ": " + failure.what());
            }
        }
        mAt += length;
    }

    // A line starts anew until the section is over. Gives the steps it took.
    int play(const Text& name, const Text& notes, const std::vector<Chord>& chords) {
        auto drum = kDrums.find(name);
        Text partName = drum == kDrums.end() ? name : "drums";
        if (!mTracks.contains(partName)) mTracks[partName] = track(partName);
        Track& track = mTracks[partName];
        if (!mParts.contains(partName)) mParts[partName] = track.part;
        std::vector<Note>& played = mParts[partName].notes;

        const int whole = static_cast<int>(chords.size());
        int at = 0, octave = 0, sharp = 0, accent = 0;
        bool inGroup = false;
        size_t held = played.size();  // what "-" makes longer
        do {
            const int before = at;
            for (char sign : notes) {
                if (sign == ' ' || sign == '|') continue;
                if (sign == '\'') ++octave;
                else if (sign == ',') --octave;
                else if (sign == '#') ++sharp;
                else if (sign == 'b') --sharp;
                else if (sign == '!') accent = 20;
                else if (sign == '(') inGroup = true, held = played.size();
                else if (sign == ')') inGroup = false, ++at;
                else if (sign == '.') held = played.size(), ++at;
                else if (sign == '-') {
                    ++at;
                    for (size_t i = held; i < played.size(); ++i) {
                        played[i].length = time(mAt + at) - played[i].at;
                    }
                } else {
                    if (!inGroup) held = played.size();
                    const Chord* chord = chords.empty() ? nullptr : &chords[static_cast<size_t>(std::min(at, whole - 1))];
                    for (int key : keys(sign, track, chord, drum == kDrums.end() ? 0 : drum->second)) {
                        Note note{time(mAt + at), time(mAt + at + 1) - time(mAt + at), key, 0};
                        if (drum == kDrums.end()) note.key += octave * 12 + sharp;
                        note.strength = strength(sign, at) + accent;
                        if (track.isShort) note.length *= 0.5;
                        played.push_back(note);
                    }
                    octave = sharp = accent = 0;
                    if (!inGroup) ++at;
                }
            }
            if (at == before) throw Failure("the line of " + name + " is empty");
        } while (at < whole);
        if (whole && at != whole) {
            throw Failure("section has " + std::to_string(whole) + " steps, but " + name + " " +
                          std::to_string(at));
        }
        return at;
    }

    std::vector<int> keys(char sign, const Track& track, const Chord* chord, int drum) const {
        if (drum) {
            if (sign != 'x' && sign != 'X' && sign != 'o') throw Failure(Text("no beat: ") + sign);
            return {drum};
        }
        const int base = mKey + track.octave * 12;
        if (sign == 'x' || sign == 'X' || sign == 'o') {
            if (!chord) throw Failure("there are no chords to play");
            std::vector<int> keys;
            for (int step : {0, 2, 4, 6}) {
                if (step == 6 && !chord->hasSeventh) continue;
                // All chords stay in one octave, so that they move little from one to the next.
                int key = (chord->at(step) % 12 + 12) % 12;
                keys.push_back(base + (key > 8 ? key - 12 : key));
            }
            return keys;
        }
        if (sign < '0' || sign > '9') throw Failure(Text("no note: ") + sign);
        int step = sign == '0' ? 9 : sign - '1';
        if (!track.followsChords) return {base + semitones(step)};
        if (!chord) throw Failure("there are no chords to follow");
        if (step == 0 && chord->bass >= 0) return {base + semitones(chord->bass)};
        // High roots go below, so that the line stays together.
        return {base + chord->at(step) - (semitones(chord->root) > 6 ? 12 : 0)};
    }

    int strength(char sign, int at) const {
        if (sign == 'X') return 118;
        if (sign == 'o') return 62;
        if (sign == 'x') return 92;
        return at % (mBeats * mSteps) == 0 ? 104 : at % mSteps == 0 ? 98 : 88;
    }

    // When a step begins: with swing, every second one comes late.
    double time(int step) const {
        return (step % 2 ? step - 1 + 2 * mSwing : step) * mStep;
    }

    Piece mPiece;
    int mKey = 60, mBeats = 4, mSteps = 2;
    double mTempo = 120, mStep = 0.25, mSwing = 0.5;
    int mAt = 0;  // steps played so far
    Text mSection;
    std::vector<Text> mForm;
    std::map<Text, Lines> mSections;
    std::map<Text, Track> mTracks;
    std::map<Text, Part> mParts;
};

}  // namespace

std::vector<Piece> readPieces(const std::string& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file + " can't be read");
    std::vector<Piece> pieces;
    std::vector<Reader> reader;  // of the piece that is being read, if any
    int at = 0;
    auto finish = [&] {
        if (!reader.empty()) pieces.push_back(reader[0].finish());
        reader.clear();
    };
    try {
        for (Text line; ++at, std::getline(in, line);) {
            bool isHead = !line.empty() && line[0] != ' ';
            line = trim(line);
            if (line.empty() || line.starts_with("//")) continue;
            if (isHead) {
                finish();
                reader.emplace_back(line);
            } else if (reader.empty()) {
                throw Failure("a name must come first");
            } else {
                reader[0].read(line);
            }
        }
        finish();
    } catch (const std::exception& error) {
        throw std::runtime_error(file + ", line " + std::to_string(at) + ": " + error.what());
    }
    return pieces;
}

}  // namespace sound
