#pragma once

#include <string>

// Keyed digests, ciphers and the text form of bytes.
namespace game {

// The standard alphabet, filled up with "=".
struct Base64 {
    static std::string FromBytes(const std::string& bytes);
    static std::string ConvertToBytes(const std::string& text);  // empty if it is no Base64
    static std::string Unpadded(const std::string& text);        // without the "=" at its end
    // The same for texts, which are their UTF-8 bytes.
    static std::string FromString(const std::string& text) { return FromBytes(text); }
    static std::string ConvertToStr(const std::string& text) { return ConvertToBytes(text); }
};

// A file's name for whatever text, another one for each key: their HMAC-SHA256.
std::string fileNameOf(const std::string& text, const std::string& key);

struct RIPEMD {
    // HMAC-RIPEMD-160 as 40 hexadecimal digits, small letters.
    static std::string RIPEMD160(const std::string& text, const std::string& key);
};

}  // namespace game
