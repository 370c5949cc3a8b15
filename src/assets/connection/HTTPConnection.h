#pragma once

#include <functional>
#include <string>

#include "assets/connection/OrvantaStatus.h"
#include "base/Game.h"
#include "engine/net/Http.h"

namespace game {

// What came of a request to one of the framework's servers.
struct HttpAnswer {
    int code = 0;        // the HTTP status; 0: there was no answer
    std::string reason;  // why it is of no use; empty if it is good
    OrvantaStatus status;
    std::string body;
    bool isGood() const { return reason.empty(); }
};

// Sends the framework's requests: lists, bundles, tokens and whatever else. What comes back passes
// one gate, which may refuse it.
class HTTPConnection {
public:
    static constexpr double HTTP_TIMEOUT_SEC = 5;
    static constexpr int HTTP_TIMEOUT_CODE = 408, MAINTENANCE_CODE = 599,
                         AUTH_HTTP_CODE_UNAUTHORIZED = 401;

    using Gate = std::function<void(const HttpExchange&, HttpAnswer&)>;
    explicit HTTPConnection(Gate gate) : mGate(std::move(gate)) {}

    // How it tells of what went wrong; without a text of its own, in words for any request.
    struct Reasons {
        std::string late, refused;
    };
    // A limit of 0 is none; but half a minute without a byte is always the end.
    Routine<HttpAnswer> send(HttpRequest request, double timeoutSec, Reasons reasons);
    Routine<HttpAnswer> send(HttpRequest request, double timeoutSec) {
        return send(std::move(request), timeoutSec, Reasons());
    }

private:
    Gate mGate;
};

}  // namespace game
