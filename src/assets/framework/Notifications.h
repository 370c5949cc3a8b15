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

    explicit Notifications(std::string basePath) : mFile(basePath + "/URLSchemeFile") {}
    // It gets at once what came before there was anybody to take it.
    void SetURLSchemeReceiver(Receiver receiver);
    // What the system's side of the program tells: "URLScheme:" and the address.
    void OnNativeEvent(const std::string& param);

    static Parameters ReadURLScheme(const std::string& url);

private:
    std::string mFile;  // where the address waits meanwhile
    Receiver mReceiver;
};

}  // namespace game
