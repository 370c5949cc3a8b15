/*
 * Runs each connection on a thread of its own and lets the owner exchange texts with it through
 * two queues under one mutex. The thread looks up the host, connects, performs the handshakes and
 * then keeps one read and at most one write going; send() fills the outgoing queue and wakes the
 * writer, take() empties the incoming one. The state moves from Connecting to Open or Closed, and
 * the destructor makes the thread leave. While a Steps object lives, new sockets also get a Held,
 * which stands between the owner and the session and is brought up to date in step().
 */
#include "engine/net/WebSocket.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/core/Log.h"
#include "engine/net/Url.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;
using namespace std::chrono_literals;

namespace engine {
namespace {

using Plain = beast::websocket::stream<beast::tcp_stream>;
using Secure = beast::websocket::stream<beast::ssl_stream<beast::tcp_stream>>;

using Clock = std::chrono::steady_clock;

constexpr auto kConnectLimit = 30s;
constexpr Clock::duration kAddressLimit = 3s;  // each of a host's addresses but the last
// A ping goes out after half of it; the other side must answer. Many gateways cut a connection that
// is idle for 30 seconds.
constexpr auto kIdleLimit = 40s;
constexpr int kPartingSteps = 100;

// Counts the living Steps objects. Sockets created while it is above zero are listed in gInSteps
// until they are destroyed.
int gSteps = 0;
std::vector<WebSocket*> gInSteps;

}  // namespace

// What the two threads share, and the connection's own work.
class WebSocket::Session {
public:
    explicit Session(Secrets secrets) : mSecrets(std::move(secrets)) {}
    static void start(const std::shared_ptr<Session>& session, std::string url,
                      std::string authorities);
    void leave();

    State state() const {
        std::lock_guard lock(mMutex);
        return mState;
    }
    std::string error() const {
        std::lock_guard lock(mMutex);
        return mError;
    }
    void send(std::string text);
    std::optional<std::string> take();
    // Read without the lock: the thread writes it before it sets Open under the mutex, so whoever
    // has seen Open from state() sees the port, too.
    int port() const { return mPort; }  // its own, once it is open

private:
    void run(const std::string& address, const std::string& authorities);
    template <class Socket>
    void talk(Socket& socket, const Url& url, const tcp::resolver::results_type& places);
    template <class Socket>
    asio::awaitable<beast::error_code> connect(Socket& socket, const Url& url,
                                               const tcp::resolver::results_type& places);
    void close(std::string error);

    const Secrets mSecrets;
    int mPort = 0;
    mutable std::mutex mMutex;
    State mState = State::Connecting;
    std::string mError;
    std::deque<std::string> mIncoming, mOutgoing;
    // Both are read and written under the mutex, for together they decide whether leave() joins
    // the thread or lets it go.
    bool mIsResolving = true, mIsLeft = false;

