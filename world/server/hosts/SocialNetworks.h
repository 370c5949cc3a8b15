#pragma once

#include <cstdint>
#include <string>

namespace world {

// Stands in for the social networks: it gives out their access tokens, and tells whose one is. A
// token proves one account for some minutes, to whoever has the key in the game server's folder.
class SocialNetworks {
public:
    explicit SocialNetworks(const std::string& folder);

    std::string issueToken(const std::string& network, const std::string& userId) const;
    // The account is "network:id".
    bool proves(const std::string& token, const std::string& account) const;

private:
    std::string tokenFor(const std::string& account, std::int64_t end) const;

    std::string mKey;
};

}  // namespace world
