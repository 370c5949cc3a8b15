#include "server/hosts/SocialNetworks.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <array>
#include <charconv>
#include <cstdint>
#include <ctime>
#include <stdexcept>

namespace world {
namespace {

constexpr std::int64_t kLifetime = 600;

// "1735657200.a1b2...": until when it holds, and the signature of that and the account.
std::string tokenFor(const std::string& account, std::int64_t end) {
    static const auto key = [] {
        std::array<unsigned char, 32> bytes;
        if (RAND_bytes(bytes.data(), bytes.size()) != 1) {
            throw std::runtime_error("no random numbers");
        }
        return bytes;
    }();
    std::string token = std::to_string(end) + ".", signedText = token + account;
    unsigned char signature[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha256(), key.data(), key.size(),
         reinterpret_cast<const unsigned char*>(signedText.data()), signedText.size(), signature,
         &size);
    constexpr const char* kDigits = "0123456789abcdef";
    for (unsigned i = 0; i < size; ++i) {
        token.append({kDigits[signature[i] >> 4], kDigits[signature[i] & 15]});
    }
    return token;
}

}  // namespace

std::string SocialNetworks::issueToken(const std::string& network, const std::string& userId) {
    return tokenFor(network + ":" + userId, std::time(nullptr) + kLifetime);
}

bool SocialNetworks::proves(const std::string& token, const std::string& account) {
    std::int64_t end = 0;
    std::from_chars(token.data(), token.data() + token.size(), end);
    std::string right = tokenFor(account, end);
    return std::time(nullptr) < end && token.size() == right.size() &&
           CRYPTO_memcmp(token.data(), right.data(), right.size()) == 0;
}

}  // namespace world
