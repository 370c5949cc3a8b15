// Each tour has a game of its own. Here one game goes round the main screens, again and again.
#include "Allocations.h"
#include "Memory.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    using namespace ScreenName;
    tour.game.server.makeAccountsLarge();
    tour.enterTown("member");
    for (int round = 1; round <= 4; ++round) {
        double most = 0, held = 0;
        for (const char* id : {Jinei, Lesson, Souko, EquipOmikuji, Gacha, Shop, PvpShop, Chat, Etc,
                               StorySelect, GvgTop, GvgMap, Quest, CityHome}) {
            ScreenManager::Instance().ChangeScreen(id);
            tour.player.play(3);
            tour.game.client.app.ui.paint(nullptr);
            most = std::max(most, held = heapInUse() - heapOfServers());
        }
        std::printf("round %d: at most %.0f MB, at its end %.0f MB, with the driver's heap\n",
                    round, most, held);
    }
}

const world::Tour::Entry kEntry("bench_rounds", run);

}  // namespace
