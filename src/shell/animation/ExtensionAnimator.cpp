/*
 * Finds an animator's players by number and starts named animations on them. The number is looked
 * up among the children at each call, so nothing has to be updated when children change.
 */
#include "shell/animation/ExtensionAnimator.h"

namespace game {

AEPlayer* ExtensionAnimator::playerOf(int layer) const {
    // Only children with a player are counted: among a player, an image and a player, layer 1 is
    // the third child.
    for (size_t i = 0; animator && i < animator->childCount(); ++i) {
        AEPlayer* player = animator->child(i).get<AEPlayer>();
        if (player && layer-- == 0) return player;
    }
    return nullptr;
}

bool ExtensionAnimator::IsPlaying(int layer) const {
    AEPlayer* player = playerOf(layer);
    return player && player->CheckPlay();
}

void ExtensionAnimator::AnimationPlay(const std::string& stateName, int layer) {
    if (!IsPlaying(layer)) ForceAnimationPlay(stateName, layer);
}

void ExtensionAnimator::ForceAnimationPlay(const std::string& stateName, int layer) {
    AEPlayer* player = playerOf(layer);
    if (!player) return;
    player->AESetting(AESettings::load(stateName));
    player->InitializeNoAnchorChange();
    player->OnLoopPlay();
}

void ExtensionAnimator::ChangePlaySpeed(float speed) {
    // The numbers have no gaps, so the first null means that all players have been reached.
    for (int layer = 0; AEPlayer* player = playerOf(layer); ++layer) player->SetRunSpeed(speed);
}

}  // namespace game
