/*
 * Keeps one maker for each screen id and turns the root of a layout into a finished screen.
 * Features add their makers first; make() then looks one up, lets it put the class on the root and
 * bind it, writes the id and fits out the canvas, the animations and the tagged objects.
 */
#include "shell/screens/ScreenTable.h"

#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "shell/animation/WindowAnimations.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/screens/ScreenParts.h"

namespace game {
namespace {

// Built at the first call, so that makers can be added even while other static objects are still
// being set up.
auto& makers() {
    static std::unordered_map<std::string, std::function<ScreenBase&(Object&)>> all;
    return all;
}

// Leaves the window whole once it is hidden, for an opening of the screen's own may not touch it.
class ClosingOfWindow : public CloseWindowAnimation {
public:
    // Stops first, so that the animation doesn't go on changing what is put back here. The
    // exchange empties both lists, so a second call restores nothing, and a target that has gone
    // is skipped.
    void onDisable() override {
        Stop();
        for (const auto& entry : std::exchange(scale, {})) {
            if (entry.target) entry.target->scale = entry.from;
        }
        for (const auto& entry : std::exchange(alpha, {})) {
            if (entry.target) entry.target->alpha = entry.from;
        }
    }
};

template <class Animation>
Animation& addAnimation(Object& root, Object& window) {
    auto& animation = root.add<Animation>();
    animation.window = &window;
    animation.windowalpha = window.get<CanvasGroup>();
    if (Object* dim = root.findByTag("dim")) animation.mask = dim->get<CanvasGroup>();
    return animation;
}

// The sheet's camera, and the doings of what the layout has tagged.
void finish(ScreenBase& screen) {
    Object& root = screen.object();
    screen.canvas = root.get<Canvas>();
    if (screen.canvas) {
        CameraManager& cameras = CameraManager::Instance();
        // Relies on ScreenID, which make() therefore sets before it calls finish.
        screen.canvas->camera = screen.ScreenID == ScreenName::DialogNetworkError
                                    ? cameras.dialogcamera
                                    : cameras.camera;
        screen.canvas->reference = ResolutionManager::Instance().GetScalerResolution();
        screen.canvas->fit();
    }
    if (auto* parts = root.get<ScreenParts>()) parts->giveTo(screen);
    if (Object* window = root.findByTag("window")) {
        // Comes after giveTo, so the standard animation is a fallback: one that the layout has
        // named, or the class has set, stays.
        if (!screen.open) screen.open = &addAnimation<OpenWindowAnimation>(root, *window);
        if (!screen.close) screen.close = &addAnimation<ClosingOfWindow>(root, *window);
    }
    // An object has one tag, so at most one of these lines applies to it.
    root.walk([](Object& object) {
        if (object.tag == "safe") object.add<SetCanvasBounds>();
        if (object.tag == "wide") object.add<SetCanvasBounds>(true);
        if (object.tag == "ground") object.add<OnGround>(false);
        if (object.tag == "foot") object.add<OnGround>(true);
        if (object.tag == "background") object.add<BackgroundScaler>();
        return true;
    });
}

}  // namespace

void ScreenTable::addMaker(const std::string& id, Maker maker) {
    // A second maker under the same id replaces the first without a word.
    makers()[id] = std::move(maker);
}

bool ScreenTable::has(const std::string& id) {
    return makers().contains(id);
}

std::set<std::string> ScreenTable::ids() {
    // The set puts the ids in alphabetical order, which the unordered map behind it does not have.
    std::set<std::string> all;
    for (const auto& [id, maker] : makers()) all.insert(id);
    return all;
}

void ScreenTable::clear() {
    makers().clear();
}

ScreenBase& ScreenTable::make(const std::string& id, Object& root) {
    auto found = makers().find(id);
    if (found == makers().end())
        throw std::runtime_error("no class stands behind the screen " + id);
    ScreenBase& screen = found->second(root);
    root.name = screen.ScreenID = id;
    finish(screen);
    return screen;
}

}  // namespace game
