/*
 * Answers HTTP requests in coroutines that all run on the one thread of a Loop. For each
 * connection serve() reads a request, lets `respond` make the answer, waits out its delay and
 * writes it, until the connection is no longer kept alive. Delays use a real timer until stepTo()
 * is first called; from then on hold() parks the connection in `held`, and a later step wakes it
 * through letGo(). The mutex guards what other threads reach through stepTo() and keepsWaiting();
 * the sockets are used by the Loop's thread.
 */
#include "server/core/HttpServer.h"

#include <algorithm>
#include <boost/asio/post.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/io/Gzip.h"
#include "server/core/Visitors.h"

namespace world {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

using Time = std::chrono::system_clock::time_point;

// 16 MiB. A longer body makes the read throw, which ends the connection.
constexpr std::uint64_t kLongestBody = 16 << 20;  // a ticket with its screenshot

// Pictures and the like are packed already.
void pack(HttpAnswer& answer) {
    constexpr size_t kWorthIt = 1000;
    if (answer.body.size() < kWorthIt) return;
    std::string packed = engine::gzip(answer.body);
    // Packing that gains nothing is thrown away, and the header is left out with it.
    if (packed.size() >= answer.body.size()) return;
    answer.body = std::move(packed);
    answer.headers.emplace_back("Content-Encoding", "gzip");
}

http::response<http::string_body> write(HttpAnswer from) {
    http::response<http::string_body> answer;
    answer.result(static_cast<unsigned>(from.status));
    answer.set(http::field::content_type, from.type);
    for (const auto& [name, value] : from.headers) answer.set(name, value);
    answer.body() = std::move(from.body);
    // Sets Content-Length from the body, so it has to come after the body is in place.
    answer.prepare_payload();
    return answer;
}

}  // namespace

struct HttpServer::Loop {
    Loop(uint16_t port, Respond given)
        : respond(std::move(given)), acceptor(openPort(context, port)) {
        auto each = [this](tcp::socket socket) {
            return serve(beast::tcp_stream(std::move(socket)));
        };
        // Before the thread starts, or run() would find no work and return at once.
        asio::co_spawn(context, welcome(acceptor, each), asio::detached);
        thread = std::thread([this] {
            pthread_setname_np(pthread_self(), "world http");  // for profiles and benches
            context.run();
        });
    }
    ~Loop() {
        // Without the stop, join() would wait forever for a loop that keeps accepting. Both come
        // before the members go, since the thread uses them.
        context.stop();
        thread.join();
    }

    // Ends by an exception when the other side has gone.
    asio::awaitable<void> serve(beast::tcp_stream stream) {
        // Outlives the single request: bytes of the next one that were read along stay here for
        // the next round.
        beast::flat_buffer buffer;
        bool isKept = true;
        while (isKept) {
            http::request_parser<http::string_body> parser;
            parser.body_limit(kLongestBody);
            co_await http::async_read(stream, buffer, parser, use_awaitable);
            // This stands for requests that come from a page; `respond` never sees them.
            HttpAnswer made{.status = 403};
            if (!isFromAPage(parser.get())) {
                HttpRequest request{std::string(parser.get().method_string()),
                                    std::string(parser.get().target()),
                                    parser.get().body(),
                                    std::string(parser.get()[http::field::authorization]),
                                    std::string(parser.get()["Idempotency-Key"]),
                                    std::string(parser.get()[http::field::content_type])};
                made = respond(request);
                // The first call only names a delay. The second one, with hasWaited set, does the
                // work, and its answer may bring a delay of its own, which is waited out below.
                if (made.way == HttpAnswer::Way::AskAgain) {
                    co_await delay(stream.socket(), made.delay);
                    request.hasWaited = true;
                    made = respond(request);
                }
            }
            if (made.way == HttpAnswer::Way::NeverSent) {
                // No step can be later than Time::max(), so this is never due.
                co_await hold(stream.socket(), Time::max());
                co_return;
            }
            co_await delay(stream.socket(), made.delay);
            // Leaving destroys the stream and closes the connection without a byte of answer.
            if (made.way == HttpAnswer::Way::Dropped) co_return;
            if (http::ext_list(parser.get()[http::field::accept_encoding]).exists("gzip"))
                pack(made);
            auto answer = write(std::move(made));
            isKept = parser.get().keep_alive();
            answer.version(parser.get().version());
            answer.keep_alive(isKept);
            // After write(), so a HEAD answer still tells the length that the body would have had.
            if (parser.get().method() == http::verb::head) answer.body().clear();
            co_await http::async_write(stream, answer, use_awaitable);
        }
    }

