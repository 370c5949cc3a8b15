#include "app/Boot.h"
#include "engine/platform/SoleRun.h"

int main() {
    engine::SoleRun run(game::Boot::ownFolder());
    if (run.isSecond()) return run.tellOfTheFirst();
    game::Boot game({});
    game.app.run();
}
