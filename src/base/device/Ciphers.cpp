/*
 * Makes Base64 text, keyed hashes and file names out of strings, with OpenSSL doing the sums.
 * fileNameOf and RIPEMD160 both go through hmac, which gives raw bytes; one makes a name of them,
 * the other hex digits.
 */
#include "base/device/Ciphers.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>

#include "engine/core/Digits.h"

namespace game {
namespace {

const unsigned char* bytesOf(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string hmac(const EVP_MD* digest, const std::string& text, const std::string& key) {
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!HMAC(digest, key.data(), static_cast<int>(key.size()), bytesOf(text), text.size(), sum,
              &length)) {
        // No real sum is empty, so an empty string means failure.
        return "";
    }
    return {reinterpret_cast<char*>(sum), length};
}

}  // namespace

std::string Base64::FromBytes(const std::string& bytes) {
    // 4 bytes need 8 characters and the zero, so 9 places.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // it ends what it writes with a zero
    int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytesOf(bytes),
                                 static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(length));
    return text;
}

std::string Base64::ConvertToBytes(const std::string& text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), bytesOf(text),
                                 static_cast<int>(text.size()));
    if (length < 0) return "";
    // It counts the padding as zeros.
    size_t padding = text.size() - Unpadded(text).size();
    // TQ== decodes to 3 bytes, and its padding of two leaves 1.
    bytes.resize(static_cast<size_t>(length) - std::min<size_t>(padding, 2));
    return bytes;
}

std::string Base64::Unpadded(const std::string& text) {
    // If there is nothing but padding, the search gives npos, and adding 1 makes that 0: the
    // result is empty.
    return text.substr(0, text.find_last_not_of('=') + 1);
}

std::string fileNameOf(const std::string& text, const std::string& key) {
    std::string name = Base64::FromBytes(hmac(EVP_sha256(), text, key));
    // A slash would split the name into folders. The 32 bytes of SHA-256 make 44 characters; they
    // can't be decoded again, as three signs become one.
    std::ranges::replace_if(name, [](char c) { return c == '/' || c == '+' || c == '='; }, '_');
    return name;
}

std::string RIPEMD::RIPEMD160(const std::string& text, const std::string& key) {
    std::string sum = hmac(EVP_ripemd160(), text, key);
    return engine::hexDigits({reinterpret_cast<const unsigned char*>(sum.data()), sum.size()});
}

}  // namespace game
