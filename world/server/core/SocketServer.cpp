/*
 * Runs a WebSocket server on one thread. For each connection a coroutine reads the HTTP request,
 * asks the listener whether it accepts, then passes on texts until the connection ends. Calls from
 * other threads change only the table of peers, under a mutex, and post whatever concerns a socket
 * to the server's thread, so that a stream is used there alone. Peers are known by their remote
 * port, and hold their connections weakly: the running coroutines keep those alive.
 */
#include "server/core/SocketServer.h"

#include <boost/asio/post.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <map>
#include <mutex>
#include <thread>

#include "engine/core/Log.h"
#include "server/core/Visitors.h"

namespace world {

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::use_awaitable;
using asio::ip::tcp;
using beast::error_code;

namespace {

// 16384 bytes. A longer message makes the read fail, which ends the connection.
constexpr size_t kLongestText = 1 << 14;

// It lives for as long as something is being read or written.
struct Connection {
    Connection(tcp::socket socket, int from) : stream(std::move(socket)), port(from) {}

    beast::websocket::stream<tcp::socket> stream;
    const int port;
    beast::flat_buffer buffer;
    beast::http::request<beast::http::empty_body> request;
    // The front one is being written; the others wait, because a stream allows only one write at a
    // time.
    std::deque<std::string> outgoing;
};
using Shared = std::shared_ptr<Connection>;

}  // namespace

struct SocketServer::Loop {
    Loop(uint16_t port, Listener given)
        : listener(std::move(given)), acceptor(openPort(context, port)) {
        auto each = [this](tcp::socket socket) { return serve(std::move(socket)); };
        // Has to come before run(), which returns at once when there is nothing to wait for.
        asio::co_spawn(context, welcome(acceptor, each), asio::detached);
        thread = std::thread([this] {
            pthread_setname_np(pthread_self(), "world sockets");  // for profiles and benches
            context.run();
        });
    }
    ~Loop() {
        // Without this, the endless accepting would keep run() going and join() waiting.
        // Connections still open then end without a call of loses().
        context.stop();
        thread.join();
    }

    // Ends by an exception when the other side has gone before it is known.
    asio::awaitable<void> serve(tcp::socket socket) {
        // Asked for first, as the socket is moved away below.
        const int port = socket.remote_endpoint().port();
        socket.set_option(tcp::no_delay(true));
        auto one = std::make_shared<Connection>(std::move(socket), port);
        // Read apart from the WebSocket handshake, so that the target and headers can be judged
        // before it is answered.
        co_await beast::http::async_read(one->stream.next_layer(), one->buffer, one->request,
                                         use_awaitable);
        if (isFromAPage(one->request)) co_return;
        {
            std::lock_guard lock(mutex);
            // A port that is used again starts with fresh counts.
            peers[one->port] = {.connection = one};
        }
        Handshake handshake{std::string(one->request.target()),
                            std::string(one->request["X-Ssid"])};
        // One that is refused goes straight to end(), so the listener gets loses() for it, too.
        if (listener.accepts(one->port, handshake)) {
            error_code why;
            one->stream.read_message_max(kLongestText);
            co_await one->stream.async_accept(one->request,
                                              asio::redirect_error(use_awaitable, why));
            while (!why) {
                // Reading appends, so the last text would otherwise stand before the next.
                one->buffer.clear();
                co_await one->stream.async_read(one->buffer,
                                                asio::redirect_error(use_awaitable, why));
                if (!why && !hear(*one)) break;
            }
        }
        end(one);
    }

    bool hear(Connection& one) {
        try {
            // Only texts are checked to be UTF-8; anything else would break whoever is told it.
            if (one.stream.got_text())
                listener.hears(one.port, beast::buffers_to_string(one.buffer.data()));
        } catch (const std::exception& why) {
            engine::logError("a socket's text can't be dealt with: ", why.what());
            return false;
        }
        std::lock_guard lock(mutex);
        // Counted only after the listener has returned, so that isSettled() means dealt with and
        // not merely received. Messages that aren't text count as well.
        ++peers[one.port].heard;
        return true;
    }

    asio::awaitable<void> write(Shared one) {
        error_code why;  // the reader notices it, too
        while (!why && !one->outgoing.empty()) {
            co_await one->stream.async_write(asio::buffer(one->outgoing.front()),
                                             asio::redirect_error(use_awaitable, why));
            // Removed only now, since the write reads from it. A deque leaves its front in place
            // while say() adds at the back.
            one->outgoing.pop_front();
        }
    }

    static void hangUp(const Shared& one) {
        error_code ignored;
        // Makes a pending read fail, by which serve() reaches end(). After drop(), too, the
        // listener is told in this way.
        one->stream.next_layer().close(ignored);
    }

    void end(const Shared& one) {
        {
            std::lock_guard lock(mutex);
            Peer& peer = peers[one->port];
            if (peer.connection.lock() != one) return;  // another has its port by now
            peer.isOver = true;
        }
        hangUp(one);
        // Called without the lock, as the listener may call say() or drop(), which take it
        // themselves.
        listener.loses(one->port);
    }

    // One that is over stays known, for its other end may not have noticed yet.
    struct Peer {
        std::weak_ptr<Connection> connection;
        size_t heard = 0, said = 0;
        bool isOver = false;
    };
    std::mutex mutex;  // guards them; never held while the listener is called
    std::map<int, Peer> peers;

    Listener listener;
    asio::io_context context{1};
    tcp::acceptor acceptor;
    std::thread thread;
};

SocketServer::SocketServer(uint16_t port, Listener listener)
    : mLoop(std::make_unique<Loop>(port, std::move(listener))) {}

SocketServer::~SocketServer() = default;

std::string SocketServer::address() const {
    return engine::text("ws://127.0.0.1:", mLoop->acceptor.local_endpoint().port(), "/");
}

void SocketServer::say(int port, std::string text) {
    std::lock_guard lock(mLoop->mutex);
    Loop::Peer& peer = mLoop->peers[port];
    if (peer.isOver) return;
    // Counted before it is written, so that isSettled() is false while a text is still on its way.
    ++peer.said;
    asio::post(mLoop->context, [loop = mLoop.get(), to = peer.connection, text = std::move(text)] {
        Shared one = to.lock();
        if (!one) return;
        one->outgoing.push_back(text);
        // One means that the queue was empty and no write() is running. At two or more, the
        // running one gets to it.
        if (one->outgoing.size() == 1)
            asio::co_spawn(loop->context, loop->write(one), asio::detached);
    });
}

void SocketServer::drop(int port) {
    std::lock_guard lock(mLoop->mutex);
    Loop::Peer& peer = mLoop->peers[port];
    peer.isOver = true;
    asio::post(mLoop->context, [to = peer.connection] {
        if (Shared one = to.lock()) Loop::hangUp(one);
    });
}

bool SocketServer::isSettled(int port, size_t sent, size_t received) const {
    std::lock_guard lock(mLoop->mutex);
    auto found = mLoop->peers.find(port);
    if (found == mLoop->peers.end()) return true;  // it talks to somebody else
    const Loop::Peer& peer = found->second;
    // If the other end has sent 3 and received 2, it is settled at heard 3 and said 2.
    return !peer.isOver && peer.heard == sent && peer.said == received;
}

}  // namespace world
