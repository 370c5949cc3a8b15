// What the live costs: a frame while it is watched, under the stage map and at home, and memory as
// battles pass.
#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/field/BattleCreateObject.h"
#include "battle_view/maps/ScreenBattleStageSelect.h"
#include "FrameCost.h"
#include "Memory.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "ThreadTime.h"

using namespace game;

namespace {

void measureStageMap(world::Tour& tour) {
    constexpr int kTimes = 200;
    ScreenManager& screens = ScreenManager::Instance();
    screens.ChangeScreen(ScreenName::BattleStageSelect,
                         DataPoolManager::GetInstance().getCurrentAreaId());
    tour.player.waitFor("mButtonStageIcon");
    measure("the stage map", tour.game.client.app);
    auto& map = *screens.GetScreen<ScreenBattleStageSelect>(ScreenName::BattleStageSelect);
    // The figure is the mean of 200 rebuilds, each with the engine's frame that follows it.
    // Painting is not part of it.
    double start = threadTime();
    for (int i = 0; i < kTimes; ++i) {
        map.OnChangedStageId();
        tour.game.client.app.engine.frame(1 / 60.0);
    }
    std::printf("a frame that rebuilds its list and icons: %.3f ms\n",
                (threadTime() - start) / kTimes);
}

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    BattleManager& battle = BattleManager::Instance();
    // Plays on until the battle is in the given state, with a limit of 300. The live runs by
    // itself, so states are waited for rather than set.
    auto reach = [&](BattleManager::State state) {
        tour.player.Pilot::waitFor("the live", [&] { return battle.BattleState == state; }, 300);
    };
    tour.enterTown("growing");
    reach(BattleManager::State::Battle);
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
    tour.player.play(1);
    measureStageMap(tour);
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
    tour.player.play(1);
    tour.player.tap("uiTapButton");
    // Waiting for the end and then for the next start makes each pass exactly one battle. Memory
    // is therefore read at the same point of a battle each time, after 20, 40 and so on up to 200,
    // and growth between the figures isn't just a matter of the moment.
    for (int count = 1; count <= 200; ++count) {
        reach(BattleManager::State::Finish);
        reach(BattleManager::State::Battle);
        if (count % 20 != 0) continue;
        std::printf("after %d battles: %.1f MB in use\n", count, heapInUse());
    }
    measure("watched, with its full log open", app);

    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
    // Lets a new battle begin before measuring, so that the figure for home starts from a running
    // battle and not from wherever the last one stood.
    reach(BattleManager::State::Finish);
    reach(BattleManager::State::Battle);
    // Must be taken before the live is stopped and its field destroyed, as nothing here starts it
    // again. The second figure is subtracted from this one: 2.5 ms with it and 2.0 ms without
    // would be printed as 0.5 ms.
    double with = measure("home", app);
    battle.Stop();
    field<BattleCreateObject>().object().destroy();
    std::printf("the live adds %.3f ms\n", with - measure("home without a live", app));
}

const world::Tour::Entry kEntry("bench_live", run);

}  // namespace
