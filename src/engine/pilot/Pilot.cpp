/*
 * Plays the program by pushing SDL events into the queue and stepping Engine frames, so that input
 * takes the same road as a person's. A name is looked up in the object tree, its middle is taken
 * from the Stage, and that point is turned into the units SDL uses. Gestures spend a frame on each
 * of their steps, so a press and its release are told in different frames. Time is the sum of
 * frameTime, not a clock's. For pictures, the same stage is gathered, painted into a RenderTarget
 * and then searched for flaws.
 */
#include "engine/pilot/Pilot.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Utf.h"
#include "engine/gfx/LatePictures.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Window.h"
#include "engine/platform/Platform.h"

namespace engine {
namespace {

// The first name may lie at any depth below, so a path can leave out the levels between.
// "DialogNotice/mButtonOk" seeks "DialogNotice", then "mButtonOk" below it. If the rest isn't
// there, found stays null and the search goes on to another object of the first name.
Object* findPath(Object& below, std::string_view path) {
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash);
    Object* found = nullptr;
    below.walk([&](Object& object) {
        if (found || !object.isActive()) return false;
        if (object.name != first) return true;
        found = slash == path.npos ? &object : findPath(object, path.substr(slash + 1));
        return !found;
    });
    return found;
}

}  // namespace

Pilot::Pilot(Window& window, bool isWatched) : mWindow(window) {
    Ui::get().isWatched = isWatched;
}

void Pilot::play(double seconds) {
    // The small allowance absorbs rounding: thirty times 1/30 may add up to slightly less than 1,
    // which would cost a 31st frame.
    for (double passed = 0; passed < seconds - 1e-6; passed += frameTime) {
        Engine::get().frame(frameTime);
    }
}

void Pilot::waitFor(const std::string& what, const std::function<bool()>& condition, double most) {
    // The condition is asked before each frame, so one that holds already costs no frame, and it
    // gets its last chance before the time is compared.
    for (double passed = 0; !condition(); passed += frameTime) {
        if (passed > most) throw std::runtime_error("waited in vain for " + what);
        Engine::get().frame(frameTime);
    }
}

Object* Pilot::find(const std::string& name) const {
    return findPath(Engine::get().root(), name);
}

Object& Pilot::need(const std::string& name) const {
    if (Object* found = find(name)) return *found;
    throw std::runtime_error("there is no " + name);
}

// The answer is in pixels from the lower left, as the stage's camera sees the object. An object
// may be in the tree and still have no entry on the stage, which throws.
Vec2 Pilot::middleOf(const Object& object) const {
    const Stage& stage = Ui::get().stage;
    for (const Shown& shown : stage.shown()) {
        const Camera* camera = shown.object == &object ? stage.cameraOf(shown) : nullptr;
        if (camera)
            return camera->view(stage.screen).toPixel(shown.toWorld.apply(shown.rect.center()));
    }
    throw std::runtime_error(object.name + " isn't shown");
}

// Turns a pixel counted from below into window units counted from above, the reverse of what
// Platform does on arrival. With 800x600 units and 1600x1200 pixels, (400, 300) becomes x = 200
// and y = (1200 - 300) * 600 / 1200 = 450. The frame at the end delivers the event before the
// caller goes on.
void Pilot::finger(uint32_t type, Vec2 pixel) {
    int width, height;
    SDL_GetWindowSize(mWindow.handle(), &width, &height);
    Vec2 size = mWindow.size();
    SDL_Event event{};
    event.type = type;
    int x = static_cast<int>(pixel.x * static_cast<float>(width) / size.x);
    int y = static_cast<int>((size.y - pixel.y) * static_cast<float>(height) / size.y);
    if (type == SDL_MOUSEMOTION) {
        event.motion.windowID = SDL_GetWindowID(mWindow.handle());
        event.motion.x = x;
        event.motion.y = y;
    } else {
        event.button.windowID = SDL_GetWindowID(mWindow.handle());
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
        event.button.y = y;
    }
    SDL_PushEvent(&event);
    Engine::get().frame(frameTime);
}

void Pilot::tapAt(Vec2 pixel) {
    finger(SDL_MOUSEBUTTONDOWN, pixel);
    finger(SDL_MOUSEBUTTONUP, pixel);
}

std::optional<Vec2> Pilot::freePlace(const std::string& name) const {
    Object* object = find(name);
    if (!object) return std::nullopt;
    Vec2 place = middleOf(*object);
    TouchTarget* target = Ui::get().touches.targetAt(place);
    // What takes the touch may be a part of the named object or something around it, such as a
    // button around a named label. Any other target means that the place is covered.
    bool isFree =
        target && (target->object().isWithin(*object) || object->isWithin(target->object()));
    return isFree ? std::optional(place) : std::nullopt;
}

void Pilot::tap(const std::string& name) {
    if (insteadOfTap) return insteadOfTap(name);
    std::optional<Vec2> place;
    // The condition leaves its last answer in place. As waitFor returns only when it held, place
    // has a value afterwards and is as fresh as the frame.
    waitFor(name + " to be free to tap", [&] {
        place = freePlace(name);
        return place && !Ui::get().touches.isTooSoon(*place);
    });
    tapAt(*place);
}

void Pilot::hold(const std::string& name, double seconds) {
    holdAt(middleOf(need(name)), seconds);
}

