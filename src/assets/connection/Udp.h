#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <thread>

// Datagrams, and the address that this device has in its network. Addresses are those of IPv4; what
// the system refuses is thrown as a std::system_error.
namespace game {

class UdpSocket {
public:
    UdpSocket();
    ~UdpSocket() { close(); }
    UdpSocket(const UdpSocket&) = delete;
    UdpSocket& operator=(const UdpSocket&) = delete;
    void close();
    int handle = -1;  // below 0 once it is closed
};

namespace IP {
std::string LocalIPAddressSync();
}

// Takes datagrams from one address, or from anybody for "0.0.0.0".
class UdpReceiver {
public:
    // Called on a thread of its own.
    using Receive = std::function<void(const std::string& bytes)>;
    UdpReceiver(const std::string& target, uint16_t port, Receive receive);
    void Close();
    uint16_t port() const;  // for 0, the one it was given

private:
    UdpSocket mSocket;
    std::jthread mThread;
};

class UdpSender {
public:
    UdpSender(const std::string& target, uint16_t port);
    size_t SendSync(const std::string& bytes);  // how many went; 0 once it is closed
    void Close() { mSocket.close(); }

private:
    UdpSocket mSocket;
};

}  // namespace game
