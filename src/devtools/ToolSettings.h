#pragma once

#include <string>

#include "engine/records/Fields.h"

namespace game {

// What the tools talk to, from resources/tools.json of this folder.
struct ToolSettings {
    static ToolSettings load();  // of a development build; what is missing is logged and empty

    std::string tracker, trackerKey;
    std::string bannerFolder, testPage, earlierTestServer;
    std::string echoService;  // one that begins with "/" lies on the chat server
    FIELDS(tracker, trackerKey, bannerFolder, testPage, earlierTestServer, echoService)
};

// An address of the tools' settings, whole: one that begins with "/" lies on the game's version
// server, wherever that is.
std::string toolAddress(const std::string& address);
std::string toolAddress(const std::string& address, const std::string& server);  // or on that one

}  // namespace game
