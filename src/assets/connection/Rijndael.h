#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace game {

// Enciphers texts with Rijndael in blocks of 32 bytes (AES knows only those of 16), chained and
// filled up as PKCS7 has it, and writes them as Base64. Key and start vector have 32 bytes each.
class AES256 {
public:
    AES256(const std::string& key, const std::string& iv);  // throws if they have another length
    std::string Encrypt(const std::string& text) const;
    std::string Decrypt(
        const std::string& text) const;  // throws if it wasn't enciphered with these

private:
    static constexpr size_t kBlock = 32, kRounds = 14;
    using Block = std::array<uint8_t, kBlock>;
    void encipher(Block& block) const;
    void decipher(Block& block) const;

    std::array<Block, kRounds + 1> mKeys;
    Block mStart;
};

}  // namespace game