    asio::awaitable<void> delay(tcp::socket& socket, std::chrono::milliseconds time) {
        if (time.count() == 0) co_return;
        std::unique_lock lock(mutex);
        std::optional<Time> from = stepped;
        // Released before waiting: a coroutine suspended with the lock would block stepTo() and
        // keepsWaiting(), and this thread too.
        lock.unlock();
        // Seen from the last step: stepped to 12:00:00, a delay of 5 s ends at 12:00:05. A timer
        // already running when the first step comes still goes by true time.
        if (from) co_return co_await hold(socket, *from + time);
        asio::steady_timer timer(context, time);
        co_await timer.async_wait(use_awaitable);
    }

    // Until that step, or until the other side hangs up.
    asio::awaitable<void> hold(tcp::socket& socket, Time end) {
        int port = socket.remote_endpoint().port();
        {
            std::lock_guard lock(mutex);
            held[port] = {&socket, end, ++heldSoFar};
        }
        char byte;
        boost::system::error_code why;
        // The wait is a read that isn't expected to bring anything. The cancel in letGo() or a
        // hang-up ends it, and redirect_error makes either a code instead of an exception.
        co_await socket.async_read_some(asio::buffer(&byte, 1),
                                        asio::redirect_error(use_awaitable, why));
        std::lock_guard lock(mutex);
        held.erase(port);
        // Whoever has hung up isn't served any more, for when that is noticed is luck.
        socket.non_blocking(true);
        // A peek takes nothing away. An open, silent connection gives would_block and goes on; a
        // closed one gives an error, which ends serve().
        socket.receive(asio::buffer(&byte, 1), tcp::socket::message_peek, why);
        if (why && why != asio::error::would_block) throw boost::system::system_error(why);
    }

    void letGo() {
        std::lock_guard lock(mutex);
        std::map<int, tcp::socket*> due;  // in the order of their coming, for ports are luck
        for (const auto& [port, one] : held) {
            if (isDue(one)) due[one.number] = one.socket;
        }
        // The cancelled reads resume later on this thread, so hold() doesn't erase from `held`
        // during these loops.
        for (const auto& [number, socket] : due) socket->cancel();
    }

    struct Held {
        // Belongs to the stream in serve(), which stays alive as long as hold() has its entry
        // here.
        tcp::socket* socket;
        Time end;
        int number;
    };
    int heldSoFar = 0;
    // Strictly before: what ends at 12:00:05 is still held at a step to 12:00:05 and goes with the
    // next later one. Callers have the mutex.
    bool isDue(const Held& one) const { return stepped && one.end < *stepped; }
    std::mutex mutex;  // guards the next two
    std::optional<Time> stepped;
    std::map<int, Held> held;  // by the other side's port

    Respond respond;
    asio::io_context context{1};
    tcp::acceptor acceptor;
    std::thread thread;
};

HttpServer::HttpServer(uint16_t port, Respond respond)
    : mLoop(std::make_unique<Loop>(port, std::move(respond))) {}

// Here, because unique_ptr needs the whole Loop to delete it.
HttpServer::~HttpServer() = default;

std::string HttpServer::address() const {
    // Asked of the acceptor, which knows the real port when 0 was given.
    return "http://127.0.0.1:" + std::to_string(mLoop->acceptor.local_endpoint().port());
}

void HttpServer::stepTo(Time now) {
    std::lock_guard lock(mLoop->mutex);
    mLoop->stepped = now;
    if (std::ranges::any_of(mLoop->held, [&](auto& one) { return mLoop->isDue(one.second); })) {
        // Posted, since a socket mustn't be cancelled from another thread while the loop uses it.
        asio::post(mLoop->context, [loop = mLoop.get()] { loop->letGo(); });
    }
}

bool HttpServer::keepsWaiting(int port) const {
    std::lock_guard lock(mLoop->mutex);
    auto found = mLoop->held.find(port);
    // One that is due no longer counts, even if letGo() hasn't reached it yet.
    return found != mLoop->held.end() && !mLoop->isDue(found->second);
}

}  // namespace world
