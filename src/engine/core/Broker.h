#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Signal.h"

namespace engine {

// Carries plain event records from whoever publishes them to whoever asked for their type.
// Delivery is immediate and in the order of subscribing.
class Broker {
public:
    template <class Event>
    void on(Bag& bag, std::function<void(const Event&)> handler) {
        channel<Event>().on(bag, std::move(handler));
    }
    // Only the next event of this type.
    template <class Event>
    void onFirst(Bag& bag, std::function<void(const Event&)> handler) {
        channel<Event>().onFirst(bag, std::move(handler));
    }
    template <class Event>
    void publish(const Event& event) {
        channel<Event>().raise(event);
    }

private:
    template <class Event>
    Signal<const Event&>& channel() {
        auto& held = mChannels[typeid(Event)];
        if (!held) held = std::make_shared<Signal<const Event&>>();
        return *static_cast<Signal<const Event&>*>(held.get());
    }

    std::unordered_map<std::type_index, std::shared_ptr<void>> mChannels;
};

}  // namespace engine
