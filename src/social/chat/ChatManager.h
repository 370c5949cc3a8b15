#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "base/settings/LocalPreferences.h"
#include "base/SingletonComponent.h"
#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"

namespace game {

// The chat client. For now there is none: nobody writes, and there is nothing to stop.
class ChatManager : public SingletonComponent<ChatManager>, public ChatClient {
public:
    std::array<bool, 3> newMessage{};  // unread ones, by channel

    void Initialize() {}  // connects, once
    void Stop() {}
    void ChangeRoom(int /*channel*/, const std::string& /*room*/) override {}
    void CheckFooterMarker() override {}
    bool hasNewMessage() const override { return std::ranges::count(newMessage, true) > 0; }

    // The newest line of each room.
    struct Line {
        std::string message;
        int64_t time = 0;
    };
    std::map<std::string, Line> latestLines;
    std::string GetLatestMessageAtRoomByWSLOG(const std::string& room) const override {
        auto found = latestLines.find(room);
        return found == latestLines.end() ? "" : found->second.message;
    }
    int64_t GetLatestTimeByRoomName(const std::string& room) const override {
        auto found = latestLines.find(room);
        return found == latestLines.end() ? 0 : found->second.time;
    }
    int64_t LoadLatestTimeAtRoom(const std::string& room) const override {
        return toNumber<int64_t>(localPreferences().getText("CHAT_TIME_" + room));
    }
};

}  // namespace game
