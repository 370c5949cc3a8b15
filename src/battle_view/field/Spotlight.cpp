/*
 * Eases light and shade a little each frame instead of switching them. The late update drops the
 * performers that are through, moves one strength shared by the whole field, and then has each
 * unit fade its own pool and tint its figure by what is left of the shade.
 */
#include "battle_view/field/Spotlight.h"

#include <algorithm>

#include "battle/OnField.h"
#include "battle_view/actors/CharacterManager.h"

namespace game {
namespace {

constexpr float kFadeSeconds = 0.3f;
constexpr Color kShade{0.8f, 0.77f, 0.88f, 1};

bool isThrough(const Ref<CharacterUnit>& unit) {
    return !unit || !unit->IsCurrentActive() || unit->GetIsAnimationFinish(0);
}

float fade(float strength, bool isOn, float step) {
    return std::clamp(strength + (isOn ? step : -step), 0.f, 1.f);
}

}  // namespace

void Spotlight::onLateUpdate(const Tick& tick) {
    std::erase_if(mPerformers, isThrough);
    // The clamp in fade ends on exactly 0, so this comparison does become true.
    if (mPerformers.empty() && mShade == 0) return;
    float step = static_cast<float>(tick.dt) / kFadeSeconds;
    // It lasts through the moment between two performances, which would else be a flash.
    mShade = fade(mShade, !mPerformers.empty(), mPerformers.empty() ? step / 4 : step);
    for (const auto& team : field<CharacterManager>().GetCharacterUnits()) {
        for (const auto& unit : team) light(*unit, step);
    }
}

void Spotlight::light(CharacterUnit& unit, float step) const {
    float& pool = unit.light->color.a;
    pool = fade(pool, std::ranges::count(mPerformers, &unit, &Ref<CharacterUnit>::get) > 0, step);
    // The pool lifts the shade: at mShade 1 and pool 0.5 the shade is 0.5, and red becomes 1 - 0.2
    // * 0.5 = 0.9.
    float shade = mShade * (1 - pool);
    unit.skeleton().figure().color = {1 + (kShade.r - 1) * shade, 1 + (kShade.g - 1) * shade,
                                      1 + (kShade.b - 1) * shade, 1};
}

}  // namespace game
