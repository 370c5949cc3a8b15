#include "server/core/HttpServer.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <thread>

#include "engine/core/Log.h"

namespace world {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

constexpr std::uint64_t kLongestBody = 1 << 20;

http::response<http::string_body> write(const HttpAnswer& from) {
    http::response<http::string_body> answer;
    answer.result(static_cast<unsigned>(from.status));
    answer.set(http::field::content_type, from.type);
    for (const auto& [name, value] : from.headers) answer.set(name, value);
    answer.body() = from.body;
    answer.prepare_payload();
    return answer;
}

}  // namespace

struct HttpServer::Loop {
    Loop(uint16_t port, Respond given)
        : respond(std::move(given)), acceptor(context, {asio::ip::address_v4::loopback(), port}) {
        asio::co_spawn(context, accept(), asio::detached);
        thread = std::thread([this] { context.run(); });
    }
    ~Loop() {
        context.stop();
        thread.join();
    }

    asio::awaitable<void> accept() {
        while (true) {
            tcp::socket socket = co_await acceptor.async_accept(use_awaitable);
            asio::co_spawn(context, serve(beast::tcp_stream(std::move(socket))), asio::detached);
        }
    }

    // Ends by an exception when the other side has gone.
    asio::awaitable<void> serve(beast::tcp_stream stream) {
        beast::flat_buffer buffer;
        bool isKept = true;
        while (isKept) {
            http::request_parser<http::string_body> parser;
            parser.body_limit(kLongestBody);
            co_await http::async_read(stream, buffer, parser, use_awaitable);
            HttpAnswer made = respond({std::string(parser.get().method_string()),
                                       std::string(parser.get().target()), parser.get().body(),
                                       std::string(parser.get()[http::field::authorization]),
                                       std::string(parser.get()["Idempotency-Key"])});
            if (made.delay.count() > 0) {
                asio::steady_timer timer(context, made.delay);
                co_await timer.async_wait(use_awaitable);
            }
            if (made.way == HttpAnswer::Way::Dropped) co_return;
            if (made.way == HttpAnswer::Way::NeverSent) {
                co_await stream.async_read_some(buffer.prepare(1),
                                                use_awaitable);  // till it hangs up
                co_return;
            }
            auto answer = write(made);
            isKept = parser.get().keep_alive();
            answer.version(parser.get().version());
            answer.keep_alive(isKept);
            if (parser.get().method() == http::verb::head) answer.body().clear();
            co_await http::async_write(stream, answer, use_awaitable);
        }
    }

    Respond respond;
    asio::io_context context{1};
    tcp::acceptor acceptor;
    std::thread thread;
};

HttpServer::HttpServer(uint16_t port, Respond respond)
    : mLoop(std::make_unique<Loop>(port, std::move(respond))) {}

HttpServer::~HttpServer() = default;

std::string HttpServer::address() const {
    return "http://127.0.0.1:" + std::to_string(mLoop->acceptor.local_endpoint().port());
}

}  // namespace world
