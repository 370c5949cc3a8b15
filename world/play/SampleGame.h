#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "app/Boot.h"
#include "engine/pilot/Pilot.h"
#include "server/GameServer.h"

namespace world {

// The whole client with the sample world around it, which keep what they have in one folder.
class SampleGame {
public:
    struct Options {
        std::string folder;
        uint16_t port = 0;  // 0: any that is free; with another one, all downloads are made anew
        int width = 1920, height = 1080;
        bool isVisible = false;
    };
    explicit SampleGame(const Options& options);

    GameServer server;

private:
    // Before the client starts: it finds the server by its settings.
    struct Addresses {
        explicit Addresses(const std::string& server);
    } mAddresses;

public:
    game::Boot client;
};

// Plays a sample game by itself, as a person does. The game's time stands nearly still while the
// server works, so that however slow this machine is, no answer comes late.
class SamplePlayer : public engine::Pilot {
public:
    explicit SamplePlayer(SampleGame& game);

    void waitFor(const std::string& what, const std::function<bool()>& condition);
    void waitFor(const std::string& name);  // until it shows
    void tap(const std::string& name);      // then, too

private:
    SampleGame& mGame;
};

}  // namespace world