void Pilot::holdAt(Vec2 place, double seconds) {
    finger(SDL_MOUSEBUTTONDOWN, place);
    play(seconds);
    finger(SDL_MOUSEBUTTONUP, place);
}

void Pilot::drag(const std::string& name, Vec2 by, double seconds) {
    dragFrom(middleOf(need(name)), by, seconds);
}

void Pilot::dragFrom(Vec2 from, Vec2 by, double seconds) {
    finger(SDL_MOUSEBUTTONDOWN, from);
    // Half a second at 1/30 gives 15 moves, each a frame long. Even a drag of no length gets two,
    // and the last one reaches the end, so the release itself moves nothing.
    int steps = std::max(2, static_cast<int>(seconds / frameTime));
    for (int i = 1; i <= steps; ++i) {
        finger(SDL_MOUSEMOTION, from + by * (static_cast<float>(i) / static_cast<float>(steps)));
    }
    finger(SDL_MOUSEBUTTONUP, from + by);
}

void Pilot::pinch(const std::string& name, float from, float to) {
    Vec2 middle = middleOf(need(name)), size = mWindow.size();
    // Both fingers are pushed before the one frame, so they go down, move and lift together.
    // Around x = 500 and 100 apart, they are at 450 and 550. SDL wants shares of the window, with
    // y from the top.
    auto both = [&](uint32_t type, float apart) {
        for (int side : {-1, 1}) {
            SDL_Event event{};
            event.type = type;
            event.tfinger.windowID = SDL_GetWindowID(mWindow.handle());
            event.tfinger.fingerId = side;
            event.tfinger.x = (middle.x + static_cast<float>(side) * apart / 2) / size.x;
            event.tfinger.y = 1 - middle.y / size.y;
            SDL_PushEvent(&event);
        }
        Engine::get().frame(frameTime);
    };
    constexpr int kSteps = 6;
    both(SDL_FINGERDOWN, from);
    for (int i = 1; i <= kSteps; ++i)
        both(SDL_FINGERMOTION, lerp(from, to, static_cast<float>(i) / kSteps));
    both(SDL_FINGERUP, to);
}

void Pilot::turnWheel(const std::string& name, float notches) {
    Vec2 place = middleOf(need(name)), size = mWindow.size();
    int width, height;
    SDL_GetWindowSize(mWindow.handle(), &width, &height);
    SDL_Event event{};
    event.type = SDL_MOUSEWHEEL;
    event.wheel.windowID = SDL_GetWindowID(mWindow.handle());
    event.wheel.mouseX = static_cast<int>(place.x / size.x * static_cast<float>(width));
    event.wheel.mouseY = static_cast<int>((1 - place.y / size.y) * static_cast<float>(height));
    // Platform passes preciseY on as notches away from the player, so the sign is turned for
    // positive notches to lead towards the end.
    event.wheel.preciseY = -notches;
    SDL_PushEvent(&event);
    Engine::get().frame(frameTime);
}

void Pilot::type(const std::string& text) {
    // An event holds 31 bytes; no character may be cut.
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        // Goes on by whole characters while they leave room for the closing zero, which the
        // cleared event supplies, as copy writes none. Eleven kana of three bytes are 33 bytes:
        // ten go into the first event, one into the second.
        for (size_t next = at; next < text.size();) {
            nextCodePoint(text, next);
            if (next - at >= SDL_TEXTINPUTEVENT_TEXT_SIZE) break;
            end = next;
        }
        SDL_Event event{};
        event.type = SDL_TEXTINPUT;
        text.copy(event.text.text, end - at, at);
        SDL_PushEvent(&event);
        at = end;
    }
    Engine::get().frame(frameTime);
}

void Pilot::press(int sdlKey) {
    // The event's repeat stays 0, so SDL's part of it says that the key is pressed anew. Down and
    // up each get their own frame.
    for (uint32_t type : {SDL_KEYDOWN, SDL_KEYUP}) {
        SDL_Event event{};
        event.type = type;
        event.key.keysym.sym = sdlKey;
        SDL_PushEvent(&event);
        Engine::get().frame(frameTime);
    }
}

void Pilot::takePicture(const std::string& path, const std::vector<std::string>& onPurpose) {
    Vec2 size = mWindow.size();
    RenderTarget picture(static_cast<int>(size.x), static_cast<int>(size.y));
    // Pictures still on their way must be there before the stage is gathered, or the PNG would
    // lack them.
    if (auto* late = Engine::get().find<LatePictures>()) late->finish();
    Ui::get().stage.gather(Engine::get().root());
    Ui::get().paint(&picture);
    // Written before the flaws are looked for, so the file is there to look at when FlawedPicture
    // is thrown.
    if (!savePng(picture.read(), path)) throw std::runtime_error("can't write " + path);

    std::vector<Flaw> flaws =
        findFlaws(Ui::get().stage, Ui::get().platform.safeArea(size), findFace);
    for (const std::string& name : onPurpose) {
        // A name on this list must be found even if the picture has no flaw; otherwise need
        // throws.
        const Object& meant = need(name);
        std::erase_if(flaws, [&](const Flaw& flaw) { return flaw.object->isWithin(meant); });
    }
    if (flaws.empty()) return;
    std::string message = path + " shows flaws:";
    for (const Flaw& flaw : flaws) message += "\n  " + flaw.describe();
    throw FlawedPicture(message);
}

}  // namespace engine
