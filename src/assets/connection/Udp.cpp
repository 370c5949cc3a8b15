/*
 * Sends and receives IPv4 datagrams, and finds the device's own address. A UdpLine owns one socket
 * and is shared by its sender or receiver and the threads at work on it, so it lives until the
 * last of them lets go. Its lock guards the handle, and a handle below 0 tells everybody that the
 * line is closed. A receiver binds its socket first and then starts a thread that polls, filters
 * by sender and delivers, until the line is closed or the callback throws.
 */
#include "assets/connection/Udp.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <mutex>
#include <system_error>
#include <utility>

#include "assets/framework/Routines.h"
#include "base/settings/BuildSettings.h"
#include "engine/core/Log.h"

namespace game {
namespace {

// Must directly follow the system call whose result it gets, before anything else can change
// errno.
int check(int result) {
    if (result < 0) throw std::system_error(errno, std::generic_category());
    return result;
}

sockaddr_in placeOf(const std::string& address, uint16_t port) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(port);
    // Takes only addresses in digits; a host name is refused with EINVAL.
    if (inet_pton(AF_INET, address.c_str(), &place.sin_addr) != 1) {
        throw std::system_error(EINVAL, std::generic_category(), address);
    }
    return place;
}

sockaddr* plain(sockaddr_in& place) {
    return reinterpret_cast<sockaddr*>(&place);
}

}  // namespace

// A socket, shared with the threads that work on it.
struct UdpLine {
    UdpLine() : handle(check(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0))) {
        int yes = 1;
        // Has to come before bind() to have an effect on it.
        setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    }
    ~UdpLine() { close(); }

    // Connecting a datagram socket sends nothing; it fixes the other end and has the system choose
    // the own address.
    void connectTo(const std::string& target, uint16_t port) const {
        sockaddr_in place = placeOf(target, port);
        check(connect(handle, plain(place), sizeof place));
    }
    // Throws once the line is closed, since the handle is no longer valid.
    sockaddr_in ownPlace() {
        std::lock_guard lock(lockObj);
        sockaddr_in place{};
        socklen_t size = sizeof place;
        check(getsockname(handle, plain(place), &size));
        return place;
    }
    // Without a place, to the one it is connected to.
    size_t send(const std::string& bytes, sockaddr_in* to = nullptr) {
        std::lock_guard lock(lockObj);
        if (handle < 0) return 0;
        ssize_t sent = sendto(handle, bytes.data(), bytes.size(), 0, to ? plain(*to) : nullptr,
                              to ? sizeof *to : 0);
        return static_cast<size_t>(check(static_cast<int>(sent)));
    }
    void close() {
        std::lock_guard lock(lockObj);
        if (handle < 0) return;
        // Handle and socket go together under the lock, because the system may soon give the same
        // number to another socket.
        shutdown(handle, SHUT_RD);  // wakes who waits for it
        ::close(std::exchange(handle, -1));
    }

    // Recursive, since the callback runs with the lock held and may itself send or close. Other
    // threads wait meanwhile, so a callback must not wait for one that uses the same line.
    std::recursive_mutex lockObj;  // held while a datagram is delivered, too
    int handle;                    // below 0 once it is closed
};

namespace {

// Until the line is closed, or the receiver throws.
void ContinueReceive(std::shared_ptr<UdpLine> line, in_addr_t wanted,
                     UdpReceiver::Receive receive) {
    // More than an IPv4 datagram can hold, so none is cut off.
    constexpr size_t kLongest = 65536;
    constexpr int kPatience = 50;  // milliseconds till it looks whether it is closed
    std::string bytes;
    std::unique_lock lock(line->lockObj);
    while (line->handle >= 0) {
        pollfd news{line->handle, POLLIN, 0};
        // Let go while waiting, or nobody could send or close.
        lock.unlock();
        int ready = poll(&news, 1, kPatience);
        lock.lock();
        // The line may have been closed during the wait, so the handle is looked at again.
        // Timeouts and errors just go round once more.
        if (ready <= 0 || line->handle < 0) continue;
        bytes.resize(kLongest);
        sockaddr_in from{};
        socklen_t size = sizeof from;
        // The lock is held here, so this must not block if poll() announced something that is gone
        // by now.
        ssize_t got = recvfrom(news.fd, bytes.data(), kLongest, MSG_DONTWAIT, plain(from), &size);
        // Empty datagrams are dropped too, as are those of other senders unless anybody is wanted.
        if (got <= 0 || (wanted != INADDR_ANY && from.sin_addr.s_addr != wanted)) continue;
        bytes.resize(static_cast<size_t>(got));
        try {
            if (receive) receive(bytes);
        } catch (const std::exception& e) {
            // Ends the receiving only: the line stays open and can still send.
            logError("rec e:", e.what());
            return;
        }
    }
}

}  // namespace

