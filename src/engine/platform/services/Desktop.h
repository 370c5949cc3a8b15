#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/platform/services/Browser.h"

namespace engine {

// Starts a program by its name and arguments, with no shell between, and lets it run on. False if
// there is no such program.
bool startProgram(const std::vector<std::string>& command);

// The desktop around the window: its browser and its notices.
class Desktop : public Browser {
public:
    // What starts the programs. Where nobody sits at the desktop, set something else.
    std::function<bool(const std::vector<std::string>& command)> start = startProgram;

    bool open(const std::string& address) override;
    bool notify(const std::string& title, const std::string& text);
};

}  // namespace engine
