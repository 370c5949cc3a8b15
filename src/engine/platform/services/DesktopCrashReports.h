#pragma once

#include <string>

#include "engine/platform/services/CrashReports.h"

namespace engine {

// Writes where the program was when it crashed into a file of its own. Nothing is sent.
class DesktopCrashReports : public CrashReports {
public:
    explicit DesktopCrashReports(std::string folder) : mFolder(std::move(folder)) {}
    void start() override;

private:
    std::string mFolder;
};

}  // namespace engine
