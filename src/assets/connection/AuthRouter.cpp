#include "assets/connection/AuthRouter.h"

#include "assets/framework/Orvanta.h"
#include "base/settings/BuildSettings.h"

namespace game {

using namespace AuthSettings;

struct AuthRouter::Errand {
    AuthState working, failed;
    std::string BuildSettings::Authentication::* address;
    const char* idPrefix;
    OrvantaAuth::Request (*request)();
    std::string (*response)(const HttpAnswer&);
    int AuthRouter::* retries;
    int mostRetries;
    std::function<void()> Callbacks::* onSucceeded;
    Failed Callbacks::* onFailed;
    const bool& isForcedToFail;
    int forcedCode;
    const char* forcedReason;
};

const AuthRouter::Errand AuthRouter::FirstBoot{
    .working = AuthState::Booting,
    .failed = AuthState::BootFailed,
    .address = &BuildSettings::Authentication::boot,
    .idPrefix = AUTH_CONNECTIONID_BOOT_PREFIX,
    .request = Orvanta::OnBootAuthRequest,
    .response = Orvanta::OnBootAuthResponse,
    .retries = &AuthRouter::bootRetryCount,
    .mostRetries = AUTH_FIRSTBOOT_MAX_RETRY_COUNT,
    .onSucceeded = &Callbacks::onBootSucceeded,
    .onFailed = &Callbacks::onBootFailed,
    .isForcedToFail = Orvanta::forceFailFirstBoot,
    .forcedCode = FORCE_FAIL_FIRSTBOOT_CODE,
    .forcedReason = "failed by forceFailFirstBoot = true.",
};
const AuthRouter::Errand AuthRouter::RefreshToken{
    .working = AuthState::Refreshing,
    .failed = AuthState::RefreshFailed,
    .address = &BuildSettings::Authentication::refresh,
    .idPrefix = AUTH_CONNECTIONID_REFRESH_TOKEN_PREFIX,
    .request = Orvanta::OnTokenRefreshRequest,
    .response = Orvanta::OnTokenRefreshResponse,
    .retries = &AuthRouter::tokenRefreshRetryCount,
    .mostRetries = AUTH_TOKENREFRESH_MAX_RETRY_COUNT,
    .onSucceeded = &Callbacks::onRefreshSucceeded,
    .onFailed = &Callbacks::onRefreshFailed,
    .isForcedToFail = Orvanta::forceFailTokenRefresh,
    .forcedCode = FORCE_FAIL_TOKENREFRESH_CODE,
    .forcedReason = "failed by forceFailTokenRefresh = true.",
};

AuthRouter::AuthRouter(Callbacks callbacks, bool isFirstBoot) : mCallbacks(std::move(callbacks)) {
    if (isFirstBoot) {
        commit(FirstBoot);
    } else {
        authState = AuthState::Logon;
        mCallbacks.onBootSucceeded();
    }
}

void AuthRouter::commit(const Errand& errand) {
    authState = errand.working;
    Orvanta::Mainthread_Commit(run(errand));
}

Routine<> AuthRouter::run(const Errand& errand) {
    int& retries = this->*errand.retries;
    HttpAnswer answer = co_await ask(errand);
    while (!answer.isGood() && !answer.status.HasError() && retries < errand.mostRetries) {
        ++retries;
        co_await unscaledSeconds(errand.isForcedToFail ? 0 : 1 << retries);
        answer = co_await ask(errand);
    }
    if (answer.status.HasError()) {
        // During maintenance a first start stays where it is.
        if (&errand == &RefreshToken) authState = errand.failed;
        co_return;
    }
    if (answer.isGood()) {
        retries = 0;
        answer.reason = errand.response(answer);
    }
    if (answer.isGood()) {
        authState = AuthState::Logon;
        (mCallbacks.*errand.onSucceeded)();
    } else {
        authState = errand.failed;
        (mCallbacks.*errand.onFailed)(answer.code, answer.reason);
    }
}

Routine<HttpAnswer> AuthRouter::ask(const Errand& errand) {
    auto [headers, body] = errand.request();
    HttpAnswer answer =
        co_await HTTPConnection::Post({.url = BuildSettings::get().authentication.*errand.address,
                                       .headers = headers,
                                       .connectionId = newConnectionId(errand.idPrefix)},
                                      body);
    if (errand.isForcedToFail) {
        answer.code = errand.forcedCode;
        answer.reason = errand.forcedReason;
    }
    Orvanta::get().judge(answer);
    co_return answer;
}

void AuthRouter::Expired() {
    if (IsLogon() || IsTokenRefreshFailed()) commit(RefreshToken);
}

bool AuthRouter::RetryAuthentication() {
    bool hasNoToken = IsBootAuthFailed() || authState == AuthState::Logout;
    if (!hasNoToken && !IsTokenRefreshFailed()) return false;
    commit(hasNoToken ? FirstBoot : RefreshToken);
    return true;
}

std::string AuthRouter::Logout() {
    std::string reason = Orvanta::OnLogout();
    if (reason.empty()) authState = AuthState::Logout;
    return reason;
}

}  // namespace game
