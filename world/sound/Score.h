#pragma once

#include <string>
#include <vector>

namespace sound {

struct Note {
    double at = 0, length = 0;  // in seconds
    int key = 60;               // as MIDI counts them
    int strength = 100;         // up to 127
};

// What one instrument plays.
struct Part {
    std::string instrument;  // the beginning of its name in the sound font; "drums" for all of them
    int volume = 90, pan = 64, echo = 40;  // up to 127
    double slide = 0;                      // semitones that a note rises on its way
    int swell = 0;                         // 1: each note comes out of nothing, -1: it fades
    std::vector<Note> notes;
    std::vector<double> stops;  // when it falls silent, whatever still rings
};

// One sound file, as the sources describe it; README.md tells how.
struct Piece {
    std::string name, title;
    double length = 0;  // in seconds, without what still rings
    double level = 0;   // in dB, against others of its kind
    std::vector<Part> parts;
};

// All pieces of a file. Throws with file and line when it can't be read.
std::vector<Piece> readPieces(const std::string& file);

}  // namespace sound
