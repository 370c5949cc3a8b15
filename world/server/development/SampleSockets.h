#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "server/core/SocketServer.h"

namespace world {

// What the chat's address offers to the test scenes: an echo at "/echo", and the rooms of the older
// chat, which knows no players and keeps nothing.
class SampleSockets {
public:
    static constexpr const char* kEchoPath = "/echo";

    explicit SampleSockets(SocketServer& sockets) : mSockets(sockets) {}
    // "\0room\0NAME", with which a client of the older chat begins.
    static bool entersRoom(const std::string& frame);

    bool knows(int port) const { return mVisitors.contains(port); }
    void echoTo(int port) { mVisitors[port] = {.isEchoed = true}; }
    void hear(int port, const std::string& frame, std::int64_t now);
    void forget(int port) { mVisitors.erase(port); }

private:
    struct Visitor {
        bool isEchoed = false;
        std::string name = {}, room = {};
    };
    void tell(const std::string& room, const std::string& author, std::string body,
              std::int64_t now);

    SocketServer& mSockets;
    std::map<int, Visitor> mVisitors;  // by port
    int mNames = 0, mLines = 0;        // given so far
};

}  // namespace world
