#pragma once

#include "engine/core/Engine.h"

// What all of the game's code shares: the engine's names, and events by their type.
namespace game {

using namespace engine;

template <class Event>
void publish(const Event& event) {
    Engine::get().broker.publish(event);
}
// Calls `take` with every such event for as long as the bag holds.
template <class Event>
void receive(Bag& bag, std::function<void(const Event&)> take) {
    Engine::get().broker.on<Event>(bag, std::move(take));
}

}  // namespace game
