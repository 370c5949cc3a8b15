#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace world {

// Compares what she has gained since her login (ranks, VIP levels, raids, ends of bosses) with what
// she was told of it.
class News {
public:
    // A call's answer, as the server has sent it.
    void note(const std::string& method, const std::string& result);
    void look();  // once a frame
    void noteBackKey();
    // What is wrong, if no answer is on its way; empty: nothing.
    std::string difference() const;

private:
    struct Levels {
        int known = 0;                            // that she was last told of
        int waited = 0;                           // as of the last frame
        std::optional<std::pair<int, int>> told;  // from which to which, while it is open
        std::string wrong;

        void begin(int level, int waiting) { *this = {level - waiting, waiting, {}, {}}; }
        void look(const char* dialog, const char* before, const char* after, int level,
                  int waiting);
        void closeUnseen(int waiting);
        std::string difference(const char* what, int level, int waiting) const;
    };
    void lookAtBosses();

    std::string mPlayer;
    Levels mRank, mVip;
    std::string mFoundRaid, mToldRaid;  // the latest
    std::int64_t mRaidEnds = 0;         // and then nobody need tell of it
    int mBosses = 0, mToldBosses = 0;
    double mResultOpen = 0;  // seconds for which a boss's result has been open
    std::string mMainScreen;
    double mBackKeyAt = -1;
    double mUntold = 0;  // quiet seconds in which something was left to tell
};

}  // namespace world
