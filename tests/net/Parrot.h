#pragma once

#include <string>
#include <utility>

#include "engine/net/BlockingExchange.h"
#include "server/core/HttpServer.h"

// What gateways, proxies and broken servers send with status 200 in place of an answer.
inline constexpr const char* kNoAnswers[] = {
    "",
    "<html><body>It works!</body></html>",
    "null",
    "[]",
    "{}",
    R"({"captive": true})",
    R"({"message": "Sign in to the network"})",
    R"({"error": null})",
    R"({"error": {}})",
    R"({"error": {"code": 0}, "result": null})",
    R"({"error": "text", "result": {}})",
    R"({"result": []})",
    R"({"result": "ok"})",
    R"({"jsonrpc": "2.0", "method": "a/b", "id": 7, "params": []})",  // the request, thrown back
    R"({"jsonrpc": "2.0", "error": {"message": "upstream"}, "result": null})",
    R"({"jsonrpc": "2.0", "result": "ok"})",
    R"({"jsonrpc": "2.0", "error": false, "result": false})",
};

// Stands at one of the client's addresses while it lives, and always says the same: to everything,
// or only to calls of one method, which the server behind it may have carried out by then.
class Parrot {
public:
    Parrot(std::string& address, world::HttpAnswer answer, std::string method = "",
           bool isCarriedOut = false)
        : mAddress(address),
          mBefore(address),
          mAnswer(std::move(answer)),
          mMethod(std::move(method)),
          mIsCarriedOut(isCarriedOut),
          mServer(0, [this](const world::HttpRequest& request) { return reply(request); }) {
        mAddress = mServer.address();
    }
    ~Parrot() { mAddress = mBefore; }

private:
    world::HttpAnswer reply(const world::HttpRequest& request) const {
        bool isMeant = request.body.find(mMethod) != std::string::npos;
        if (isMeant && !mIsCarriedOut) return mAnswer;
        auto made =
            engine::exchangeBlocking({.method = request.method,
                                      .url = mBefore,
                                      .headers = {{"Idempotency-Key", request.idempotencyKey}},
                                      .body = request.body});
        return isMeant ? mAnswer : world::HttpAnswer{.body = made->body()};
    }

    std::string& mAddress;
    const std::string mBefore;
    const world::HttpAnswer mAnswer;
    const std::string mMethod;
    const bool mIsCarriedOut;
    world::HttpServer mServer;
};
