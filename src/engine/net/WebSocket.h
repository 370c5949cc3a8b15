#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace engine {

// A connection that carries texts both ways, for chat. It works on a thread of its own; calls never
// wait. Destroying it ends the connection at once.
class WebSocket {
public:
    // Headers of the handshake, which go only where nobody can listen: over wss, or to this device.
    using Secrets = std::vector<std::pair<std::string, std::string>>;
    // url: ws or wss. authorities: a file of further certificates to trust.
    explicit WebSocket(std::string url, std::string authorities = "", Secrets secrets = {});
    ~WebSocket();
    WebSocket(const WebSocket&) = delete;
    WebSocket& operator=(const WebSocket&) = delete;

    enum class State {
        Connecting,
        Open,
        Closed
    };  // Closed is for good; connect again with a new one
    State state() const;
    std::string error() const;  // why it is closed, the other side's wish included

    void send(std::string text);        // sent in order, once it is open; dropped when it is closed
    std::optional<std::string> take();  // the next text that came in; also after the end

    // For whoever moves the frames by hand: the sockets that are made while one lives send, and
    // show what has happened, only in its steps. For the main thread.
    class Steps {
    public:
        Steps();
        ~Steps();
        Steps(const Steps&) = delete;
        Steps& operator=(const Steps&) = delete;

        // Waits until each is closed, or its server says that nothing is on its way to or from
        // that port, when so many texts have been sent and received there.
        void step(const std::function<bool(int port, size_t sent, size_t received)>& isSettled);
    };

private:
    class Session;
    struct Held;
    std::shared_ptr<Session> mSession;
    std::unique_ptr<Held> mHeld;  // null unless it goes in steps
};

}  // namespace engine
