#pragma once

namespace engine {

// Keeps what the makers need to mend a crash.
class CrashReports {
public:
    virtual ~CrashReports() = default;

    virtual void start() = 0;  // from here on, till the program's end
};

}  // namespace engine
