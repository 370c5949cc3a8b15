// A live that raises the player's rank, and the features that this opens.
#include "play/Tour.h"

namespace world {
namespace {

void play(Tour& tour) {
    tour.enterTown("before_rank");
    tour.player.Pilot::waitFor(
        "the rank-up", [&] { return tour.player.find("ScreenLevelUp"); }, 300);
    tour.visit({
        {"", "", "new_rank", 2.5},
        {"", "textFunctionName", "new_features", 2},
    });
}

const Tour::Entry kEntry("rank_up", play);

}  // namespace
}  // namespace world
