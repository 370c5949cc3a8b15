#include "server/hosts/Signature.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <stdexcept>
#include <vector>

#include "engine/core/Digits.h"
#include "engine/io/Files.h"

namespace world::Signature {

std::string randomDigits(size_t count) {
    std::vector<unsigned char> bytes(count / 2);
    if (RAND_bytes(bytes.data(), static_cast<int>(bytes.size())) != 1)
        throw std::runtime_error("no random numbers");
    return engine::hexDigits(bytes);
}

std::string keyIn(const std::string& file) {
    std::string key = engine::files::read(file).value_or("");
    if (key.empty()) engine::files::write(file, key = randomDigits(64));
    return key;
}

std::string of(std::string_view text, std::string_view key) {
    unsigned char signature[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), signature, &size);
    return engine::hexDigits({signature, size});
}

bool isSame(std::string_view one, std::string_view other) {
    return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}

}  // namespace world::Signature
