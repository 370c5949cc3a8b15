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
    template <class T>
    T& widget(const std::string& name) {
        engine::Object* found = pilot.find(name);
        if (!found) throw std::runtime_error(name + " doesn't show");
        return *found->get<T>();
    }
    std::string textOf(const std::string& name) { return widget<engine::Label>(name).text(); }
    bool isUsable(const std::string& name) { return widget<engine::Button>(name).isInteractable(); }
    long timesAsked(const std::string& method) const {
        return std::ranges::count(server->asked(), method);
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
