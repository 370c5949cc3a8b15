#include "assets/connection/AuthRouter.h"

#include "base/device/Ciphers.h"
#include "base/settings/BuildSettings.h"

namespace game {
namespace {

constexpr const char* AUTH_STORED_FRAMEWORK_DOMAIN = "framework";
constexpr const char* AUTH_STORED_TOKEN_FILENAME = "token.orvanta";
constexpr int AUTH_MAX_RETRY_COUNT = 3;

}  // namespace

struct AuthRouter::Errand {
    AuthState working, failed;
    std::string BuildSettings::Authentication::*address;
    const char* body;
    int AuthRouter::*retries;
    Failed AuthRouter::*onFailed;
};

const AuthRouter::Errand AuthRouter::kBoot{
    AuthState::Booting, AuthState::BootFailed,       &BuildSettings::Authentication::boot,
    "some boot data",   &AuthRouter::bootRetryCount, &AuthRouter::onBootAuthFailed};
const AuthRouter::Errand AuthRouter::kRefresh{AuthState::Refreshing,
                                              AuthState::RefreshFailed,
                                              &BuildSettings::Authentication::refresh,
                                              "some refresh data",
                                              &AuthRouter::tokenRefreshRetryCount,
                                              &AuthRouter::onRefreshAuthFailed};

void AuthRouter::begin() {
    if (mFiles.FileNamesInDomain(AUTH_STORED_FRAMEWORK_DOMAIN).empty()) {
        run(kBoot);
    } else {
        authState = AuthState::Logon;
        onAuthenticated();
    }
}

void AuthRouter::run(const Errand& errand) {
    authState = errand.working;
    start(mWork, ask(errand));
}

Routine<> AuthRouter::ask(const Errand& errand) {
    const auto& settings = BuildSettings::get().authentication;
    int& retries = this->*errand.retries;
    while (true) {
        HttpRequest request;
        request.method = "POST";
        request.url = settings.*errand.address;
        request.headers.emplace_back("Authorization", &errand == &kBoot
                                                          ? Base64::FromBytes(settings.credential)
                                                          : authorization());
        request.body = errand.body;
        HttpAnswer answer = co_await mHttp.send(std::move(request), mHttp.HTTP_TIMEOUT_SEC);
        if (answer.isGood() &&
            !mFiles.Update(AUTH_STORED_FRAMEWORK_DOMAIN, AUTH_STORED_TOKEN_FILENAME, answer.body)) {
            answer.reason = "the token can't be stored.";
        }
        if (answer.isGood()) {
            retries = 0;
            authState = AuthState::Logon;
            onAuthenticated();
            co_return;
        }
        if (answer.status.HasError()) {
            // During maintenance a first start stays where it is.
            if (&errand == &kRefresh) authState = errand.failed;
            co_return;
        }
        if (retries == AUTH_MAX_RETRY_COUNT) {
            authState = errand.failed;
            (this->*errand.onFailed)(answer.code, answer.reason);
            co_return;
        }
        ++retries;
        co_await unscaledSeconds(1 << retries);
    }
}

void AuthRouter::Expired() {
    if (authState == AuthState::Logon || authState == AuthState::RefreshFailed) run(kRefresh);
}

bool AuthRouter::Auth_AttemptAuthenticationIfNeed() {
    switch (authState) {
        case AuthState::BootFailed:
        case AuthState::Logout:
            run(kBoot);
            return true;
        case AuthState::RefreshFailed:
            run(kRefresh);
            return true;
        default:
            return false;
    }
}

std::string AuthRouter::Auth_Logout() {
    if (authState != AuthState::Logon && authState != AuthState::RefreshFailed) {
        return "not logged in yet.";
    }
    if (!mFiles.Delete(AUTH_STORED_FRAMEWORK_DOMAIN, AUTH_STORED_TOKEN_FILENAME)) {
        return "failed to delete token.";
    }
    authState = AuthState::Logout;
    return "";
}

void AuthRouter::Auth_SetOnAuthenticated(std::function<void()> action) {
    if (Auth_IsAuthenticated()) action();
    onAuthenticated = std::move(action);
}

void AuthRouter::Auth_SetOnBootAuthFailed(Failed action) {
    if (authState == AuthState::BootFailed) action(0, "already failed. let's show interface.");
    onBootAuthFailed = std::move(action);
}

void AuthRouter::Auth_SetOnRefreshAuthFailed(Failed action) {
    if (authState == AuthState::RefreshFailed) {
        action(0, "already failed to refresh token. let's show interface.");
    }
    onRefreshAuthFailed = std::move(action);
}

std::string AuthRouter::authorization() const {
    return Base64::FromBytes(mFiles.Load(AUTH_STORED_FRAMEWORK_DOMAIN, AUTH_STORED_TOKEN_FILENAME));
}

}  // namespace game
