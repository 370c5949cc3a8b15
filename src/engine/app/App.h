#pragma once

#include <functional>
#include <string>

#include "engine/anim/Tweens.h"
#include "engine/audio/Audio.h"
#include "engine/core/Engine.h"
#include "engine/gfx/Pictures.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Window.h"
#include "engine/io/Resources.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/net/Http.h"
#include "engine/platform/Platform.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Ui.h"

namespace engine {

// A window with the whole engine behind it, made in the order in which its parts need each other.
class App {
public:
    struct Options {
        std::string title;
        int width = 1920, height = 1080;
        bool isVisible = true;
        std::string icon;  // a picture among the resources
        std::string resources = besideProgram("resources");
        std::function<std::string(const std::string& id)> texts;  // of layouts; none: the id itself
    };
    explicit App(const Options& options);
    ~App();
    App(const App&) = delete;
    App& operator=(const App&) = delete;
    static App& get();  // the one made last; throws when there is none

    // Plays until the window is closed, or the driver draws no more, and gives the program's
    // result. An error ends the program where it happens, for the crash report.
    int run() noexcept;

    // Moves the game on by these seconds, in as many frames as they should have had. Only the last
    // is painted; once the others have cost more than a frame may, it takes all that is left.
    void advance(double seconds, const std::function<double()>& costSoFar);

    // By how much the next frame starts later than its time, or earlier, so that pictures come to
    // be ready half-way between two refreshes: then each stays for as many as the others, though
    // their costs vary. The last one has waited so long for the display to take it.
    static double shiftToRefresh(double waited, double refreshTime);

    // A file or folder of the build, by the place of the running program.
    static std::string besideProgram(const std::string& name);

    Resources resources;
    Window window;
    Renderer renderer;
    Engine engine;
    Platform& platform;
    Http& http;
    Pictures& pictures;
    Fonts& fonts;
    Tweens& tweens;
    Audio& audio;
    Ui& ui;
    LayoutLoader layouts;

private:
    App* mOuter;
    Bag mLife;
};

}  // namespace engine
