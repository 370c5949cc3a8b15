#include "assets/connection/OrvantaAuth.h"

#include "assets/framework/Orvanta.h"
#include "base/device/Ciphers.h"
#include "base/settings/BuildSettings.h"

namespace game {

using namespace AuthSettings;

namespace {

constexpr const char* kAuthorization = "Authorization";

std::string storedToken() {
    return Base64::FromString(
        Orvanta::Persist_Load(AUTH_STORED_FRAMEWORK_DOMAIN, AUTH_STORED_TOKEN_FILENAME));
}

// Calls whatever stands in the field then; a copy, for it may put another in its place.
template <class... Arguments>
std::function<void(Arguments...)> current(const std::function<void(Arguments...)>& field) {
    return [&field](Arguments... arguments) {
        if (auto action = field) action(arguments...);
    };
}

}  // namespace

void OrvantaAuth::Authenticate(bool isFirstBoot) {
    Orvanta& framework = Orvanta::get();
    framework.httpRequestHeaderDelegate = OnHttpRequest;
    framework.httpResponseHandlingDelegate = [&framework](HttpOutcome& outcome) {
        framework.HttpResponseHandling(outcome);
    };
    framework.assetBundleListGetRequestHeaderDelegate = Orvanta::OnAssetBundleListGetRequest;
    framework.assetBundlePreloadListGetRequestHeaderDelegate =
        Orvanta::OnAssetBundlePreloadListGetRequest;
    framework.assetBundleGetRequestHeaderDelegate = Orvanta::OnAssetBundleGetRequest;
    AuthRouter::Callbacks callbacks{current(onAuthenticated), current(onBootAuthFailed),
                                    current(onAuthenticated), current(onRefreshAuthFailed)};
    mRouter = std::make_unique<AuthRouter>(std::move(callbacks), isFirstBoot);
}

AuthRouter* OrvantaAuth::router() {
    return Orvanta::orvanta ? Orvanta::orvanta->mRouter.get() : nullptr;
}

bool OrvantaAuth::Auth_IsAuthenticated() {
    return router() && router()->IsLogon();
}

void OrvantaAuth::Auth_SetOnAuthenticated(std::function<void()> action) {
    if (!action || !Orvanta::orvanta) return;
    if (Auth_IsAuthenticated()) action();
    Orvanta::get().onAuthenticated = std::move(action);
}

void OrvantaAuth::Auth_SetOnBootAuthFailed(AuthRouter::Failed action) {
    if (!action || !router()) return;
    if (router()->IsBootAuthFailed()) action(0, "already failed. let's show interface.");
    Orvanta::get().onBootAuthFailed = std::move(action);
}

void OrvantaAuth::Auth_SetOnRefreshAuthFailed(AuthRouter::Failed action) {
    if (!action || !router()) return;
    if (router()->IsTokenRefreshFailed()) {
        action(0, "already failed to refresh token. let's show interface.");
    }
    Orvanta::get().onRefreshAuthFailed = std::move(action);
}

bool OrvantaAuth::Auth_AttemptAuthenticationIfNeed() {
    return router() && router()->RetryAuthentication();
}

std::string OrvantaAuth::Auth_Logout() {
    if (!router()) {
        return "Orvanta is not ready. maybe OverrideoPoints/OnBootApplication, IsFirstBoot, "
               "OnBootAuthRequest or OnBootAuthResponse is not finished yet.";
    }
    if (!router()->IsLogon() && !router()->IsTokenRefreshFailed()) return "not logged in yet.";
    return router()->Logout();
}

// --- for the router ---

OrvantaAuth::Request OrvantaAuth::OnBootAuthRequest() {
    const std::string& credential = BuildSettings::get().authentication.credential;
    return {{{kAuthorization, Base64::FromBytes(credential)}}, "some boot data"};
}

OrvantaAuth::Request OrvantaAuth::OnTokenRefreshRequest() {
    return {{{kAuthorization, storedToken()}}, "some refresh data"};
}

std::string OrvantaAuth::keepToken(const HttpAnswer& answer) {
    bool isKept = Orvanta::Persist_Update(AUTH_STORED_FRAMEWORK_DOMAIN, AUTH_STORED_TOKEN_FILENAME,
                                          answer.body);
    return isKept ? "" : "the token can't be stored.";
}

std::string OrvantaAuth::OnLogout() {
    bool isGone = Orvanta::Persist_Delete(AUTH_STORED_FRAMEWORK_DOMAIN, AUTH_STORED_TOKEN_FILENAME);
    return isGone ? "" : "failed to delete token.";
}

// --- for all other requests ---

HeaderMap OrvantaAuth::OnHttpRequest(const std::string&, const std::string&, HeaderMap headers,
                                     const std::string&) {
    headers[kAuthorization] = storedToken();
    return headers;
}

bool OrvantaAuth::IsAuthFailed(int code) {
    return Orvanta::forceFailAuthentication || IsUnauthorized(code);
}

bool OrvantaAuth::CheckAuthFailed(int code) {
    if (!IsAuthFailed(code)) return false;
    if (router()) router()->Expired();
    return true;
}

}  // namespace game
