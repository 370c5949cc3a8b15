#pragma once

#include <functional>
#include <memory>

#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"

namespace fuzz {

// The whole game in its sample world, with a guild's member at home and the live stopped, for what
// can only be read there.
class Town {
public:
    static Town& get();  // made when it is first wanted

    void open(const char* screen);
    // False if it isn't so within that time.
    bool playUntil(const std::function<bool()>& isSo, double seconds);

    world::SampleGame game;
    world::SamplePlayer player{game};
    engine::Bag bag;

private:
    Town();

    std::shared_ptr<const void> mNoRankUps = game.client.pool.holdLevelUps();
};

}  // namespace fuzz
