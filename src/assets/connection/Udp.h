#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <thread>

// Datagrams, and the address that this device has in its network. Addresses are those of IPv4; what
// the system refuses is thrown as a std::system_error.
namespace game {

struct UdpLine;

namespace IP {
std::string LocalIPAddressSync();
// The same on a helping thread, where `onDone` is called; not if it fails, which is logged.
void LocalIPAddress(std::function<void(const std::string& address)> onDone);
}  // namespace IP

struct UdpEndPoint {
    std::string address;
    uint16_t port = 0;
};

// Takes datagrams from one address, or from anybody for "0.0.0.0".
class UdpReceiver {
public:
    // Called on a thread of its own. It may use the receiver, and close or destroy it.
    using Receive = std::function<void(const std::string& bytes)>;
    UdpReceiver(const std::string& target, uint16_t port, Receive receive,
                std::optional<UdpEndPoint> remoteEndPoint = std::nullopt);
    ~UdpReceiver();

    // To the remote end. How many went; 0 without one, and once it is closed.
    size_t Send(const std::string& bytes);
    void Close();           // nothing is delivered afterwards
    uint16_t port() const;  // for 0, the one it was given

private:
    std::shared_ptr<UdpLine> mLine;
    std::optional<UdpEndPoint> remoteEndPoint;
    std::thread mThread;
};

// Sends datagrams to one address.
class UdpSender {
public:
    UdpSender(const std::string& target, uint16_t port);
    size_t SendSync(const std::string& bytes);  // how many went; 0 once it is closed
    // The same on a helping thread, where `sent` is called; not if it fails, which is logged.
    void Send(std::string bytes, std::function<void(size_t count)> sent);
    void Close();

private:
    std::shared_ptr<UdpLine> mLine;
};

}  // namespace game
