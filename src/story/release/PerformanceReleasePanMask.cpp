/*
 * Moves this object about the screen as a line and shows a new station of the picture with each
 * jump. Execute() builds one sequence from listPanParam: Position steps jump to a start and
 * advance flow through listFlowParam, Move steps sweep the line on from there. The line's tweens
 * live in seq_mask and the picture's drift in seq_stand, and both ways of ending pass through
 * kill(). onBuilt() must have made mLines before the first run.
 */
#include "story/release/PerformanceReleasePanMask.h"

#include "base/device/Services.h"
#include "shell/display/CameraManager.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/release/ShowMaterials.h"

namespace game {
namespace {

constexpr Color color_0{246 / 255.f, 203 / 255.f, 165 / 255.f},
    color_1{205 / 255.f, 231 / 255.f, 200 / 255.f}, color_2{191 / 255.f, 224 / 255.f, 229 / 255.f};
constexpr Color kLineColors[] = {color_0, color_1, color_2};
constexpr Vec2 kBeyondTheEdge{1920, 0}, kDrift{0, -20};

}  // namespace

void PerformanceReleasePanMask::onBuilt(Object&) {
    mLines = makeLineMaterial();
}

// Measured from the x axis, from -180 to 180: (0, 0) to (0, 100) gives 90.
float PerformanceReleasePanMask::GetAim(Vec2 p1, Vec2 p2) {
    return std::atan2(p2.y - p1.y, p2.x - p1.x) * 180 / kPi;
}

void PerformanceReleasePanMask::park() {
    object().layout.position = kBeyondTheEdge;
    object().rotation = {};
}

void PerformanceReleasePanMask::Execute() {
    chooseColors();
    seq_mask.clear();
    park();
    for (Object* part : {imageMaskBase.get(), &imageBg->object(), rectTransformStand.get()}) {
        part->setActive(true);
    }
    flow = 0;
    Sequence pan;
    Vec2 previous;
    // Angles come from the listed places, not from where the object is, so they are settled before
    // anything moves. Wait and Bloom2Iteration leave previous as it was.
    for (const PanParam& step : listPanParam) {
        append(pan, step, previous);
        if (step.Type == PanType::Move || step.Type == PanType::Position) previous = step.Position;
    }
    play(seq_mask, pan.onComplete([this] { kill(); }));
}

void PerformanceReleasePanMask::chooseColors() {
    const PlatformServices* services = platformServices();
    if (services && services->device.model.find("Nexus") != std::string::npos) fallback = true;
    imageBg->material = fallback ? nullptr : mLines;
    if (fallback) imageBg->color = color_0;
    mLines->set("_LineColor0", color_0);
    mLines->set("_LineColor1", color_1);
    mLines->set("_LineColor2", color_2);
}

void PerformanceReleasePanMask::append(Sequence& pan, const PanParam& step, Vec2 previous) {
    const Vec2 to = step.Position;
    const int rate = Engine::get().targetFrameRate;
    switch (step.Type) {
        case PanType::Wait:
            // The shake is part of the wait: Time 1 with a shake of 0.6 leaves 0.4 of rest. A
            // shorter Time still takes the whole shake.
            pan.append(shake(object(), {shakeScaleStrength, shakeScaleStrength}, shakeScaleDuration,
                             shakeScaleVibrato, shakeScaleRandomness, &Object::scale))
                .wait(std::max(0.f, step.Time - shakeScaleDuration));
            break;
        case PanType::Move:
            // Half a turn more lets the rectangle reach back to the start while its pivot leads: a
            // move towards 45 degrees turns it to 225.
            pan.call([this, to, aim = GetAim(previous, to) + 180] { beginLine(to, aim); })
                .append(tween(object(), to, step.Time, placeOf).ease(step.Ease));
            break;
        case PanType::Position:
            pan.call([this, to] {
                   object().layout.position = to;
                   nextStation();
               })
                .wait(1.0 / (rate >= 1 ? rate : 60));
            break;
        case PanType::Bloom2Iteration:
            pan.call([] {
                if (CameraManager::HasInstance()) CameraManager::Instance().SetBloom2Iteration(2);
            });
            break;
    }
}

void PerformanceReleasePanMask::beginLine(Vec2 end, float aim) {
    rectTransformTarget->layout.position = end;
    rectTransformTarget->rotation = object().rotation = {0, 0, aim};
    object().scale = {1, 1, 1};
    // Kept in seq_mask, so that Kill() also calls off a burst that is still due.
    nextFrame(seq_mask, [this] { burstFragments(); });
}

void PerformanceReleasePanMask::nextStation() {
    // Position steps beyond the last station keep its picture and make no sound.
    if (flow >= listFlowParam.size()) return;
    particleSystemFragment->stop();
    object().scale = {};
    rectTransformStand->layout.position = listFlowParam[flow].PositionStand;
    // Otherwise the drift of the station before would go on moving the stand.
    seq_stand.clear();
    play(seq_stand, tweenBy(*rectTransformStand, kDrift, 1, placeOf).ease(Ease::Linear));
    mLines->set("_DrawLine", static_cast<float>(flow));
    if (fallback && flow < std::size(kLineColors)) imageBg->color = kLineColors[flow];
    imageBg->object().setActive(true);
    ++flow;
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::AGENT_RELEASE_MOVE);
}

void PerformanceReleasePanMask::burstFragments() {
    Object& root = particleSystemFragment->object();
    const float turn = rectTransformTarget->rotation.z;
    root.setWorldPosition(rectTransformTarget->worldPosition().xy());
    root.rotation = {0, 0, turn};
    for (ParticleSystem* system : root.findAll<ParticleSystem>(true)) {
        system->settings.angle = {turn, turn};
    }
    particleSystemFragment->play();
}

void PerformanceReleasePanMask::Kill() {
    seq_mask.clear();
    kill();
}

// Also called when the sequence completes by itself, and so leaves seq_mask to Kill().
void PerformanceReleasePanMask::kill() {
    mLines->set("_DrawLine", 0.f);
    seq_stand.clear();
    imageBg->color = {};
    for (Object* part : {imageMaskBase.get(), &imageBg->object(), rectTransformStand.get()}) {
        part->setActive(false);
    }
}

void StaysInPlace::onArrange(DrawState&) {
    const Object& window = *object().parent();
    Matrix back;
    // A window scaled to nothing has no inverse, and leaving here also spares the divisions below
    // a zero. A window merely moved to (100, 0) puts this at (-100, 0); a scale of 2 is met with
    // 0.5.
    if (!window.toParent().invert(back)) return;
    object().setLocalPosition(back.origin);
    object().rotation = window.rotation * -1;
    object().scale = {1 / window.scale.x, 1 / window.scale.y, 1};
}

}  // namespace game
