#include "characters/widgets/LivingVessamor.h"

#include <cmath>
#include <numbers>

#include "base/helpers/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Ui.h"
#include "shell/display/ResolutionManager.h"

namespace game {
namespace {

constexpr double kBreath = 3.6, kSway = 7.3;  // seconds of one
constexpr double kBlink = 0.13, kPleased = 1.6, kHop = 0.38;
constexpr float kHopHeight = 26;

float wave(double time, double length) {
    return static_cast<float>(std::sin(2 * std::numbers::pi * time / length));
}

// "..._0101.png" with another last digit.
std::string companion(std::string path, char digit) {
    constexpr std::string_view kEnd = "1.png";
    if (!path.ends_with(kEnd)) return "";
    path[path.size() - kEnd.size()] = digit;
    return path;
}

// From the interface's area down to the window's edge, on which she stands.
float roomBelow() {
    const ResolutionManager& resolution = ResolutionManager::Instance();
    float unitsAPixel = resolution.GetScreenResolution().y / Ui::get().stage.screen.y;
    return resolution.GetSafeArea().y * unitsAPixel;
}

}  // namespace

// Before she first moves: switched on in the middle of a frame, she is updated ahead of her start.
void LivingVessamor::onCreate() {
    mPlace = object().layout.position;
}

void LivingVessamor::onStart() {
    for (Object* above = object().parent(); above; above = above->parent()) {
        if (above->get<Clip>()) break;  // it would cut her off
        mIsWithinBounds |= above->get<SetCanvasBounds>() != nullptr;
    }
    if (touch) touch->tapped.on(life(), [this](const Touch&) { mPleasedAt = mTime; });
}

void LivingVessamor::onUpdate(const Tick& tick) {
    mTime += tick.dt;
    if (mTime > mNextBlink + kBlink) mNextBlink = mTime + 1.5 + 0.1 * randomBelow(40);
    // While she is hidden, or another girl is on her way, no other face must show.
    bool isHere = picture->object().isActiveSelf() && !picture->isLoading();
    loadCompanions(isHere ? picture->path() : std::string_view());
    move();

    bool isPleased = mTime < mPleasedAt + kPleased && pleased->image().sprite;
    bool isBlink = !isPleased && mTime >= mNextBlink && blinking->image().sprite;
    pleased->image().setEnabled(isPleased);
    blinking->image().setEnabled(isBlink);
    picture->image().setEnabled(!isPleased && !isBlink);
}

void LivingVessamor::onDisable() {
    if (!picture || !blinking || !pleased) return;  // all of it is going away
    loadCompanions("");
    picture->image().setEnabled(true);
}

void LivingVessamor::loadCompanions(std::string_view shown) {
    if (shown == mPath) return;
    mPath = shown;
    mPleasedAt = -100;
    blinking->show(companion(mPath, '2'));
    pleased->show(companion(mPath, '3'));
}

void LivingVessamor::move() {
    float breath = wave(mTime, kBreath);
    object().scale = {1 - 0.003f * breath, 1 + 0.007f * breath, 1};
    object().rotation.z = 0.5f * wave(mTime, kSway);
    double hop = (mTime - mPleasedAt) / kHop;
    float height = hop < 1 ? kHopHeight * wave(hop, 2) : 0;
    object().layout.position = mPlace + Vec2{0, height - (mIsWithinBounds ? roomBelow() : 0)};
}

}  // namespace game
