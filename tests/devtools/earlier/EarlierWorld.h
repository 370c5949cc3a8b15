/*
 * Gives the earlier client's tests an engine, a local HTTP peer and a component that collects
 * outcomes. A request goes from the client to the peer, whose handler notes it and returns the
 * current mAnswer; the test then plays frames until the outcome reaches the caller. The handler
 * runs off the test's thread, so mAnswer and mSent are touched only under the mutex.
 */
#pragma once

#include <gmock/gmock.h>

#include <chrono>
#include <mutex>
#include <thread>

#include "devtools/earlier/DATAPOOL.h"
#include "devtools/earlier/Fitting.h"
#include "devtools/earlier/protocol.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/io/Gzip.h"
#include "server/core/HttpServer.h"

namespace game::earlier {

// Notes the outcomes of its requests.
struct Caller : Component, IServerResponseCallback, IServerResponseErrorCallback {
    void OnServerResponse(const std::string& reply) override { outcomes.push_back(reply); }
    void OnServerResponseError() override { outcomes.push_back("error"); }
    std::vector<std::string> outcomes;
};

// The earlier client with an empty pool, and a peer that answers what the test wants.
class EarlierWorld : public testing::Test {
protected:
    static constexpr const char* kReply = R"({"result":{"message":"hello"}})";

    EarlierWorld() {
        // The pool is static and would otherwise carry values over from the test before.
        root = {};
        jsonrpc_client::jsonrpc_url = peer.address() + "/jsonrpc.php";
    }

    void playUntil(const std::function<bool()>& isThere) {
        for (int frames = 0; !isThere(); ++frames) {
            // With at least 1 ms of sleep a frame, this gives up after a minute or more.
            if (frames == 60'000) throw std::runtime_error("it never comes");
            game->frame(1.0 / 30);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    std::string outcome() {
        playUntil([this] { return !caller->outcomes.empty(); });
        // Takes the first outcome and drops the rest, so the next call waits for a new one.
        return std::exchange(caller->outcomes, {}).front();
    }
    void answerWith(world::HttpAnswer answer) {
        std::lock_guard lock(mutex);
        mAnswer = std::move(answer);
    }
    std::vector<world::HttpRequest> sent() {
        std::lock_guard lock(mutex);
        return mSent;
    }

    DATAPOOL& root = DATAPOOL::root;
    std::mutex mutex;
    world::HttpAnswer mAnswer{.body = engine::gzip(kReply)};
    std::vector<world::HttpRequest> mSent;
    // Declared after the mutex, the answer and the list, so that they exist before the first
    // request and outlive the last.
    world::HttpServer peer{0, [this](const world::HttpRequest& request) {
                               std::lock_guard lock(mutex);
                               mSent.push_back(request);
                               return mAnswer;
                           }};
    std::vector<std::string> logged;
    engine::LogListener listener{
        [this](engine::LogLevel, const std::string& line) { logged.push_back(line); }};
    std::optional<engine::Engine> game{std::in_place};
    Caller* caller = &game->root().add("caller").add<Caller>();
};

}  // namespace game::earlier
