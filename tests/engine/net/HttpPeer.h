/*
 * Plays an HTTP server on the loopback address, so that a test decides each byte of an answer. One
 * thread accepts connections and gives each a thread of its own, which reads a request, notes it
 * down, sends what the test's function returns and then closes, reads on or falls silent.
 * Descriptors stay open until the destructor, which wakes and joins the threads before it closes
 * them.
 */
#pragma once

#include <arpa/inet.h>
#include <linux/sockios.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// Answers HTTP requests on this device with whatever bytes a test wants, wrong ones included.
class HttpPeer {
public:
    // FallSilent ends the serving thread but leaves the connection open, so the client sees
    // neither a further byte nor an end.
    enum class Then { Close, KeepOpen, FallSilent };
    struct Answer {
        std::string bytes;
        Then then = Then::Close;
    };
    using Respond = std::function<Answer(const std::string& request)>;

    explicit HttpPeer(Respond respond) : mRespond(std::move(respond)) {
        mListener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        // The port is 0 here, so the system picks a free one, which getsockname then tells.
        bind(mListener, reinterpret_cast<sockaddr*>(&address), size);
        listen(mListener, 16);
        getsockname(mListener, reinterpret_cast<sockaddr*>(&address), &size);
        mPort = ntohs(address.sin_port);
        mAccepting = std::thread([this] { accept(); });
    }
    ~HttpPeer() {
        // Ends accept. Once that thread is joined nobody adds to mConnections or mServing, so the
        // loops below can go through them.
        shutdown(mListener, SHUT_RDWR);
        mAccepting.join();
        for (int connection : mConnections) shutdown(connection, SHUT_RDWR);
        for (std::thread& serving : mServing) serving.join();
        for (int connection : mConnections) close(connection);
        close(mListener);
    }

    std::string url(const std::string& path = "/") const {
        return "http://127.0.0.1:" + std::to_string(mPort) + path;
    }
    std::vector<std::string> requests() const {
        std::lock_guard lock(mMutex);
        return mRequests;
    }

    // Further bytes on the newest connection, which has fallen silent. They have arrived by then.
    void add(const std::string& bytes) {
        // mConnections has no lock, so no new connection may be coming in during this call.
        const int connection = mConnections.back();
        send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        // SIOCOUTQ tells how many bytes the other side has not yet acknowledged; the wait ends at
        // 0 or after 1000 rounds, about a second.
        for (int tries = 0, underWay = 1; underWay > 0 && tries < 1000; ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            ioctl(connection, SIOCOUTQ, &underWay);
        }
    }

    // Closes that connection, which has told its last then.
    void hangUp() { shutdown(mConnections.back(), SHUT_RDWR); }

    static std::string ok(const std::string& body, const std::string& headers = "") {
        return "HTTP/1.1 200 OK\r\n" + headers + "Content-Length: " + std::to_string(body.size()) +
               "\r\n\r\n" + body;
    }

private:
    void accept() {
        for (int made; (made = ::accept(mListener, nullptr, nullptr)) >= 0;) {
            mConnections.push_back(made);
            mServing.emplace_back([this, made] { serve(made); });
        }
    }

    void serve(int connection) {
        std::string request;
        while (receive(connection, request)) {
            {
                std::lock_guard lock(mMutex);
                mRequests.push_back(request);
            }
            // Called without the lock and on the connection's own thread, so the function may run
            // for several connections at once.
            Answer answer = mRespond(request);
            send(connection, answer.bytes.data(), answer.bytes.size(), MSG_NOSIGNAL);
            if (answer.then == Then::Close) break;
            if (answer.then == Then::FallSilent) return;
        }
        shutdown(connection, SHUT_RDWR);
    }

    static bool receive(int connection, std::string& request) {
        request.clear();
        char buffer[4096];
        for (size_t wanted = std::string::npos; request.size() < wanted;) {
            ssize_t got = recv(connection, buffer, sizeof buffer, 0);
            if (got <= 0) return false;
            request.append(buffer, static_cast<size_t>(got));
            size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
            if (head == std::string::npos) continue;
            // Head, blank line, then the body: for a head of 34 bytes and Content-Length: 3 that
            // is 34 + 4 + 3 = 41. Without that header before the blank line, the request ends
            // there.
            wanted = head + 4;
            if (length < head) wanted += std::stoul(request.substr(length + 16));
        }
        return true;
    }

    Respond mRespond;
    int mListener, mPort;
    std::vector<int> mConnections;
    std::thread mAccepting;
    std::vector<std::thread> mServing;
    mutable std::mutex mMutex;
    std::vector<std::string> mRequests;
};
