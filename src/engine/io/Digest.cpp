/*
 * Computes the CRC-32 or MD5 of a file without holding it whole: each function hands files::scan()
 * a lambda that folds piece after piece into a running state, and gives nothing when the scan
 * returns false.
 */
#include "engine/io/Digest.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <memory>

#include "engine/core/Digits.h"
#include "engine/io/Files.h"

namespace engine {

std::optional<uint32_t> crc32OfFile(const std::string& path) {
    uLong sum = crc32(0, nullptr, 0);
    auto add = [&](std::string_view piece) {
        sum = crc32_z(sum, reinterpret_cast<const Bytef*>(piece.data()), piece.size());
    };
    if (!files::scan(path, add)) return std::nullopt;
    return static_cast<uint32_t>(sum);
}

std::optional<std::string> md5OfFile(const std::string& path) {
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    bool isGood = EVP_DigestInit_ex(digest.get(), EVP_md5(), nullptr);
    auto add = [&](std::string_view piece) {
        // The lambda can't stop the scan, so a failed step is remembered and the pieces after it
        // are skipped.
        isGood = isGood && EVP_DigestUpdate(digest.get(), piece.data(), piece.size());
    };
    if (!files::scan(path, add)) return std::nullopt;
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!isGood || !EVP_DigestFinal_ex(digest.get(), sum, &size)) return std::nullopt;
    return hexDigits({sum, size});
}

}  // namespace engine
