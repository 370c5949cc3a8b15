/*
 * Reads pieces of music from a text notation and turns them into parts with notes timed in
 * seconds. readPieces goes through the lines: one that isn't indented opens a Reader for a new
 * piece, and indented ones are handed to that Reader, which only collects settings, tracks and
 * sections. The notes are laid out in finish(), which plays the sections in the order of the form
 * while mAt counts the steps. Mistakes are thrown from wherever they are found, and readPieces
 * adds the file and line.
 */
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

// A line with one of these names is a drum line: it strikes this key and goes to the shared
// "drums" track.
const std::map<Text, int> kDrums = {
    {"kick", 36},   {"rim", 37},        {"snare", 38},  {"clap", 39},    {"lowtom", 45},
    {"hat", 42},    {"openhat", 46},    {"midtom", 47}, {"crash", 49},   {"hightom", 50},
    {"ride", 51},   {"tambourine", 54}, {"splash", 55}, {"cowbell", 56}, {"bongo", 60},
    {"conga", 63},  {"shaker", 70},     {"claves", 75}, {"block", 76},   {"triangle", 81},
    {"jingle", 83},
};

// Semitones of a major scale above its first step.
int semitones(int step) {
    constexpr std::array scale = {0, 2, 4, 5, 7, 9, 11};
    // Steps count from 0 and must not be negative. Step 9 is an octave and two steps: 12 + 4 = 16
    // semitones.
    return step / 7 * 12 + scale[static_cast<size_t>(step % 7)];
}

Text trim(const Text& text) {
    size_t from = text.find_first_not_of(" \t"), to = text.find_last_not_of(" \t\r");
    // For a lone "\r", from is 0 and to is npos, whose + 1 wraps round to 0, so this gives an
    // empty text as well.
    return from == Text::npos ? "" : text.substr(from, to - from + 1);
}

// Empty pieces are dropped, so doubled blanks or a comma at the end do no harm, and callers may
// look at the first letter of each piece.
std::vector<Text> split(const Text& text, char by) {
    std::vector<Text> pieces;
    std::istringstream in(text);
    for (Text piece; std::getline(in, piece, by);) {
        if (piece = trim(piece); !piece.empty()) pieces.push_back(piece);
    }
    return pieces;
}

// A type of its own, so that play can catch mistakes in the notation and add the piece and the
// track to them.
struct Failure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A word and what follows it: "tempo 120", or "swell" alone.
struct Setting {
    explicit Setting(const Text& text) : word(text.substr(0, text.find(' '))) {
        value = trim(text.substr(word.size()));
    }
    double number() const {
        std::istringstream in(value);
        double number;
        // The number must use up the whole value: "120x" and "12 3" fail, and so does an empty
        // one.
        if (!(in >> number) || !in.eof()) throw Failure("\"" + word + "\" needs a number");
        return number;
    }
    int whole() const { return static_cast<int>(number()); }

    Text word, value;
};

// "5" is the chord on the fifth step, "3M" the same made major, "27" has its seventh, "1/3" its
// third in the bass.
struct Chord {
    // Counts steps from 0, so "5" has root 4, and the bass is the root unless a slash follows:
    // "1/3" has root 0 and bass 2. A slash with nothing after it is refused. The text must not be
    // empty.
    explicit Chord(const Text& text) : root(text[0] - '1'), bass(root) {
        bool isGood = root >= 0 && root < 7;
        for (size_t i = 1; i < text.size(); ++i) {
            if (text[i] == 'M')
                isMajor = true;
            else if (text[i] == '7')
                hasSeventh = true;
            else if (text[i] == '/' && i + 1 < text.size())
                bass = text[++i] - '1';
            else
                isGood = false;
        }
        if (!isGood || bass < 0 || bass > 6) throw Failure("\"" + text + "\" is no chord");
    }

    // Semitones from the key's first step to a step above the chord's own root.
    int at(int step) const {
        // Puts the third four semitones above the root, whatever the scale has there. For "3M"
        // that is 4 + 4 = 8 instead of 7; step 9 is the same third an octave higher.
        if (isMajor && step % 7 == 2) return semitones(root) + 4 + step / 7 * 12;
        return semitones(root + step);
    }

    int root, bass;
    bool isMajor = false, hasSeventh = false;
};

