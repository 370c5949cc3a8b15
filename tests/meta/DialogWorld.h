#pragma once

#include "engine/app/App.h"
#include "net/SampleWorld.h"
#include "pool/PoolFixture.h"

// An empty screen over which dialogs are opened by their ids, once logIn() or become() has brought
// a player.
struct DialogWorld : SampleWorld {
    DialogWorld() {
        ShellFixture::game.app.resources.addFolder(world::GameServer::dataFolder() + "/assets");
        pool.setPlayerLevelUpViewWait(true);
    }

    // With nothing but what the server has kept.
    void restart() {
        startServer();
        logIn();
    }
    void open(const char* id, std::any argument = {}) {
        screens.AddDialog(id, std::move(argument));
        waitFor(id);
        pilot.play(0.3);
    }
    void waitForNoDialog() { waitFor(game::ScreenName::Initialize); }

    // What a method is sent from now on, call by call.
    using Sent = std::vector<std::vector<std::optional<std::string>>>;
    const Sent& sentTo(const std::string& method) {
        auto sent = std::make_shared<Sent>();
        server->rewrite(method, [sent](const auto& arguments, std::string result) {
            sent->push_back(arguments);
            return result;
        });
        return *sent;
    }

    // Pictures stay in build/.../dialogs.
    void picture(const std::string& name) { pictureIn("dialogs", name); }
};
