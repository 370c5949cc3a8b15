/*
 * Runs the interface through a frame: touches are updated first, then the tree is gathered and
 * painted camera by camera. If the driver refuses, the time without a picture adds up until a
 * frame succeeds, and `Touches` turns presses and taps down meanwhile.
 */
#include "engine/ui/Ui.h"

#include "engine/core/Log.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Window.h"
#include "engine/platform/Platform.h"
#include "engine/ui/CameraEffect.h"

namespace engine {
namespace {

Ui* gCurrent = nullptr;

}  // namespace

Ui::Ui(Platform& platform, Window& window, Renderer& renderer)
    : touches(platform, stage),
      platform(platform),
      mWindow(window),
      mRenderer(renderer),
      mOuter(gCurrent) {
    // The newest one becomes current and its destructor restores the one before, so they must go
    // in reverse order.
    gCurrent = this;
    stage.screen = window.size();
}

Ui::~Ui() {
    gCurrent = mOuter;
}

Ui& Ui::get() {
    return *gCurrent;
}

void Ui::onFrameStart(const Tick& tick) {
    stage.screen = mWindow.size();
    touches.update(tick);
}

void Ui::onDraw(const Tick& tick) {
    stage.gather(Engine::get().root());
    if (!isCatchingUp) touches.watch();  // she sees nothing of the others
    const bool isPutAway = mWindow.isPutAway();
    if (mRefusedFor > 0 && !isPutAway) mRefusedFor += tick.unscaled;
    try {
        // Nothing is drawn then, but the pictures that were given up are still to be freed.
        if (!isWatched || isCatchingUp || isPutAway) return mRenderer.finish();
        paint(nullptr);
        mWindow.swap();
    } catch (const DriverRefusal& refusal) {
        // Only the first refusal of a row is logged and starts the count.
        if (mRefusedFor > 0) return;
        logError("nothing is drawn: ", refusal.what());
        mRefusedFor = tick.unscaled;
        return;
    }
    if (mRefusedFor > 0) touches.renew(Engine::get().root());  // all that has come meanwhile
    mRefusedFor = 0;
}

// The effect covers cameras up to its own depth: they go into a picture in between, which is drawn
// to the target before the first deeper camera, or at the end. Without that picture, all is
// painted directly.
void Ui::paint(RenderTarget* target) {
    const Camera* changed = effect ? effect->object().get<Camera>() : nullptr;
    RenderTarget* between = changed ? mPicture.of(stage.screen) : nullptr;
    if (!between) changed = nullptr;
    RenderTarget* to = changed ? between : target;
    auto change = [&] {
        effect->draw(mRenderer, between->texture(), target);
        to = target;
        changed = nullptr;
    };
    Painter& painter =
        mRenderer.begin({{}, stage.screen, {0, 0, stage.screen.x, stage.screen.y}}, to, background);
    stage.paint(painter, [&](const Camera* camera) {
        if (changed && camera && camera->depth > changed->depth) change();
        if (camera) mRenderer.begin(camera->view(stage.screen), to);
    });
    if (changed) change();
    mRenderer.finish();
}

void CameraEffect::onEnable() {
    Ui::get().effect = this;
}

void CameraEffect::onDisable() {
    // Another effect may have taken the place since, and must keep it.
    if (Ui::get().effect == this) Ui::get().effect = nullptr;
}

}  // namespace engine
