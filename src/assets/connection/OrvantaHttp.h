#pragma once

#include <functional>
#include <string>

#include "assets/connection/DownloadHooks.h"
#include "assets/connection/HTTPConnection.h"

namespace game {

// Orvanta's requests for the game, and the gate through which every answer of its servers passes.
class OrvantaHttp {
public:
    // With the framework's headers and its token; refused, a frame later, until there is one. An
    // errand without a connection id gets a new one, which the answer tells.
    static Routine<HttpAnswer> Http_Get(HttpErrand errand);
    static Routine<HttpAnswer> Http_Post(HttpErrand errand, std::string body);
    static Routine<HttpAnswer> Http_Put(HttpErrand errand, std::string body);
    static Routine<HttpAnswer> Http_Delete(HttpErrand errand);
    static Routine<HttpByteAnswer> Http_GetByBytes(HttpErrand errand);
    static Routine<HttpByteAnswer> Http_PostByBytes(HttpErrand errand, std::string body);
    static Routine<HttpByteAnswer> Http_PutByBytes(HttpErrand errand, std::string body);
    // Only the hook of the headers sees this body.
    static Routine<HttpByteAnswer> Http_DeleteByBytes(HttpErrand errand, std::string body = "");
    // This one first logs the address of the host, and throws if that isn't found.
    static Routine<HttpByteAnswer> Http_Post(HttpErrand errand, Bytes body);
    static Routine<HttpByteAnswer> Http_Put(HttpErrand errand, const Bytes& body);

    static void AddFrameworkHeaderParam(HeaderMap& headers);  // the versions of what is here

    // --- hooks; the first two are set when the framework boots ---
    std::function<HeaderMap(const std::string& method, const std::string& url, HeaderMap headers,
                            const std::string& body)>
        httpRequestHeaderDelegate;
    ResponseHook httpResponseHandlingDelegate;
    void judge(HttpOutcome& outcome) const;  // by that hook
    // For a downloader: that hook, and whichever stands in the field when a request is sent.
    static DownloadHooks hooksWith(const RequestHeaderHook& field);
    // Has the last word on the good answers to the requests above; none: all are valid.
    std::function<bool(const std::string& method, const std::string& url, const HttpAnswer& answer,
                       std::string& reason)>
        OnValidateHttpResponse;

    // The gate: refuses an answer that tells that nobody is served, and passes on a good one's
    // news.
    void HttpResponseHandling(HttpOutcome& outcome);

    // --- what answers may tell ---
    using NewApp = std::function<void(const std::string& version)>;
    static void Debug_SetOverridePoint_OnNewAppRequested(NewApp action);

    static bool IsUnderMaintenance(int code) { return code == BackyardSettings::MAINTENANCE_CODE; }
    static bool IsMaintenance(int code);     // or ordered to seem so
    static bool CheckMaintenance(int code);  // the same, and if so commits the routine
    static void Maintenance_SetOnMaintenance(std::function<Routine<>()> action);
    static Routine<> DefaultOnMaintenance() { co_return; }

protected:
    OrvantaHttp();

private:
    static Routine<HttpAnswer> request(std::string method, HttpErrand errand, std::string body);
    Routine<HttpAnswer> sendAuthenticated(std::string method, HttpErrand errand, std::string body);

    NewApp OnNewAppRequested;
    std::function<Routine<>()> onMaintenanceAction = DefaultOnMaintenance;
};

}  // namespace game
