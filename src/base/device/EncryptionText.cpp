/*
 * Both directions share one helper that runs whole blocks through AES-128-CBC. Enciphering fills
 * up with zeros before it and encodes as Base64 after it; deciphering decodes first and leaves the
 * zeros on for the caller to cut. The UUID pair only supplies the key and vector from the build
 * settings.
 */
#include "base/device/EncryptionText.h"

#include <openssl/evp.h>

#include <memory>

#include "base/device/Ciphers.h"
#include "base/settings/BuildSettings.h"

namespace game {
namespace {

constexpr size_t kBlock = 16;

// Whole blocks in, as many out.
std::string cipher(const std::string& text, const std::string& key, const std::string& iv,
                   bool isEnciphering) {
    // OpenSSL takes the key and vector as bare pointers without a length, so a shorter string
    // would be read past its end. An empty text passes, since 0 % 16 is 0, and its empty result
    // looks the same as a failure.
    if (key.size() != kBlock || iv.size() != kBlock || text.size() % kBlock != 0) return "";
    auto bytes = [](const std::string& of) {
        return reinterpret_cast<const unsigned char*>(of.data());
    };
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                            EVP_CIPHER_CTX_free);
    std::string result(text.size(), '\0');
    int length = 0;
    // The chain stops at the first call that fails, so a null context never reaches OpenSSL. With
    // padding off and only whole blocks, the update writes everything and no final call is needed.
    bool isDone = context &&
                  EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, bytes(key),
                                    bytes(iv), isEnciphering) &&
                  EVP_CIPHER_CTX_set_padding(context.get(), 0) &&
                  EVP_CipherUpdate(context.get(), reinterpret_cast<unsigned char*>(result.data()),
                                   &length, bytes(text), static_cast<int>(text.size()));
    return isDone ? result : "";
}

}  // namespace

std::string EncryptionText::encryptor(const std::string& param, const std::string& key,
                                      const std::string& iv) {
    std::string filled = param;
    // Rounds up to whole blocks: 36 bytes become (36 + 15) / 16 * 16 = 48, while 32 stay 32.
    filled.resize((param.size() + kBlock - 1) / kBlock * kBlock, '\0');
    return Base64::FromBytes(cipher(filled, key, iv, true));
}

std::string EncryptionText::decryptor(const std::string& param, const std::string& key,
                                      const std::string& iv) {
    return cipher(Base64::ConvertToBytes(param), key, iv, false);
}

std::string EncryptionText::encryptorUUID(const std::string& param) {
    return encryptor(param, GetEncryptorKey_UUID(), GetEncryptorKey_InitializationVector());
}

std::string EncryptionText::decryptorUUID(const std::string& paramdat) {
    return decryptor(paramdat, GetEncryptorKey_UUID(), GetEncryptorKey_InitializationVector());
}

const std::string& EncryptionText::GetEncryptorKey_UUID() {
    return BuildSettings::get().deviceIdKey;
}

const std::string& EncryptionText::GetEncryptorKey_InitializationVector() {
    return BuildSettings::get().deviceIdVector;
}

}  // namespace game
