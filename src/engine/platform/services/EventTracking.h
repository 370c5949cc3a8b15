#pragma once

#include <string>

namespace engine {

// Something the player did; worth an amount of money if they paid.
struct TrackedEvent {
    std::string token;  // the tracking service's name of it
    double amount = 0;
    std::string currency = "";
};

// Tells the makers what their advertisements bring.
class EventTracking {
public:
    virtual ~EventTracking() = default;

    virtual void start(const std::string& appToken) = 0;
    virtual void track(const TrackedEvent& event) = 0;
};

}  // namespace engine
