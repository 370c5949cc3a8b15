#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <random>

#include "app/Boot.h"
#include "engine/core/Errand.h"
#include "engine/net/WebSocket.h"
#include "server/GameServer.h"

namespace world {

// Keeps all that lies outside a client's frames in step with them: at the end of each, the workers
// and the server do what it asked for, and the device's and the server's clocks go by the frames
// alone. So a game runs as fast as the machine allows, and the same way on a slow one.
class Lockstep : public engine::System {
public:
    using Time = std::chrono::system_clock::time_point;
    // 2025-05-10 12:00 in Japan: raids are open, and nobody has her birthday.
    static constexpr Time kNoon{std::chrono::seconds(1746846000)};

    struct Options {
        uint32_t seed = 0;  // of the client's and the server's random numbers
        Time date = kNoon;
        bool isUneven = false;  // loads and answers take some frames, as many as the seed says
    };
    // It lasts as long as the client.
    static Lockstep& begin(game::Boot& client, GameServer& server, const Options& options);
    // Without a server it waits for every answer, but the chat's lines come when they come.
    Lockstep(game::Boot& client, const Options& options);

    // Who plays by hand, without a Lockstep, reads the hours of her device's zone. Before any
    // thread.
    static void takeOwnZone();

    void join(GameServer& server);             // in place of the one before
    void leaveServer() { mServer = nullptr; }  // before that ends

    Time now() const;
    // Time passes on both clocks without a frame, as while a phone sleeps.
    void skip(std::chrono::seconds time);

    std::function<void()> beforeWaiting;  // for whoever measures a frame's own work

    void onDraw(const engine::Tick& tick) override;

private:
    engine::App& mApp;
    GameServer* mServer = nullptr;
    const Options mOptions;
    Time mZero;  // the date at the engine's time 0
    std::mt19937 mDelays;
    engine::Errand::Hold mWorkers;
    engine::WebSocket::Steps mSockets;
};

}  // namespace world
