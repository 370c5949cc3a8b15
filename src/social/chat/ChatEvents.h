#pragma once

#include <string>

// What the chat's screen is opened with, and what it listens to.
namespace game {

// The same numbers as the chat's channels.
enum class CHATCHANNELTAB { WORLD, GUILD, PERSONAL };

// Without one, the screen opens on the world's tab.
struct ScreenChatOpenParam {
    CHATCHANNELTAB openchannneltab = CHATCHANNELTAB::WORLD;
    std::string chatId = {};  // the room of a partner; empty: the list of them
};

// The player wants to talk with the partner of that room.
struct ChatPersonalSelectEvent {
    std::string chatId;
};
// Some channel has lines that she hasn't seen.
struct ChatTabMarkerUpdateEvent {};

}  // namespace game
