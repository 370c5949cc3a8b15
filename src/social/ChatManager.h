#pragma once

#include <array>
#include <string>

#include "shell/SingletonComponent.h"

namespace game {

// The chat client. For now there is none: nobody writes, and there is nothing to stop.
class ChatManager : public SingletonComponent<ChatManager> {
public:
    std::array<bool, 3> newMessage{};  // unread ones, by channel

    void Stop() {}
    void ChangeRoom(int /*channel*/, const std::string& /*room*/) {}
    void CheckFooterMarker() {}  // publishes the chat's badge
};

}  // namespace game