    std::thread mThread;
    asio::io_context mContext{1};
    // It refers to local variables of talk(), so it may be called only by handlers that run while
    // talk() does.
    std::function<void()>
        mWriteNext;  // sends what waits, if nothing is being sent; its thread's own
};

void WebSocket::Session::start(const std::shared_ptr<Session>& session, std::string url,
                               std::string authorities) {
    // The thread holds a share of the session, so the session outlasts its WebSocket if the thread
    // is let go during a look-up.
    session->mThread =
        std::thread([session, url = std::move(url), authorities = std::move(authorities)] {
            // An exception that left the thread's function would end the whole program; here it
            // becomes the reason for Closed.
            try {
                session->run(url, authorities);
            } catch (const std::exception& error) {
                session->close(error.what());
            }
        });
}

void WebSocket::Session::leave() {
    bool isResolving;
    {
        // Setting one flag and reading the other under one lock leaves two outcomes: either run()
        // is still looking up and will find mIsLeft afterwards, or it is past that point and can
        // be joined.
        std::lock_guard lock(mMutex);
        mIsLeft = true;
        isResolving = mIsResolving;
    }
    asio::post(mContext, [this] { mContext.stop(); });  // behind what was sent before
    // A name look-up can't be stopped. Its thread ends by itself, touching nothing but this
    // session.
    isResolving ? mThread.detach() : mThread.join();
}

void WebSocket::Session::run(const std::string& address, const std::string& authorities) {
    std::optional<Url> url = parseUrl(address);
    if (!url || (url->scheme != "ws" && url->scheme != "wss"))
        return close("not a ws or wss address");
    bool isSecure = url->scheme == "wss";

    beast::error_code error;
    std::string port = !url->port.empty() ? url->port : isSecure ? "443" : "80";
    auto places = tcp::resolver(mContext).resolve(url->host, port, error);
    {
        // The counterpart of leave(). It comes before the look-up's error is examined, since a
        // thread that was let go has to end here whatever the outcome.
        std::lock_guard lock(mMutex);
        mIsResolving = false;
        if (mIsLeft) return;
    }
    if (error) return close(error.message());

    if (!isSecure) {
        Plain socket(mContext);
        return talk(socket, *url, places);
    }
    asio::ssl::context trust(asio::ssl::context::tls_client);
    trust.set_default_verify_paths();
    if (!authorities.empty()) trust.load_verify_file(authorities);
    Secure socket(mContext, trust);
    // The certificate must lead to a trusted authority and also be made out to this host; the
    // first check alone would accept another site's valid certificate.
    socket.next_layer().set_verify_mode(asio::ssl::verify_peer);
    socket.next_layer().set_verify_callback(asio::ssl::host_name_verification(url->host));
    // Parsing serves as the test: an error means that the host is a name, which a server with
    // several certificates needs in order to choose one.
    if (asio::ip::make_address(url->host, error); error) {  // only names are told, not numbers
        SSL_set_tlsext_host_name(socket.next_layer().native_handle(), url->host.c_str());
    }
    talk(socket, *url, places);
}

template <class Socket>
void WebSocket::Session::talk(Socket& socket, const Url& url,
                              const tcp::resolver::results_type& places) {
    // Ends the connection for good. If the server sent a close frame, its code and reason make up
    // the error; otherwise the system's message does. Stopping the context lets run() below
    // return, and as the state is Closed by then, the parting is skipped.
    auto fail = [&](beast::error_code error) {
        const auto& farewell = socket.reason();
        close(error != beast::websocket::error::closed
                  ? error.message()
                  : text("closed by the server (", farewell.code, ") ", farewell.reason.c_str()));
        mContext.stop();
    };

    beast::flat_buffer received;
    // Each read starts the next one when it completes, so there is one at a time and the texts are
    // queued in the order they came.
    std::function<void()> readNext = [&] {
        socket.async_read(received, [&](beast::error_code error, size_t) {
            if (error) return fail(error);
            {
                std::lock_guard lock(mMutex);
                mIncoming.push_back(beast::buffers_to_string(received.data()));
            }
            // async_read() appends to the buffer; without this the next text would begin with the
            // last one.
            received.clear();
            readNext();
        });
    };

    // asio::buffer() only points at the text, so it has to stay here unchanged until the write is
    // done.
    std::string sending;
    bool isSending = false;
    // The stream allows one write at a time. send() may post this several times while a write is
    // going; isSending turns those calls away, and the write's completion takes the next text.
    // With three texts waiting, the first call sends one and each completion another, in order.
    mWriteNext = [&] {
        {
            std::lock_guard lock(mMutex);
            if (isSending || mState != State::Open || mOutgoing.empty()) return;
            sending = std::move(mOutgoing.front());
            mOutgoing.pop_front();
        }
        isSending = true;
        socket.async_write(asio::buffer(sending), [&](beast::error_code error, size_t) {
            isSending = false;
            if (!error) mWriteNext();  // the reader notices a broken connection, too
        });
    };

    // Connecting runs as the context's first work. Its result arrives here: an error closes the
    // session, success opens it.
    asio::co_spawn(mContext, connect(socket, url, places),
                   [&](std::exception_ptr, beast::error_code error) {
                       if (error) return fail(error);
                       {
                           std::lock_guard lock(mMutex);
                           // Has to precede mWriteNext(), which does nothing unless the state is
                           // Open. Texts sent while connecting were only queued, and this first
                           // call sets them going.
                           mState = State::Open;
                       }
                       readNext();
                       mWriteNext();
                   });
    // Returns once the context is stopped, by fail() or by what leave() posted; until then the
    // pending read keeps it busy.
    mContext.run();

    // Left while open: what can go out without waiting does, a word of parting last. The steps are
    // counted, for a busy server could keep this up for ever.
    if (state() != State::Open) return;
    // A stopped context runs no handlers until it is restarted.
    mContext.restart();
    auto flush = [&] {
        // poll_one() runs one handler that is ready and gives 0 if there is none, so this never
        // waits for the network.
        for (int steps = 0; steps < kPartingSteps && mContext.poll_one() > 0; ++steps) {
        }
    };
    // The queued texts go first, since nothing can be written after the closing frame. The second
    // flush pushes that frame out without awaiting the server's reply.
    flush();
    socket.async_close(beast::websocket::close_code::normal, [](beast::error_code) {});
    flush();
}

// Only this part is a coroutine: a waiting one holds the socket, and when reading, the socket can
// come to hold what waits for it; neither would ever be freed.
template <class Socket>
asio::awaitable<beast::error_code> WebSocket::Session::connect(
    Socket& socket, const Url& url, const tcp::resolver::results_type& places) {
    try {
        auto& connection = beast::get_lowest_layer(socket);
        // One deadline for all addresses and the TLS handshake together.
        const auto end = Clock::now() + kConnectLimit;
        beast::error_code error;
        for (size_t left = places.size(); const auto& place : places) {
            // With three addresses, the first gets min(30 / 3, 3) = 3 seconds, the second 3 as
            // well, and the last the remaining 24. With twenty, an even share of 1.5 seconds is
            // less than the limit and counts instead.
            Clock::duration share = (end - Clock::now()) / left;  // the last gets all that is left
            connection.expires_after(left-- == 1 ? share : std::min(share, kAddressLimit));
            // The error is stored rather than thrown, so that a dead address leads on to the next
            // instead of out of the loop.
            co_await connection.async_connect(place.endpoint(),
                                              asio::redirect_error(asio::use_awaitable, error));
            if (!error) break;
            connection.close();  // the next may be of another family
        }
        if (error) co_return error;
        // The TLS handshake gets what the addresses have left of the 30 seconds.
        connection.expires_at(end);
        if constexpr (std::is_same_v<Socket, Secure>) {
            co_await socket.next_layer().async_handshake(asio::ssl::stream_base::client,
                                                         asio::use_awaitable);
        }
        // From here the websocket layer keeps time itself; the lower layer's deadline would
        // otherwise still cut an open connection.
        connection.expires_never();
        // Small texts go out at once instead of being gathered into larger packets.
        connection.socket().set_option(tcp::no_delay(true));
        mPort = connection.socket().local_endpoint().port();
        const bool isConfidential = std::is_same_v<Socket, Secure> || url.isThisDevice();
        // Called while async_handshake() builds its request, so it has to be set before. Over
        // plain ws to another host the secrets are left out, yet the connection is still made.
        socket.set_option(beast::websocket::stream_base::decorator(
            [this, isConfidential](beast::websocket::request_type& request) {
                request.set(beast::http::field::user_agent, kUserAgent);
                if (!isConfidential) return;
                for (const auto& [name, value] : mSecrets) {
                    // A line's end in it would begin another header.
                    if (value.find_first_of("\r\n") == value.npos) request.set(name, value);
                }
            }));
        // The websocket handshake has 30 seconds of its own, so connecting can take up to 60 after
        // the look-up. The last value turns on the pings.
        socket.set_option(beast::websocket::stream_base::timeout{kConnectLimit, kIdleLimit, true});

        // parseUrl() took the brackets off, but the Host header needs them: "::1" with port 8080
        // becomes "[::1]:8080".
        std::string host = url.host.find(':') == url.host.npos ? url.host : "[" + url.host + "]";
        if (!url.port.empty()) host += ":" + url.port;
        co_await socket.async_handshake(host, url.target, asio::use_awaitable);
    } catch (const boost::system::system_error& error) {
        co_return error.code();
    }
    co_return beast::error_code();
}

// Drops what was still to be sent, but keeps mIncoming, so that take() can hand out what arrived
// before the end.
void WebSocket::Session::close(std::string error) {
    std::lock_guard lock(mMutex);
    mState = State::Closed;
    mError = std::move(error);
    mIsResolving = false;
    mOutgoing.clear();
}

void WebSocket::Session::send(std::string text) {
    std::lock_guard lock(mMutex);
    if (mState == State::Closed) return;
    mOutgoing.push_back(std::move(text));
    // post() never runs the handler on the spot, which matters because mWriteNext() locks the
    // mutex held here. Before Open, queuing is enough.
    if (mState == State::Open) asio::post(mContext, [this] { mWriteNext(); });
}

std::optional<std::string> WebSocket::Session::take() {
    std::lock_guard lock(mMutex);
    if (mIncoming.empty()) return std::nullopt;
    std::string text = std::move(mIncoming.front());
    mIncoming.pop_front();
    return text;
}

// What the last step has shown, and what waits for the next.
struct WebSocket::Held {
    State state = State::Connecting;
    std::deque<std::string> incoming, outgoing;
    // Totals since the socket was made, not of one step; isSettled gets them to compare with the
    // server's own counts.
    size_t sent = 0, received = 0;
};

WebSocket::WebSocket(std::string url, std::string authorities, Secrets secrets)
    : mSession(std::make_shared<Session>(std::move(secrets))) {
    Session::start(mSession, std::move(url), std::move(authorities));
    // Decided once: a socket keeps its Held, or its lack of one, even if a Steps begins or ends
    // later.
    if (gSteps == 0) return;
    mHeld = std::make_unique<Held>();
    gInSteps.push_back(this);
}

WebSocket::~WebSocket() {
    // The list holds plain pointers, so this one must be gone before the next step().
    if (mHeld) std::erase(gInSteps, this);
    mSession->leave();
}

WebSocket::State WebSocket::state() const {
    return mHeld ? mHeld->state : mSession->state();
}
std::string WebSocket::error() const {
    // In steps, the session may have closed already while the last step still showed Open; the
    // error stays hidden until the state shows it.
    return state() == State::Closed ? mSession->error() : "";
}
void WebSocket::send(std::string text) {
    mHeld ? mHeld->outgoing.push_back(std::move(text)) : mSession->send(std::move(text));
}
std::optional<std::string> WebSocket::take() {
    if (!mHeld) return mSession->take();
    if (mHeld->incoming.empty()) return std::nullopt;
    std::string text = std::move(mHeld->incoming.front());
    mHeld->incoming.pop_front();
    return text;
}

WebSocket::Steps::Steps() {
    ++gSteps;
}

WebSocket::Steps::~Steps() {
    --gSteps;
}

// Deals with the sockets one after another: hands over what the owner has sent since the last
// step, then polls the session until it is closed or isSettled agrees. What arrives meanwhile is
// held for take(). It throws if that lasts too long, with the five minutes counted anew for each
// socket.
void WebSocket::Steps::step(const std::function<bool(int, size_t, size_t)>& isSettled) {
    constexpr auto kPatience = 5min;  // then the machine isn't merely slow
    for (WebSocket* socket : gInSteps) {
        Held& held = *socket->mHeld;
        Session& session = *socket->mSession;
        held.sent += held.outgoing.size();
        for (std::string& text : held.outgoing) session.send(std::move(text));
        held.outgoing.clear();
        auto end = Clock::now() + kPatience;
        for (;; std::this_thread::sleep_for(100us)) {
            // The state is read before the texts. The thread queues nothing after it has closed,
            // so once Closed is seen here, the loop below collects everything that ever came.
            held.state = session.state();
            for (; auto text = session.take(); ++held.received)
                held.incoming.push_back(std::move(*text));
            if (held.state == State::Closed) break;
            // Asked only when Open, because the port isn't known earlier.
            if (held.state == State::Open && isSettled(session.port(), held.sent, held.received))
                break;
            if (Clock::now() > end)
                throw std::runtime_error("a socket's server never comes to an end");
        }
    }
}

}  // namespace engine
