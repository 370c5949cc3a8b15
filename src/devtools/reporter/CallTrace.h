#pragma once

#include <string>
#include <vector>

namespace game::QY {

// The calls that have led to a log line. Taking them is cheap; finding their names is not, and
// waits until somebody reads them.
class CallTrace {
public:
    CallTrace(std::string text = "") : mText(std::move(text)) {}
    static CallTrace here();  // from any thread

    const std::string& text() const;  // a call a line, the innermost first

private:
    mutable std::vector<const void*> mUnnamed;
    mutable std::string mText;
};

}  // namespace game::QY
