#include "play/soak/Complaints.h"

#include <algorithm>
#include <regex>
#include <utility>

#include "shell/screens/ScreenTable.h"

namespace world {
namespace {

// What the client rightly says after the server has made trouble, until its longest wait is over.
constexpr std::int64_t kAftermath = 90;
constexpr const char* kAfterTrouble[] = {" can't be had", "picture http://"};
// No trouble takes a file off a list.
constexpr const char* kNever[] = {" is not contained by "};
// The server may always refuse.
constexpr const char* kAlways[] = {", and nobody waits for it any more"};

bool hasOneOf(const std::string& line, const auto& parts) {
    return std::ranges::any_of(parts,
                               [&](const char* part) { return line.find(part) != line.npos; });
}

// The player is told that such a screen can't be opened.
bool isOfUnbuiltScreen(const std::string& line) {
    static const std::regex kAbout(R"(^screen (\w+) can't be loaded|/(\w+)\.prefab can't be had)");
    std::smatch found;
    return std::regex_search(line, found, kAbout) &&
           !game::ScreenTable::has(found.str(1) + found.str(2));
}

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

bool Complaints::missesAScreen() {
    std::lock_guard lock(mMutex);
    return std::ranges::any_of(mLines, isOfUnbuiltScreen);
}

std::optional<std::string> Complaints::unexplained(
    std::optional<std::int64_t> secondsSinceTrouble) {
    std::lock_guard lock(mMutex);
    bool isTroubled = secondsSinceTrouble && *secondsSinceTrouble <= kAftermath;
    for (const std::string& line : std::exchange(mLines, {})) {
        if (hasOneOf(line, kAlways) || isOfUnbuiltScreen(line)) continue;
        if (!isTroubled || !hasOneOf(line, kAfterTrouble) || hasOneOf(line, kNever)) return line;
    }
    return std::nullopt;
}

}  // namespace world
