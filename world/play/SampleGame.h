#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "app/Boot.h"
#include "engine/pilot/Pilot.h"
#include "play/Lockstep.h"
#include "server/GameServer.h"

namespace world {

// The whole client, on a device that plays in the sample world at that address.
class SampleDevice {
public:
    struct World {
        std::string address, folder;
    };
    // One that another process serves; nothing if nobody answers there.
    static std::optional<World> findWorld(const std::string& address);
    SampleDevice(const World& world, const game::Boot::Options& options);

private:
    // Before the client starts: it finds the server by its settings.
    struct Addresses {
        explicit Addresses(const std::string& server);
    } mAddresses;

public:
    game::Boot client;
};

// Before the device: a base, so that it is there first and goes last.
struct OwnWorld {
    GameServer server;
};

// A device with a sample world of its own, which keep what they have in one folder. Where
// nobody watches, new players have the tutorial behind them until the server is told otherwise.
class SampleGame : public OwnWorld, public SampleDevice {
public:
    struct Options {
        std::string folder;
        uint16_t port = 0;  // 0: the one that it had in this folder before, or any that is free
        int width = 1920, height = 1080;
        bool isVisible = false;               // and played in true time
        Lockstep::Options steps = {};         // otherwise
        game::Boot::Install tools = nullptr;  // with them, the server is one for development
    };
    explicit SampleGame(const Options& options);
    static void forgetEarlierGames();  // what the client keeps for as long as its process lives

    Lockstep* const lockstep;  // null in a visible one
};

// Has every page that explains a feature count as read on this device, so that none comes up.
void readAllSpotPages();
// The same for all that is said in the world's chat, so that no badge tells of it.
void readWorldChat();
// For as long as it runs, the scenes of the main story are skipped, which would hold a boss back.
engine::Routine<> skipMainStory();

// The buttons that lead a new player into town.
inline constexpr const char* kWayIn[] = {
    "DialogWayToStartChoice/mButtonStart",    "DialogRuleAgreement/mToggleAgree",
    "DialogRuleAgreement/mButtonYes",         "mButtonDownload",
    "DialogMultipurpose/button_Type2_Decide", "mTitleButtons/mButtonStart"};

// Plays a sample game by itself, as a person does, and with patience.
class SamplePlayer : public engine::Pilot {
public:
    explicit SamplePlayer(SampleDevice& device);

    void waitFor(const std::string& what, const std::function<bool()>& condition);
    void waitFor(const std::string& name);  // until it shows
    void tap(const std::string& name);      // then, too
    // From the start or a return to the title, through the agreement and the download where they
    // are due, until she could log in.
    void reachTitle();
    void logIn();  // the same, and on until the title has gone
    // Waits for home, and taps through the day's login bonuses and the notice that follows them.
    void comeHome();
};

}  // namespace world
