#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace game {

// What the player has posted and the server hasn't told back yet. Nobody tells of a line that went
// into a dying connection; the newest lines, which come again after the next hello, show it.
class ChatPosts {
public:
    void add(const std::string& room, const std::string& message);
    void hear(const std::string& room, int64_t time);  // a line of whomever
    void hearOwn(const std::string& room, int64_t time, const std::string& message);
    void loseConnection();
    // A hello has gone out. Until judge() finds that what was said before it, and is told again,
    // has all come, no line counts as lost. Times are Unix milliseconds, moments seconds of any
    // clock.
    void sayHello(int64_t time);
    void hearAnything(int64_t time, double moment);
    void judge(double moment);
    std::optional<std::string> takeLost(const std::string& room);  // each once, in their order

private:
    // Seconds without a repeat; nothing else marks their end.
    static constexpr double kPause = 5;
    void endRepeats();

    struct Post {
        std::string room, message;
        int64_t after;  // the time of the room's newest line then; 0: there was none
        enum { Sent, Doubtful, Lost } state = Sent;
    };
    struct Heard {
        int64_t newest = 0;
        int64_t oldest = INT64_MAX;  // on this connection
    };
    std::vector<Post> mPosts;
    std::map<std::string, Heard> mRooms;
    int64_t mHello = 0;
    std::optional<double> mRepeatedAt;
};

}  // namespace game
