// The world live's map in a live: eight figures, and the guild's chat beside them.
#include "events/gvg/map/ScreenGvgMap.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    tour.enterTown("chatty");
    ScreenManager::Instance().ChangeScreen(ScreenName::GvgMap);
    tour.player.tap("buttonChat");
    auto& pool = DataPoolManager::GetInstance();
    int64_t evening = pool.getDayStart() + 20 * 60 * 60;
    tour.game.server.setClock(evening);
    pool.SetDiffTime(evening);
    ScreenGvgMap::loaded()->FixPhase(false);
    tour.player.play(4);
    measure("the map in a live", tour.game.client.app, 15);
}

const world::Tour::Entry kEntry("bench_worldlive", run);

}  // namespace
