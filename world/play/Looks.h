#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace world {

// What a player reads off a screen over a while: its texts, pictures and marks, and which buttons
// are there and grey. What runs by time, such as a countdown, a pulse or a line of news, is never
// the same for long, and so it doesn't count; nor does her own row among other players.
class Looks {
public:
    void note(const engine::Object& screen);  // in this frame

    // A line for each thing that one has shown all the time, and the other never.
    friend std::vector<std::string> differences(const Looks& is, const Looks& shouldBe);

private:
    // By the widget's path, each thing with the number of frames that it has shown in.
    std::map<std::string, std::map<std::string, int>> mSeen;
    int mFrames = 0;
};

}  // namespace world
