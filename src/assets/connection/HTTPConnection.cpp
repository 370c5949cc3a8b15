#include "assets/connection/HTTPConnection.h"

#include "base/device/MakeUUID.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {

using namespace BackyardSettings;

std::string newConnectionId(const std::string& prefix) {
    return prefix + MakeUUID::MakeUniqueID();
}

HttpOutcome HttpOutcome::of(std::string connectionId, std::shared_ptr<const HttpExchange> ended) {
    HttpOutcome outcome{std::move(connectionId), ended->status(), ended->error(), {}, ended};
    if (outcome.isGood() && outcome.code / 100 != 2) {
        outcome.reason = HTTP_CODE_ERROR_SUFFIX + ended->body();
    }
    return outcome;
}

std::string HttpOutcome::header(std::string_view name) const {
    const std::string* found = exchange ? exchange->header(name) : nullptr;
    return found ? *found : "";
}

Routine<HttpByteAnswer> HttpByteAnswer::of(Routine<HttpAnswer> asText) {
    HttpAnswer answer = co_await std::move(asText);
    co_return HttpByteAnswer{answer, toBytes(answer.body)};
}

Routine<HttpAnswer> HTTPConnection::send(std::string method, HttpErrand errand, std::string body,
                                         Download download) {
    constexpr double kLongestSilence = 30;
    if (download.file.empty() && download.sizeLimit == 0) download.sizeLimit = kLongestInMemory;
    auto exchange = App::get().http.send({.method = std::move(method),
                                          .url = errand.url,
                                          .headers = {errand.headers.begin(), errand.headers.end()},
                                          .body = std::move(body),
                                          .file = download.file,
                                          .silenceLimit = kLongestSilence,
                                          .sizeLimit = download.sizeLimit});
    if (errand.timeoutSec <= 0) {
        co_await until([&] { return exchange->isDone(); });
    } else if (!co_await arrival(exchange, errand.timeoutSec, download.patience)) {
        HttpAnswer late;
        late.connectionId = errand.connectionId;
        late.code = HTTP_TIMEOUT_CODE;
        late.reason =
            download.late.empty() ? text(HTTP_TIMEOUT_MESSAGE, errand.timeoutSec) : download.late;
        co_return late;
    }
    HttpAnswer answer{HttpOutcome::of(errand.connectionId, exchange), exchange->body()};
    // A page that tells of an error says so still when it was cut off for its length.
    bool isCut = download.sizeLimit && exchange->received() > download.sizeLimit;
    if (answer.code / 100 != 2 && (isCut || !exchange->hasFailed()) && !download.refused.empty()) {
        answer.reason = download.refused;
    }
    co_return answer;
}

}  // namespace game
