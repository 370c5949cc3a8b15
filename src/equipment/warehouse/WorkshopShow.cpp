/*
 * Starts animations from their beginning; playCombine adds the sound and keeps its caller waiting
 * until the animation's time is over.
 */
#include "equipment/warehouse/WorkshopShow.h"

#include "engine/sprites/ParticleSystem.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

void playFromStart(AEPlayer& player) {
    player.Initialize();
    player.SetTime(0);
    player.object().setActive(true);
    player.Play();
    // The particles are optional, and an animation without them plays alone.
    if (auto* sparks = player.object().find<ParticleSystem>()) sparks->play();
}

Routine<> playCombine(Object& stage, AEPlayer& player) {
    stage.setActive(true);
    playFromStart(player);
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::FRAGMENTCOMBINE);
    co_await seconds(player.GetPlayTime());
    stage.setActive(false);
}

}  // namespace game
