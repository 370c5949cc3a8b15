/*
 * Gathers a desktop's services for the game and lets some of them give simulated answers. Push
 * messaging, game services and the first login to a network await answer(), which takes the
 * outcome from `next` and waits for `delay`; what follows depends on that outcome. Notices, lists
 * and the settings panel all go through one shared Desktop, so replacing its `start` redirects
 * them all. The constructor binds the parts together in `all` and reads the device's description
 * once.
 */
#include "engine/platform/services/DesktopServices.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr const char* kNothingYet = "まだありません。";

// What follows `key`, a separator and blanks on the first line that begins with it.
std::string lookUp(const char* file, const std::string& key) {
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(key)) continue;
        // `PRETTY_NAME="Debian"` with its key of 11 letters gives from 13 and to 18, hence Debian.
        // With nothing behind the key, `from` is npos and the result is empty.
        size_t from = line.find_first_not_of(" \t:=\"", key.size());
        size_t to = line.find_last_not_of(" \t\"");
        return from == std::string::npos ? "" : line.substr(from, to + 1 - from);
    }
    // A file that can't be opened has no lines and ends here too, so callers see one empty result
    // for both.
    return "";
}

DeviceInfo thisDevice() {
    utsname system{};
    uname(&system);
    DeviceInfo device;
    device.operatingSystem = lookUp("/etc/os-release", "PRETTY_NAME") + " (" + system.sysname +
                             " " + system.release + ")";
    device.name = system.nodename;
    device.kind = "Desktop";
    // Every line begins with an empty key, so this takes the file's first line.
    device.model = lookUp("/sys/class/dmi/id/product_name", "");
    if (device.model.empty()) device.model = system.machine;
    device.processor = lookUp("/proc/cpuinfo", "model name");
    if (device.processor.empty()) device.processor = system.machine;
    device.processorCount = static_cast<int>(sysconf(_SC_NPROCESSORS_ONLN));
    // The product is formed before the shift: 4194304 pages of 4096 bytes give 16384.
    device.memoryMb = static_cast<int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20;
    return device;
}

}  // namespace

Routine<bool> DesktopPush::start() {
    Outcome outcome = co_await answer();
    if (outcome != Outcome::Done) co_return false;
    tokenReceived.raise(randomToken());
    co_return true;
}

void DesktopNotifications::openSettings() {
    mDesktop.start({"gnome-control-center", "notifications"});
}

void DesktopNotifications::schedule(double seconds, const std::string& title,
                                    const std::string& text) {
    reminders.push_back({seconds, title, text});
    // The title and text are captured as copies, because the caller's strings may be gone when the
    // time comes.
    afterUnscaled(mScheduled, seconds, [this, title, text] { mDesktop.notify(title, text); });
}

void DesktopNotifications::cancelAll() {
    mScheduled.clear();
    reminders.clear();
}

Routine<SocialLoginResult> DesktopSocialLogin::logIn(std::string network) {
    SocialLoginResult result;
    result.outcome = Outcome::Done;
    // A network already in the set skips answer(), so it neither waits nor uses up `next`.
    if (!loggedIn.contains(network)) result.outcome = co_await answer();
    if (result.outcome == Outcome::Done) {
        loggedIn.insert(network);
        result.userId = userId;
        result.accessToken = issueToken ? issueToken(network, userId) : randomToken();
    } else if (result.outcome == Outcome::Failed) {
        result.errorCode = 1;
        result.error = "the stand-in was told to fail";
    }
    co_return result;
}

Routine<bool> DesktopGameServices::signIn() {
    Outcome outcome = co_await answer();
    // Any outcome but Done also ends an earlier sign-in.
    mIsSignedIn = outcome == Outcome::Done;
    co_return mIsSignedIn;
}

Routine<bool> DesktopGameServices::reportAchievement(std::string id, double percent) {
    Outcome outcome = co_await answer();
    // Looked at after the wait, so signing out in the meantime makes the report fail.
    if (outcome != Outcome::Done || !mIsSignedIn) co_return false;
    // Progress never falls: 40 reported after 75 leaves 75.
    achievements[id] = std::max(achievements[id], percent);
    co_return true;
}

Routine<bool> DesktopGameServices::reportScore(std::string leaderboard, int64_t score) {
    Outcome outcome = co_await answer();
    if (outcome != Outcome::Done || !mIsSignedIn) co_return false;
    scores[leaderboard] = std::max(scores[leaderboard], score);
    co_return true;
}

void DesktopGameServices::showAchievements() {
    std::string list;
    for (const auto& [id, percent] : achievements) list += text(id, " ", percent, "%\n");
    mDesktop.notify("実績", list.empty() ? kNothingYet : list);
}

void DesktopGameServices::showLeaderboards() {
    std::string list;
    for (const auto& [id, score] : scores) list += text(id, " ", score, "\n");
    mDesktop.notify("ランキング", list.empty() ? kNothingYet : list);
}

// `all` is declared last and refers to the members of this very object, so it must be used in
// place and not outlive it. Its list follows the order of PlatformServices' fields, with `desktop`
// as the browser.
DesktopServices::DesktopServices(const std::string& folder)
    : store(folder + "/store.json"),
      crashes(folder + "/crashes"),
      all{store,    push,    notifications, socialLogin, games,
          tracking, crashes, desktop,       toast,       thisDevice()} {
    logInfo(
        "desktop services: purchases cost nothing, logins ask nobody, nothing is sent to trackers");
}

}  // namespace engine
