#pragma once

#include <functional>
#include <span>
#include <vector>

#include "shell/animation/AEPlayer.h"

namespace game {

// The cheers that go up where the townspeople reach a team: the animations below its first child,
// of which the first half is the player's. It is found by the tag "TraficAE".
class TraficUnitAfterEffect : public Component {
public:
    void onStart() override;

    // The callback runs for each animation that ends.
    void PlayPlayer(const std::function<void()>& callback = {}) { play(half(true), callback); }
    void PlayEnenmy(const std::function<void()>& callback = {}) { play(half(false), callback); }
    // Waits for the cheers to end, and hides those of the sides named.
    Routine<> EnemyAEReset(bool isPlayer, bool isEnemy);

private:
    using Players = std::span<const Ref<AEPlayer>>;
    Players half(bool isPlayer) const;
    static void play(Players players, const std::function<void()>& callback);

    std::vector<Ref<AEPlayer>> afterEffects;
};

}  // namespace game
