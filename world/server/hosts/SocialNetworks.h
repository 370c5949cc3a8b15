#pragma once

#include <string>

namespace world {

// Stands in for the social networks: it gives out their access tokens, and tells whose one is. A
// token proves one account for some minutes, and only to servers of the same process.
class SocialNetworks {
public:
    static std::string issueToken(const std::string& network, const std::string& userId);
    // The account is "network:id".
    static bool proves(const std::string& token, const std::string& account);
};

}  // namespace world
