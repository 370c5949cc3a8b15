#pragma once

#include <string>

namespace engine {

// Reminds the player of the game while it is in the background.
class LocalNotifications {
public:
    virtual ~LocalNotifications() = default;

    virtual bool isPermitted() const = 0;
    virtual void openSettings() = 0;  // where the player may permit it
    virtual void schedule(double seconds, const std::string& title, const std::string& text) = 0;
    virtual void cancelAll() = 0;
};

}  // namespace engine
