#include "play/soak/Complaints.h"

#include <regex>
#include <utility>

namespace world {
namespace {

// What the client rightly says after the server has made trouble, until its longest wait is over: a
// download that has hung at the title is left alone for a minute once she has closed the message.
// Until a dancer's figure comes, the one before her stands in, and lacks the motion of her skill.
constexpr double kAftermath = 130;
constexpr const char* kAfterTrouble[] = {" can't be had", "picture http://",
                                         "there is no skeleton ", "the skeleton has no motion ",
                                         "can't be played: there is no Adventure/"};
// The loader remembers a figure that has failed, and says so whenever she is wanted.
constexpr const char* kLasting[] = {"there is no skeleton "};
// No trouble takes a file off a list.
constexpr const char* kNever[] = {" is not contained by "};
// The server may always refuse, the device's services fail when told to, and it has no speaker. The
// help's addresses are no complaint.
constexpr const char* kAlways[] = {", and nobody waits for it",
                                   "OnBlockONError:", "the stand-in was told to fail",
                                   "there is no sound: ", "the help open"};

// The server's port is another one every time.
std::string withoutPort(const std::string& line) {
    static const std::regex kPort(R"(127\.0\.0\.1:\d+)");
    return std::regex_replace(line, kPort, "127.0.0.1");
}

}  // namespace

Complaints::Complaints(std::function<void(const std::string&)> tell)
    : mListener([this, tell](engine::LogLevel level, const std::string& line) {
          if (level == engine::LogLevel::Info) return;
          std::lock_guard lock(mMutex);
          tell("    the log says: " + mLines.emplace_back(withoutPort(line)));
      }) {}

std::optional<std::string> Complaints::unexplained(std::optional<double> secondsSinceTrouble,
                                                   const std::optional<Outage>& outage) {
    std::lock_guard lock(mMutex);
    bool isTroubled = secondsSinceTrouble && *secondsSinceTrouble <= kAftermath;
    for (const std::string& line : std::exchange(mLines, {})) {
        if (hasOneOf(line, kAlways) || mLasting.contains(line)) continue;
        const bool isExpected = isTroubled || (outage && outage->explains(line));
        if (!isExpected || !hasOneOf(line, kAfterTrouble) || hasOneOf(line, kNever)) return line;
        if (hasOneOf(line, kLasting)) mLasting.insert(line);
    }
    return std::nullopt;
}

}  // namespace world
