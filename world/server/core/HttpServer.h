#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace world {

struct HttpRequest {
    std::string method, target, body;
    std::string authorization, idempotencyKey, contentType;  // headers
    bool hasWaited = false;                                  // see HttpAnswer::Way::AskAgain
};

struct HttpAnswer {
    int status = 200;
    std::string type = "application/json";
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;

    std::chrono::milliseconds delay{};
    // AskAgain: nothing has been done yet, and is only to be done after the delay.
    enum class Way { Sent, Dropped, NeverSent, AskAgain } way = Way::Sent;
};

// Serves HTTP to this device and nobody else, on a thread of its own.
class HttpServer {
public:
    using Respond = std::function<HttpAnswer(const HttpRequest&)>;

    // Port 0: any that is free. Throws PortTaken. `respond` is called on the server's thread.
    HttpServer(uint16_t port, Respond respond);
    ~HttpServer();
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    std::string address() const;  // "http://127.0.0.1:18080"

    // From the first call on, delays go by the times told here instead of by the true one.
    void stepTo(std::chrono::system_clock::time_point now);
    // It holds back, on purpose, the answer to the connection that comes from this port.
    bool keepsWaiting(int port) const;

private:
    struct Loop;
    std::unique_ptr<Loop> mLoop;
};

}  // namespace world
