/*
 * Walks UTF-8 text by code points, and measures or cuts it in UTF-16 units. Stepping back,
 * measuring and cutting all rely on nextCodePoint, so they agree on broken input: each broken
 * piece is one U+FFFD, one unit long.
 */
#include "engine/core/Utf.h"

#include <algorithm>

namespace engine {
namespace {

constexpr size_t kLongest = 4;  // bytes of a character

size_t unitsOf(char32_t c) {
    return c > 0xFFFF ? 2 : 1;
}

}  // namespace

char32_t nextCodePoint(std::string_view text, size_t& at) {
    constexpr char32_t broken = 0xFFFD;
    auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;

    int more = first < 0xC2 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : first < 0xF5 ? 3 : 0;
    if (more == 0) return broken;
    // The second byte is what keeps out overlong forms, surrogates and what lies beyond U+10FFFF.
    unsigned char low = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    unsigned char high = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    // Keeps the payload bits of the first byte: E2 82 AC gives 0x2, then 0x82, then 0x20AC.
    char32_t c = first & (0x3F >> more);
    for (; more > 0; --more, ++at) {
        if (at == text.size()) return broken;
        auto next = static_cast<unsigned char>(text[at]);
        // The offending byte isn't consumed, so in E2 41 the 41 is still read as a character of
        // its own.
        if (next < low || next > high) return broken;
        c = c << 6 | (next & 0x3F);
        low = 0x80;
        high = 0xBF;
    }
    return c;
}

size_t previousCodePoint(std::string_view text, size_t at) {
    // The farthest start whose character reaches up to here; else the byte before is a broken one.
    for (size_t back = std::min(at, kLongest); back > 1; --back) {
        size_t end = at - back;
        nextCodePoint(text.substr(0, at), end);
        if (end == at) return at - back;
    }
    return at > 0 ? at - 1 : 0;
}

std::string_view withoutByteOrderMark(std::string_view text) {
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(kByteOrderMark)) text.remove_prefix(kByteOrderMark.size());
    return text;
}

size_t utf16Length(std::string_view text) {
    size_t units = 0;
    for (size_t at = 0; at < text.size();) units += unitsOf(nextCodePoint(text, at));
    return units;
}

std::string_view utf16Prefix(std::string_view text, size_t units) {
    size_t end = 0;
    for (size_t at = 0; at < text.size(); end = at) {
        size_t needed = unitsOf(nextCodePoint(text, at));
        // A pair is never split: with 2 units, an "a" followed by U+1F600 is cut after the "a", as
        // end still stands before the character that didn't fit.
        if (needed > units) break;
        units -= needed;
    }
    return text.substr(0, end);
}

}  // namespace engine
