#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace world {

// Serves WebSockets to this device and nobody else, on a thread of its own. A connection is known
// by the port that it comes from.
class SocketServer {
public:
    struct Handshake {
        std::string target, session;
    };
    // All are called on the server's thread.
    struct Listener {
        std::function<bool(int port, const Handshake& handshake)> accepts;
        std::function<void(int port, const std::string& text)> hears;
        std::function<void(int port)> loses;
    };
    // Port 0: any that is free. Throws if it is taken.
    SocketServer(uint16_t port, Listener listener);
    ~SocketServer();
    SocketServer(const SocketServer&) = delete;
    SocketServer& operator=(const SocketServer&) = delete;

    std::string address() const;  // "ws://127.0.0.1:18001/"

    // From any thread.
    void say(int port, std::string text);
    void drop(int port);
    // It has dealt with all that was sent from there, and all that it has said has been received.
    bool isSettled(int port, size_t sent, size_t received) const;

private:
    struct Loop;
    std::unique_ptr<Loop> mLoop;
};

}  // namespace world
