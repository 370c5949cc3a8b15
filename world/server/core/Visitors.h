#pragma once

#include <algorithm>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/http/fields.hpp>
#include <chrono>
#include <string_view>

#include "engine/core/Log.h"
#include "server/core/PortTaken.h"

namespace world {

// For visitors from this device alone. Port 0: any that is free.
inline boost::asio::ip::tcp::acceptor openPort(boost::asio::io_context& context, uint16_t port) {
    namespace asio = boost::asio;
    try {
        return {context, {asio::ip::address_v4::loopback(), port}};
    } catch (const boost::system::system_error& refusal) {
        if (refusal.code() != asio::error::address_in_use) throw;
        throw PortTaken(port);
    }
}

// Has every connection served by a routine of its own, which may end by an exception.
template <class Serve>
boost::asio::awaitable<void> welcome(boost::asio::ip::tcp::acceptor& acceptor, Serve serve) {
    namespace asio = boost::asio;
    while (true) {
        boost::system::error_code why;
        asio::ip::tcp::socket socket =
            co_await acceptor.async_accept(asio::redirect_error(asio::use_awaitable, why));
        if (why) {  // out of files, perhaps
            engine::logWarning("a connection can't be taken: ", why.message());
            asio::steady_timer pause(acceptor.get_executor(), std::chrono::milliseconds(500));
            co_await pause.async_wait(asio::use_awaitable);
            continue;
        }
        asio::co_spawn(acceptor.get_executor(), serve(std::move(socket)), asio::detached);
    }
}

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
