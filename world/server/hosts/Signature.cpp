#include "server/hosts/Signature.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <span>
#include <stdexcept>

#include "engine/io/Files.h"

namespace world::Signature {
namespace {

std::string digitsOf(std::span<const unsigned char> bytes) {
    constexpr const char* kDigits = "0123456789abcdef";
    std::string digits;
    for (unsigned char byte : bytes) digits.append({kDigits[byte >> 4], kDigits[byte & 15]});
    return digits;
}

std::string newKey() {
    unsigned char bytes[32];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("no random numbers");
    return digitsOf(bytes);
}

}  // namespace

std::string keyIn(const std::string& file) {
    std::string key = engine::files::read(file).value_or("");
    if (key.empty()) engine::files::write(file, key = newKey());
    return key;
}

std::string of(std::string_view text, std::string_view key) {
    unsigned char signature[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), signature, &size);
    return digitsOf({signature, size});
}

bool isSame(std::string_view one, std::string_view other) {
    return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}

}  // namespace world::Signature
