#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/platform/services/Browser.h"

namespace engine {

// Starts a program by its name and arguments, with no shell between, and lets it run on. Gives its
// process; 0 if there is no such program.
int startProgram(const std::vector<std::string>& command);
bool hasFailed(int process);  // true once, when it has ended with an error

// The desktop around the window: its browser and its notices.
class Desktop : public Browser {
public:
    // What starts the programs. Where nobody sits at the desktop, set something else.
    std::function<int(const std::vector<std::string>& command)> start = startProgram;

    void open(const std::string& address) override;
    bool notify(const std::string& title, const std::string& text);

private:
    Routine<> tellOfFailure(int process, std::string address);

    Bag mOpening;
};

}  // namespace engine
