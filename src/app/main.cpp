/*
 * Runs the game unless another run already has its folder, and reports a standard exception as a
 * failed start.
 */
#include "app/Boot.h"
#include "engine/platform/SoleRun.h"
#include "engine/platform/StartFailure.h"

int main() try {
    engine::SoleRun run(game::Boot::ownFolder());
    if (run.isSecond()) return run.tellOfTheFirst();
    game::Boot game({});
    return game.app.run();
} catch (const std::exception& error) {
    return engine::tellOfFailedStart(error);
}
