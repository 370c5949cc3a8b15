#pragma once

#include <memory>
#include <stop_token>

#include "engine/net/Http.h"

namespace engine {

// Sends a request over a connection of its own, from any thread, and returns when it is done. A
// stop ends it at once, as failed.
std::shared_ptr<HttpExchange> exchangeBlocking(HttpRequest request, std::stop_token stop = {});

}  // namespace engine
