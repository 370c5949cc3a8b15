#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "app/Boot.h"
#include "engine/pilot/Pilot.h"
#include "play/Lockstep.h"
#include "server/GameServer.h"

namespace world {

// The whole client with the sample world around it, which keep what they have in one folder.
class SampleGame {
public:
    struct Options {
        std::string folder;
        uint16_t port = 0;  // 0: any that is free; with another one, all downloads are made anew
        int width = 1920, height = 1080;
        bool isVisible = false;        // and played in true time
        Lockstep::Options steps = {};  // otherwise
    };
    explicit SampleGame(const Options& options);
    static void forgetEarlierGames();  // what the client keeps for as long as its process lives

    GameServer server;

private:
    // Before the client starts: it finds the server by its settings.
    struct Addresses {
        explicit Addresses(const std::string& server);
    } mAddresses;

public:
    game::Boot client;
    Lockstep* const lockstep;  // null in a visible one
};

// Has every page that explains a feature count as read on this device, so that none comes up.
void readAllSpotPages();
// For as long as it runs, the scenes of the main story are skipped, which would hold a boss back.
engine::Routine<> skipMainStory();

// Plays a sample game by itself, as a person does, and with patience.
class SamplePlayer : public engine::Pilot {
public:
    explicit SamplePlayer(SampleGame& game);

    void waitFor(const std::string& what, const std::function<bool()>& condition);
    void waitFor(const std::string& name);  // until it shows
    void tap(const std::string& name);      // then, too
    // Waits for home, and taps through the day's login bonuses and the notice that follows them.
    void comeHome();
};

}  // namespace world
