/*
 * Waits frame by frame for an exchange to end, and words the reason when its answer is of no use.
 */
#include "base/addresses/Arrival.h"

#include "engine/core/Log.h"

namespace game {

Routine<bool> arrival(std::shared_ptr<HttpExchange> exchange, double seconds, Patience patience) {
    double waited = 0;
    uint64_t received = exchange->received();
    while (!exchange->isDone()) {
        co_await frames(1);
        waited += Engine::get().tick().unscaled;
        if (patience == Patience::WhileSilent && exchange->received() != received) {
            received = exchange->received();
            waited = 0;
        }
        // Asked again, since the answer may have come during the last frame.
        if (waited >= seconds && !exchange->isDone()) {
            exchange->abortAsLate();
            co_return false;
        }
    }
    // Done doesn't mean good: failureOf tells whether the answer can be used.
    co_return true;
}

std::string failureOf(const HttpExchange& exchange) {
    if (exchange.hasFailed()) return exchange.error();
    return exchange.status() / 100 == 2 ? "" : text("HTTP status ", exchange.status());
}

}  // namespace game
