#pragma once

#include <functional>
#include <vector>

#include "engine/layout/Bind.h"
#include "shell/animation/AEPlayer.h"

namespace game {

// Plays several keyframe animations together.
class BattleAEPlay : public Component {
public:
    // The callback runs once for each that completes.
    void PlayPlayer(const std::function<void()>& callback = {}) {
        for (AEPlayer* player : afterEffects) {
            player->SetTime(0);
            player->Play(callback);
        }
    }
    bool IsPlaying() const { return afterEffects.front()->CheckPlay(); }
    void Stop() { object().setActive(false); }

    void onBuilt(Object&) override {
        for (AEPlayer* player : afterEffects) player->Initialize();
    }

private:
    std::vector<AEPlayer*> afterEffects;
    WIDGETS(afterEffects)
};

}  // namespace game
