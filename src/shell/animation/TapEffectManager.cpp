/*
 * Follows the first finger and plays an effect at its place, at most once per EFFECTCREATEWAIT
 * while it moves. onStart collects the players, onUpdate decides when an effect is due, and Play
 * takes the next player in the ring.
 */
#include "shell/animation/TapEffectManager.h"

#include "engine/ui/Ui.h"

namespace game {
namespace {

constexpr float kSpeed = 2;

const Camera* cameraOf(const Object& object) {
    // Canvases without a camera are passed over in favour of one further up.
    for (const Object* o = &object; o; o = o->parent()) {
        auto* canvas = o->get<Canvas>();
        if (canvas && canvas->camera) return canvas->camera.get();
    }
    return nullptr;
}

}  // namespace

void TapEffectManager::onStart() {
    animationObject = object().findAll<AEPlayer>();
    for (AEPlayer* player : animationObject) player->Initialize();
}

void TapEffectManager::Play(Vec3 position) {
    if (animationObject.empty()) return;
    AEPlayer& player = *animationObject[playcount];
    // With three players the fourth effect takes the first again, cutting it short if it still
    // runs.
    playcount = (playcount + 1) % animationObject.size();
    player.object().setWorldPosition(position);
    player.SetTime(0);
    player.SetRunSpeed(kSpeed);
    player.Play();
}

void TapEffectManager::onUpdate(const Tick& tick) {
    auto fingers = Ui::get().touches.fingers();
    if (!isTapping || fingers.empty()) {
        secondsTapping = 0;
        oldpos = {};
        isTapping = !fingers.empty();
        if (!isTapping) return;
    }
    secondsTapping -= static_cast<float>(tick.dt);
    Vec2 pixel = fingers.front().pixel;
    // While the wait lasts, oldpos isn't touched, so movement during it still counts afterwards. A
    // finger at rest gets no further effect.
    if (secondsTapping > 0 || std::exchange(oldpos, pixel) == pixel) return;
    secondsTapping = EFFECTCREATEWAIT;
    if (const Camera* camera = cameraOf(object())) {
        Play(camera->view(Ui::get().stage.screen).toWorld(pixel));
    }
}

}  // namespace game
