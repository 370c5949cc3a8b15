#pragma once

#include <exception>
#include <string>

namespace engine {

// What keeps the program from starting is said on the console, and in a box where there is a
// display. Both give the program's result.
int tellOfFailedStart(const std::string& words);
int tellOfFailedStart(const std::exception& error);

// Likewise, when the graphics driver has drawn nothing for a while and the program ends for it.
int tellOfLostPicture();

}  // namespace engine
