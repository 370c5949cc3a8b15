// What the tutorial's overlay costs: over the first live, and at rest.
#include "Allocations.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "play/TutorialPilot.h"

namespace {

void run(world::Tour& tour) {
    tour.game.server.skipTutorials(false);
    tour.skipsMainStory.clear();  // it allocates as it watches
    tour.player.logIn();
    world::TutorialPilot pilot(tour.player);
    auto rest = [&](const char* what) {
        constexpr int kWarmUp = 120, kFrames = 600;
        size_t before = 0, made = 0;
        auto count = [&](int frame) {
            // The warm-up's allocations are left out by noting the counter at frame 120. The
            // difference is written anew in every frame, so the last frame decides.
            if (frame == kWarmUp) before = gAllocations;
            made = gAllocations - before;
        };
        // Comes to 721.5 frames, so that frame 720 still runs and the difference spans exactly 600
        // frames. The half frame keeps rounding from losing the last one.
        measure(what, tour.game.client.app, (kWarmUp + kFrames + 1.5) / 60, count);
        std::printf("    %zu allocations in %d frames\n", made, kFrames);
    };
    auto points = [&] { return tour.player.find("ScreenTutorial/rectTransformCursor") != nullptr; };

    pilot.playUntil(points);
    rest("home, with cut-out and cursor");
    // Checks the cursor again, since the message alone could be there without it.
    pilot.playUntil([&] { return points() && tour.player.find("ScreenTutorial/imageMessage"); });
    rest("the first live, with message, cut-out and cursor");
}

const world::Tour::Entry kEntry("bench_tutorial", run);

}  // namespace
