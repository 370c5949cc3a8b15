#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <string_view>

#include "play/SampleGame.h"
#include "play/soak/Audit.h"
#include "play/soak/Complaints.h"
#include "play/soak/Finding.h"
#include "play/soak/FreshSelf.h"
#include "play/soak/Haunts.h"
#include "play/soak/Outage.h"

namespace world {

// Plays whatever shows while the servers make trouble. She knows no ways but those into town,
// through the tutorial and to her haunts. In a process of her own, a seed makes the same game,
// frame by frame.
class RandomPlayer {
public:
    using Trail = std::function<void(const std::string& line)>;  // told before each deed
    // How the trail's lines begin that name all screens, and one that shows for the first time.
    static constexpr std::string_view kScreens = "there are the screens", kSees = "    she sees ";

    // The game keeps its files in the folder, which is empty.
    RandomPlayer(uint32_t seed, std::string folder, Trail trail);

    void play(double seconds);  // throws a Finding
    SampleGame& game() { return *mGame; }
    engine::Pilot& pilot() { return *mPilot; }

private:
    // Something that a finger reaches.
    struct Spot {
        std::string path;
        engine::Vec2 pixel;
    };
    // Her time on the screen that is in front.
    struct Stay {
        std::string screen;
        int tutorialStep = 0;
        std::set<std::string> touched = {};
        double idle = 0;  // seconds without a waiting call, since she last found something new
    };

    void startGame(Lockstep::Time date);
    void beginAs(uint32_t seed);
    void takeHeadStart(double seconds);
    engine::Routine<> watch();
    void chooseHaunt(const Haunt* haunt);
    void leave();
    void takeTurn();
    void letMasksPass();
    bool isAwaitingAnswer() const;
    void lookAround();
    void leaveAndComeBack();
    bool isRestless() const;
    double rankOf(const engine::TouchTarget& target, const std::string& path);
    std::optional<Spot> findSpot();
    void note(const std::string& deed);

    // --- Deeds.cpp ---
    void doSomething();
    void tap();
    void tapQuickly();
    void tapQuickly(const Spot& spot);
    void tapWithTwoFingers();
    void tapBesideFinger();
    void tapAnywhere();
    void hold();
    void drag();
    void pinch();
    void type();
    void pressBack();
    void wait();
    void followTutorial();
    void resize();
    void putAway();
    void startAgain();
    void becomeAnother();
    void become(const std::string& name);
    void moveDate();
    void findRaid();
    void orderTrouble();
    void orderTroubleFor(const std::string& where);
    void withdrawProduct();
    void troubleServices();
    void followOutage();
    void beginOutage(Outage outage);
    void callOffTroubles();

    size_t below(size_t count) { return mRandom() % count; }
    float fraction() { return static_cast<float>(below(1000)) / 1000; }
    const auto& oneOf(const auto& list) {
        return *std::next(std::begin(list), static_cast<std::ptrdiff_t>(below(std::size(list))));
    }

    std::mt19937 mRandom;
    const std::string mDialect;  // of her servers
    const std::string mFolder;
    const Trail mTrail;
    Complaints mComplaints;
    Audit::Receipts mOwed;  // paid for, and not arrived
    std::unique_ptr<SampleGame> mGame;
    std::unique_ptr<SamplePlayer> mPilot;
    std::unique_ptr<Audit> mAudit;
    std::unique_ptr<FreshSelf> mFreshSelf;
    engine::Bag mWatching;

    // What the seed has made of her.
    double mLingering = 0;          // the time from which the way into town draws her
    size_t mMischief = 1;           // how many times as often as usual she orders troubles
    bool mIsDocile = false;         // she mostly does what the tutorial says
    std::chrono::seconds mDelay{};  // of her line
    bool mIsLineUneven = false;     // answers overtake each other
    std::optional<Outage> mOutage;  // the present one
    double mOutageBegins = 1e9, mOutageEnds = 1e9;  // never, for most

    double mPlayed = 0;                   // seconds, in all runs of the game
    double mStarted = 0;                  // this one, by then
    std::chrono::seconds mShift{};        // of the server's clock
    std::map<std::string, int> mTouches;  // how often, by path and by kind
    const Haunt* mHaunt = nullptr;
    double mNextHaunt = 0;  // the time at which she takes to another
    std::string mOrdered;   // the ready-made player whom she becomes at her next login
    std::set<std::string> mSeen, mMethods;
    std::set<std::string> mLeft;  // the screens on which she has let time pass
    Stay mStay;
    bool mIsLeaving = false;
    size_t mAsked = 0;  // of the server's list, what the trail has told
};

}  // namespace world
