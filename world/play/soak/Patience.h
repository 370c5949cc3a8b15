#pragma once

#include <deque>
#include <map>
#include <string>

#include "engine/core/Bag.h"

namespace world {

// Sees to it that the game bears what is out for good: that it leaves it alone for a while, doesn't
// bother her with what she hasn't asked for, and never gives up the lives.
class Patience {
public:
    Patience();

    void noteRefusal(const std::string& what);  // the method or path has been asked for in vain
    void noteLive() { mSinceLive = 0; }         // one begins or ends, or has tried to
    void noteTimeAway();                        // after which the game may try anew
    void noteOutageEnds() { mAsked.clear(); }
    void look();                                                   // once a frame
    const std::string& difference() const { return mDifference; }  // from what it should do

private:
    static constexpr double kNever = -1e9;

    void judge(const std::string& call);  // whose failure she is told; a download has none
    bool isUnasked(const std::string& call) const;

    std::map<std::string, std::deque<double>> mAsked;  // what is out, and when by the game itself
    double mTryingUntil = 0;                           // since she last chose to try again
    double mToldOfDownload = kNever;                   // the last time
    double mStoryLost = kNever;                        // the last time
    bool mHasToldOfReceipt = false;                    // as she came into a shop
    std::ptrdiff_t mOpenShops = 0;
    double mShopOpened = kNever, mTapped = kNever;
    double mAtLives = kNever;  // when she last was where they are chosen
    double mSinceLive = 0;     // seconds in town
    bool mWasTold = false, mWasWaiting = false, mWasHome = false;  // as of the last frame
    std::string mDifference;
    engine::Bag mBag;
};

}  // namespace world
