#pragma once

#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Log.h"

namespace world {

// Hears the log's warnings and errors, and knows which of them are to be expected.
class Complaints {
public:
    explicit Complaints(std::function<void(const std::string&)> tell);  // each, as it comes

    bool missesAScreen();  // that isn't built, by those that `unexplained` hasn't yet seen
    // The first one since the last call that nothing explains, given when the server last made a
    // trouble that was ordered.
    std::optional<std::string> unexplained(std::optional<std::int64_t> secondsSinceTrouble);

private:
    std::mutex mMutex;  // any thread may log
    std::vector<std::string> mLines;
    engine::LogListener mListener;
};

}  // namespace world
