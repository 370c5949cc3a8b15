// Hearts fall into a bottle, and a new girl comes to town.
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/release/ArgumentScreenPerformancePieceParam.h"

namespace world {
namespace {

using namespace game;

// Opens the show of hearts by hand over the town, with pieces for two girls, and pictures it
// moment by moment.
void play(Tour& tour) {
    tour.enterTown("hearts");
    ScreenManager::Instance().AddDialog(
        ScreenName::PerformancePiece,
        ArgumentScreenPerformancePieceParam{{{"11001", 6}, {"11007", 8}}, {}});
    // After the one tap the show runs by itself, and each station counts on from the one before. A
    // longer pause at "pulse" would therefore move all later pictures too.
    tour.visit({
        {"", "ScreenPerformancePiece/buttonOutView", "heart_half_full", 1.5},
        {"ScreenPerformancePiece/buttonOutView", "", "first_hearts", 1.2},
        {"", "particleSystemPulse", "pulse", 0.3},
        {"", "particleSystemLineBurst", "heart_shines", 0.3},
        {"", "mImageBgForPan", "first_line", 0.9},
        {"", "", "second_line", 1.5},
        {"", "", "glimpse", 1.5},
        {"", "", "flash", 1.9},
        {"", "", "new_girl", 2},
    });
}

const Tour::Entry kEntry("shows", play);

}  // namespace
}  // namespace world
