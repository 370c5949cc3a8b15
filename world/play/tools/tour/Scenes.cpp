/*
 * Walks through the test scenes of the development tools, in four parts that play runs one after
 * another from the same menu. Each part expects to begin at that menu and ends inside its last
 * scene, which play then leaves for it. Between its own scenes, a part has to go back to the menu
 * itself. At the end the tour returns to the town by way of the title.
 */
#include "devtools/DevelopmentTools.h"
#include "play/Tour.h"

namespace world {
namespace {

// The tap has to come first, for type names no field.
void write(Tour& tour, const char* field, const char* words) {
    tour.player.tap(field);
    tour.player.type(words);
}

// Chooses from the list before it taps createButton, and steps the animation on twice before the
// picture.
void viewer(Tour& tour) {
    tour.visit({
        {"CharacterViewerScene", "createButton", ""},
        {"characterSkeletonDropDown", "option1", "viewer_names"},
        {"option1", "", ""},
        {"createButton", "", ""},
        {"isLoopButton", "", ""},
        {"changeAnimationButtonInc", "", ""},
        {"changeAnimationButtonInc", "", "viewer", 0.7},
    });
}

void shows(Tour& tour) {
    tour.visit({
        {"TestPlayerScene", "buttonPlay", ""},
        {"buttonPlay", "", "keyframes", 0.6},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"TransitionTestScene", "buttonFadeIn", ""},
        {"buttonFadeIn", "", "transition_in", 0.25},
        {"", "", "transition", 1.3},
        {"buttonFadeOut", "", ""},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"FrameRateScene", "FPSViewer", "frame_rate", 1.5},
    });
}

// The tabs count from zero: the scene opens with ScreenScrollSample_0, and buttons2 brings
// ScreenScrollSample_2, the third.
void lists(Tour& tour) {
    tour.visit({
        {"ScreenSampleScene", "ScreenSample", "screen", 1},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"ScrollSampleScene", "ScreenScrollSample_0", ""},
        {"buttons2", "ScreenScrollSample_2", "tabs", 1.5},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"BannerSample1Scene", "BannerImage", "banners_down", 1},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"BannerSample2Scene", "BannerImage", "banners_across", 1.6},
    });
}

// The first visit stops once the scene is open, because the message has to be typed before
// ButtonSend is tapped.
void scripts(Tour& tour) {
    tour.visit({{"WebSocketScene", "ButtonSend", ""}});
    write(tour, "Input_Log", "こんにちは、テストです");
    tour.visit({
        {"ButtonSend", "", "chat_room"},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"EchoTestScene", "ScreenEchoTest", "echo", 1.5},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"RpcTestScene", "ButtonStartRPC", ""},
        {"ButtonStartRPC", "", "call"},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"LoadAndTextScene", "textUrl", ""},
        {"m_ScrollRect", "", "earlier_client", 1},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"TrackerTestScene", "ScreenTrackerTest", "tracker", 1},
        {"buttonLeave", "ScreenTestMenu", ""},
        {"DownloadSampleScene", "buttonStart", ""},
        {"buttonStart", "", "download", 2.2},
    });
}

// The menu, every test scene, and back to the town through the title.
void play(Tour& tour) {
    tour.enterTown();
    tour.visit(
        {{"mPanelMark", "mPanel", ""}, {"DebugAnimationCheckScene", "ScreenTestMenu", "menu", 1}});
    for (auto part : {viewer, shows, lists, scripts}) {
        part(tour);
        // Leaves the part's last scene. A part that did so itself would leave no such button for
        // this tap, and without the tap the next part wouldn't find the menu.
        tour.visit({{"buttonLeave", "ScreenTestMenu", ""}});
    }
    // The menu leads to the title, not straight to the town, so the town has to be entered a
    // second time.
    tour.player.tap("buttonTitle");
    tour.enterTown();
}

const Tour::Entry kEntry("scenes", play, game::installTools);

}  // namespace
}  // namespace world
