#pragma once

#include <algorithm>
#include <boost/beast/http/fields.hpp>
#include <chrono>
#include <string_view>

namespace world {

// After a connection that couldn't be taken.
constexpr std::chrono::milliseconds kAfterARefusal{500};

// Any page in the player's browser can send requests to this device, too. They name the page's
// origin, or the host by which its own server leads here. Nobody else's do.
inline bool isFromAPage(const boost::beast::http::fields& headers) {
    namespace http = boost::beast::http;
    constexpr std::string_view kThisDevice[] = {"127.0.0.1", "localhost", "[::1]"};
    std::string_view host = headers[http::field::host];
    size_t port = host.find(':', host.starts_with('[') ? host.find(']') : 0);
    auto isHost = [&](std::string_view name) {
        return boost::beast::iequals(host.substr(0, port), name);
    };
    return headers.count(http::field::origin) > 0 || std::ranges::none_of(kThisDevice, isHost);
}

}  // namespace world
