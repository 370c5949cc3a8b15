#pragma once

#include <algorithm>

#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "startup/HomeWorld.h"

// The ready-made player with girls to train and to awaken, and no screen yet.
struct GrowingWorld : HomeWorld {
    static constexpr int kRiceBall = 40401, kSandwich = 40102, kHeart = 40101;

    GrowingWorld() {
        server->play("growing");
        logIn();
    }

    void open(const char* id, std::any argument = {}) {
        screens.AddDialog(id, std::move(argument));
        waitFor(id);
        pilot.play(0.2);
    }
    void waitUntilGone(const char* id) {
        waitFor(std::string("the end of ") + id, [&] { return screens.CheckDisable(id); });
    }
    game::data::agentrec& girl(const std::string& id) { return *pool.getAgentrecData(id); }
    game::data::SD_root& master() { return const_cast<game::data::SD_root&>(pool.getSDPoolAll()); }
    // The next call of it fails, and the player gives up.
    void failing(const std::string& method, const std::string& button) {
        server->next("ok", method);
        pilot.tap(button);
        giveUp();
    }
    void giveUp() {
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitUntilGone(game::ScreenName::DialogNetworkError);
        pilot.play(0.2);
    }
};