// The part in here is only a pattern without notes: playing copies it into mParts and adds the
// notes there. With followsChords, digits count from the root of the current chord instead of the
// key.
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
        // Without a blank, find gives npos; cut to the size, it leaves an empty title where substr
        // would otherwise throw.
        size_t space = std::min(head.find(' '), head.size());
        mPiece.name = head.substr(0, space);
        mPiece.title = trim(head.substr(space));
    }

    // Expects a trimmed line that isn't empty. The first "=" or ":" decides: "=" describes a
    // track, ":" gives it notes in the current section, and a line with neither holds settings.
    void read(const Text& line) {
        if (line[0] == '[') {
            mSection = line.substr(1, line.find(']') - 1);
            // Creates the section even if no line follows, so that a form may name it.
            mSections[mSection];
            return;
        }
        size_t mark = line.find_first_of("=:");
        if (mark == Text::npos) return set(line);
        Text name = trim(line.substr(0, mark)), rest = trim(line.substr(mark + 1));
        if (line[mark] == '=')
            mTracks[name] = track(rest);
        else
            mSections[mSection].emplace_back(name, rest);
    }

    Piece finish() {
        // Without a form, only the lines before the first section are played.
        if (mForm.empty()) mForm = {""};
        for (const Text& name : mForm) {
            if (!mSections.contains(name)) throw Failure("there is no section " + name);
            play(name);
        }
        // Swing only moves notes within a pair of steps, so the length is simply steps times their
        // duration. The parts are moved out afterwards, so this can be called only once.
        mPiece.length = mAt * mStep;
        for (auto& [name, part] : mParts) mPiece.parts.push_back(std::move(part));
        return std::move(mPiece);
    }

