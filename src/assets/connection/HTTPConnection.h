#pragma once

#include <map>
#include <memory>
#include <string>

#include "assets/connection/OrvantaStatus.h"
#include "assets/framework/OrvantaSettings.h"
#include "assets/storage/Bytes.h"
#include "base/addresses/Arrival.h"
#include "base/Game.h"
#include "engine/net/Http.h"

namespace game {

using HeaderMap = std::map<std::string, std::string>;

// Labels a request for those who hear of its answer.
std::string newConnectionId(const std::string& prefix);

// Where a request goes, and how.
struct HttpErrand {
    std::string url;
    HeaderMap headers;
    // 0 or less is no limit; but half a minute without a byte is always the end.
    double timeoutSec = BackyardSettings::HTTP_TIMEOUT_SEC;
    std::string connectionId;
};

// What came of a request to one of the framework's servers.
struct HttpOutcome {
    std::string connectionId;
    int code = 0;        // the HTTP status; 0: there was no answer
    std::string reason;  // why it is of no use; empty if it is good
    OrvantaStatus status;
    std::shared_ptr<const HttpExchange> exchange;  // null if nothing was sent, or it took too long

    static HttpOutcome of(std::string connectionId, std::shared_ptr<const HttpExchange> ended);
    bool isGood() const { return reason.empty(); }
    std::string header(std::string_view name) const;  // in any letter case; empty: there is none
};
struct HttpAnswer : HttpOutcome {
    std::string body;
};
struct HttpByteAnswer : HttpOutcome {
    Bytes body;
    static Routine<HttpByteAnswer> of(Routine<HttpAnswer> asText);
};

// Sends the framework's requests as they are given: lists, bundles, tokens and whatever else.
namespace HTTPConnection {

// What differs for a download.
struct Download {
    std::string late, refused;  // how it tells of that; empty: in words for any request
    std::string file;           // where the body goes instead of into the answer
    uint64_t sizeLimit = 0;     // bytes of the body; 0: what memory can hold, in a file any number
    Patience patience = Patience::InAll;  // how the errand's time limit counts
};
Routine<HttpAnswer> send(std::string method, HttpErrand errand, std::string body = "",
                         Download download = {});

inline Routine<HttpAnswer> Get(HttpErrand errand) {
    return send("GET", std::move(errand));
}
inline Routine<HttpAnswer> Post(HttpErrand errand, std::string body) {
    return send("POST", std::move(errand), std::move(body));
}
inline Routine<HttpAnswer> Put(HttpErrand errand, std::string body) {
    return send("PUT", std::move(errand), std::move(body));
}
inline Routine<HttpAnswer> Delete(HttpErrand errand) {
    return send("DELETE", std::move(errand));
}

inline Routine<HttpByteAnswer> GetByBytes(HttpErrand errand) {
    return HttpByteAnswer::of(Get(std::move(errand)));
}
inline Routine<HttpByteAnswer> PostByBytes(HttpErrand errand, std::string body) {
    return HttpByteAnswer::of(Post(std::move(errand), std::move(body)));
}
inline Routine<HttpByteAnswer> PutByBytes(HttpErrand errand, std::string body) {
    return HttpByteAnswer::of(Put(std::move(errand), std::move(body)));
}
inline Routine<HttpByteAnswer> DeleteByBytes(HttpErrand errand) {
    return HttpByteAnswer::of(Delete(std::move(errand)));
}
inline Routine<HttpByteAnswer> Post(HttpErrand errand, const Bytes& body) {
    return PostByBytes(std::move(errand), toText(body));
}
inline Routine<HttpByteAnswer> Put(HttpErrand errand, const Bytes& body) {
    return PutByBytes(std::move(errand), toText(body));
}

}  // namespace HTTPConnection

}  // namespace game
