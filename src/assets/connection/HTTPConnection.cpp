#include "assets/connection/HTTPConnection.h"

#include "base/addresses/Arrival.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {

Routine<HttpAnswer> HTTPConnection::send(HttpRequest request, double timeoutSec, Reasons reasons) {
    constexpr double kLongestSilence = 30;
    request.silenceLimit = kLongestSilence;
    auto exchange = App::get().http.send(std::move(request));

    HttpAnswer answer;
    bool isThere = true;
    if (timeoutSec > 0) {
        isThere = co_await arrival(exchange, timeoutSec, Patience::InAll);
    } else {
        co_await until([&] { return exchange->isDone(); });
    }
    if (!isThere) {
        answer.code = HTTP_TIMEOUT_CODE;
        answer.reason = reasons.late.empty() ? text("timeout. sec:", timeoutSec) : reasons.late;
    } else {
        answer.code = exchange->status();
        answer.reason = exchange->error();
        answer.body = exchange->body();
        if (answer.isGood() && answer.code / 100 != 2) {
            answer.reason =
                reasons.refused.empty() ? "httpResponseCodeError:" + answer.body : reasons.refused;
        }
    }
    mGate(*exchange, answer);
    co_return answer;
}

}  // namespace game
