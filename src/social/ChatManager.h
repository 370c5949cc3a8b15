#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "pool/Values.h"
#include "shell/LocalPreferences.h"
#include "shell/SingletonComponent.h"

namespace game {

// The chat client. For now there is none: nobody writes, and there is nothing to stop.
class ChatManager : public SingletonComponent<ChatManager> {
public:
    std::array<bool, 3> newMessage{};  // unread ones, by channel

    void Initialize() {}  // connects, once
    void Stop() {}
    void ChangeRoom(int /*channel*/, const std::string& /*room*/) {}
    void CheckFooterMarker() {}  // publishes the chat's badge

    // The newest line of each room. Times are Unix milliseconds; 0 stands for never.
    struct Line {
        std::string message;
        int64_t time = 0;
    };
    std::map<std::string, Line> latestLines;
    std::string GetLatestMessageAtRoomByWSLOG(const std::string& room) const {
        auto found = latestLines.find(room);
        return found == latestLines.end() ? "" : found->second.message;
    }
    int64_t GetLatestTimeByRoomName(const std::string& room) const {
        auto found = latestLines.find(room);
        return found == latestLines.end() ? 0 : found->second.time;
    }
    // Up to when the player has read it.
    static int64_t LoadLatestTimeAtRoom(const std::string& room) {
        return toNumber<int64_t>(localPreferences().getText("CHAT_TIME_" + room));
    }
    // The other player in a room for two.
    static std::string getParsonalUIDByRoomName(std::string room) {
        std::erase(room, '*');
        return room;
    }
};

}  // namespace game
