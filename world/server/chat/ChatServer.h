#pragma once

#include <boost/json/array.hpp>
#include <boost/json/object.hpp>
#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "server/chat/ChatHistory.h"
#include "server/core/SocketServer.h"
#include "server/development/SampleSockets.h"

namespace world {

class Accounts;
class Player;
class Societies;
class Society;
struct Guild;

// The chat server: a room for each world, each guild and each two players who write to each other.
// It asks the game server who is who, and works under its lock, which callers hold as well.
class ChatServer {
public:
    static constexpr uint16_t kPort = 18001;  // the one that the client's settings name

    struct Game {
        std::mutex& mutex;
        Accounts& accounts;
        Societies& societies;
        std::function<std::int64_t()> now;  // Unix seconds
    };
    ChatServer(std::string folder, uint16_t port, Game game);

    const SocketServer& sockets() const { return mSockets; }
    void welcome(const Society& society, const Guild& guild, const std::string& uid);
    void serveDevelopment() {
        if (!mSamples) mSamples.emplace(mSockets);
    }

    // --- troubles ---
    void dropAll();
    int refusals = 0;  // of the next connections

private:
    struct Guest {
        int port = 0;
        std::string session;
        std::string uid = {};  // from her hello on
        const Society* society = nullptr;
        std::string guild = {};  // whose room she has entered
        bool hasSpoken = false;
    };
    bool accept(int port, const SocketServer::Handshake& handshake);
    void hear(int port, const std::string& frame);
    void greet(Guest& guest, const std::string& uid, const std::string& world);
    void enter(Guest& guest, const std::string& room);
    void post(const Guest& guest, const std::string& room, const std::string& body);
    void answer(const Guest& guest, const std::string& neighbour);

    bool isLoggedIn(const Guest& guest);
    static bool isMember(const Guest& guest, const std::string& guild);
    void tellRoom(const Society& society, const std::string& room, const std::string& author,
                  const std::string& body);
    void tellTwo(const Society& society, const std::string& from, const std::string& to,
                 const std::string& body);
    ChatHistory::Line keep(const Society& society, const std::string& room,
                           const std::string& author, const std::string& body);
    void say(const Guest& guest, const std::string& room, const ChatHistory::Line& line);
    void recount(const Guest& guest, const std::string& room, const std::string& keptAs);

    ChatHistory& historyOf(const Society& society);
    void makeUp(const Society& society, ChatHistory& history, const std::string& room,
                const boost::json::array& lines, const std::string& self = "");
    void bringLetters(const Guest& guest, Player& player);
    std::string nameOf(const Society& society, const std::string& uid);
    std::string bodyBy(const Society& society, const std::string& uid, const std::string& words);

    std::string mFolder;
    Game mGame;
    const boost::json::object mScript;      // data/chat.json
    std::map<int, ChatHistory> mHistories;  // by world
    std::map<int, Guest> mGuests;           // by port
    std::optional<SampleSockets> mSamples;  // only for development
    SocketServer mSockets;                  // last: it serves from the start
};

}  // namespace world
