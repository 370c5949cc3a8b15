/*
 * Starts the whole client on a temporary folder and waits for its first screen, so that tests can
 * feed replies to the pool and see which screen comes to the front.
 */
#pragma once

#include "app/Boot.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"
#include "engine/pilot/Pilot.h"
#include "pool/PoolFixture.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/ScreenTable.h"

// The whole client, for what the pool opens on the screen. Empty screens stand in for the true
// ones.
struct ClientFixture : testing::Test {
    ClientFixture() {
        game.app.resources.addFolder(folder.path());
        pilot.waitFor("start",
                      [&] { return screens.GetCurrentScreenId() == game::ScreenName::Initialize; });
        pilot.play(1);
    }
    template <class Screen = game::ScreenBase>
    void standIn(const std::string& id) {
        engine::files::write(folder / ("layouts/" + id + ".xml"), "<Screen/>");
        game::ScreenTable::add<Screen>(id);
    }
    void reply(const std::string& result) { PoolFixture::reply(game.pool, result); }
    game::ScreenBase* front() {
        pilot.play(0.5);
        return screens.GetScreenBase(screens.CurrentFrontmostScreenId());
    }

    // The order of these members matters: the game takes the folder's path and the pilot takes the
    // game's window, so each is built after what it uses.
    TemporaryFolder folder;
    game::Boot game{{folder.path(), 320, 180, false}};
    engine::Pilot pilot{game.app.window};
    game::ScreenManager& screens = game::ScreenManager::Instance();
};
