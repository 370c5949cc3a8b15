/*
 * Turns 16 bytes from getentropy into a hexadecimal token, and throws if the system gives none.
 */
#include "engine/platform/services/StandIn.h"

#include <unistd.h>

#include <stdexcept>

#include "engine/core/Digits.h"

namespace engine {

std::string randomToken() {
    unsigned char bytes[16];
    if (getentropy(bytes, sizeof bytes) != 0)
        throw std::runtime_error("no random numbers to be had");
    return hexDigits(bytes);
}

}  // namespace engine
