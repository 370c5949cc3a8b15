/*
 * Puts an opened battle display on the bare field and lets half a second pass, so that a test
 * starts with the display in place.
 */
#pragma once

#include "battle_view/BattleTemplates.h"
#include "battle_view/field/BareField.h"
#include "battle_view/hud/BattleUIManager.h"

// The display of the live over a bare field.
struct HudField : BareField {
    game::BattleUIManager& hud =
        **finish(game::instantiateBattleTemplate<game::BattleUIManager>("BattleUI", &root));

    explicit HudField(int width = 1920, int height = 1080) : BareField(width, height) {
        hud.DiplayOpen();
        hud.RunInitAwaken();
        pilot.play(0.5);
    }
};
