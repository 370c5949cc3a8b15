/*
 * Sends the game's requests with the framework's headers and sorts what comes back into good and
 * failed. Each Http_ call ends in request(), which refuses without a running framework or a login,
 * and otherwise hands over to sendAuthenticated(). There the headers are made, the request goes
 * out, HttpResponseHandling() judges the answer, and the validator has its say last. A failure is
 * marked by writing a reason into the outcome, so later steps look at isGood() before they add
 * their own. The hooks and the maintenance routine are kept in the one framework object, which the
 * static setters change.
 */
#include "assets/connection/OrvantaHttp.h"

#include <netdb.h>

#include <stdexcept>

#include "assets/framework/Orvanta.h"
#include "engine/core/Log.h"
#include "engine/net/Url.h"

namespace game {

using namespace AuthSettings;

namespace {

// The first that is found. It may take long.
std::string addressOfHost(const std::string& url) {
    std::string host = parseUrl(url).value_or(Url()).host;
    addrinfo* found = nullptr;
    // On an error there is no list to free yet, so throwing here leaks nothing.
    if (int error = getaddrinfo(host.c_str(), nullptr, nullptr, &found)) {
        throw std::runtime_error(text(host, ": ", gai_strerror(error)));
    }
    char address[NI_MAXHOST] = "";
    // NI_NUMERICHOST writes the address in digits instead of looking up a name for it.
    getnameinfo(found->ai_addr, found->ai_addrlen, address, sizeof address, nullptr, 0,
                NI_NUMERICHOST);
    freeaddrinfo(found);
    return address;
}

}  // namespace

// Until another hook is set, the news of a newer app version is only logged.
OrvantaHttp::OrvantaHttp()
    : OnNewAppRequested([](const std::string& version) {
          logInfo("new app version:", version, " is ready on store!");
      }) {}

// --- requests ---

Routine<HttpAnswer> OrvantaHttp::Http_Get(HttpErrand errand) {
    return request("GET", std::move(errand), "");
}
Routine<HttpAnswer> OrvantaHttp::Http_Post(HttpErrand errand, std::string body) {
    return request("POST", std::move(errand), std::move(body));
}
Routine<HttpAnswer> OrvantaHttp::Http_Put(HttpErrand errand, std::string body) {
    return request("PUT", std::move(errand), std::move(body));
}
Routine<HttpAnswer> OrvantaHttp::Http_Delete(HttpErrand errand) {
    return request("DELETE", std::move(errand), "");
}
Routine<HttpByteAnswer> OrvantaHttp::Http_GetByBytes(HttpErrand errand) {
    return HttpByteAnswer::of(Http_Get(std::move(errand)));
}
Routine<HttpByteAnswer> OrvantaHttp::Http_PostByBytes(HttpErrand errand, std::string body) {
    return HttpByteAnswer::of(Http_Post(std::move(errand), std::move(body)));
}
Routine<HttpByteAnswer> OrvantaHttp::Http_PutByBytes(HttpErrand errand, std::string body) {
    return HttpByteAnswer::of(Http_Put(std::move(errand), std::move(body)));
}
// Unlike Http_Delete, this hands the body on, so that the header hook can use it;
// sendAuthenticated() drops it before the sending.
Routine<HttpByteAnswer> OrvantaHttp::Http_DeleteByBytes(HttpErrand errand, std::string body) {
    return HttpByteAnswer::of(request("DELETE", std::move(errand), std::move(body)));
}
Routine<HttpByteAnswer> OrvantaHttp::Http_Post(HttpErrand errand, Bytes body) {
    // The lookup blocks, so it is done aside, with its own copy of the url. If it throws, the
    // request is never sent.
    logInfo("ip:", co_await aside([url = errand.url] { return addressOfHost(url); }));
    co_return co_await Http_PostByBytes(std::move(errand), toText(body));
}
// Not a coroutine: the bytes have become text before this returns, so the caller's buffer needn't
// outlive the call.
Routine<HttpByteAnswer> OrvantaHttp::Http_Put(HttpErrand errand, const Bytes& body) {
    return Http_PutByBytes(std::move(errand), toText(body));
}

Routine<HttpAnswer> OrvantaHttp::request(std::string method, HttpErrand errand, std::string body) {
    // Done before the branch, so that a refusal carries an id as well.
    if (errand.connectionId.empty()) errand.connectionId = newConnectionId("");
    Orvanta* framework = Orvanta::running();
    if (framework && Orvanta::Auth_IsAuthenticated()) {
        co_return co_await carriedOn(
            framework->work,
            framework->sendAuthenticated(std::move(method), std::move(errand), std::move(body)));
    }
    // A refusal is made up here and doesn't pass HttpResponseHandling(), so it neither has the
    // token renewed nor starts the maintenance routine. Only with a framework does it count as a
    // failed login.
    HttpAnswer refused;
    refused.connectionId = errand.connectionId;
    refused.code = ORVANTA_HTTP_CODE_INTERNAL_UNAUTHORIZED;
    refused.reason = framework ? "not authenticated." : "Orvanta is null.";
    refused.status.isAuthFailed = framework != nullptr;
    // The caller gets the refusal a frame later, not within its own call.
    co_await frames(1);
    co_return refused;
}

Routine<HttpAnswer> OrvantaHttp::sendAuthenticated(std::string method, HttpErrand errand,
                                                   std::string body) {
    // The versions go in first, so the hook sees them. What it returns replaces the whole map, and
    // a header it leaves out isn't sent.
    AddFrameworkHeaderParam(errand.headers);
    if (httpRequestHeaderDelegate) {
        errand.headers = httpRequestHeaderDelegate(method, errand.url, errand.headers, body);
    }
    if (method == "DELETE") body.clear();
    HttpAnswer answer = co_await HTTPConnection::send(method, errand, std::move(body));
    HttpResponseHandling(answer);
    std::string reason;
    // Asked only about answers that are still good. An invalid one without a reason gets a
    // standard text, as it is the reason that marks the failure.
    if (answer.isGood() && OnValidateHttpResponse &&
        !OnValidateHttpResponse(method, errand.url, answer, reason)) {
        answer.reason = reason.empty() ? "the response is not valid." : reason;
    }
    co_return answer;
}

// The resource version is sent only once the asset bundles are ready; before that the header is
// left out.
void OrvantaHttp::AddFrameworkHeaderParam(HeaderMap& headers) {
    headers[AUTH_REQUESTHEADER_APPVERSION] = Orvanta::OnAppVersionRequired();
    if (Orvanta::AssetBundle_IsAssetBundleFeatureReady()) {
        headers[AUTH_REQUESTHEADER_RESVERSION] = Orvanta::OnResourceVersionRequired();
    }
}

// --- answers ---

void OrvantaHttp::judge(HttpOutcome& outcome) const {
    // Without a hook the outcome stays as it is.
    if (httpResponseHandlingDelegate) httpResponseHandlingDelegate(outcome);
}

// The field is held by reference: it must outlive the hooks, and a hook put there later works for
// downloads already set up.
DownloadHooks OrvantaHttp::hooksWith(const RequestHeaderHook& field) {
    return {[&field](const std::string& url, HeaderMap headers) {
                return field ? field(url, std::move(headers)) : headers;
            },
            [](HttpOutcome& outcome) { Orvanta::get().judge(outcome); }};
}

// The order matters: forced results first, then the status, then the reason, and news only from
// what is still good.
void OrvantaHttp::HttpResponseHandling(HttpOutcome& outcome) {
    if (Orvanta::forceFailHttp) {
        outcome.reason = "intentional http failure.";
        return;
    }
    // Set before the checks, so that a forced code takes the same path as a real one.
    if (Orvanta::forceSetHttpCodeAsUnauthorized) outcome.code = AUTH_HTTP_CODE_UNAUTHORIZED;
    // Without a positive code neither check runs. Otherwise both do, maintenance first, because
    // each may start something besides giving its result.
    if (outcome.code > 0) {
        outcome.status = {CheckMaintenance(outcome.code), Orvanta::CheckAuthFailed(outcome.code)};
    }
    // Whole division keeps the hundreds: 204 gives 2 and passes, 304 gives 3 and fails. A reason
    // that is already there is kept.
    if (outcome.isGood() && outcome.code / 100 != 2) {
        outcome.reason = BackyardSettings::HTTP_CODE_ERROR_SUFFIX;
    } else if (outcome.isGood() && outcome.status.HasError()) {
        outcome.reason = "good status code but under maintenance or failed to auth or both.";
    }
    if (!outcome.isGood()) return;

    Orvanta::get().hearOfLists(outcome);
    std::string version = outcome.header(AUTH_RESPONSEHEADER_APPVERSION);
    if (!version.empty() && OnNewAppRequested) OnNewAppRequested(version);
}

// An empty action is allowed; new versions are then passed over in silence.
void OrvantaHttp::Debug_SetOverridePoint_OnNewAppRequested(NewApp action) {
    Orvanta::get().OnNewAppRequested = std::move(action);
}

bool OrvantaHttp::IsMaintenance(int code) {
    return Orvanta::forceMaintenance || IsUnderMaintenance(code);
}

// Commits the routine anew for each answer that shows maintenance, so a routine that must not run
// twice at once has to see to that itself.
bool OrvantaHttp::CheckMaintenance(int code) {
    if (!IsMaintenance(code)) return false;
    Orvanta::Mainthread_Commit(Orvanta::get().onMaintenanceAction());
    return true;
}

// A null action brings back the default, so CheckMaintenance() can call the field without testing
// it.
void OrvantaHttp::Maintenance_SetOnMaintenance(std::function<Routine<>()> action) {
    Orvanta::get().onMaintenanceAction = action ? std::move(action) : DefaultOnMaintenance;
}

}  // namespace game
