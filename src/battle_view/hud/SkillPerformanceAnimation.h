/*
 * Shows a skill's cut-in: SetSprite picks the dancer's picture from the catalogue, then Play runs
 * an animator state on a layer. The picture should be set before playing, as it is locked during
 * the animation.
 */
#pragma once

#include <string>

#include "battle_view/actors/CharacterCatalogues.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/animation/ExtensionAnimator.h"

namespace game {

// What a cut-in shows.
struct SkillPerformanceComponent {
    Image* image;
    Label* text;
    WIDGETS(image, text)

    void SetSprite(SpritePtr sprite) const { image->sprite = std::move(sprite); }
    Image& GetImage() const { return *image; }
};

// The cut-in of a skill: a band with the dancer's picture sweeps across the live.
class SkillPerformanceAnimation : public Component {
public:
    CharacterScriptableObject characterScriptable;

    void ChangeActive(bool isActive) { object().setActive(isActive); }
    void SetSprite(int characterId) {
        // While layer 0 plays, a new picture is dropped, not queued, so the dancer can't change in
        // mid-sweep.
        if (IsPlaying(0)) return;
        component.SetSprite(characterScriptable.GetCharacterSkillImage(characterId));
    }
    void Play(const std::string& state, int layer) { animator().AnimationPlay(state, layer); }
    bool IsPlaying(int layer) const { return animator().IsPlaying(layer); }
    void ChangePlaySpeed(float speed) { animator().ChangePlaySpeed(speed); }

private:
    // Made anew for every call, so this class keeps no animator of its own.
    ExtensionAnimator animator() const { return ExtensionAnimator(object()); }

    SkillPerformanceComponent component;
    WIDGETS(component)
};

}  // namespace game
