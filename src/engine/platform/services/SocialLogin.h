#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "engine/platform/services/Outcome.h"

namespace engine {

struct SocialLoginResult {
    Outcome outcome = Outcome::Failed;
    // When it is done:
    std::string userId;
    std::string accessToken;  // proves the id to a server for a short time; never log or store it
    // When it failed:
    int errorCode = 0;
    std::string error;
};

// Tells who the player is in a social network.
class SocialLogin {
public:
    virtual ~SocialLogin() = default;

    // The player is asked only if the network doesn't know them on this device yet.
    virtual Routine<SocialLoginResult> logIn(std::string network) = 0;
};

}  // namespace engine
