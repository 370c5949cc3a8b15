#include "engine/app/App.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/gfx/Bitmap.h"
#include "engine/gfx/LatePictures.h"
#include "engine/layout/Widgets.h"
#include "engine/platform/StartFailure.h"
#include "engine/sprites/SpriteWidgets.h"
#include "engine/timeline/TimelineWidgets.h"

namespace engine {
namespace {

constexpr double kLongestRefusal = 10;  // seconds without a picture

App* gCurrent = nullptr;

Resources& with(Resources& resources, const std::string& folder) {
    resources.addFolder(folder);
    return resources;
}

Pictures::Source readerOf(const Resources& resources) {
    return std::bind_front(&Resources::read, &resources);
}

// Brings the answers in with the other news from outside.
struct HttpPoll : System {
    Http http;
    void onFrameStart(const Tick&) override { http.poll(); }
};

}  // namespace

std::string App::besideProgram(const std::string& name) {
    char* folder = SDL_GetBasePath();
    std::string path = folder ? folder : "./";
    SDL_free(folder);
    return path + "../" + name;
}

App::App(const Options& options)
    : window(options.title, options.width, options.height, options.isVisible),
      platform(engine.add<Platform>()),
      http(engine.add<HttpPoll>().http),
      pictures(
          engine.add<Pictures>(readerOf(with(resources, options.resources)), renderer.atlas())),
      fonts(engine.add<Fonts>(std::vector{options.resources + "/fonts/maru.ttf",
                                          options.resources + "/fonts/fallback.ttc",
                                          options.resources + "/fonts/symbols.ttf"},
                              [this](auto pixels, int width, int height) {
                                  return renderer.atlas().add(pixels, width, height);
                              })),
      tweens(engine.add<Tweens>()),
      audio(engine.add<Audio>(Audio::Device)),
      ui(engine.add<Ui>(platform, window, renderer)),
      layouts({readerOf(resources), options.texts,
               std::bind_front(&LatePictures::load,
                               &engine.add<LatePictures>(pictures, readerOf(resources)))}),
      mOuter(std::exchange(gCurrent, this)) {
    if (options.isVisible && !options.icon.empty()) {
        std::string error;
        auto icon = decodePicture(resources.read(options.icon).value_or(""), error);
        if (icon) window.setIcon(*icon);
    }
    platform.paused.on(mLife, [this] { audio.setSilent(true); });
    platform.resumed.on(mLife, [this] { audio.setSilent(false); });
    registerWidgets(layouts);
    registerSprites(layouts);
    registerTimeline(layouts);
    layouts.loadStyle("skin.xml");
    layouts.loadStyle("style.xml");
}

App::~App() {
    gCurrent = mOuter;
}

App& App::get() {
    if (!gCurrent) throw std::logic_error("there is no App");
    return *gCurrent;
}

int App::run() noexcept {
    auto clock = [frequency = static_cast<double>(SDL_GetPerformanceFrequency())] {
        return static_cast<double>(SDL_GetPerformanceCounter()) / frequency;
    };
    double last = clock(), shift = 0;
    while (!platform.wantsToQuit) {
        double now = clock(), passed = now - last;
        double wanted = 1.0 / engine.targetFrameRate + shift;
        if (passed < wanted) {
            http.work(wanted - passed);
            continue;
        }
        last = now;
        // After a long stop, the game goes on where it was instead of leaping ahead.
        advance(std::min(passed, 0.25), [&] { return clock() - now; });
        if (ui.refusedFor() > kLongestRefusal) return tellOfLostPicture();
        shift = shiftToRefresh(window.takeWait(), window.refreshTime());
    }
    return 0;
}

void App::advance(double seconds, const std::function<double()>& costSoFar) {
    do {
        double wanted = 1.0 / engine.targetFrameRate;
        // Lists reckon a finger's speed by the frames, and all its moves come in the first.
        bool isTouched = platform.hasPressWaiting() || !ui.touches.fingers().empty();
        double count = isTouched || costSoFar() > wanted ? 1 : std::round(seconds / wanted);
        ui.isCatchingUp = count > 1;
        double part = ui.isCatchingUp ? seconds / count : seconds;
        engine.frame(part);
        seconds -= part;
        // What she does answers what she sees, and so waits for the picture.
        platform.isListening = false;
    } while (ui.isCatchingUp && !platform.wantsToQuit);
    platform.isListening = true;
}

double App::shiftToRefresh(double waited, double refreshTime) {
    constexpr double kAtOnce = 0.001;  // nothing was waited for
    constexpr double kStep = 0.0004;   // too little to be seen, whatever the display tells
    // What takes longer than a refresh does more than wait: it draws without a graphics card.
    if (waited < kAtOnce || waited > refreshTime) return 0;
    return waited < refreshTime / 2 ? -kStep : kStep;
}

}  // namespace engine
