#pragma once

#include <algorithm>
#include <functional>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Log.h"
#include "play/soak/Outage.h"

namespace world {

bool hasOneOf(std::string_view text, const auto& parts) {
    return std::ranges::any_of(parts, [&](auto part) { return text.find(part) != text.npos; });
}

// Hears the log's warnings and errors, and knows which of them are to be expected.
class Complaints {
public:
    explicit Complaints(std::function<void(const std::string&)> tell);  // each, as it comes

    // The first one since the last call that nothing explains, given how long she has played since
    // the last trouble, and what is out.
    std::optional<std::string> unexplained(std::optional<double> secondsSinceTrouble,
                                           const std::optional<Outage>& outage = {});

private:
    std::mutex mMutex;  // any thread may log
    std::vector<std::string> mLines;
    std::set<std::string> mLasting;  // explained once, and for good
    engine::LogListener mListener;
};

}  // namespace world
