#pragma once

#include <vector>

#include "battle_view/actors/CharacterUnit.h"

namespace game {

// Shows whom to watch: a pool of light lies under each dancer for as long as she performs, and the
// others are a shade darker meanwhile.
class Spotlight : public Component {
public:
    void follow(CharacterUnit& performer) { mPerformers.push_back(&performer); }

    void onLateUpdate(const Tick& tick) override;

private:
    void light(CharacterUnit& unit, float step) const;

    std::vector<Ref<CharacterUnit>> mPerformers;
    float mShade = 0;  // on all without a light, from 0 to 1
};

}  // namespace game
