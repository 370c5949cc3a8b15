#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

namespace game {

// What differs from one deployment to the next: addresses, keys and tokens. Read from
// resources/settings.json at the first use.
struct BuildSettings {
    static BuildSettings& get();

    std::string applicationVersion;

    std::string gameServer, versionServer;
    std::string chatServer, viewServer, assetServer;  // until the version file names others
    std::string legalPage, supportAddress;
    std::string addressProbe;  // any address out in the net: by the way to it, the own one is found

    // Where the framework behind the downloads gets its token, and what it shows for the first one.
    struct Authentication {
        std::string boot, refresh, credential;
        FIELDS(boot, refresh, credential)
    } authentication;

    // For the device id that is kept on the device: 16 characters each. With others than those it
    // was written with, it can't be read.
    std::string deviceIdKey = "7720418853096642", deviceIdVector = "7720418853096642";

    // Tokens by which the attribution service knows the game and its events.
    struct Payment {
        std::int32_t shopId = 0;
        std::string token;
        FIELDS(shopId, token)
    };
    struct Attribution {
        std::string appToken, newGame, tutorialEnd, firstVipLevel, firstGuild;
        std::vector<Payment> payments;
        FIELDS(appToken, newGame, tutorialEnd, firstVipLevel, firstGuild, payments)
    } attribution;

    // Ids that the platform's game services gave to the boards.
    struct Leaderboards {
        std::string playerLevel, characterCount;
        FIELDS(playerLevel, characterCount)
    } leaderboards;

    FIELDS(applicationVersion, gameServer, versionServer, chatServer, viewServer, assetServer,
           legalPage, supportAddress, addressProbe, authentication, deviceIdKey, deviceIdVector,
           attribution, leaderboards)
};

}  // namespace game
