#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace world {

// Compares what the server has paid for lives that she hasn't seen with what she has been told of
// them, from a login on.
class TimeAway {
public:
    void notePaid(const std::string& result);  // of "battle/pass", as the server has sent it
    void look();                               // once a frame
    // What is wrong, if no answer is on its way; empty: nothing.
    std::string difference() const;

private:
    struct Sum {
        std::int64_t lives = 0, experience = 0, gold = 0;
        Sum operator+(const Sum& more) const;
        bool operator==(const Sum&) const = default;
        std::string words() const;
    };
    static Sum unread();
    static Sum shown();

    std::string mPlayer;
    Sum mPaid, mTold;
    std::optional<Sum> mShown;  // what she is reading
    double mUntold = 0;         // seconds at home in which something was left to tell
};

}  // namespace world
