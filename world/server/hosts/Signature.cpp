/*
 * Makes and keeps secret keys and signs texts with them: keyIn gets a key from its file, of()
 * turns a text and that key into an HMAC-SHA256, and isSame compares a received signature with a
 * computed one.
 */
#include "server/hosts/Signature.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <stdexcept>
#include <vector>

#include "engine/core/Digits.h"
#include "engine/io/KeptFile.h"
#include "server/core/SaveFile.h"

namespace world::Signature {
namespace {

// In hexadecimal digits, two for a byte, so that a key holds 32 random bytes.
constexpr size_t kKeyLength = 64;

}  // namespace

std::string randomDigits(size_t count) {
    std::vector<unsigned char> bytes(count / 2);
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1)
        throw std::runtime_error("no random numbers");
    return engine::hexDigits(bytes);
}

std::string keyIn(const std::string& file) {
    std::string key;
    auto take = [&](const std::string& kept) {
        if (kept.size() != kKeyLength || kept.find_first_not_of("0123456789abcdef") != kept.npos)
            throw std::runtime_error("it is no key");
        key = kept;
    };
    // After any outcome but Whole a new key is saved, and what was signed with an earlier one no
    // longer fits.
    if (engine::readOrSetAside(file, take) != engine::Kept::Whole)
        saveFile(file, key = randomDigits(kKeyLength));
    return key;
}

std::string of(std::string_view text, std::string_view key) {
    unsigned char signature[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    // The key goes in as its digits, not decoded to bytes.
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), signature, &size);
    return engine::hexDigits({signature, size});
}

bool isSame(std::string_view one, std::string_view other) {
    return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}

}  // namespace world::Signature
