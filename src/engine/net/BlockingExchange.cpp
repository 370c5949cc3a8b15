#include "engine/net/BlockingExchange.h"

namespace engine {

std::shared_ptr<HttpExchange> exchangeBlocking(HttpRequest request, std::stop_token stop) {
    constexpr double kSlice = 0.005;  // seconds between two looks at the token
    Http http;
    auto exchange = http.send(std::move(request));
    while (!exchange->isDone() && !stop.stop_requested()) {
        http.work(kSlice);
        http.poll();
    }
    exchange->abort();
    return exchange;
}

}  // namespace engine
