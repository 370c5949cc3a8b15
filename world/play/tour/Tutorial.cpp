// A new player's whole road, with a picture of everything that is cut out.
#include "engine/ui/ReverseMask.h"
#include "play/Tour.h"
#include "play/TutorialPilot.h"
#include "shell/screens/SceneManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace world {
namespace {

using namespace game;

void play(Tour& tour) {
    using Sight = TutorialPilot::Sight;
    tour.game.server.skipTutorials(false);
    tour.player.logIn();
    TutorialPilot pilot(tour.player);
    bool isSentOff = false;
    Rect seen;
    // Once what is pointed at has come to rest, and the last tap's sparks have gone.
    auto picture = [&](const std::string& name) {
        tour.player.play(1);
        tour.picture(name);
    };
    pilot.onSight = [&](Sight sight) {
        std::string step = std::to_string(TutorialCityManager::Instance().tutorialSequence);
        if (sight == Sight::Name) {
            picture("name");
        } else if (sight == Sight::Finish) {
            picture("finish");
            isSentOff = true;
        } else if (sight == Sight::CutOut || sight == Sight::Message) {
            const auto& mask = *tour.player.find("imageMask")->get<ReverseMask>();
            const Rect& hole = mask.holePlace();
            if (mask.hasHole && hole.w > 0 && std::exchange(seen, hole) != hole)
                picture("step_" + step);
        }
    };
    pilot.playUntil([&] { return isSentOff; });
    tour.player.waitFor("mButtonDownload");
}

const Tour::Entry kEntry("tutorial", play);

}  // namespace
}  // namespace world
