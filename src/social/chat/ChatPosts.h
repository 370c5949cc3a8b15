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
    void endRepeats();  // all that the server tells again has come
    std::optional<std::string> takeLost(const std::string& room);  // each once, in their order

private:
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
};

}  // namespace game