private:
    void set(const Text& line) {
        using Take = void (*)(Reader&, const Setting&);
        static const std::map<Text, Take> known = {
            {"key", [](Reader& self, const Setting& s) { self.mKey = key(s.value); }},
            {"tempo", [](Reader& self, const Setting& s) { self.mTempo = s.number(); }},
            {"beats", [](Reader& self, const Setting& s) { self.mBeats = s.whole(); }},
            {"steps", [](Reader& self, const Setting& s) { self.mSteps = s.whole(); }},
            {"swing", [](Reader& self, const Setting& s) { self.mSwing = s.number() / 100; }},
            {"form", [](Reader& self, const Setting& s) { self.mForm = split(s.value, ' '); }},
            {"level", [](Reader& self, const Setting& s) { self.mPiece.level = s.number(); }},
        };
        for (const Text& text : split(line, ',')) {
            Setting setting(text);
            auto found = known.find(setting.word);
            if (found == known.end()) throw Failure("there is no setting " + setting.word);
            found->second(*this, setting);
        }
        // With tempo 120 and 2 steps to a beat, a step lasts 60 / 120 / 2 = 0.25 s. It is worked
        // out after the whole line, so tempo and steps may come in either order, and it holds for
        // the whole piece, as notes are timed only in finish().
        mStep = 60 / mTempo / mSteps;
    }

    static int key(const Text& name) {
        constexpr std::array steps = {9, 11, 0, 2, 4, 5, 7};  // from A
        if (name.empty() || name[0] < 'A' || name[0] > 'G')
            throw Failure("there is no key " + name);
        // Keys above F# go an octave down, so that first steps stay between 55 and 66: C is 60, F#
        // 66, G 55 and A 57. Any second letter other than "#" lowers the key by one.
        int key = steps[static_cast<size_t>(name[0] - 'A')];
        if (name.size() > 1) key += name[1] == '#' ? 1 : -1;
        return key > 6 ? key + 48 : key + 60;
    }

    static Track track(const Text& text) {
        using Take = void (*)(Track&, const Setting&);
        static const std::map<Text, Take> known = {
            {"volume", [](Track& track, const Setting& s) { track.part.volume = s.whole(); }},
            {"pan", [](Track& track, const Setting& s) { track.part.pan = s.whole(); }},
            {"echo", [](Track& track, const Setting& s) { track.part.echo = s.whole(); }},
            {"slide", [](Track& track, const Setting& s) { track.part.slide = s.number(); }},
            {"swell", [](Track& track, const Setting&) { track.part.swell = 1; }},
            {"fade", [](Track& track, const Setting&) { track.part.swell = -1; }},
            {"octave", [](Track& track, const Setting& s) { track.octave = s.whole(); }},
            {"short", [](Track& track, const Setting&) { track.isShort = true; }},
            {"chords", [](Track& track, const Setting&) { track.followsChords = true; }},
        };
        Track track;
        for (const Text& word : split(text, ',')) {
            // The first piece of the list names the instrument; those after it are settings.
            if (track.part.instrument.empty()) {
                track.part.instrument = word;
                continue;
            }
            Setting setting(word);
            auto found = known.find(setting.word);
            if (found == known.end()) throw Failure("no instrument has a " + setting.word);
            found->second(track, setting);
        }
        return track;
    }

    // The lines before the first section hold for all that have none of their own. One for the
    // drums together stands for each of them.
    void play(const Text& section) {
        // A copy, since the common lines are added to it for this one time and must not stay in
        // the section.
        Lines lines = mSections[section];
        const bool hasDrums = std::any_of(lines.begin(), lines.end(),
                                          [](const auto& line) { return line.first == "drums"; });
        for (const auto& common : mSections[""]) {
            // So "drums: ." in a section silences the common kick, snare and the rest.
            if (hasDrums && kDrums.contains(common.first)) continue;
            auto same = [&](const auto& line) { return line.first == common.first; };
            if (std::none_of(lines.begin(), lines.end(), same)) lines.push_back(common);
        }
        std::vector<Chord> chords;  // for each step of the section
        const int bar = mBeats * mSteps;
        for (const auto& [name, text] : lines) {
            if (name != "chords") continue;
            // Each word is one bar, and commas share the bar out: "1,5" in a bar of 8 steps gives
            // four to each chord, while three chords get 3, 3 and 2. A blank after the comma would
            // begin a new bar.
            for (const Text& inBar : split(text, ' ')) {
                auto names = split(inBar, ',');
                for (int i = 0; i < bar; ++i) {
                    chords.emplace_back(
                        names[static_cast<size_t>(i) * names.size() / static_cast<size_t>(bar)]);
                }
            }
        }
        // The chords set the length of the section. Without them the longest line does, and
        // shorter ones aren't repeated.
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
        const auto drum = kDrums.find(name);
        const bool isDrum = drum != kDrums.end();
        const Text player = isDrum ? "drums" : name;
        // A track that was never described takes its own name as the instrument, with the usual
        // settings.
        if (!mTracks.contains(player)) mTracks[player] = track(player);
        const Track& track = mTracks[player];
        // The pattern is copied only when a player first appears; later sections, and other drum
        // lines, add to the same notes.
        std::vector<Note>& played = mParts.try_emplace(player, track.part).first->second.notes;

        const int whole = static_cast<int>(chords.size());
        int at = 0, shift = 0;
        bool inGroup = false;
        // Starts behind the notes of earlier sections, so a "-" at the very beginning can't make
        // those longer.
        size_t held = played.size();  // from here on, "-" makes notes longer
        auto strike = [&](char sign) {
            // The line may run past the chords before its length is checked below, so the
            // remainder keeps the index in range.
            const Chord* chord = whole ? &chords[static_cast<size_t>(at % whole)] : nullptr;
            // The difference of two times rather than mStep, so that swung steps meet without
            // gaps.
            const double begin = time(mAt + at), length = time(mAt + at + 1) - begin;
            for (int key : isDrum ? beat(sign, drum->second) : keys(sign, track, chord)) {
                played.push_back(
                    {begin, track.isShort ? length / 2 : length, key + shift, strength(sign, at)});
            }
            // Signs for octaves and half steps stand before a note and hold for that one alone, or
            // for all keys of a chord.
            shift = 0;
        };
        do {
            for (char sign : notes) {
                switch (sign) {
                    case ' ':
                        break;
                    case '\'':
                        shift += 12;
                        break;
                    case ',':
                        shift -= 12;
                        break;
                    case '#':
                        ++shift;
                        break;
                    case 'b':
                        --shift;
                        break;
                    case '(':
                        // Notes in brackets begin on the same step, as at moves on only at the
                        // closing one. held marks the first of them, so that "-" makes the whole
                        // group longer.
                        inGroup = true;
                        held = played.size();
                        break;
                    case ')':
                        inGroup = false;
                        ++at;
                        break;
                    case '.':
                        // After a rest nothing is held, so a "-" that follows is just more rest.
                        held = played.size();
                        ++at;
                        break;
                    case '-':
                        ++at;
                        // Sets the length anew from where each note began: "5--" lasts three
                        // steps, even on a track whose notes are otherwise halved.
                        for (size_t i = held; i < played.size(); ++i) {
                            played[i].length = time(mAt + at) - played[i].at;
                        }
                        break;
                    default:
                        if (!inGroup) held = played.size();
                        strike(sign);
                        if (!inGroup) ++at;
                }
            }
            // A line without a step would never reach the end of the chords and would repeat
            // forever.
            if (at == 0) throw Failure("the line is empty");
        } while (at < whole);
        // The repeats must fill the section exactly: 8 steps fit into 32 four times, but 3 steps
        // reach 9 in a section of 8 and are refused.
        if (whole && at != whole) {
            throw Failure(std::to_string(at) + " steps don't fit into " + std::to_string(whole));
        }
        return at;
    }

    static std::vector<int> beat(char sign, int drum) {
        if (sign != 'x' && sign != 'X' && sign != 'o') throw Failure(Text("no beat: ") + sign);
        return {drum};
    }

    std::vector<int> keys(char sign, const Track& track, const Chord* chord) const {
        const int base = mKey + track.octave * 12;
        const bool isChord = sign == 'x' || sign == 'X' || sign == 'o';
        if (!isChord && (sign < '0' || sign > '9')) throw Failure(Text("no note: ") + sign);
        if ((isChord || track.followsChords) && !chord) throw Failure("it needs chords");
        if (isChord) {
            std::vector<int> keys;
            // With a seventh the root is left to the bass: the two would rub against each other.
            for (int step : {chord->hasSeventh ? 6 : 0, 2, 4}) {
                // All chords stay in one octave, so that they move little from one to the next.
                int key = chord->at(step) % 12;
                // Tones more than 8 semitones up go below the base, so a chord lies between -3 and
                // 8. The chord "5" has 7, 11 and 2, which become 7, -1 and 2.
                keys.push_back(base + (key > 8 ? key - 12 : key));
            }
            return keys;
        }
        // "1" to "9" are steps 0 to 8, and "0" stands for the tenth, step 9.
        const int step = sign == '0' ? 9 : sign - '1';
        if (!track.followsChords) return {base + semitones(step)};
        // High roots go below, so that the line stays together.
        const int root = step == 0 ? chord->bass : chord->root;
        const int key = step == 0 ? semitones(root) : chord->at(step);
        return {base + key - (semitones(root) > 6 ? 12 : 0)};
    }

    int strength(char sign, int at) const {
        if (sign == 'X') return 118;
        if (sign == 'o') return 62;
        if (sign == 'x') return 92;
        // Digits are stressed by their place: with 4 beats of 2 steps, step 0 gets 104, step 2
        // gets 98 and step 1 gets 88.
        return at % (mBeats * mSteps) == 0 ? 104 : at % mSteps == 0 ? 98 : 88;
    }

    // When a step begins: with swing, every second one comes late.
    double time(int step) const { return (step % 2 ? step - 1 + 2 * mSwing : step) * mStep; }

    Piece mPiece;
    int mKey = 60, mBeats = 4, mSteps = 2;
    // mSwing is the share of two steps that the first one takes, and 0.5 is even. With 0.66, step
    // 3 begins at 2 + 1.32 = 3.32 steps.
    double mTempo = 120, mStep = 0.25, mSwing = 0.5;
    int mAt = 0;  // steps played so far
    Text mSection;
    std::vector<Text> mForm;
    std::map<Text, Lines> mSections;
    std::map<Text, Track> mTracks;
    // Sorted by name, which also settles the order of the parts in the finished piece.
    std::map<Text, Part> mParts;
};

}  // namespace

std::vector<Piece> readPieces(const std::string& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file + " can't be read");
    std::vector<Piece> pieces;
    std::vector<Reader> reader;  // of the piece that is being read, if any
    int at = 0, head = 0;
    auto finish = [&] {
        std::swap(at, head);  // what is wrong with a piece as a whole is told with its first line
        if (!reader.empty()) pieces.push_back(reader[0].finish());
        reader.clear();
        at = head;
    };
    try {
        for (Text line; ++at, std::getline(in, line);) {
            // Has to be asked before trimming, which removes the indent. Only a blank counts as
            // one, not a tab.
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
        // No further first line comes to end the last piece, so it is finished here, still within
        // the try.
        finish();
    } catch (const std::exception& error) {
        throw std::runtime_error(file + ", line " + std::to_string(at) + ": " + error.what());
    }
    return pieces;
}

}  // namespace sound
