#pragma once

#include <functional>
#include <string>

#include "assets/connection/HTTPConnection.h"
#include "assets/storage/FilePersistence.h"

namespace game {

// The framework's login: a token that its service gives on the first start and renews when it is
// refused. No part of the game waits for it.
class AuthRouter {
public:
    enum class AuthState { None, Booting, BootFailed, Logon, Logout, Refreshing, RefreshFailed };
    using Failed = std::function<void(int code, const std::string& reason)>;

    // What is asked of the service is asked in the bag.
    AuthRouter(const FilePersistence& files, HTTPConnection& http, Bag& work)
        : mFiles(files), mHttp(http), mWork(work) {}
    void begin();  // asks for a token if there is none

    AuthState state() const { return authState; }
    bool Auth_IsAuthenticated() const { return authState == AuthState::Logon; }
    // Each is called at once, too, if it has come to that already.
    void Auth_SetOnAuthenticated(std::function<void()> action);
    void Auth_SetOnBootAuthFailed(Failed action);
    void Auth_SetOnRefreshAuthFailed(Failed action);
    bool Auth_AttemptAuthenticationIfNeed();  // false: there is no need
    // Empty, or why the token couldn't be given up.
    std::string Auth_Logout();

    void Expired();                     // the token has been refused
    std::string authorization() const;  // the header that tells who asks

private:
    // Getting the first token, and getting a new one.
    struct Errand;
    static const Errand kBoot, kRefresh;
    void run(const Errand& errand);
    Routine<> ask(const Errand& errand);

    const FilePersistence& mFiles;
    HTTPConnection& mHttp;
    Bag& mWork;
    AuthState authState = AuthState::None;
    int bootRetryCount = 0, tokenRefreshRetryCount = 0;
    std::function<void()> onAuthenticated = [] {};
    Failed onBootAuthFailed = [](int, const std::string&) {},
           onRefreshAuthFailed = onBootAuthFailed;
};

}  // namespace game
