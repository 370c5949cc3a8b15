#pragma once

#include <memory>
#include <optional>
#include <string>

namespace engine {

// A connection that carries texts both ways, for chat. It works on a thread of its own; calls never
// wait. Destroying it ends the connection at once.
class WebSocket {
public:
    // url: ws or wss. authorities: a file of further certificates to trust.
    explicit WebSocket(std::string url, std::string authorities = "");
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

private:
    class Session;
    std::shared_ptr<Session> mSession;
};

}  // namespace engine
