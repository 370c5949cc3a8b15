// What the gacha costs on a large account: opening it from the cache, and ten hearts.
#include "engine/core/Log.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

// Drops the server's own answer and returns five each of the items 11001 to 11010, so that the
// reveal doesn't depend on what was drawn.
std::string withTenHearts(const world::GameServer::Arguments&, std::string) {
    std::string gets;
    for (int i = 0; i < 10; ++i)
        gets += text(i ? "," : "", R"({"num":5,"item_id":)", 11001 + i, "}");
    return text(R"({"gacha_lot":{"gets":[)", gets, "]}}");
}

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    tour.game.server.makeAccountsLarge();
    tour.enterTown("drawer");
    tour.player.play(5);  // the live has been loaded by then
    // The measurement starts right after the change of screen, to catch the frames that open it.
    // Waiting for the button comes afterwards and just makes sure that the next tap finds it.
    auto visit = [&](const char* what) {
        ScreenManager::Instance().ChangeScreen(ScreenName::Gacha);
        measure(what, app, 3);
        tour.player.waitFor("mButtonGacha_x10");
    };
    visit("the gacha opens for the first time");
    tour.player.tap("mButtonBackHome");
    tour.player.play(2);
    visit("the gacha opens from the cache");

    // Has to be in place before the taps below, which lead to the request.
    tour.game.server.rewrite("gacha/lot_gacha", withTenHearts);
    tour.player.tap("mButtonGacha_x10");
    tour.player.tap("button_Type4_Yes");
    tour.player.waitFor("mButtonPerformanceSkip");
    measure("the gacha's stage", app, 5);
    // Follows the stage's five seconds without a pause, so changing the length of one measurement
    // shifts what the other one sees.
    measure("the reveal of ten hearts", app, 5);
}

const world::Tour::Entry kEntry("bench_gacha", run);

}  // namespace
