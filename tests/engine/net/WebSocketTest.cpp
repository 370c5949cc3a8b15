/*
 * Runs WebSocket against real servers on this device and checks what it carries, when it opens,
 * how it ends and whom it trusts. A Peer accepts connections on its own thread and hands them one
 * at a time to the test's lambda, while the test's thread polls the WebSocket's state and its
 * received texts. A getaddrinfo defined here gives one made-up host three addresses. Peers are
 * declared before the sockets that talk to them, so the sockets go first and release the lambda
 * before the Peer joins its thread.
 */
#include "engine/net/WebSocket.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <cstdlib>
#include <functional>
#include <future>
#include <thread>

#include "engine/io/TemporaryFolder.h"
#include "engine/net/Http.h"

using namespace engine;
using testing::HasSubstr;
using State = WebSocket::State;

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;
using Socket = beast::websocket::stream<tcp::socket>;

namespace {

// Serves one connection after the other on this device, each as the test says; errors end it.
class Peer {
public:
    using Serve = std::function<void(tcp::socket)>;
    explicit Peer(Serve serve)
        : mThread([this, serve = std::move(serve)] {
              while (!mIsOver) {
                  try {
                      tcp::socket socket = mAcceptor.accept();
                      // The socket moves into the lambda and closes when that returns or throws;
                      // an exception ends this connection, and the loop then accepts the next.
                      if (!mIsOver) serve(std::move(socket));
                  } catch (const std::exception&) {
                  }
              }
          }) {}
    // accept() blocks, so setting the flag isn't enough: a last connection wakes it, and the flag,
    // set before, keeps that one from being served. The join waits for a lambda that is still
    // running, so its client must have left by then.
    ~Peer() {
        mIsOver = true;
        tcp::socket(mContext).connect(mAcceptor.local_endpoint());
        mThread.join();
    }
    uint16_t port() const { return mAcceptor.local_endpoint().port(); }
    std::string url(const std::string& scheme = "ws") const {
        return scheme + "://127.0.0.1:" + std::to_string(port()) + "/chat?a=b";
    }

private:
    asio::io_context mContext;
    // Port 0 lets the system choose a free one, which port() then reads back.
    tcp::acceptor mAcceptor{mContext, {asio::ip::address_v4::loopback(), 0}};
    std::atomic<bool> mIsOver = false;
    // Stays the last member: the thread starts at once and uses the acceptor and the flag, which
    // must exist by then.
    std::thread mThread;
};

std::string read(auto& socket) {
    // Blocks until a whole message is there and throws once the connection is closed, which is how
    // the endless lambdas below come to their end.
    beast::flat_buffer buffer;
    socket.read(buffer);
    return beast::buffers_to_string(buffer.data());
}

void waitWhile(const WebSocket& socket, State state) {
    while (socket.state() == state) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// Waits without a limit, so a text that doesn't arrive shows as a hanging test.
std::string takeNext(WebSocket& socket) {
    for (;;) {
        if (auto text = socket.take()) return *text;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

// A key and a certificate for one host, signed by itself.
struct Identity {
    // Comes before the paths, which are built from it, and keeps the files for as long as the
    // Identity lives.
    TemporaryFolder folder;
    std::string key = folder / "key", certificate = folder / "certificate";

    explicit Identity(const std::string& host) {
        std::string command =
            "openssl req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=test -keyout " + key +
            " -out " + certificate + " -addext subjectAltName=" + host + " 2>/dev/null";
        if (std::system(command.c_str()) != 0) throw std::runtime_error("openssl doesn't run");
    }
};

constexpr std::string_view kManyPlaces = "many.example";

}  // namespace

// In place of the system's, which knows no host with several addresses.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* hints,
                           addrinfo** found) {
    // RTLD_NEXT finds the definition after this one, the system's; a call by name would come back
    // here.
    static auto* const ask =
        reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // A null host is allowed here and must be tested first, as it can't be compared with a
    // string_view.
    if (!host || host != kManyPlaces) return ask(host, port, hints, found);
    for (const char* place : {"127.0.0.2", "127.0.0.3", "127.0.0.1"}) {
        if (int error = ask(place, port, hints, found)) return error;
        while (*found) found = &(*found)->ai_next;
    }
    return 0;
}

TEST(WebSocket, CarriesTextsBothWaysInOrder) {
    Peer peer([](tcp::socket connection) {
        Socket socket(std::move(connection));
        socket.accept();
        for (;;) socket.write(asio::buffer("re: " + read(socket)));
    });
    WebSocket socket(peer.url());
    // The length is given because the text holds a zero byte: a, the zero and three bytes of UTF-8
    // make 5.
    std::string odd("a\0街", 5), large(200'000, 'x');
    socket.send(odd);  // while still connecting
    EXPECT_EQ(takeNext(socket), "re: " + odd);
    EXPECT_EQ(socket.state(), State::Open);
    socket.send(large);
    socket.send("");
    EXPECT_EQ(takeNext(socket), "re: " + large);
    EXPECT_EQ(takeNext(socket), "re: ");
    EXPECT_EQ(socket.take(), std::nullopt);
}

TEST(WebSocket, TriesEachOfAHostsAddresses) {
    Peer peer([](tcp::socket connection) {
        Socket socket(std::move(connection));
        socket.accept();
        read(socket);
    });
    // Once somebody waits to be let in, all others knock in vain.
    asio::io_context context;
    tcp::endpoint place(asio::ip::make_address("127.0.0.3"), peer.port());
    tcp::acceptor nowhere(context, place.protocol());
    nowhere.bind(place);
    nowhere.listen(0);
    tcp::socket waiting(context);
    waiting.connect(place);

    WebSocket socket("ws://" + std::string(kManyPlaces) + ":" + std::to_string(peer.port()));
    waitWhile(socket, State::Connecting);
    EXPECT_EQ(socket.state(), State::Open) << socket.error();
}

TEST(WebSocket, TellsItsSecretsOnlyWhereNobodyListens) {
    Peer peer([](tcp::socket connection) {
        beast::flat_buffer buffer;
        beast::http::request<beast::http::empty_body> request;
        // The upgrade request is read by hand to get at its headers, then given to accept(), which
        // would otherwise wait for another.
        beast::http::read(connection, buffer, request);
        Socket socket(std::move(connection));
        socket.accept(request);
        // A header that wasn't sent reads as empty, so "heard " alone means that the secret was
        // held back.
        socket.write(asio::buffer("heard " + std::string(request["X-Secret"])));
        read(socket);
    });
    auto heard = [](const std::string& url, const char* secret) {
        WebSocket socket(url, "", {{"X-Secret", secret}});
        return takeNext(socket);
    };
    EXPECT_EQ(heard(peer.url(), "word"), "heard word");
    // A value with a line break could add a header of its own. It is dropped whole, not cut to
    // "word", and the connection still opens.
    EXPECT_EQ(heard(peer.url(), "word\r\nHost: other"), "heard ");
    // The same peer, by an address that doesn't say that it is this device.
    std::string url = peer.url();
    EXPECT_EQ(heard(url.replace(url.find("127.0.0.1"), 9, "0.0.0.0"), "word"), "heard ");
}

TEST(WebSocket, TellsThatAndWhyItIsClosed) {
    Peer leaving([](tcp::socket connection) {
        Socket socket(std::move(connection));
        socket.accept();
        socket.write(asio::buffer("last words", 10));
        socket.close({beast::websocket::close_code::going_away, "maintenance"});
    });
    WebSocket left(leaving.url());
    // Two waits, as the state may pass from Connecting to Closed without being seen Open.
    waitWhile(left, State::Connecting);
    waitWhile(left, State::Open);
    EXPECT_EQ(left.state(), State::Closed);
    EXPECT_THAT(left.error(), HasSubstr("maintenance"));
    // What arrived before the close can still be taken after it.
    EXPECT_EQ(left.take(), "last words");
    left.send("too late");

    Peer vanishing([](tcp::socket connection) {
        Socket socket(std::move(connection));
        // Returning here destroys the stream without a closing handshake, so the client just loses
        // the connection.
        socket.accept();
    });
    Peer strange([](tcp::socket connection) {
        asio::write(connection, asio::buffer("HTTP/1.1 503 Busy\r\nContent-Length: 0\r\n\r\n", 40));
    });
    for (std::string url : {vanishing.url(), strange.url(), std::string("ws://127.0.0.1:1/"),
                            vanishing.url("http"), std::string("nonsense"), std::string()}) {
        WebSocket socket(url);
        waitWhile(socket, State::Connecting);
        waitWhile(socket, State::Open);
        EXPECT_NE(socket.error(), "") << url;
    }
}

TEST(WebSocket, CanBeLeftAtAnyMoment) {
    // Declared before the Peer, whose thread sets them, so that they outlive it.
    std::promise<std::string> heard, farewell;
    Peer listening([&](tcp::socket connection) {
        Socket socket(std::move(connection));
        socket.accept();
        heard.set_value(read(socket));
        try {
            read(socket);
        } catch (const std::exception&) {
            farewell.set_value(
                socket.reason().code == beast::websocket::close_code::normal ? "normal" : "");
        }
    });
    {
        WebSocket socket(listening.url());
        waitWhile(socket, State::Connecting);
        // The socket is destroyed right after this; the text must still arrive, followed by a
        // close with the normal code.
        socket.send("leaving");
    }
    EXPECT_EQ(heard.get_future().get(), "leaving");
    EXPECT_EQ(farewell.get_future().get(), "normal");

    // The other side takes the connection, hears the greeting and says nothing.
    std::atomic<int> greeted = 0;
    Peer silent([&](tcp::socket connection) {
        char byte;
        asio::read(connection, asio::buffer(&byte, 1));
        ++greeted;
        for (;;) asio::read(connection, asio::buffer(&byte, 1));
    });
    for (std::string scheme : {"ws", "wss"}) {
        int before = greeted;
        // Leaves scope once the peer has read one byte of the greeting, so in the middle of the
        // upgrade for ws and of the TLS handshake for wss.
        WebSocket socket(silent.url(scheme));
        while (greeted == before) std::this_thread::yield();
    }
    for (int i = 0; i < 50; ++i) WebSocket socket(silent.url());
}

TEST(WebSocket, TrustsOnlyAKnownCertificateForTheRightHost) {
    Identity good("IP:127.0.0.1"), other("DNS:other.example");
    auto serve = [](const Identity& identity) {
        // Holds the identity by reference, so good and other must outlive the peers.
        return [&](tcp::socket connection) {
            asio::ssl::context context(asio::ssl::context::tls_server);
            context.use_certificate_file(identity.certificate, asio::ssl::context::pem);
            context.use_private_key_file(identity.key, asio::ssl::context::pem);
            beast::websocket::stream<asio::ssl::stream<tcp::socket>> socket(std::move(connection),
                                                                            context);
            socket.next_layer().handshake(asio::ssl::stream_base::server);
            socket.accept();
            socket.write(asio::buffer(read(socket)));
            read(socket);
        };
    };
    Peer known(serve(good)), misnamed(serve(other));

    WebSocket trusted(known.url("wss"), good.certificate);
    trusted.send("hello");
    EXPECT_EQ(takeNext(trusted), "hello");

    // The first isn't given the peer's certificate. The second is, but that certificate names
    // other.example while the URL says 127.0.0.1.
    WebSocket stranger(misnamed.url("wss")), wrongHost(misnamed.url("wss"), other.certificate);
    for (WebSocket* refused : {&stranger, &wrongHost}) {
        waitWhile(*refused, State::Connecting);
        EXPECT_EQ(refused->state(), State::Closed);
        EXPECT_THAT(refused->error(), HasSubstr("certificate verify failed"));
    }

    Http http;
    HttpRequest request;
    request.url = misnamed.url("https");
    auto exchange = http.send(request);
    while (!exchange->isDone()) http.poll();
    EXPECT_THAT(exchange->error(), HasSubstr("certificate"));
}
