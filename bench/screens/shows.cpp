// What the frames of the piece show and of the release cost, over home.
#include "battle/BattleManager.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/release/ArgumentScreenPerformancePieceParam.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    tour.enterTown("hearts");
    tour.player.play(5);  // the live has been loaded by then
    BattleManager::Instance().Stop();
    measure("home alone", app, 10);
    ScreenManager::Instance().AddDialog(ScreenName::PerformancePiece,
                                        ArgumentScreenPerformancePieceParam{{{"11012", 20}}, {}});
    tour.player.waitFor("particleSystemPiece");
    tour.player.play(0.2);
    measure("the piece show", app, 10.4);
    tour.player.waitFor("mImageBgForPan");
    measure("the release", app, 10.2);
}

const world::Tour::Entry kEntry("bench_shows", run);

}  // namespace
