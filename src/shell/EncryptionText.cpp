/*
 * Enciphers text with AES-128 in CBC mode and writes it as Base64, or goes the same way back. The
 * encryptor fills the text up to whole blocks, enciphers and encodes it; the decryptor decodes and
 * deciphers. The UUID pair does this with the key and vector from the build settings. Failure has
 * no signal of its own: a key of the wrong length or undecodable text gives an empty string.
 */
#include "shell/EncryptionText.h"

#include <openssl/evp.h>

#include <memory>

#include "shell/BuildSettings.h"

namespace game {
namespace {

constexpr size_t kBlock = 16;

// Whole blocks in, as many out.
std::string cipher(const std::string& text, const std::string& key, const std::string& iv,
                   bool isEnciphering) {
    // Key and vector are one block long each. As padding is off, text that isn't whole blocks is
    // turned away too: 20 bytes give an empty result.
    if (key.size() != kBlock || iv.size() != kBlock || text.size() % kBlock != 0) return "";
    auto bytes = [](const std::string& of) {
        return reinterpret_cast<const unsigned char*>(of.data());
    };
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                            EVP_CIPHER_CTX_free);
    std::string result(text.size(), '\0');
    int length = 0;
    // With padding off and whole blocks given, the update call delivers all of the output, so no
    // final call follows.
    bool isDone = context &&
                  EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, bytes(key),
                                    bytes(iv), isEnciphering) &&
                  EVP_CIPHER_CTX_set_padding(context.get(), 0) &&
                  EVP_CipherUpdate(context.get(), reinterpret_cast<unsigned char*>(result.data()),
                                   &length, bytes(text), static_cast<int>(text.size()));
    return isDone ? result : "";
}

std::string toBase64(const std::string& bytes) {
    // Each 3 bytes begun take 4 characters: 16 bytes make 6 groups, so 24 characters and one more
    // for the zero.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // it ends what it writes with a zero
    int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                 reinterpret_cast<const unsigned char*>(bytes.data()),
                                 static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(length));
    return text;
}

std::string fromBase64(const std::string& text) {
    std::string bytes(text.size() / 4 * 3, '\0');
    int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                 reinterpret_cast<const unsigned char*>(text.data()),
                                 static_cast<int>(text.size()));
    if (length < 0) return "";
    // It counts the padding as zeros.
    size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    // 24 characters ending in "==" decode to 18 bytes; taking off 2 leaves the 16 that were
    // encoded.
    bytes.resize(static_cast<size_t>(length) - padding);
    return bytes;
}

}  // namespace

std::string EncryptionText::encryptor(const std::string& param, const std::string& key,
                                      const std::string& iv) {
    std::string filled = param;
    // Rounds up to whole blocks: 20 bytes become 32, while 16 stay 16. The decryptor leaves these
    // zeros on, so the 20 bytes come back as 32.
    filled.resize((param.size() + kBlock - 1) / kBlock * kBlock, '\0');
    return toBase64(cipher(filled, key, iv, true));
}

std::string EncryptionText::decryptor(const std::string& param, const std::string& key,
                                      const std::string& iv) {
    return cipher(fromBase64(param), key, iv, false);
}

std::string EncryptionText::encryptorUUID(const std::string& param) {
    const BuildSettings& settings = BuildSettings::get();
    return encryptor(param, settings.deviceIdKey, settings.deviceIdVector);
}

std::string EncryptionText::decryptorUUID(const std::string& paramdat) {
    const BuildSettings& settings = BuildSettings::get();
    return decryptor(paramdat, settings.deviceIdKey, settings.deviceIdVector);
}

}  // namespace game
