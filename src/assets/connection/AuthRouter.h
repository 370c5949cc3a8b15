#pragma once

#include <functional>
#include <string>

#include "assets/connection/HTTPConnection.h"

namespace game {

// The framework's login: a token that its service gives on the first start and renews when it is
// refused. No part of the game waits for it.
class AuthRouter {
public:
    enum class AuthState { None, Booting, BootFailed, Logon, Logout, Refreshing, RefreshFailed };
    using Failed = std::function<void(int code, const std::string& reason)>;
    struct Callbacks {
        std::function<void()> onBootSucceeded;
        Failed onBootFailed;
        std::function<void()> onRefreshSucceeded;
        Failed onRefreshFailed;
    };

    // Asks for a token on the first boot; on a later one it has succeeded before this returns.
    AuthRouter(Callbacks callbacks, bool isFirstBoot);
    AuthRouter(const AuthRouter&) = delete;
    AuthRouter& operator=(const AuthRouter&) = delete;

    bool IsLogon() const { return authState == AuthState::Logon; }
    bool IsBootAuthFailed() const { return authState == AuthState::BootFailed; }
    bool IsTokenRefreshFailed() const { return authState == AuthState::RefreshFailed; }

    void Expired();              // the token has been refused
    bool RetryAuthentication();  // false: there is no need
    std::string Logout();        // empty, or why the token couldn't be given up

private:
    // Getting the first token, and getting a new one.
    struct Errand;
    static const Errand FirstBoot, RefreshToken;
    void commit(const Errand& errand);
    Routine<> run(const Errand& errand);
    static Routine<HttpAnswer> ask(const Errand& errand);

    Callbacks mCallbacks;
    AuthState authState = AuthState::None;
    int bootRetryCount = 0, tokenRefreshRetryCount = 0;
};

}  // namespace game
