/*
 * Sets up one complete game for the whole process and then moves it on frame by frame. The
 * constructor does the slow part once; open and playUntil carry on with the same player, so what
 * one caller leaves on the screen is what the next one finds.
 */
#include "Town.h"

#include "battle/BattleManager.h"
#include "shell/screens/ScreenManager.h"
#include "Target.h"

using namespace engine;

namespace fuzz {

Town& Town::get() {
    static Town& town = *new Town;  // never ended, like app()
    return town;
}

Town::Town() : game({.folder = scratch(), .width = 640, .height = 360}) {
    world::readAllSpotPages();
    start(bag, world::skipMainStory());
    game.server.play("chatty");
    player.logIn();
    player.comeHome();
    player.frameTime = 0.25;  // the longest that the game has
    auto& battle = game::BattleManager::Instance();
    player.waitFor("a live", [&] { return battle.IsBattleStart(); });
    battle.Stop();
    game.client.app.resources.addFolder(scratch());
}

void Town::open(const char* screen) {
    auto& screens = game::ScreenManager::Instance();
    screens.ChangeScreen(screen);
    player.waitFor(screen, [&] { return screens.GetCurrentScreenId() == screen; });
    player.play(2);
}

bool Town::playUntil(const std::function<bool()>& isSo, double seconds) {
    // With frames of 0.25, 1 second gives at most four steps. The condition is asked before each
    // step and once more at the end, so it must bear being asked twice in a row.
    for (; seconds > 0 && !isSo(); seconds -= player.frameTime) player.play(player.frameTime);
    return isSo();
}

}  // namespace fuzz
