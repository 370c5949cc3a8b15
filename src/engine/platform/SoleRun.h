#pragma once

#include <string>

namespace engine {

// Keeps a second start of the program out of a folder for as long as it lives, or its process does.
class SoleRun {
public:
    explicit SoleRun(const std::string& folder);
    ~SoleRun();
    SoleRun(const SoleRun&) = delete;
    SoleRun& operator=(const SoleRun&) = delete;

    bool isSecond() const { return mIsSecond; }
    // Says so on the console, and in a box where there is a display. Gives the program's result.
    static int tellOfTheFirst();

private:
    int mFolder;
    bool mIsSecond;
};

}  // namespace engine
