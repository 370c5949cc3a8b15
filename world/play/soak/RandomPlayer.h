#pragma once

#include <cstdint>
#include <ctime>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "play/SampleGame.h"
#include "play/soak/Complaints.h"

namespace world {

// What she has found: an error that nothing explains, or a dead end.
struct Finding : std::runtime_error {
    using runtime_error::runtime_error;
};

// Plays whatever shows while the server makes trouble. She knows no screen by name; the tours only
// show her the way into town. In a process of her own, a seed makes the same game, frame by frame.
class RandomPlayer {
public:
    using Trail = std::function<void(const std::string& line)>;  // told before each deed
    // The game keeps its files in the folder, which is empty.
    RandomPlayer(uint32_t seed, std::string folder, Trail trail);

    void play(int deeds);  // throws a Finding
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
        std::set<std::string> touched;
        int deeds = 0;  // since she came, or last found something new to touch
        double since = 0;
    };
    // A time for which she has put the game away.
    struct Rest {
        std::time_t from;
        int seconds;
    };

    void startGame(Lockstep::Time date);
    void letMasksPass();
    void doSomething();
    void lookAround();
    void readLog();
    std::optional<Spot> findSpot();
    void note(const std::string& deed);

    void tap();
    void tapTwice();
    void tapAnywhere();
    void hold();
    void drag();
    void type();
    void pressBack();
    void wait();
    void orderTrouble();
    void becomeAnother();
    void putAway();
    void startAgain();

    size_t below(size_t count) { return mRandom() % count; }
    float fraction() { return static_cast<float>(below(1000)) / 1000; }
    const auto& oneOf(const auto& list) { return list[below(std::size(list))]; }

    std::mt19937 mRandom;
    const std::string mFolder;
    const Trail mTrail;
    Complaints mComplaints;
    std::unique_ptr<SampleGame> mGame;
    std::unique_ptr<engine::Pilot> mPilot;
    std::map<std::string, int> mTouches;  // how often, by path
    std::string mLastButton;              // empty after the back key
    std::string mLastBack, mScene;
    std::set<std::string> mExits;  // where the back key has left the scene: she seldom presses it
    int mLingering = 0;            // deeds until the way into town draws her
    Stay mStay;
    std::vector<Rest> mRests;
    size_t mAsked = 0;  // of the server's list, what the trail has told
};

}  // namespace world
