#include "assets/connection/Udp.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>
#include <utility>

#include "base/settings/BuildSettings.h"
#include "engine/core/Log.h"

namespace game {

using engine::logError;

namespace {

int check(int result) {
    if (result < 0) throw std::system_error(errno, std::generic_category());
    return result;
}

sockaddr_in placeOf(const std::string& address, uint16_t port) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(port);
    if (inet_pton(AF_INET, address.c_str(), &place.sin_addr) != 1) {
        throw std::system_error(EINVAL, std::generic_category(), address);
    }
    return place;
}

sockaddr* plain(sockaddr_in& place) {
    return reinterpret_cast<sockaddr*>(&place);
}

sockaddr_in ownPlace(const UdpSocket& socket) {
    sockaddr_in place{};
    socklen_t size = sizeof place;
    check(getsockname(socket.handle, plain(place), &size));
    return place;
}

void connectTo(const UdpSocket& socket, const std::string& target, uint16_t port) {
    sockaddr_in place = placeOf(target, port);
    check(connect(socket.handle, plain(place), sizeof place));
}

}  // namespace

UdpSocket::UdpSocket() : handle(check(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0))) {
    int yes = 1;
    setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
}

void UdpSocket::close() {
    if (handle >= 0) ::close(std::exchange(handle, -1));
}

// Nothing is sent: the system only finds out by which way it would go.
std::string IP::LocalIPAddressSync() {
    constexpr uint16_t kAnyPort = 65530;
    UdpSocket probe;
    connectTo(probe, BuildSettings::get().addressProbe, kAnyPort);
    char address[INET_ADDRSTRLEN] = "";
    sockaddr_in own = ownPlace(probe);
    return inet_ntop(AF_INET, &own.sin_addr, address, sizeof address);
}

UdpReceiver::UdpReceiver(const std::string& target, uint16_t port, Receive receive) {
    sockaddr_in wanted = placeOf(target, 0), own = placeOf("0.0.0.0", port);
    check(bind(mSocket.handle, plain(own), sizeof own));
    auto work = [socket = mSocket.handle, wanted = wanted.sin_addr.s_addr,
                 receive = std::move(receive)](std::stop_token stop) {
        constexpr size_t kLongest = 65536;
        std::string bytes;
        while (!stop.stop_requested()) {
            pollfd news{socket, POLLIN, 0};
            constexpr int kPatience = 50;  // milliseconds till it looks whether it shall stop
            if (poll(&news, 1, kPatience) <= 0) continue;
            bytes.resize(kLongest);
            sockaddr_in from{};
            socklen_t size = sizeof from;
            ssize_t got = recvfrom(socket, bytes.data(), kLongest, 0, plain(from), &size);
            if (got <= 0 || (wanted != INADDR_ANY && from.sin_addr.s_addr != wanted)) continue;
            bytes.resize(static_cast<size_t>(got));
            try {
                receive(bytes);
            } catch (const std::exception& e) {
                logError("rec e:", e.what());
                return;
            }
        }
    };
    mThread = std::jthread(std::move(work));
}

void UdpReceiver::Close() {
    mThread = {};
    mSocket.close();
}

uint16_t UdpReceiver::port() const {
    return ntohs(ownPlace(mSocket).sin_port);
}

UdpSender::UdpSender(const std::string& target, uint16_t port) {
    connectTo(mSocket, target, port);
}

size_t UdpSender::SendSync(const std::string& bytes) {
    if (mSocket.handle < 0) return 0;
    ssize_t sent = send(mSocket.handle, bytes.data(), bytes.size(), 0);
    return static_cast<size_t>(check(static_cast<int>(sent)));
}

}  // namespace game
