#pragma once

#include <string>

namespace game {

// Enciphers short texts with AES-128 (CBC, filled up with zeros) and writes them as Base64.
// Whatever fails gives the empty text.
class EncryptionText {
public:
    static std::string encryptor(const std::string& param, const std::string& key,
                                 const std::string& iv);
    // With the zeros it was filled up with.
    static std::string decryptor(const std::string& param, const std::string& key,
                                 const std::string& iv);

    // The same with the keys of the device id.
    static std::string encryptorUUID(const std::string& param);
    static std::string decryptorUUID(const std::string& paramdat);
    static const std::string& GetEncryptorKey_UUID();
    static const std::string& GetEncryptorKey_InitializationVector();
};

}  // namespace game
