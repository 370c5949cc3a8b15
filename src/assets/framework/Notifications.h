#pragma once

#include <functional>
#include <map>
#include <string>

namespace game {

// Hands over what the address said by which the system started the game, or called it up.
class Notifications {
public:
    using Parameters = std::map<std::string, std::string>;
    using Receiver = std::function<void(const Parameters&)>;
    // Has a handler called with what the system's side of the program tells under a key.
    using Observe = std::function<void(const std::string& key,
                                       std::function<void(const std::string& value)> handler)>;

    Notifications(const std::string& basePath, Observe observe)
        : mFile(basePath + "/URLSchemeFile"), observerMethod(std::move(observe)) {}
    // It gets at once what came before there was anybody to take it.
    void SetURLSchemeReceiver(Receiver receiver);
    // Leaves an address as the system does while nobody takes it.
    void Debug_WriteURLScheme(std::string rawUrl) const;

    static Parameters ReadURLScheme(const std::string& url);

private:
    std::string mFile;  // where the address waits meanwhile
    Observe observerMethod;
};

}  // namespace game
