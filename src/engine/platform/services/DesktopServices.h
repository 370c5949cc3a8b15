#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/platform/services/Desktop.h"
#include "engine/platform/services/DesktopCrashReports.h"
#include "engine/platform/services/DesktopStore.h"
#include "engine/platform/services/PlatformServices.h"
#include "engine/platform/services/StandIn.h"

namespace engine {

// Gives out a token and notes the topics; there is nobody who would send a message.
class DesktopPush : public PushMessaging, public StandIn {
public:
    std::set<std::string> topics;

    Routine<bool> start() override;
    void subscribe(const std::string& topic) override { topics.insert(topic); }
};

// Shows its reminders as notices of the desktop, for as long as the program runs.
class DesktopNotifications : public LocalNotifications {
public:
    explicit DesktopNotifications(Desktop& desktop) : mDesktop(desktop) {}

    struct Reminder {
        double seconds;  // from when it was asked for
        std::string title, text;
    };
    std::vector<Reminder> reminders;  // until they are cancelled, those already shown too
    bool permitted = true;

    bool isPermitted() const override { return permitted; }
    void openSettings() override;
    void schedule(double seconds, const std::string& title, const std::string& text) override;
    void cancelAll() override;

private:
    Desktop& mDesktop;
    Bag mScheduled;
};

// Knows one player, and says so without asking.
class DesktopSocialLogin : public SocialLogin, public StandIn {
public:
    std::string userId = "1001";
    std::set<std::string> loggedIn;  // networks that won't ask again
    // Makes a token that the sample world's server can check; unset: any.
    std::function<std::string(const std::string& network, const std::string& userId)> issueToken;

    Routine<SocialLoginResult> logIn(std::string network) override;
};

// Remembers achievements and scores for this run.
class DesktopGameServices : public GameServices, public StandIn {
public:
    explicit DesktopGameServices(Desktop& desktop) : mDesktop(desktop) {}

    std::map<std::string, double> achievements;  // percent reached
    std::map<std::string, int64_t> scores;       // the best of each leaderboard

    Routine<bool> signIn() override;
    void signOut() override { mIsSignedIn = false; }
    bool isSignedIn() const override { return mIsSignedIn; }
    Routine<bool> reportAchievement(std::string id, double percent) override;
    Routine<bool> reportScore(std::string leaderboard, int64_t score) override;
    void showAchievements() override;
    void showLeaderboards() override;

private:
    Desktop& mDesktop;
    bool mIsSignedIn = false;
};

// Keeps the events to itself.
class DesktopTracking : public EventTracking {
public:
    std::vector<TrackedEvent> events;

    void start(const std::string&) override {}
    void track(const TrackedEvent& event) override { events.push_back(event); }
};

// A desktop has no such messages: it shows nothing.
class DesktopToast : public Toast {
public:
    std::string last;

    void show(const std::string& text) override { last = text; }
};

// A desktop's services: a true browser, notices and crash reports, and stand-ins for the rest. The
// game sees `all`; tests and the sample world set how each answers.
class DesktopServices {
public:
    explicit DesktopServices(const std::string& folder);  // for what they keep

    Desktop desktop;
    DesktopStore store;
    DesktopPush push;
    DesktopNotifications notifications{desktop};
    DesktopSocialLogin socialLogin;
    DesktopGameServices games{desktop};
    DesktopTracking tracking;
    DesktopCrashReports crashes;
    DesktopToast toast;
    PlatformServices all;
};

}  // namespace engine
