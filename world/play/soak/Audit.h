#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "play/SampleGame.h"
#include "play/soak/Haste.h"
#include "play/soak/News.h"
#include "play/soak/Patience.h"
#include "play/soak/TimeAway.h"

namespace world {

// Watches one run of the game, frame by frame, for what must never happen to her belongings:
// something paid or given twice for one tap, or for a yes that she can't have meant, a paid receipt
// that a visit to a shop doesn't bring; and, from a login on until an answer goes missing, a pool
// that differs from the server, and something gained without a word.
class Audit final : engine::DesktopStore::Sheet {
public:
    // Of purchases that she has paid for, each with the world of her town; 0 for any. They are owed
    // from one run of the game to the next.
    using Receipts = std::map<std::string, int>;

    Audit(SampleGame& game, std::string serverFolder, Receipts& owed);
    ~Audit();

    void noteBackKey() { mNews.noteBackKey(); }
    void noteOutageEnds();
    void noteTimeAway();  // whose lives are paid without a tap
    std::optional<double> secondsSinceTrouble() const;
    std::optional<double> secondsSincePassingTrouble() const;  // not one that lasts for good
    int goodsMoved() const { return mGoodsMoved; }             // how often
    void check() const;                                        // throws a Finding

private:
    using Deal = std::pair<std::string, GameServer::Arguments>;
    // A shop has opened while these were owed.
    struct Visit {
        std::set<std::string> owed;
        double calm = 0;  // seconds since then in which no call was waiting
    };

    // It stands before the store's own sheet.
    engine::Routine<bool> offer(std::string productId) override;
    engine::Routine<> tellOfFailure(std::string productId) override;

    engine::Routine<> watch();
    void takeEvents();
    void take(const GameServer::Event& event);
    void noteTap();
    void noteRefusal();
    void followVisit();
    std::set<std::string> dueHere() const;
    void comparePool();
    void compareWithTold();
    void find(std::string what);

    SampleGame& mGame;
    const std::string mServerFolder;
    Receipts& mOwed;
    Sheet& mSheet;
    std::mutex mMutex;  // the server's thread brings the events
    std::vector<GameServer::Event> mEvents;
    std::map<Deal, double> mDeals;  // that no tap has followed, and when she learns of each
    Haste mHaste;
    TimeAway mTimeAway;
    News mNews;
    Patience mPatience;
    std::set<std::string> mArrived;
    std::set<std::string> mRefused;  // perhaps: one of these was, and waits for the next login
    std::optional<Visit> mVisit;
    std::set<std::string> mOpenShops;
    std::optional<double> mTroubledAt, mPassingTroubleAt;
    bool mIsAskedOfError = false;   // as of the last frame: a tap has closed it before it is told
    bool mIsStoreTroubled = false;  // as of the last frame
    bool mHasMissedAnswer = false;  // since the login
    int mGoodsMoved = 0;
    double mCalm = 0;  // seconds since a call was waiting
    double mNextComparison = 0;
    std::string mFound;
    engine::Bag mBag;
};

}  // namespace world