// Nothing is sent: the system only finds out by which way it would go.
std::string IP::LocalIPAddressSync() {
    constexpr uint16_t kAnyPort = 65530;
    UdpLine probe;
    probe.connectTo(BuildSettings::get().addressProbe, kAnyPort);
    char address[INET_ADDRSTRLEN] = "";
    sockaddr_in own = probe.ownPlace();
    return inet_ntop(AF_INET, &own.sin_addr, address, sizeof address);
}

// The callback runs inside the try, so an exception of its own is logged as a failed lookup.
void IP::LocalIPAddress(std::function<void(const std::string& address)> onDone) {
    workAside([onDone = std::move(onDone)] {
        try {
            onDone(LocalIPAddressSync());
        } catch (const std::exception& e) {
            logError("the own address can't be found: ", e.what());
        }
    });
}

UdpReceiver::UdpReceiver(const std::string& target, uint16_t port, Receive receive,
                         std::optional<UdpEndPoint> remoteEndPoint)
    : mLine(std::make_shared<UdpLine>()), remoteEndPoint(std::move(remoteEndPoint)) {
    // Both addresses are checked before a thread exists, so a bad one simply throws. Port 0 lets
    // the system choose; port() tells which it took.
    sockaddr_in wanted = placeOf(target, 0), own = placeOf("0.0.0.0", port);
    check(bind(mLine->handle, plain(own), sizeof own));
    std::lock_guard lock(mLine->lockObj);  // nothing is delivered before all of it stands
    mThread = std::thread(ContinueReceive, mLine, wanted.sin_addr.s_addr, std::move(receive));
}

// Closing comes first, as the thread runs until then. If the callback destroys the receiver, this
// is that very thread, which can't join itself; it is detached and ends by its own share of the
// line. Otherwise no callback is running any more once this returns.
UdpReceiver::~UdpReceiver() {
    Close();
    if (mThread.get_id() == std::this_thread::get_id()) {
        mThread.detach();
    } else {
        mThread.join();
    }
}

// The remote address is read anew at each call, so a malformed one throws here and not in the
// constructor.
size_t UdpReceiver::Send(const std::string& bytes) {
    if (!remoteEndPoint) return 0;
    sockaddr_in place = placeOf(remoteEndPoint->address, remoteEndPoint->port);
    return mLine->send(bytes, &place);
}

// Called from another thread, this waits for a delivery under way to finish.
void UdpReceiver::Close() {
    mLine->close();
}

uint16_t UdpReceiver::port() const {
    return ntohs(mLine->ownPlace().sin_port);
}

UdpSender::UdpSender(const std::string& target, uint16_t port)
    : mLine(std::make_shared<UdpLine>()) {
    mLine->connectTo(target, port);
}

size_t UdpSender::SendSync(const std::string& bytes) {
    return mLine->send(bytes);
}

void UdpSender::Send(std::string bytes, std::function<void(size_t count)> sent) {
    // The job has its own share of the line, so the sender may be destroyed before it runs. After
    // Close() it reports a count of 0.
    workAside([line = mLine, bytes = std::move(bytes), sent = std::move(sent)] {
        try {
            size_t count = line->send(bytes);
            if (sent) sent(count);
        } catch (const std::exception& e) {
            logError("udp send err:", e.what());
        }
    });
}

void UdpSender::Close() {
    mLine->close();
}

}  // namespace game
