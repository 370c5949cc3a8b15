#pragma once

#include <map>
#include <string>
#include <vector>

#include "sound/Score.h"

namespace sound {

// Nobody in town speaks with a voice: everybody has an instrument. This is how she plays it.
struct Speaker {
    std::string instrument;
    int pitch = 70;   // the key she speaks around, as MIDI counts them
    double pace = 9;  // syllables a second
    int lively = 2;   // how far her melody goes, in steps of a scale of five
};

// By the numbers that their files have. Both throw when the file can't be read.
std::map<int, Speaker> readSpeakers(const std::string& file);
std::map<int, std::string> readPhrases(const std::string& file);

// Turns Japanese written in Latin letters into notes: one for each syllable, with the melody of a
// spoken sentence. The last sign tells the mood: "ohayoo!", "nani?", "yatta~", "saa.".
std::vector<Note> speak(const std::string& words, const Speaker& speaker);

}  // namespace sound
