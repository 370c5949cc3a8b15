// What 200 walking townspeople, and the effects of a won battle, add to a frame of the battle
// field.

#include "app/Boot.h"
#include "battle/crowd/TraficPersonManager.h"
#include "battle_view/BattleTemplates.h"
#include "battle_view/field/EffectManager.h"
#include "engine/gfx/BatchPainter.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/ui/Canvas.h"
#include "ThreadTime.h"

using namespace game;

namespace {

// All that the program does for a frame, up to where the driver takes over.
double frameCost(App& app, const Camera& camera) {
    // The mean over 500 frames in this thread's processor time. At 0.001 s each they move the
    // world on by only half a second.
    constexpr int kFrames = 500;
    BatchPainter painter;
    double start = threadTime();
    for (int frame = 0; frame < kFrames; ++frame) {
        app.engine.frame(0.001);  // so that no walk ends meanwhile
        painter.clear();
        painter.begin(camera.view(app.ui.stage.screen));
        // Nothing to do for a camera here: the painter has already begun with the one view that is
        // measured.
        app.ui.stage.paint(painter, [](const Camera*) {});
    }
    return (threadTime() - start) / kFrames;
}

// Each step is awaited before the next, so the people exist before they are given their kinds and
// sent on their way.
Routine<> fill(Object& root) {
    auto crowd =
        co_await instantiateBattleTemplate<TraficPersonManager>("TraficPersonManager", &root);
    co_await crowd->CreateTraficPerson(200);
    co_await crowd->ChangeElementTypeTraficPerson({70, 70, 60}, 200);
    crowd->InitMove();
    co_await seconds(1);
    co_await crowd->UpdateTraficPersonMovement({0.8f, 0.4f, 0.1f}, 2);
}

// Starts the effects one after another, each when the Play before it is through, and then lets
// five more seconds pass before the cost is taken.
Routine<> celebrate(EffectManager& effects) {
    for (int effect : {21, 0, 1, 2, 5, 7, 8, 9, 10, 12, 15}) {
        EffectParam param("", effect, {0, 2}, {}, EffectManager::Foot, "", {}, 2);
        co_await effects.Play(param, true, 0);
    }
    co_await seconds(5);
}

}  // namespace

int main() {
    TemporaryFolder folder;
    Boot game({folder.path(), 1920, 1080, false});
    App& app = game.app;
    app.ui.isWatched = false;
    Object& root = app.engine.root().add("Root");
    root.isPersistent = true;
    Camera& camera = root.add<Camera>();
    camera.height = 10;
    root.add<SortGroup>().camera = &camera;
    // 600 frames of a thirtieth are 20 seconds of the game.
    for (int frame = 0; frame < 600; ++frame) app.engine.frame(1 / 30.0);  // the start-up settles
    auto measure = [&](const char* what, Routine<> routine) {
        // Only the difference is printed: 2.0 ms before and 2.6 ms after give 0.600. The
        // EffectManager is made as the argument is evaluated, before this line, so the manager
        // without effects belongs to the base.
        double before = frameCost(app, camera);
        Bag bag;
        // The bag lives until after the second frameCost, so the routine's run is still held while
        // its result is measured.
        for (auto run = start(bag, std::move(routine)); !run->isDone();) app.engine.frame(1 / 30.0);
        std::printf("%s: %.3f ms a frame\n", what, frameCost(app, camera) - before);
    };
    measure("confetti and ten states", celebrate(root.add("effects").add<EffectManager>()));
    EffectManager::Instance().ResetParticles();
    measure("200 townspeople who walk", fill(root));
}
