#pragma once

#include <functional>
#include <memory>
#include <string>

#include "assets/connection/AuthRouter.h"

namespace game {

// Orvanta's login as the game sees it, and what is sent and kept for it.
class OrvantaAuth {
public:
    // Once, at the boot: sets the hooks of all requests, and sees to a token.
    void Authenticate(bool isFirstBoot);

    static bool Auth_IsAuthenticated();
    // Each is called at once, too, if it has come to that already. A null one is ignored, and so
    // are those for a failure before the boot.
    static void Auth_SetOnAuthenticated(std::function<void()> action);
    static void Auth_SetOnBootAuthFailed(AuthRouter::Failed action);
    static void Auth_SetOnRefreshAuthFailed(AuthRouter::Failed action);
    static bool Auth_AttemptAuthenticationIfNeed();  // false: there is no need
    static std::string Auth_Logout();                // empty, or why the token couldn't be given up

    // --- for the router; a text that is given back is empty, or tells what failed ---
    struct Request {
        HeaderMap headers;
        std::string body;
    };
    static Request OnBootAuthRequest();
    static std::string OnBootAuthResponse(const HttpAnswer& answer) { return keepToken(answer); }
    static Request OnTokenRefreshRequest();
    static std::string OnTokenRefreshResponse(const HttpAnswer& answer) {
        return keepToken(answer);
    }
    static std::string OnLogout();

    // --- for all other requests ---
    static HeaderMap OnHttpRequest(const std::string& method, const std::string& url,
                                   HeaderMap headers, const std::string& body);  // adds the token
    static bool IsUnauthorized(int code) {
        return code == AuthSettings::AUTH_HTTP_CODE_UNAUTHORIZED;
    }
    static bool IsAuthFailed(int code);     // or ordered to seem so
    static bool CheckAuthFailed(int code);  // the same, and if so has the token renewed

private:
    static AuthRouter* router();  // null before the boot
    static std::string keepToken(const HttpAnswer& answer);

    std::unique_ptr<AuthRouter> mRouter;
    std::function<void()> onAuthenticated;
    AuthRouter::Failed onBootAuthFailed, onRefreshAuthFailed;
};

}  // namespace game
