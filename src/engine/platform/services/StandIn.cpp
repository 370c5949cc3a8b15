#include "engine/platform/services/StandIn.h"

#include <unistd.h>

#include <stdexcept>

namespace engine {

std::string randomToken() {
    unsigned char bytes[16];
    if (getentropy(bytes, sizeof bytes) != 0)
        throw std::runtime_error("no random numbers to be had");
    std::string digits;
    for (unsigned char byte : bytes) {
        digits += "0123456789abcdef"[byte >> 4];
        digits += "0123456789abcdef"[byte & 15];
    }
    return digits;
}

}  // namespace engine
