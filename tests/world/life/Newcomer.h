#pragma once

#include <chrono>
#include <functional>
#include <initializer_list>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "engine/io/TemporaryFolder.h"
#include "play/SampleGame.h"
#include "play/soak/Complaints.h"
#include "pool/DataPoolManager.h"

namespace world {

// A player with a phone of her own, who has nothing but her fingers. Whatever comes up by itself
// while she wants something else (a bonus, a story, a rank-up, a failed call) she reads and
// answers. After every tap and every wait the pool must equal the server, and the log be clean;
// else, and when she can't go on, she throws.
class Newcomer {
public:
    using Condition = std::function<bool()>;

    explicit Newcomer(Lockstep::Time firstStart) : mDate(firstStart) {}

    // --- her phone ---
    void startTheGame();
    void closeTheGame(std::chrono::hours forHowLong);
    void putThePhoneAway(std::chrono::minutes forHowLong);
    // Meanwhile the first call after each of her taps is carried out, but its answer is lost.
    void inATunnel(const std::function<void()>& doing);
    GameServer& server() { return mGame->server; }
    const game::DataPoolManager& pool() const { return mGame->client.pool; }
    engine::Pilot& fingers() { return *mPilot; }

    // --- what she does ---
    void tap(std::initializer_list<std::string> buttons);
    bool tapIfItShows(const std::string& button);
    void write(const std::string& field, const std::string& words);
    void waitFor(const std::string& what, const Condition& isThere, double most = 300);
    void waitFor(const std::string& name);  // until a finger reaches it
    // She doesn't touch the phone meanwhile, so that whatever comes up stays.
    void lookOnUntil(const std::string& what, const Condition& isThere, double most = 300);
    void settle();  // until nothing has come up for a moment
    void goHome();
    enum Menu { Home, Live, Camp, Gacha, Warehouse, Chat, More };
    void goTo(Menu place);

    // --- what she sees ---
    bool sees(const std::string& name) const { return mPilot->find(name); }
    bool reaches(const std::string& name) const { return placeOf(mPilot->find(name)).has_value(); }
    static std::optional<engine::Vec2> placeOf(const engine::Object* object);  // if in her reach
    bool reads(const std::string& words) const;                                // anywhere
    static std::string front();
    void checkTheBooks();
    const std::set<std::string>& methodsOfEarlierGames() const { return mMethods; }
    int timesAnswered(const std::string& screen) { return mAnswered[screen]; }

private:
    bool answer();
    [[noreturn]] void giveUp(const std::string& why);

    TemporaryFolder mFolder;
    Lockstep::Time mDate;
    Complaints mComplaints{[](const std::string&) {}};
    std::optional<SampleGame> mGame;
    std::optional<engine::Pilot> mPilot;
    std::map<std::string, int> mAnswered;
    std::set<std::string> mMethods;
    std::string mLastAnswered;
    bool mIsInATunnel = false;
};

}  // namespace world
